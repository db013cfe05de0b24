import { createCanvas, Path2D, type SKRSContext2D } from '@napi-rs/canvas';
import type { Pixels } from '../shared/png';
import data from './badges.json';

/** Colours are names of the palette. */
interface Shape {
  d: string;
  fill?: string;
  stroke?: string;
  width?: number;
  /** Letters close up when only their outline is drawn small. */
  text?: boolean;
}

export interface Badge {
  index: number;
  /** Its outline tells what kind of deed it was, its emblem which. */
  plate: string;
  emblem: Shape[];
}

interface Design {
  size: number;
  ground: string;
  colours: Record<string, string>;
  rim: number;
  /** Colours and line widths of what is not earned yet. */
  quiet: { line: string; dark: string; text: string; plate: number; emblem: number };
  plates: Record<string, { d: string; field: string; rim: string }>;
  badges: Record<string, Badge>;
}

export const design = data as unknown as Design;
const { size, ground, colours, rim, quiet, plates } = design;
const UNITS = 100;
/** Stays white all round: lists cut the picture a little outside its edge, where its last pixels go on. */
const MARGIN = 4;

const fill = (context: SKRSContext2D, path: Path2D, colour: string) => {
  context.fillStyle = colours[colour] ?? colour;
  context.fill(path, 'evenodd');
};
const stroke = (context: SKRSContext2D, path: Path2D, colour: string, width: number) => {
  context.strokeStyle = colours[colour] ?? colour;
  context.lineWidth = width;
  context.stroke(path);
};

function drawEarned(context: SKRSContext2D, { plate, emblem }: Badge): void {
  const { d, field, rim: rimColour } = plates[plate]!;
  const outline = new Path2D(d);
  fill(context, outline, field);
  stroke(context, outline, rimColour, rim);
  for (const shape of emblem) {
    const path = new Path2D(shape.d);
    if (shape.fill) fill(context, path, shape.fill);
    else stroke(context, path, shape.stroke!, shape.width!);
  }
}

/** The same as a line drawing, where later shapes still hide earlier ones. */
function drawMissing(context: SKRSContext2D, { plate, emblem }: Badge): void {
  stroke(context, new Path2D(plates[plate]!.d), quiet.line, quiet.plate);
  for (const shape of emblem) {
    const path = new Path2D(shape.d);
    const { width = 0 } = shape;
    if (shape.text) {
      fill(context, path, quiet.text);
    } else if (shape.fill) {
      fill(context, path, shape.fill === 'darkGray' ? quiet.dark : ground);
      stroke(context, path, quiet.line, quiet.emblem);
    } else if (width > 2.4 * quiet.emblem) {
      // A wide line becomes its own outline.
      stroke(context, path, quiet.line, width + quiet.emblem);
      stroke(context, path, ground, width - quiet.emblem);
    } else {
      stroke(context, path, quiet.line, quiet.emblem);
    }
  }
}

/** Stands on white and has no alpha: lists show the colours only. */
export function drawBadge(badge: Badge, isEarned: boolean): Pixels {
  const context = createCanvas(size, size).getContext('2d');
  context.fillStyle = ground;
  context.fillRect(0, 0, size, size);
  context.translate(MARGIN, MARGIN);
  context.scale((size - 2 * MARGIN) / UNITS, (size - 2 * MARGIN) / UNITS);
  context.lineJoin = 'round';
  context.lineCap = 'round';
  if (isEarned) drawEarned(context, badge);
  else drawMissing(context, badge);
  return { width: size, height: size, data: context.getImageData(0, 0, size, size).data };
}
