/*
 * Lets one finger at a time drag a button around the region. While switched on, a press is tested
 * against the hit areas, and a hit starts a drag that adds its own listeners for movement and
 * release. Those stay until the same finger lifts, even if the dragger is switched off meanwhile,
 * since that only stops new drags.
 */
import { type Camera, type Object3D, Vector3 } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { HitTest } from '../../render/HitTest';
import type { ButtonOwner, HitArea } from './button-protocol';
import { DEFAULT_PRIORITY } from './hit-testing';

export interface DraggableButton extends Omit<ButtonOwner, 'visible'>, Object3D {
  onMoveStart?(): void;
  onMove?(dx: number, dy: number): void;
  onMoveEnd?(): void;
  update?(localY: number): void;
}

/**
 * Scratch vector shared by all draggers and overwritten on each move, so no reference to it may be
 * kept.
 */
const target = new Vector3();

/** Moves one button at a time under the finger that took it. */
export class InteractiveRegionButtonDragger {
  readonly hitAreas: HitArea[];
  buttonUnderFinger?: DraggableButton;
  fingerId?: number;
  dragging = false;
  state = false;
  private readonly region: InteractiveRenderRegion;
  private readonly camera: Camera;

  constructor({
    renderRegion,
    camera,
    hitAreas,
  }: {
    renderRegion: InteractiveRenderRegion;
    camera: Camera;
    hitAreas: HitArea[];
  }) {
    if (!camera) throw new Error('You need to provide a camera');
    this.region = renderRegion;
    this.camera = camera;
    this.hitAreas = hitAreas;
  }

  setState(state: boolean): void {
    if (state === this.state) return;
    this.state = state;
    const { onPointerClipSpaceDownSignal: signal } = this.region;
    if (state) signal.add(this.start, null, DEFAULT_PRIORITY);
    else signal.remove(this.start, null);
  }

  private readonly start = (x: number, y: number, id: number): void => {
    const [hit] = HitTest(x, y, this.camera, this.hitAreas);
    const button = (hit?.object as HitArea | undefined)?.button as DraggableButton | undefined;
    // A second finger cannot take over while a drag is under way.
    if (!button || this.dragging) return;
    this.dragging = true;
    this.buttonUnderFinger = button;
    this.fingerId = id;
    button.onOver?.();
    button.onMoveStart?.();
    // The button jumps to the finger at once, so onMove is called right after onMoveStart, before
    // the finger has moved.
    this.moveTo(button, x, y);
    this.region.onPointerClipSpaceDragSignal.add(this.move, null, DEFAULT_PRIORITY);
    this.region.onPointerClipSpaceUpSignal.add(this.end, null, DEFAULT_PRIORITY);
    this.region.setCursorState('pointer');
  };

  private readonly move = (x: number, y: number, id: number): void => {
    if (id !== this.fingerId || !this.buttonUnderFinger) return;
    this.moveTo(this.buttonUnderFinger, x, y);
    this.region.setCursorState('pointer');
  };

  private readonly end = (_x: number, _y: number, id: number): void => {
    if (id !== this.fingerId || !this.buttonUnderFinger) return;
    // Both hooks run while the button and finger are still recorded; the state is cleared after
    // them.
    this.buttonUnderFinger.onOut?.();
    this.buttonUnderFinger.onMoveEnd?.();
    this.buttonUnderFinger = undefined;
    this.fingerId = undefined;
    this.dragging = false;
    this.region.onPointerClipSpaceDragSignal.remove(this.move, null);
    this.region.onPointerClipSpaceUpSignal.remove(this.end, null);
    this.region.setCursorState(null);
  };

  private moveTo(button: DraggableButton, x: number, y: number): void {
    const { width, height } = this.region;
    // Clip space runs from -1 to 1 and is turned into region pixels: at a width of 800, x = 0.5
    // gives 1.5 * 800 / 2 = 600. The parent then converts that into its own coordinates.
    target.set(((x + 1) * width) / 2, ((y + 1) * height) / 2, 0);
    button.parent?.worldToLocal(target);
    // The step has to be measured before the position is overwritten, or it would be zero.
    const dx = target.x - button.position.x;
    const dy = target.y - button.position.y;
    button.position.x = target.x;
    button.position.y = target.y;
    button.update?.(target.y);
    button.onMove?.(dx, dy);
  }
}
