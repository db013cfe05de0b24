import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    moviePreviewPlayer: {
      /** Puts the right region into the film's square frame, and back. */
      frame(): void;
      unframe(): void;
      start(): void;
      stop(): void;
    };
  }
}

export function MoviePreviewPlayerDecorator(controller: ViewsAndUI): void {
  controller.moviePreviewPlayer = { frame() {}, unframe() {}, start() {}, stop() {} };
}
