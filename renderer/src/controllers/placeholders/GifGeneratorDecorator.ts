/*
 * Gives the controller a captureGifData that makes no GIF: it reports full progress, then calls
 * done without one, before returning.
 */
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    captureGifData(
      options: object | undefined,
      progress: (value: number) => void,
      done: (gif?: string) => void,
    ): void;
  }
}

export function GifGeneratorDecorator(controller: ViewsAndUI, _options: { fps: number }): void {
  controller.captureGifData = (_options, progress, done) => {
    progress(1);
    done();
  };
}
