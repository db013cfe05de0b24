import { getEcho } from './getEcho';
import { Ranged } from './Ranged';
import type { Point } from './UnitBezier';

/** A point that the curve passes, and the handle with which it leaves; it arrives from the handle's other side. */
export interface Anchor {
  p: Point;
  c: Point;
}

const AXES = ['x', 'y'] as const;

/** A smooth curve through any number of anchors. */
export class Multi {
  readonly beziers: readonly Ranged[];

  constructor(anchors: readonly Anchor[]) {
    this.beziers = anchors.slice(1).map(({ p, c }, i) => {
      const start = anchors[i]!;
      return new Ranged({
        p1: getEcho(start.p, AXES),
        c1: getEcho(start.c, AXES),
        p2: getEcho(p, AXES),
        c2: getEcho(c, AXES, [(x) => 2 * p.x - x, (y) => 2 * p.y - y]),
      });
    });
  }

  /** −1 where the curve has no value. */
  sample = (x: number): number => this.getCurveAtSample(x)?.sample(x) ?? -1;

  getCurveAtSample(x: number): Ranged | undefined {
    return this.beziers[this.getIndexOfCurveAtSample(x)];
  }

  getIndexOfCurveAtSample(x: number): number {
    const { beziers } = this;
    for (let i = 0; i < beziers.length; i++) {
      const { p1, p2 } = beziers[i]!;
      if (p1.x <= x && x <= p2.x) return i;
    }
    return -1;
  }

  getStart(): number {
    return this.beziers[0]!.p1.x;
  }

  getEnd(): number {
    return this.beziers.at(-1)!.p2.x;
  }
}
