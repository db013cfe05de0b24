/*
 * Keeps one list of fonts per controller. Each load fetches a packed file, parses it and appends
 * its fonts, and the callback then gets the whole list, not just the new ones.
 */
import { type BitmapFont, PackedFontReader } from '@talvino/bmfont';
import { withPatience } from '@talvino/time';
import { fetchFile } from '../../util/fetchFile';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Adds the fonts of a packed file; `sdf` says that they are distance fields. */
    loadFonts(
      file: { url: string; sdf?: boolean },
      callback: (error?: Error, fonts?: BitmapFont[]) => void,
    ): void;
    getFonts(): BitmapFont[];
  }
}

export function FontDecorator(controller: ViewsAndUI): void {
  const fonts: BitmapFont[] = [];

  controller.loadFonts = ({ url, sdf }, callback) => {
    const end = withPatience(url, callback);
    fetchFile(url)
      .then((response) => response.arrayBuffer())
      .then((bytes) => {
        // Parsing comes before the push, so a file that cannot be read leaves the list untouched.
        const loaded = PackedFontReader(bytes);
        if (sdf) for (const font of loaded) font.sdf = true;
        fonts.push(...loaded);
      })
      .then(
        () => end(undefined, fonts),
        (error: Error) => end(error),
      );
  };

  controller.getFonts = () => {
    // An empty list counts as not loaded, so callers must wait for a first successful load.
    if (!fonts.length) throw new Error('fonts not yet loaded');
    return fonts;
  };
}
