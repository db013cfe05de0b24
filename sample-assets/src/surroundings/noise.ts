/** A number from 0 to 1 for each pair of whole numbers, always the same. */
export function hash(x: number, y: number, seed = 0): number {
  let bits = Math.imul(x | 0, 374761393) ^ Math.imul(y | 0, 668265263) ^ Math.imul(seed | 0, 2147483647 - 57);
  bits = Math.imul(bits ^ (bits >>> 13), 1274126177);
  bits = Math.imul(bits ^ (bits >>> 15), 2246822519);
  return ((bits ^ (bits >>> 16)) >>> 0) / 4294967296;
}

const slopesX = Float64Array.from({ length: 256 }, (_, i) => Math.cos((i / 256) * 2 * Math.PI) * 1.5);
const slopesY = Float64Array.from({ length: 256 }, (_, i) => Math.sin((i / 256) * 2 * Math.PI) * 1.5);

/** The height at one corner's slope, away from that corner. */
function slope(corner: number, x: number, y: number): number {
  const bits = Math.imul(corner ^ (corner >>> 13), 1274126177);
  const index = ((bits ^ (bits >>> 16)) >>> 7) & 255;
  return slopesX[index]! * x + slopesY[index]! * y;
}
const fade = (t: number) => t * t * t * (t * (t * 6 - 15) + 10);

/** Smooth random hills from about -1 to 1. Nearly all the time of the surroundings is spent here. */
export function noise(x: number, y: number, seed: number): number {
  const column = Math.floor(x);
  const row = Math.floor(y);
  const right = x - column;
  const down = y - row;
  const seedBits = Math.imul(seed | 0, 1442695041);
  const left = Math.imul(column | 0, 374761393);
  const next = (left + 374761393) | 0;
  const top = Math.imul(row | 0, 668265263) ^ seedBits;
  const bottom = Math.imul((row | 0) + 1, 668265263) ^ seedBits;
  const a = slope(left ^ top, right, down);
  const b = slope(next ^ top, right - 1, down);
  const c = slope(left ^ bottom, right, down - 1);
  const d = slope(next ^ bottom, right - 1, down - 1);
  const across = fade(right);
  const upper = a + (b - a) * across;
  return upper + (c + (d - c) * across - upper) * fade(down);
}

/** Noise in several layers from about -1 to 1: each is turned, twice as fine and half as strong. */
export function fractalNoise(x: number, y: number, layers: number, seed: number): number {
  let sum = 0;
  let total = 0;
  let strength = 1;
  let layerSeed = seed | 0;
  for (let i = 0; i < layers; i++) {
    sum += strength * noise(x, y, layerSeed);
    total += strength;
    const turned = (x * 0.8 - y * 0.6) * 2.03;
    y = (x * 0.6 + y * 0.8) * 2.03;
    x = turned;
    strength *= 0.5;
    layerSeed += 17;
  }
  return sum / total;
}
