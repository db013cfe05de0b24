import { Signal } from '@talvino/signal';

/** Pixels that one line of a wheel's line count stands for. */
const PIXELS_PER_LINE = 30;

/** Wheel steps; dy is positive when the wheel turns away from the user. */
export class MouseWheelInput {
  readonly onWheelSignal = new Signal<[dx: number, dy: number, event: WheelEvent]>();

  constructor(element: HTMLElement) {
    element.addEventListener(
      'wheel',
      (event) => {
        const scale = event.deltaMode === WheelEvent.DOM_DELTA_LINE ? -PIXELS_PER_LINE : -1;
        // Negating 0 gives -0, which `Object.is` tells from 0.
        this.onWheelSignal.dispatch(event.deltaX * scale + 0, event.deltaY * scale + 0, event);
      },
      { passive: false },
    );
  }
}
