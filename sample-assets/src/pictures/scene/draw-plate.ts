/*
 * Draws the text of a number plate as large as the plate allows and returns the pixels as a
 * texture. The text is measured at 100 pixels, and the canvas is then scaled to fit it.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { createCanvas, GlobalFonts } from '@napi-rs/canvas';
import { Texture } from '../reading/Texture';

const WIDTH = 512;
const HEIGHT = 260;
const MARGIN = 40;
const FONT = 'Plate';
/**
 * Without the padding, 0x000abc would become #abc, which means another colour.
 */
const toText = (color: number) => `#${color.toString(16).padStart(6, '0')}`;

/** A plate as the app saves it. */
export const createPlate = (text = 'TALVINO') => ({
  text,
  textColor: 0x111522,
  plateColor: 0xf7f9fc,
  textColorMatchesCar: 0,
  plateColorMatchesCar: 0,
});

/** The letters fill the plate, as the app draws them. */
export function drawPlate(recipe?: string): Texture {
  const { text, textColor, plateColor } = createPlate(recipe);
  // Registered fonts last for the whole process, so the file is read once.
  if (!GlobalFonts.has(FONT)) {
    const file = '@fontsource/barlow-condensed/files/barlow-condensed-latin-700-normal.woff2';
    GlobalFonts.register(readFileSync(createRequire(import.meta.url).resolve(file)), FONT);
  }
  const context = createCanvas(WIDTH, HEIGHT).getContext('2d');
  context.fillStyle = toText(plateColor);
  context.fillRect(0, 0, WIDTH, HEIGHT);
  context.fillStyle = toText(textColor);
  context.font = `100px ${FONT}`;
  const { width, actualBoundingBoxAscent: height } = context.measureText(text);
  // The tighter side decides: a text 300 wide and 70 high gets 472 / 300, about 1.57, not 220 /
  // 70.
  const scale = Math.min((WIDTH - MARGIN) / width, (HEIGHT - MARGIN) / height);
  context.translate(WIDTH / 2, HEIGHT / 2);
  context.scale(scale, scale);
  context.fillText(text, -width / 2, height / 2);
  return new Texture(WIDTH, HEIGHT, context.getImageData(0, 0, WIDTH, HEIGHT).data);
}
