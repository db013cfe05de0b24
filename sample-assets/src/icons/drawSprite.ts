/*
 * Turns the sprite descriptions in icons.json into RGBA pixels. drawSprite has drawItem draw the
 * items in white, one after the other, and outline sorts their paths into lines to stroke and
 * areas to fill. Erasing and halos act on what is already drawn, so the order of the items
 * matters. Only the alpha of the canvas is kept: the sprite's colour is written into the pixels
 * afterwards.
 */
import { createCanvas, Path2D, type SKRSContext2D } from '@napi-rs/canvas';
import type { Pixels } from '../shared/png';
import data from './icons.json';

/** One piece of a picture. Its paths are drawn in units of their own, of `scale` pixels each. */
interface Item {
  path?: string;
  lucide?: string;
  shape?: string;
  word?: string;
  height?: number;
  gap?: number;
  at?: [x: number, y: number];
  scale?: number;
  fill?: boolean;
  /** Width of the line, in pixels, where it differs from the usual one. */
  stroke?: number;
  alpha?: number;
  /** Cut out instead of drawn. */
  erase?: boolean;
  /** Keeps what lies behind at a distance, in pixels. */
  halo?: number;
  corners?: 'miter';
}

interface Sprite {
  size: [width: number, height: number];
  colour: string;
  alpha?: number;
  draw: Item[];
}

export const sprites = data.sprites as unknown as Record<string, Sprite>;
const shapes: Record<string, { line?: string; fill?: string }> = data.shapes;
const letters = data.letters as unknown as Record<string, [advance: number, path: string]>;
const lucide: Record<string, string> = data.lucide;

const LETTER_HEIGHT = 10;

function outline(item: Item) {
  const lines = new Path2D();
  const areas = new Path2D();
  let scale = item.scale ?? 1;
  if (item.path) (item.fill ? areas : lines).addPath(new Path2D(item.path));
  if (item.lucide) lines.addPath(new Path2D(lucide[item.lucide]!));
  if (item.shape) {
    const { line = '', fill = '' } = shapes[item.shape]!;
    lines.addPath(new Path2D(line));
    areas.addPath(new Path2D(fill));
  }
  if (item.word) {
    // For a word the scale comes from `height` and replaces the item's own. Both `height` and
    // `gap` must be given, or the positions become NaN.
    scale = item.height! / LETTER_HEIGHT;
    let x = 0;
    for (const letter of item.word) {
      const [advance, path] = letters[letter]!;
      lines.addPath(new Path2D(path), { a: 1, b: 0, c: 0, d: 1, e: x, f: 0 });
      // The gap is in pixels but x is in letter units: at height 20 the scale is 2, and a gap of 3
      // adds 1.5.
      x += advance + item.gap! / scale;
    }
  }
  return { lines, areas, scale };
}

function drawItem(context: SKRSContext2D, item: Item): void {
  const { lines, areas, scale } = outline(item);
  const { at: [x, y] = [0, 0], stroke = data.stroke, halo } = item;
  context.save();
  context.translate(x, y);
  context.scale(scale, scale);
  context.lineCap = item.corners ? 'square' : 'round';
  context.lineJoin = item.corners ?? 'round';
  if (halo) {
    context.globalCompositeOperation = 'destination-out';
    // The context is scaled already, so widths in pixels are divided by the scale. The halo lies
    // on both sides of the line: a stroke of 2 with a halo of 1 clears 4 pixels.
    context.lineWidth = (stroke + 2 * halo) / scale;
    // Clears the inside of the lines too, so nothing behind shows through a closed shape.
    context.fill(lines);
    context.stroke(lines);
  }
  // Has to be set again here, because a halo leaves the context cutting out.
  context.globalCompositeOperation = item.erase ? 'destination-out' : 'source-over';
  context.globalAlpha = item.alpha ?? 1;
  context.lineWidth = stroke / scale;
  context.fill(areas);
  context.stroke(lines);
  context.restore();
}

/** One colour everywhere, also where nothing shows: no rims appear when the picture is scaled. */
export function drawSprite({ size, colour, alpha = 1, draw }: Sprite, zoom = 1): Pixels {
  const [width, height] = [size[0] * zoom, size[1] * zoom];
  const context = createCanvas(width, height).getContext('2d');
  context.scale(zoom, zoom);
  context.fillStyle = '#fff';
  context.strokeStyle = '#fff';
  for (const item of draw) drawItem(context, item);
  const drawn = context.getImageData(0, 0, width, height).data;
  // The colour must be written with six digits: '#ff8000' is split into 255, 128 and 0 below.
  const rgb = Number.parseInt(colour.slice(1), 16);
  const pixels = new Uint8Array(width * height * 4);
  for (let i = 0; i < pixels.length; i += 4) {
    pixels.set([rgb >> 16, (rgb >> 8) & 0xff, rgb & 0xff, Math.round(drawn[i + 3]! * alpha)], i);
  }
  return { width, height, data: pixels };
}
