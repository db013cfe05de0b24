/*
 * Turns pointer events into button states and calls a button's hooks as it moves between them.
 * Each event is tested against the hit areas, and the button found is asked to take a state on
 * behalf of that pointer. The button goes to the highest state that any pointer asks for, one step
 * at a time, so no hook on the way is skipped. Each pointer's raised button is remembered, so that
 * it can be lowered once the pointer goes elsewhere.
 */
import type { Camera } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { HitTest } from '../../render/HitTest';
import { type ButtonOwner, buttonEnableDisableMixin2, type HitArea } from './button-protocol';
import { chooseHit, DEFAULT_PRIORITY, POINTER_SLOTS, slideOf, TAP_DISTANCE } from './hit-testing';

/**
 * The order of the numbers matters: the highest one wins between pointers, and they index the hook
 * lists below.
 */
const OUT = 0;
const OVER = 1;
const DOWN = 2;
const SELECTED = 3;
type ButtonState = 0 | 1 | 2 | 3;

/** What is called on the way from one state to the next, upwards and downwards. */
const RISING = ['onOver', 'onDown', 'onSelect'] as const;
/**
 * Indexed by the state arrived at, so falling from SELECTED to OUT calls nothing at DOWN, then
 * onUp, then onOut.
 */
const FALLING = ['onOut', 'onUp', undefined] as const;

type StatefulButton = ButtonOwner & {
  hitArea: HitArea;
  state: ButtonState;
  statesById: ButtonState[];
};

/** Walks each button through its states, one step at a time, as all pointers together ask. */
export class InteractiveRegionButtonHitTester3 {
  static supressed = false;

  readonly hitAreas: HitArea[] = [];
  readonly busyButtonsById: StatefulButton[][] = Array.from({ length: POINTER_SLOTS }, () => []);
  state = false;
  /** Pixels that a finger may slide and still have tapped, where that is more than everywhere else. */
  tapTolerance = 0;
  private readonly presses: ({ x: number; y: number } | undefined)[] = [];
  /**
   * Built once, because switching off must remove the very functions that were added.
   */
  private readonly listeners: ReturnType<InteractiveRegionButtonHitTester3['makeListeners']>;

  constructor(
    readonly interactiveRegion: InteractiveRenderRegion,
    readonly camera: Camera,
    buttons: ButtonOwner[] = [],
    readonly priority = DEFAULT_PRIORITY,
  ) {
    if (!camera) throw new Error('You need to provide a camera');
    if (!interactiveRegion)
      throw new Error('You need to provide an interactiveRegion (InteractiveRenderRegion)');
    InteractiveRegionButtonHitTester3.supressed = false;
    this.listeners = this.makeListeners();
    for (const button of buttons) this.add(button);
  }

  add(button: ButtonOwner): boolean {
    const { hitArea } = button;
    if (!hitArea) throw new Error('Button must have a hitArea');
    if (hitArea.button && hitArea.button !== button) {
      throw new Error('hitArea.button must be undefined or the correct button.');
    }
    // Adding a button that is already listed also starts its states afresh, without calling hooks,
    // and returns false.
    Object.assign(button, { state: OUT, statesById: [] });
    hitArea.button = button;
    if (this.hitAreas.includes(hitArea)) return false;
    buttonEnableDisableMixin2(button, this);
    this.hitAreas.push(hitArea);
    return true;
  }

  /**
   * Only stops new hits: a pointer that still holds the button can lower it later, with onUp and
   * onOut.
   */
  remove(button: ButtonOwner): boolean {
    const at = this.hitAreas.indexOf(button.hitArea!);
    if (at !== -1) this.hitAreas.splice(at, 1);
    return at !== -1;
  }

  setState(state: boolean): void {
    if (state === this.state) return;
    this.state = state;
    for (const { signal, listener } of this.listeners) {
      if (state) signal.add(listener, null, this.priority);
      else signal.remove(listener, null);
    }
  }

  private makeListeners() {
    // Event, the states asked for in turn, and whether a miss frees what the pointer holds. Select
    // on a pressed button calls onSelect, then falls through onUp and onOut, while Down or Select
    // on empty space leaves held buttons as they are.
    const events = [
      ['Hover', [OVER], true],
      ['Down', [DOWN], false],
      ['Drag', [DOWN], true],
      ['Up', [OUT], true],
      ['Select', [SELECTED, OUT], false],
    ] as const;
    return events.map(([event, wishes, freesWithoutHit]) => {
      const signal = this.interactiveRegion[`onPointerClipSpace${event}Signal`];
      const listener = (x: number, y: number, id: number) => {
        const button = this.hitTest(x, y);
        if (event === 'Down') this.presses[id] = { x, y };
        if (button) {
          if (event !== 'Up') signal.halt();
          // Must come before the wish for OUT, which would wipe the DOWN that marks the button as
          // still pressed by this pointer.
          if (event === 'Up' && this.isLateTap(button, x, y, id)) this.ask(button, id, SELECTED);
          for (const wish of wishes) this.ask(button, id, wish);
        } else if (freesWithoutHit) {
          this.freeButtonsOf(id);
        }
      };
      return { signal, listener };
    });
  }

  /** The finger has slid too far for others, and leaves the button that it still holds. */
  private isLateTap(button: StatefulButton, x: number, y: number, id: number): boolean {
    const press = this.presses[id];
    if (!press || button.statesById[id] !== DOWN) return false;
    const slide = slideOf(this.interactiveRegion, press, x, y);
    // A tolerance no greater than TAP_DISTANCE leaves this range empty.
    return slide > TAP_DISTANCE && slide <= this.tapTolerance;
  }

  private hitTest(x: number, y: number): StatefulButton | undefined {
    // Counts as a miss, so hovering, dragging or lifting still frees the button a pointer holds.
    if (InteractiveRegionButtonHitTester3.supressed) return undefined;
    const hitArea = chooseHit(HitTest(x, y, this.camera, this.hitAreas), x, y, this.camera);
    return hitArea?.button as StatefulButton | undefined;
  }

  /**
   * With one finger at DOWN and another at OVER, lifting the first makes the goal OVER: the button
   * calls onUp but not onOut.
   */
  private ask(button: StatefulButton, id: number, wish: ButtonState): void {
    button.statesById[id] = wish;
    let goal: ButtonState = OUT;
    // The list has holes, which this passes over.
    button.statesById.forEach((state) => {
      if (state > goal) goal = state;
    });
    while (button.state !== goal) {
      if (button.state < goal) {
        const hook = RISING[button.state as 0 | 1 | 2];
        button.state++;
        button[hook]?.();
      } else {
        button.state--;
        const hook = FALLING[button.state as 0 | 1 | 2];
        if (hook) button[hook]?.();
      }
      // Runs after each step, so pressing B while the pointer hovers over A calls B's onOver, A's
      // onOut and then B's onDown.
      if (button.state !== OUT) this.hold(button, id);
    }
    // A second finger finds the button where the first one has brought it.
    if (wish !== OUT) this.hold(button, id);
  }

  /** A pointer raises one button at a time: the one it leaves hears of it before the next step. */
  private hold(button: StatefulButton, id: number): void {
    const others = this.busyButtonsById[id]!.filter((other) => other !== button);
    this.busyButtonsById[id] = [button];
    for (const other of others) this.ask(other, id, OUT);
  }

  /**
   * Withdraws only this pointer's wish; a button that another pointer still holds falls no further
   * than that one allows.
   */
  private freeButtonsOf(id: number): void {
    const raised = this.busyButtonsById[id]!;
    this.busyButtonsById[id] = [];
    for (const button of raised) this.ask(button, id, OUT);
  }
}
