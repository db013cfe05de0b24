/*
 * Encodes a canvas or raw pixels as JPEG; the pixels are first copied to a canvas.
 */
import { type Canvas, createCanvas } from '@napi-rs/canvas';
import type { Pixels } from './png';

export const encodeJpeg = (canvas: Canvas, quality = 85): Uint8Array =>
  canvas.toBuffer('image/jpeg', quality);

/** Pixels with three or four channels; alpha is ignored. */
export function pixelsToJpeg({ width, height, data }: Pixels, quality?: number): Uint8Array {
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  const image = context.createImageData(width, height);
  // Derived from the length: 24 bytes for 4 by 2 pixels mean three channels.
  const channels = data.length / (width * height);
  for (let i = 0; i < width * height; i++) {
    for (let k = 0; k < 3; k++) image.data[4 * i + k] = data[channels * i + k]!;
    // Canvas pixels have four channels, and full alpha keeps the colours as given.
    image.data[4 * i + 3] = 255;
  }
  context.putImageData(image, 0, 0);
  return encodeJpeg(canvas, quality);
}
