/*
 * Makes the files of the sticker backdrops: for each sky a JSON record, a thumbnail, and each
 * picture under a desktop and a phone path. The pictures are drawn once and serve both the
 * thumbnail and the PNG files. The paths that are announced and those that are written come from
 * the same helpers and lists, so a change to one loop needs the same change in the other.
 */
import { createCanvas } from '@napi-rs/canvas';
import type { AssetKind } from '../../AssetKind';
import { encodeJpeg } from '../../shared/jpeg';
import { encodePng, type Pixels } from '../../shared/png';
import { recordFile, thumbnailFile } from '../createSurrounding';
import { toCanvas } from '../pictures';
import { cats, drawSticker, food, type Sticker } from './stickers';

interface StickerSky {
  pictures: Sticker[];
  /** From the bottom up. */
  colors: string[];
  /** How the app strews the pictures. */
  layout: Record<string, number>;
}

/** Keeps the pictures above the ground, where they would be stretched. */
const aboveGround = { spread: 0.35, spreadOffset: 0.36 };

/**
 * Each key becomes part of the file paths and the record's texture, so renaming a key moves its
 * files.
 */
const skies: Record<string, StickerSky> = {
  cats: {
    pictures: cats,
    colors: ['#2b8fb3', '#58b9cf', '#a5dfe0', '#f7e3b5'],
    layout: {
      ...aboveGround,
      total: 210,
      scale: 0.17,
      scaleVariation: 0.5,
      angleVariation: 50,
      randomSeed: 4,
    },
  },
  food: {
    pictures: food,
    colors: ['#d9483b', '#ee7a45', '#f7ab53', '#fbd67a'],
    layout: {
      ...aboveGround,
      total: 220,
      scale: 0.16,
      scaleVariation: 0.4,
      angleVariation: 90,
      randomSeed: 9,
    },
  },
};

const stickerFile = (name: string, number: number, isPhone: boolean) =>
  `environments/textures${isPhone ? 'Mobile' : ''}/${name}/${number}.png`;

const THUMBNAIL = { width: 640, height: 360 };
/** Places and sizes of the pictures in a thumbnail. */
const SPOTS = [
  [0.02, 0.1, 170],
  [0.36, -0.12, 190],
  [0.72, 0.08, 180],
  [0.18, 0.55, 180],
  [0.52, 0.45, 200],
  [0.84, 0.6, 150],
] as const;

function drawThumbnail(pictures: Pixels[], colors: string[]): Uint8Array {
  const { width, height } = THUMBNAIL;
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  const sky = context.createLinearGradient(0, height, 0, 0);
  // Four colours stand at 0, 1/3, 2/3 and 1, the first at the bottom. There must be at least two,
  // as a single one would divide 0 by 0.
  for (const [i, color] of colors.entries()) sky.addColorStop(i / (colors.length - 1), color);
  context.fillStyle = sky;
  context.fillRect(0, 0, width, height);
  // Places are shares of the canvas for the upper left corner, sizes are pixels: -0.12 puts a
  // picture's top 43 pixels above the edge. Three pictures fill the six spots twice.
  for (const [i, [x, y, size]] of SPOTS.entries())
    context.drawImage(toCanvas(pictures[i % pictures.length]!), x * width, y * height, size, size);
  return encodeJpeg(canvas, 88);
}

/** Backdrops without a panorama: the app strews their pictures over a sky of its own. */
export const stickerSkies: AssetKind = {
  name: 'surroundings-stickers',
  stage: 'later',
  module: import.meta.url,
  files: () =>
    Object.entries(skies).flatMap(([name, { pictures }]) => [
      recordFile(name),
      thumbnailFile(name),
      ...pictures.flatMap((_, i) => [stickerFile(name, i + 1, false), stickerFile(name, i + 1, true)]),
    ]),
  make(write) {
    for (const [name, { pictures, colors, layout }] of Object.entries(skies)) {
      const record = { mesh: 'stickers', texture: name, cubemaps: 'rezezi1', tonemap: 'rezezi1' };
      write(
        recordFile(name),
        JSON.stringify({ ...record, stickers: { bgColor: colors, ...layout } }, null, 2),
      );
      const drawn = pictures.map(drawSticker);
      write(thumbnailFile(name), drawThumbnail(drawn, colors));
      // Phones get the same pixels as desktops, just under another path; numbers start at 1.
      for (const [i, picture] of drawn.entries())
        for (const isPhone of [false, true]) write(stickerFile(name, i + 1, isPhone), encodePng(picture));
    }
  },
};
