/*
 * Moves any curve into the unit square, where UnitBezier can solve it, and moves each result back.
 * The constructor works out the offset and scale of both axes once, and sample relies on them.
 */
import { type Axis, createNormalizedRelationship } from './createNormalizedRelationship';
import { type Point, UnitBezier } from './UnitBezier';

interface RangedPoints {
  p1: Point;
  p2: Point;
  c1: Point;
  c2: Point;
}

/** A cubic Bezier curve between any two points, read as y of x. */
export class Ranged implements RangedPoints {
  readonly p1: Point;
  readonly p2: Point;
  readonly c1: Point;
  readonly c2: Point;
  /**
   * Filled in place by the constructor, as is transform; UnitBezier then holds these same objects.
   */
  readonly cn1: Point = { x: 0, y: 0 };
  readonly cn2: Point = { x: 0, y: 0 };
  readonly transform: Record<'x' | 'y', Axis> = { x: { offset: 0, scale: 1 }, y: { offset: 0, scale: 1 } };
  readonly bezier: UnitBezier;

  constructor({ p1, p2, c1, c2 }: Partial<RangedPoints>) {
    if (!p1 || !p2 || !c1 || !c2) throw new Error('You must provide 2 points and 2 control points.');
    this.p1 = p1;
    this.p2 = p2;
    this.c1 = c1;
    this.c2 = c2;
    const { cn1, cn2, transform } = this;
    createNormalizedRelationship(['x', 'y'], p1, p2, [c1, c2], [cn1, cn2], transform);
    this.bezier = new UnitBezier({ c1: cn1, c2: cn2 });
  }

  sample(position: number): number {
    const { x, y } = this.transform;
    // With x from 10 to 20 and y from 0 to 100, position 15 becomes 0.5 on the unit curve; a
    // result of 0.5 becomes 50.
    return this.bezier.sample((position - x.offset) / x.scale) * y.scale + y.offset;
  }
}
