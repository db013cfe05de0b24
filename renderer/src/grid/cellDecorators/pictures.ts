import { type PictureTexture, textureTransfer } from '@talvino/grid-view';
import { threeLoadTexture } from '../../util/three-load-texture';
import type { CellRecord } from '../types';

export type Picture = PictureTexture | undefined;

const WHITE = 0xffffff;
/** Where no picture could be had. */
const NOTHING = 0x2f2f2f;

/** Tries one address after the other. */
export function loadPicture(
  [url, ...others]: string[],
  done: (picture: Picture, isLost?: boolean) => void,
): void {
  if (!url) {
    done(undefined, true);
    return;
  }
  threeLoadTexture(url, (error, texture) => {
    if (texture) {
      done(texture as PictureTexture);
      return;
    }
    console.warn(error?.message);
    loadPicture(others, done);
  });
}

/** Lets `draw` copy a picture, which fills the cell's shape and keeps its own. */
export function copyPicture(
  { width, height, object3D }: CellRecord,
  picture: Picture,
  scale: number,
  draw: () => void,
): void {
  textureTransfer.material.color.setHex(picture ? WHITE : NOTHING);
  if (picture) textureTransfer.setMap(picture, object3D.content?.pictureAspect ?? height / width, scale);
  draw();
  textureTransfer.clearMap();
}

/** Draws a picture into the cell; above 1, `light` makes it brighter. */
export function drawPicture(cell: CellRecord, picture: Picture, light = 1): void {
  const { object3D } = cell;
  copyPicture(cell, picture, object3D.content?.imageScale ?? 1, () => {
    textureTransfer.material.color.multiplyScalar(light);
    object3D.update?.();
  });
}
