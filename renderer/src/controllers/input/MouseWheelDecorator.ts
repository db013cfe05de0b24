import { MouseWheelInput } from '@talvino/input';
import { Signal } from '@talvino/signal';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Wheel steps over the right region; dy is positive when the wheel turns away from the user. */
    mouseWheel: { readonly onWheelSignal: Signal<[dx: number, dy: number, event: WheelEvent]> };
  }
}

export function MouseWheelDecorator(controller: ViewsAndUI): void {
  const onWheelSignal = new Signal<[dx: number, dy: number, event: WheelEvent]>();
  const wheel = new MouseWheelInput(controller.view.canvasContainer);
  wheel.onWheelSignal.add((dx, dy, event) => {
    if (controller.renderRegionRight.contains(event.clientX, event.clientY))
      onWheelSignal.dispatch(dx, dy, event);
  });
  controller.mouseWheel = { onWheelSignal };
}
