/*
 * Turns raw pixels into canvases, shrinks canvases, and renders a flat view out of a panorama that
 * spans 360 by 180 degrees. The view sends one ray through the middle of each pixel and copies the
 * panorama's nearest pixel there, without blending.
 */
import { type Canvas, createCanvas } from '@napi-rs/canvas';
import type { Pixels } from '../shared/png';
import { DEGREE } from './math';

/** For pictures with four channels. */
export function toCanvas({ width, height, data }: Pixels): Canvas {
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  const image = context.createImageData(width, height);
  image.data.set(data);
  context.putImageData(image, 0, 0);
  return canvas;
}

export function scaleDown(canvas: Canvas, width: number): Canvas {
  const smaller = createCanvas(width, Math.round((canvas.height * width) / canvas.width));
  const context = smaller.getContext('2d');
  context.imageSmoothingQuality = 'high';
  context.drawImage(canvas, 0, 0, smaller.width, smaller.height);
  return smaller;
}

const THUMBNAIL = { width: 640, height: 360 };
const HALF_VIEW = Math.tan(31 * DEGREE);
/** Looks up a little, as the floor says less than the sky. */
const TILT = 0.06;

/** The view out of a panorama towards an azimuth in degrees. */
export function drawThumbnail(panorama: Canvas, azimuth: number): Canvas {
  const { width, height } = THUMBNAIL;
  const source = panorama.getContext('2d').getImageData(0, 0, panorama.width, panorama.height).data;
  const data = new Uint8ClampedArray(width * height * 4);
  const forwardX = Math.cos(azimuth * DEGREE);
  const forwardZ = Math.sin(azimuth * DEGREE);
  for (let row = 0; row < height; row++)
    for (let column = 0; column < width; column++) {
      const across = (((column + 0.5) / width) * 2 - 1) * HALF_VIEW;
      // The factor height / width keeps pixels square: half the view is 0.60 across but 0.34 up,
      // so with the tilt the rows run from about 0.40 down to -0.28.
      const up = ((1 - ((row + 0.5) / height) * 2) * HALF_VIEW * height) / width + TILT;
      const x = forwardX - forwardZ * across;
      const z = forwardZ + forwardX * across;
      const u = Math.atan2(z, x) / (2 * Math.PI) + 0.5;
      const v = 0.5 - Math.asin(up / Math.hypot(1, across, up)) / Math.PI;
      // When atan2 returns exactly pi, u is 1 and the column would be one past the row's end; the
      // minimum holds it on the last column.
      const from =
        (Math.floor(v * panorama.height) * panorama.width +
          Math.min(panorama.width - 1, Math.floor(u * panorama.width))) *
        4;
      data.set(source.subarray(from, from + 4), (row * width + column) * 4);
    }
  return toCanvas({ width, height, data });
}
