import { type Links, PlaceholderScreen, type ScreenOptions } from './PlaceholderScreen';

/** A plain menu of the side bar, which is told only its width and height. */
export const menu = (title: string, links: Links = {}) =>
  class extends PlaceholderScreen {
    constructor(options: ScreenOptions) {
      super(options, title, links);
    }

    override onResize(width: number, height: number): void {
      super.onResize(0, 0, width, height);
    }
  };
