import { type Links, PlaceholderScreen, type ScreenOptions } from './PlaceholderScreen';

/** A plain screen with a title and links to other sections. */
export const screen = (title: string, links: Links = {}, keepsCarInSight = false) =>
  class extends PlaceholderScreen {
    constructor(options: ScreenOptions) {
      super(options, title, links, keepsCarInSight);
    }
  };
