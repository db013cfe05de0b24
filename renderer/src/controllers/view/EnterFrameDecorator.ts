import type { Signal } from '@talvino/signal';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Before each frame is drawn: the camera listens at priority 300, the race at 100, all others at 0. */
    onEnterFrameSignal: Signal;
    onExitFrameSignal: Signal;
  }
}

export function EnterFrameDecorator(controller: ViewsAndUI): void {
  const { onEnterFrame, onExitFrame } = controller.view.renderManager;
  controller.onEnterFrameSignal = onEnterFrame;
  controller.onExitFrameSignal = onExitFrame;
}
