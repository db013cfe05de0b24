/*
 * Turns a rendered part into a finished picture in two steps. develop tone-maps the gathered light
 * into a canvas with a transparent surround, and drawPicture scales that canvas onto a backdrop
 * and strokes the centre line over it. The developed part is expected at the resolution of the
 * full picture, so one canvas can serve both kinds.
 */
import { type Canvas, createCanvas, ImageData, type SKRSContext2D } from '@napi-rs/canvas';
import { design, findPart, forTier } from './design';
import type { PartDrawing } from './drawing/drawPart';

export type PictureKind = 'full' | 'thumbnail';

const GAMMA = 2.2;
/** Bright light bends over towards 1 from here on. */
const KNEE = 0.55;
/** So much of it keeps its hue; the rest bleaches. */
const HUE_KEPT = 0.72;

/**
 * The curve leaves the knee with slope 1, so no edge shows there, and approaches 1 without passing
 * it: light 1 becomes about 0.83 and light 2 about 0.98.
 */
const bend = (light: number) =>
  light <= KNEE ? light : KNEE + (1 - KNEE) * (1 - Math.exp((KNEE - light) / (1 - KNEE)));
const toByte = (light: number) => 255 * Math.min(1, light) ** (1 / GAMMA);

/** From light to a picture of the part alone. */
export function develop({ width, height, colours, cover }: PartDrawing): Canvas {
  const pixels = new Uint8ClampedArray(width * height * 4);
  for (let i = 0; i < width * height; i++) {
    const share = cover[i]!;
    if (!share) continue;
    // The colours are weighted by cover, so dividing restores the light of a partly covered pixel;
    // the cover then goes into alpha alone.
    const light = [0, 1, 2].map((k) => colours[i * 3 + k]! / share);
    const brightest = Math.max(...light, 1e-6);
    // One factor for all three channels keeps their ratio. The brightest channel still ends at
    // exactly bend(brightest), because the two shares add up to 1.
    const factor = (HUE_KEPT * bend(brightest)) / brightest;
    light.forEach((value, k) => {
      pixels[i * 4 + k] = Math.trunc(toByte(value * factor + (1 - HUE_KEPT) * bend(value)));
    });
    pixels[i * 4 + 3] = Math.trunc(255 * share);
  }
  const canvas = createCanvas(width, height);
  canvas.getContext('2d').putImageData(new ImageData(pixels, width, height), 0, 0);
  return canvas;
}

/** Dark at the edges, with a breath of the series' colour behind the part. */
function drawBackdrop(context: SKRSContext2D, accent: string, x: number, y: number): void {
  const { width, height } = context.canvas;
  const { colours, glow } = design.backdrop;
  const fillRound = (reach: number, stops: [place: number, colour: string][]) => {
    const gradient = context.createRadialGradient(x, y, 0, x, y, height * reach);
    for (const [place, colour] of stops) gradient.addColorStop(place, colour);
    context.fillStyle = gradient;
    context.fillRect(0, 0, width, height);
  };
  fillRound(0.95, colours);
  // Both stops append two hex digits of alpha, so the accent must be a colour of the form #rrggbb.
  // Fading to the same colour at alpha 0 keeps the hue to the rim.
  fillRound(glow.reach, [
    [0, accent + glow.alpha],
    [1, `${accent}00`],
  ]);
}

/** Lays a developed part on its backdrop, under its centre line. */
export function drawPicture(
  name: string,
  tier: number,
  kind: PictureKind,
  part: Canvas,
  centreLine: PartDrawing['centreLine'],
): Canvas {
  const { pictures, series, backdrop } = design;
  const { size, box, middle } = pictures[kind];
  const [width, height] = size;
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  const [x, y] = [middle[0] * width, middle[1] * height];
  // Tier 0 is read as tier 1, since forTier counts from 1. The backdrop must come before the
  // transform below, as it fills the canvas in picture pixels.
  drawBackdrop(context, series[forTier<string>(findPart(name).series, tier || 1)]!, x, y);

  // Is 1 for the full picture; a kind with the same box share and a quarter of the height gets
  // 0.25.
  const zoom = (box[1] * height) / (pictures.full.box[1] * pictures.full.size[1]);
  context.imageSmoothingQuality = 'high';
  context.translate(x - (part.width * zoom) / 2, y - (part.height * zoom) / 2);
  context.scale(zoom, zoom);
  context.drawImage(part, 0, 0);
  const { colour, width: thickness, dash } = backdrop.axis;
  // Widths and dashes are shares of the picture's height. Dividing by the zoom cancels the scale
  // set above, so they keep that share in both kinds.
  const inPart = (share: number) => (share * height) / zoom;
  context.strokeStyle = colour;
  context.lineWidth = inPart(thickness);
  context.setLineDash(dash.map(inPart));
  for (const [x0, y0, x1, y1] of centreLine) {
    context.beginPath();
    context.moveTo(x0, y0);
    context.lineTo(x1, y1);
    context.stroke();
  }
  return canvas;
}
