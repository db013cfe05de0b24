import { type Canvas, createCanvas, Path2D } from '@napi-rs/canvas';
import { clamp } from '../geometry/vector';
import type { Pixels } from '../shared/png';
import { smooth } from '../surroundings/math';
import data from './decals.json';

export interface Outline {
  d: string;
  /** How bright it is, when not wholly. */
  red?: number;
}

/** Filled outlines on black, painted in order. */
function drawOutlines(outlines: Outline[], [width, height]: number[], pixels: number): Canvas {
  const canvas = createCanvas(pixels, Math.round((pixels * height!) / width!));
  const context = canvas.getContext('2d');
  context.fillStyle = '#000';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.scale(canvas.width / width!, canvas.height / height!);
  for (const { d, red = 1 } of outlines) {
    const value = Math.round(255 * red);
    context.fillStyle = `rgb(${value},${value},${value})`;
    context.fill(new Path2D(d), 'evenodd');
  }
  return canvas;
}

export const drawTyre = (width: number): Canvas => drawOutlines(data.tyre.paths, data.tyre.size, width);

/** The strength of a decal at each place, as the paint reads it. */
export function drawDecal(outlines: Outline[], pixels: number): Pixels {
  const { width, height, ...canvas } = read(drawOutlines(outlines, data.size, pixels));
  return { width, height, data: canvas.data.filter((_, i) => i % 4 === 0) };
}

function read(canvas: Canvas): Pixels {
  const { width, height } = canvas;
  return { width, height, data: canvas.getContext('2d').getImageData(0, 0, width, height).data };
}

/** A picture from a function of the place, which is given in the drawing's own units. */
function plot(
  [width, height]: [number, number],
  [unitsX = 0, unitsY = 0]: number[],
  colorAt: (x: number, y: number) => number[],
): Pixels {
  const pixels = new Uint8Array(width * height * 3);
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const color = colorAt(((column + 0.5) * unitsX) / width, ((row + 0.5) * unitsY) / height);
      pixels.set(color, 3 * (row * width + column));
    }
  }
  return { width, height, data: pixels };
}

type Bolt = (typeof data.plate.bolts)[number];

/** A washer, and on it a round head with a hexagon socket. */
function boltHeight(bolt: Bolt, x: number, y: number): number {
  const distance = Math.hypot(x - bolt.x, y - bolt.y);
  const flats = [0, 60, 120].map((turn) => {
    const angle = ((bolt.turn + turn) * Math.PI) / 180;
    return Math.abs((x - bolt.x) * Math.cos(angle) + (y - bolt.y) * Math.sin(angle));
  });
  const socket = smooth(0, 1, (bolt.socket - Math.max(...flats)) / 1.2 + 0.5);
  return (
    1.2 * smooth(0, 1.5, bolt.washer - distance) +
    bolt.height * Math.sqrt(clamp(1 - (distance / bolt.radius) ** 2)) -
    0.9 * bolt.height * socket
  );
}

function plateHeight(x: number, y: number): number {
  const { size, rim, bolts } = data.plate;
  const bolt = bolts.find(
    (candidate) => Math.hypot(x - candidate.x, y - candidate.y) <= candidate.washer + 2,
  );
  if (bolt) return boltHeight(bolt, x, y);
  const [width = 0, height = 0] = size;
  const dx = Math.abs(x - width / 2) - width / 2 + rim.inset + rim.radius;
  const dy = Math.abs(y - height / 2) - height / 2 + rim.inset + rim.radius;
  const fromRim = Math.hypot(Math.max(dx, 0), Math.max(dy, 0)) + Math.min(Math.max(dx, dy), 0) - rim.radius;
  return rim.height * smooth(rim.width, rim.width / 3, Math.abs(fromRim));
}

/** The relief of the number plate as tangent-space normals: red to the right, green up. */
export function drawPlateNormals(width: number): Pixels {
  const STEP = 0.5;
  const [unitsX = 0, unitsY = 0] = data.plate.size;
  return plot([width, Math.round((width * unitsY) / unitsX)], data.plate.size, (x, y) => {
    const right = (plateHeight(x - STEP, y) - plateHeight(x + STEP, y)) / (2 * STEP);
    const up = (plateHeight(x, y + STEP) - plateHeight(x, y - STEP)) / (2 * STEP);
    const length = Math.hypot(right, up, 1);
    return [right, up, 1].map((value) => Math.round(127.5 + (127.5 * value) / length));
  });
}

const { shadow } = data;
/** The car seen from above, in metres: one half, and its mirror image backwards. */
const plan = [...shadow.plan, ...shadow.plan.map(([x, z]) => [x!, -z!]).reverse()] as [number, number][];

/** How far a place on the ground lies from the plan; negative below the car. */
function distanceToPlan(x: number, z: number): number {
  let distance = Number.POSITIVE_INFINITY;
  let isInside = false;
  plan.forEach(([ax, az], i) => {
    const [bx, bz] = plan[(i + 1) % plan.length]!;
    const dx = bx - ax;
    const dz = bz - az;
    const along = clamp(((x - ax) * dx + (z - az) * dz) / (dx * dx + dz * dz || 1));
    distance = Math.min(distance, Math.hypot(x - ax - along * dx, z - az - along * dz));
    if (az > z !== bz > z && x < ax + (dx * (z - az)) / dz) isInside = !isInside;
  });
  return isInside ? -distance : distance;
}

/** How high the car is at the side that a place lies on: low at its nose and tail. */
function heightBeside(x: number, z: number): number {
  const [nose = 0, tail = 0] = shadow.low;
  const ends = Math.max(0, Math.abs(x - shadow.centre[0]!) - 1.9) ** 2;
  const sides = Math.max(0, Math.abs(z) - 0.6) ** 2;
  const side = (sides + 1e-6) / (ends + sides + 2e-6);
  return (x < shadow.centre[0]! ? nose : tail) * (1 - side) + shadow.high * side;
}

/** How much of the sky a place on the ground sees past the car. */
function openSky(x: number, z: number): number {
  const distance = distanceToPlan(x, z);
  const height = distance < 0 ? shadow.clearance : heightBeside(x, z);
  let open = 0.5 + (0.5 * distance) / Math.hypot(distance, height);
  for (const tyre of shadow.tyres) {
    const dx = Math.max(0, Math.abs(x - tyre.x) - 0.05) / 0.13;
    const dz = Math.max(0, Math.abs(Math.abs(z) - tyre.z) - tyre.width / 2 + 0.03) / 0.06;
    open *= 1 - 0.97 * smooth(1.5, 0.5, Math.hypot(dx, dz));
  }
  return open;
}

/** The soft shadow below the car. */
export function drawShadow(pixels: number): Pixels {
  const [width = 0, height = 0] = shadow.size;
  const [centreX = 0, centreZ = 0] = shadow.centre;
  return plot([pixels, pixels], shadow.size, (x, y) => {
    const toEdge = Math.min(x, width - x, y, height - y);
    const open = openSky(centreX - width / 2 + x, centreZ - height / 2 + y);
    const value = Math.round(255 * (1 - (1 - open) ** shadow.soft * smooth(0, shadow.fade, toEdge)));
    return [value, value, value];
  });
}
