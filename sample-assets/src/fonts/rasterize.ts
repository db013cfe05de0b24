import type { Vec2 } from '../geometry/vector';

/** How much of each pixel a letter covers. Its place is measured from the pen on the baseline, down positive. */
export interface Coverage {
  x: number;
  y: number;
  width: number;
  height: number;
  values: Float64Array;
}

/** Tolerates outlines that touch the next pixel only by a rounding error. */
const TOUCH = 1e-6;

/**
 * Spreads one row's part of a line, which goes from `left` to `right` and covers `area` of the row's height.
 * Each entry of `change` tells by how much the coverage grows from the pixel before it.
 */
function addLine(change: Float64Array, row: number, left: number, right: number, area: number): void {
  const first = Math.floor(left);
  const end = Math.ceil(right);
  const at = row + first;
  if (end <= first + 1) {
    const middle = (left + right) / 2 - first;
    change[at]! += area * (1 - middle);
    change[at + 1]! += area * middle;
    return;
  }
  const slope = 1 / (right - left);
  const start = 0.5 * slope * (1 - (left - first)) ** 2;
  const rest = 0.5 * slope * (right - end + 1) ** 2;
  change[at]! += area * start;
  if (end === first + 2) change[at + 1]! += area * (1 - start - rest);
  else {
    const second = slope * (1.5 - (left - first));
    change[at + 1]! += area * (second - start);
    for (let x = first + 2; x < end - 1; x++) change[row + x]! += area * slope;
    change[row + end - 1]! += area * (1 - second - (end - first - 3) * slope - rest);
  }
  change[row + end]! += area * rest;
}

/** Measures the exact area that contours cover. Their points are in pixels, down positive. */
export function rasterize(contours: Vec2[][], shift = 0): Coverage {
  let [x0, y0, x1, y1] = [
    Number.POSITIVE_INFINITY,
    Number.POSITIVE_INFINITY,
    -Number.MAX_VALUE,
    -Number.MAX_VALUE,
  ];
  for (const contour of contours) {
    for (const [x, y] of contour) {
      x0 = Math.min(x0, x);
      x1 = Math.max(x1, x);
      y0 = Math.min(y0, y);
      y1 = Math.max(y1, y);
    }
  }
  const left = Math.floor(x0 + shift + TOUCH);
  const top = Math.floor(y0 + TOUCH);
  const width = Math.max(1, Math.ceil(x1 + shift - TOUCH) - left);
  const height = Math.max(1, Math.ceil(y1 - TOUCH) - top);
  const stride = width + 2;
  const change = new Float64Array(stride * (height + 1));
  for (const contour of contours) {
    contour.forEach((start, i) => {
      const end = contour[(i + 1) % contour.length]!;
      if (start[1] === end[1]) return;
      const isDown = start[1] < end[1];
      const [[ax, ay], [bx, by]] = isDown ? [start, end] : [end, start];
      const firstY = ay - top;
      const lastY = by - top;
      const slope = (bx - ax) / (by - ay);
      let x = ax + shift - left;
      for (let row = Math.max(0, Math.floor(firstY)); row < Math.min(height, Math.ceil(lastY)); row++) {
        const part = Math.min(row + 1, lastY) - Math.max(row, firstY);
        if (part <= 0) continue;
        const next = x + slope * part;
        const from = Math.max(0, Math.min(x, next));
        const to = Math.min(width, Math.max(x, next));
        addLine(change, row * stride, from, to, isDown ? part : -part);
        x = next;
      }
    });
  }
  const values = new Float64Array(width * height);
  for (let row = 0; row < height; row++) {
    let covered = 0;
    for (let x = 0; x < width; x++) {
      covered += change[row * stride + x]!;
      values[row * width + x] = Math.min(1, Math.abs(covered));
    }
  }
  return { x: left, y: top, width, height, values };
}
