export interface Point {
  x: number;
  y: number;
}

const NEWTON_STEPS = 4;

// The coefficients of a cubic Bezier curve from 0 to 1 with the controls a1 and a2.
const cubic = (a1: number, a2: number) => 1 - 3 * a2 + 3 * a1;
const square = (a1: number, a2: number) => 3 * a2 - 6 * a1;
const linear = (a1: number) => 3 * a1;

const valueAt = (t: number, a1: number, a2: number) =>
  ((cubic(a1, a2) * t + square(a1, a2)) * t + linear(a1)) * t;
const slopeAt = (t: number, a1: number, a2: number) =>
  3 * cubic(a1, a2) * t * t + 2 * square(a1, a2) * t + linear(a1);

/** A cubic Bezier curve from (0, 0) to (1, 1), read as y of x. */
export class UnitBezier {
  readonly c1: Point;
  readonly c2: Point;

  constructor({ c1, c2 }: { c1?: Point; c2?: Point }) {
    if (!c1 || !c2) throw new Error('You must provide 2 control points.');
    this.c1 = c1;
    this.c2 = c2;
  }

  sample(x: number): number {
    const { c1, c2 } = this;
    if (c1.x === c1.y && c2.x === c2.y) return x;
    const y = valueAt(this.getTForX(x), c1.y, c2.y);
    // Always the same, so that a race replays as it was driven.
    return Number.isNaN(y) ? 0 : y;
  }

  getTForX(x: number): number {
    const { c1, c2 } = this;
    let t = x;
    for (let i = 0; i < NEWTON_STEPS; i++) {
      const slope = slopeAt(t, c1.x, c2.x);
      if (slope === 0) return t;
      t -= (valueAt(t, c1.x, c2.x) - x) / slope;
    }
    return t;
  }
}
