/*
 * Brings the dashboard's parts in and out and sets their places for the size of the region. Each
 * part has a value from 0, away, to 1, in place; show and dismiss change it, and its updates run
 * through move, which slides the part between two heights or, for the paddles, turns them.
 * onResize computes these heights, so it has to run before the parts stand where they belong.
 */
import type { Object3D } from 'three';
import { eases } from '../../ui/controllers/eases';
import { GsapValue, type GsapValueOptions } from '../../ui/controllers/GsapValue';
import { smoothly } from '../../util/smoothly';
import { MultiCallback } from '../utils/MultiCallback';
import type { Part } from './modes';
import { DOT_RADIUS } from './ProgressIndicator';

/**
 * The paddles are left out because they turn instead of sliding; Stage gives them neither position
 * nor scale.
 */
type SlidingPart = Exclude<Part, 'shifters'>;
type Actor = Object3D & { setHomeScale?(scale: number): void };
type Actors = Readonly<Record<SlidingPart | 'shifterPlus' | 'shifterMinus', Actor>> & {
  readonly dials: { getWidth(): number };
};

/** The region's width in the units of the instruments. */
const WIDTH = 1500;

const { LINEAR, QUINT_OUT, EXPO_OUT } = eases;
const whole: GsapValueOptions = { easeIn: QUINT_OUT, easeOut: QUINT_OUT };
const half = (timeRemapDelay: number, timeRemapEase = EXPO_OUT): GsapValueOptions => ({
  easeIn: LINEAR,
  easeOut: LINEAR,
  timeRemapDelay,
  timeRemapDuration: 0.5,
  timeRemapEase,
});

/** How each part comes and goes, in a second. */
const MOVES: Record<Part, GsapValueOptions> = {
  dials: half(0, QUINT_OUT),
  shifters: half(0.25),
  nitroButton: half(0.5),
  gasButton: half(0.25),
  microSpeedometer: half(0.5),
  brakePedal: half(0.25),
  pause: whole,
  raceTimer: whole,
  performanceMessages: whole,
  progressIndicator: whole,
  progressIndicatorOpponent: whole,
};

/** Knows where the dashboard's parts stand, and brings them in and out. */
export class Stage {
  private readonly moves: { part: Part; value: GsapValue }[];
  private readonly heights: Partial<Record<Part, { shown: number; hidden: number }>> = {};
  private hasMoved = false;

  constructor(private readonly actors: Actors) {
    this.moves = (Object.keys(MOVES) as Part[]).map((part) => ({
      part,
      value: new GsapValue({ ...MOVES[part], onUpdate: (value) => this.move(part, value) }),
    }));
    // No heights are known yet, so this hides the parts whose value is 0 and leaves the sliding
    // ones at y 0 until onResize.
    this.moveAll();
  }

  /** Leaves these parts and no others. With a callback they move, without one they jump. */
  show(parts: readonly Part[], callback?: () => void): void {
    const all = new MultiCallback(callback);
    // The change is not over before every part has heard of it.
    const isHeard = all.another();
    for (const { part, value } of this.moves) {
      const target = parts.includes(part) ? 1 : 0;
      // Both have to fit: a part at 1 that is on its way out has another target, and one still
      // coming in has another value.
      if (value.valueRaw === target && value.targetValue === target) continue;
      if (callback) {
        value.changeState(target === 1, all.another());
      } else {
        // What is on its way there would go on by itself.
        if (value.targetValue === target) value.setValue(1 - target);
        value.setValue(target);
      }
    }
    // If no part had to move, this is the single callback that was taken, so a show that changes
    // nothing can still finish.
    isHeard?.();
  }

  dismiss(part: Part): void {
    this.moves.find((move) => move.part === part)?.value.hide(smoothly);
  }

  isEmpty(): boolean {
    for (const { value } of this.moves) if (value.value > 0) return false;
    return true;
  }

  /** True once after each move. */
  changed(): boolean {
    // Reading clears the mark, so a second caller would miss the move.
    const { hasMoved } = this;
    this.hasMoved = false;
    return hasMoved;
  }

  /** In pixels of the region that it covers. */
  onResize(width: number, height: number): void {
    const s = width / WIDTH;
    const middle = width / 2;
    const right = width - 160 * s;
    // Halfway between the dial's right edge and the region's: at a width of 1500 that is 1325,
    // where right is 1340.
    const besideDial = (middle + (this.actors.dials.getWidth() / 2) * s + width) / 2;
    const bars = 90 * s;
    this.place('microSpeedometer', right, 0.1 * height + 110 * s, -110 * s, s);
    this.place('gasButton', Math.min(besideDial, right), height - 200 * s, height + 100 * s, s);
    this.place('brakePedal', right, height, height + 200 * s, s);
    this.place('nitroButton', 0.95 * width - 100 * s, 0.5 * height, height + 100 * s, s);
    this.place('dials', middle, height, height + 400 * s, 0.8 * s);
    this.place('pause', 65 * s, 65 * s, -80 * s, s);
    this.place('raceTimer', middle, 0.33 * height, -100 * s, 2 * s);
    this.place('performanceMessages', middle, 0.33 * height, -100 * s, 2 * s);
    this.place('progressIndicator', bars, 495 * s, -1000 * s, s);
    this.place('progressIndicatorOpponent', bars - 2 * DOT_RADIUS, 495 * s, -1000 * s, s);
    // place leaves y alone, so parts at rest need this to reach their new heights.
    this.moveAll();
  }

  private place(part: SlidingPart, x: number, shown: number, hidden: number, scale: number): void {
    const actor = this.actors[part];
    actor.position.x = x;
    // The opponent's bar has its length and thickness in its scale; one number for all axes would
    // destroy that shape.
    if (actor.setHomeScale) actor.setHomeScale(scale);
    else actor.scale.setScalar(scale);
    this.heights[part] = { shown, hidden };
  }

  private moveAll(): void {
    for (const { part, value } of this.moves) this.move(part, value.value);
  }

  private move(part: Part, value: number): void {
    this.hasMoved = true;
    if (part === 'shifters') {
      this.turnPaddle(this.actors.shifterPlus, value, -1);
      this.turnPaddle(this.actors.shifterMinus, value, 1);
      return;
    }
    const { shown, hidden } = this.heights[part] ?? { shown: 0, hidden: 0 };
    const actor = this.actors[part];
    actor.visible = value > 0;
    // With the dials at 1200 hidden and 800 shown, a value of 0.5 gives 1000.
    actor.position.y = hidden + (shown - hidden) * value;
  }

  /** From edge-on to face-on. */
  private turnPaddle(paddle: Object3D, value: number, direction: 1 | -1): void {
    paddle.visible = value > 0;
    // Plus goes from -90 to 0 degrees and minus from 90 to 0; at 0.5 they stand at -45 and 45.
    paddle.rotation.y = (direction * (1 - value) * Math.PI) / 2;
  }
}
