/*
 * Loads a cell's picture by address, with a second address to fall back on, and copies it into the
 * cell.
 */
import { drawPicture, loadPicture, type Picture } from './pictures';
import { withPicture } from './withPicture';

/** A picture from a file. */
export const jpeg = withPicture<Picture>((cell) => {
  let urls: string[] = [];
  return {
    setData({ url, notFoundImagePath, data }) {
      if (!url) throw new Error('This cell is missing an image url.');
      urls = [url, notFoundImagePath ?? `${cell.controller.paths.assets}images/notFound.jpg`];
      cell.object3D.content?.setImageUrl?.(url);
      cell.object3D.setCellColor?.((data as { color?: number } | undefined)?.color);
    },
    load: (done) => loadPicture(urls, done),
    draw(picture) {
      drawPicture(cell, picture);
      // The cell keeps its own copy, so the loaded texture can go; a lost picture is undefined.
      picture?.dispose();
    },
  };
});
