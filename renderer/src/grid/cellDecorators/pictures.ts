import { type PictureTexture, textureTransfer } from '@talvino/grid-view';
import { threeLoadTexture } from '../../util/three-load-texture';
import type { CellRecord } from '../types';

export type Picture = PictureTexture | undefined;

const WHITE = 0xffffff;
/** Where no picture could be had. */
const NOTHING = 0x2f2f2f;

/** Tries one address after the other. */
export function loadPicture([url, ...others]: string[], done: (picture: Picture) => void): void {
  if (!url) {
    done(undefined);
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

/** Draws a picture into the cell, which it fills and where it keeps its shape. It is not needed afterwards. */
export function copyPicture({ object3D, width, height }: CellRecord, picture: Picture): void {
  const { imageMesh, imageScale } = object3D.content ?? {};
  imageMesh?.setCamera(textureTransfer.camera);
  imageMesh?.setScene(textureTransfer.scene);
  object3D.update?.(() => {
    const { x = 1, y = 1 } = imageMesh?.scale ?? {};
    if (picture) textureTransfer.setMap(picture, ((y / x) * height) / width, imageScale);
    textureTransfer.material.color.setHex(picture ? WHITE : NOTHING);
  });
  textureTransfer.clearMap();
  picture?.dispose();
}
