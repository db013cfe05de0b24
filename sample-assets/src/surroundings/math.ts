import { clamp } from '../geometry/vector';

export const DEGREE = Math.PI / 180;

export const mix = (a: number, b: number, share: number): number => a + (b - a) * share;

/** Rises softly from 0 at `from` to 1 at `to`; falls when `to` is the smaller one. */
export function smooth(from: number, to: number, value: number): number {
  const t = clamp((value - from) / (to - from));
  return t * t * (3 - 2 * t);
}

/** How far a value lies from the nearest multiple of a step; negative below it. */
export const fromNearest = (value: number, step: number): number => value - Math.round(value / step) * step;

/** 1 on a line of this half width, 0 beside it, with an edge as soft as a texel is wide. */
export const onLine = (distance: number, half: number, texel: number): number =>
  smooth(half + texel, half - texel * 0.5, Math.abs(distance));

/** A table of numbers over a grid, read between its points. */
export class Grid {
  readonly values: Float32Array;

  constructor(
    readonly size: number,
    valueAt: (x: number, y: number) => number,
  ) {
    this.values = new Float32Array(size * size);
    for (let y = 0; y < size; y++)
      for (let x = 0; x < size; x++) this.values[y * size + x] = valueAt(x / (size - 1), y / (size - 1));
  }

  /** Both places go from 0 to 1. */
  read(x: number, y: number): number {
    const { size, values } = this;
    const column = clamp(x, 0, 0.9999) * (size - 1);
    const row = clamp(y, 0, 0.9999) * (size - 1);
    const at = Math.floor(row) * size + Math.floor(column);
    const right = column % 1;
    return mix(
      mix(values[at]!, values[at + 1]!, right),
      mix(values[at + size]!, values[at + size + 1]!, right),
      row % 1,
    );
  }
}
