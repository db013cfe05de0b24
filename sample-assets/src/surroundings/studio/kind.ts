import type { AssetKind } from '../../AssetKind';
import { encodeJpeg } from '../../shared/jpeg';
import { lookFiles, pictureFile, recordFile, thumbnailFile, writeLook } from '../createSurrounding';
import { scaleDown, toCanvas } from '../pictures';
import { orderPlace } from '../tracing/Place';
import { drawBackdrop } from './drawBackdrop';
import { studioPlace } from './place';
import { backdrops, grade, settings } from './settings';

const LOOK = 'rezezi1';
const names = backdrops.map((_, i) => `rezezi${i + 1}`);

/** The backdrops of merchandise: flat pictures behind the car, all lit by one studio. */
export const merchandiseBackdrops: AssetKind = {
  name: 'surroundings-merchandise',
  stage: 'later',
  module: import.meta.url,
  files: () => [
    ...names.flatMap((name) => [
      recordFile(name),
      pictureFile(name),
      pictureFile(name, true),
      thumbnailFile(name),
    ]),
    ...lookFiles(LOOK),
  ],
  async make(write) {
    for (const [i, name] of names.entries()) {
      // No meshes: a floor would stand before the picture. Width and height are those of the printed picture.
      const record = { mesh: 'empty', texture: name, cubemaps: LOOK, tonemap: LOOK };
      write(recordFile(name), JSON.stringify({ ...record, view: 'orbit', width: 14, height: 12 }, null, 2));
      const canvas = toCanvas(await drawBackdrop(backdrops[i]!));
      write(pictureFile(name), encodeJpeg(canvas, 88));
      write(pictureFile(name, true), encodeJpeg(scaleDown(canvas, canvas.width / 2), 88));
      write(thumbnailFile(name), encodeJpeg(scaleDown(canvas, canvas.width / 4), 86));
    }
    await writeLook(write, LOOK, orderPlace(studioPlace, undefined), settings, grade);
  },
};
