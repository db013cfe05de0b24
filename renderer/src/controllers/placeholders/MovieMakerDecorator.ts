import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    movieMaker: {
      setEnvironment(name: string): void;
      /** Shows the film at this share of its whole length. */
      seekMovie(position: number): void;
    };
  }
}

export function MovieMakerDecorator(controller: ViewsAndUI, _options: { fps: number }): void {
  controller.movieMaker = { setEnvironment() {}, seekMovie() {} };
}
