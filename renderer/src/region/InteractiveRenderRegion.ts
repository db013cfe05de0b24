import type { UnifiedPointers } from '@talvino/input';
import { Signal } from '@talvino/signal';
import { Vector2 } from 'three';
import { RenderRegion } from './RenderRegion';

type PointerSignal = Signal<[x: number, y: number, id: number]>;

/** Halting it withholds the event from all listeners behind, in other regions, too. */
class RegionSignal extends Signal<[x: number, y: number, id: number]> {
  source?: PointerSignal;

  override halt(): void {
    super.halt();
    this.source?.halt();
  }
}

const EVENTS = ['Select', 'Drag', 'Move', 'Hover', 'Down', 'Up'] as const;

/** A region that tells shaders its size, and widgets what pointers do in it. */
export class InteractiveRenderRegion extends RenderRegion {
  /** Shaders hold these very records. */
  readonly uniformAspectRatio = { value: 1 };
  readonly uniformPixelSize = { value: 1 };
  readonly uniformPixelSize2 = { value: new Vector2(1, 1) };

  readonly onPointerClipSpaceSelectSignal = new RegionSignal();
  readonly onPointerClipSpaceDragSignal = new RegionSignal();
  readonly onPointerClipSpaceMoveSignal = new RegionSignal();
  readonly onPointerClipSpaceHoverSignal = new RegionSignal();
  readonly onPointerClipSpaceDownSignal = new RegionSignal();
  readonly onPointerClipSpaceUpSignal = new RegionSignal();
  readonly onPointerSelectSignal = new RegionSignal();
  readonly onPointerDragSignal = new RegionSignal();
  readonly onPointerMoveSignal = new RegionSignal();
  readonly onPointerHoverSignal = new RegionSignal();
  readonly onPointerDownSignal = new RegionSignal();
  readonly onPointerUpSignal = new RegionSignal();
  readonly mouse = { onOutSignal: new Signal() };
  readonly onCursorStateSignal = new Signal<[state: string | null]>();
  pointers?: UnifiedPointers;

  constructor(...rectangle: ConstructorParameters<typeof RenderRegion>) {
    super(...rectangle);
    this.listenForChange((_x, _y, width, height) => {
      this.uniformAspectRatio.value = height / (width || 1);
      this.uniformPixelSize.value = 2 / (height || 1);
      this.uniformPixelSize2.value.set(2 / (width || 1), 2 / (height || 1));
    });
  }

  addPointers(pointers: UnifiedPointers, priority: number): void {
    this.pointers = pointers;
    const forward = (kind: 'ClipSpace' | '', convert: (x: number, y: number) => { x: number; y: number }) => {
      for (const event of EVENTS) {
        const source = pointers[`onPointer${event}Signal`];
        const signal = this[`onPointer${kind}${event}Signal`];
        signal.source = source;
        source.add(
          (x, y, id) => {
            // Most have none, and a finger that turns the car should leave no garbage for them.
            if (!signal.listenerCount) return;
            // Whatever began here must be able to end, wherever the pointer is by then.
            if (event !== 'Up' && !this.contains(x, y)) return;
            const point = convert(x, y);
            signal.dispatch(point.x, point.y, id);
          },
          null,
          priority,
        );
      }
    };
    forward('ClipSpace', (x, y) => this.getClipSpacePositionOfPixel(x, y));
    forward('', (x, y) => this.getPositionOfPixel(x, y));
    pointers.mouse.onOutSignal.add(() => this.mouse.onOutSignal.dispatch(), null, priority);
  }

  /** "pointer" over something that can be pressed, null elsewhere. */
  setCursorState(state: string | null): void {
    if (state !== 'auto') this.onCursorStateSignal.dispatch(state);
  }

  override toString(): string {
    return '[Object InteractiveRenderRegion]';
  }
}
