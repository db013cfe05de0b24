/*
 * Turns the curves of the design tables into lines and into fields that meshes can be cut with.
 * Names are looked up first, and an unknown one throws; circles bypass this, as they have no
 * points.
 */
import { type CurvePoint, sampleCurve } from '../geometry/curve';
import { above, both, type Field, insideCircle, insideOutline, type View } from '../geometry/field';
import type { Vec2 } from '../geometry/vector';
import { type Curve, type Outline, outlines } from './design';

function resolve(curve: Exclude<Curve, { circle: unknown }>): Outline {
  const outline = typeof curve === 'string' ? outlines[curve] : curve;
  if (!outline) throw new Error(`the car has no outline "${curve}"`);
  return outline;
}

/** The whole line of an outline. */
export function drawOutline(curve: Exclude<Curve, { circle: unknown }>): Vec2[] {
  const { view, points, symmetric } = resolve(curve);
  if (!symmetric) return sampleCurve(points);
  const across = view === 'top' ? 1 : 0;
  // Points on the middle line are not mirrored, or they would come twice. The rest is reversed to
  // lead back to the start: in front view [0, 1], [0.5, 1], [0.5, 0], [0, 0] gains [-0.5, 0],
  // [-0.5, 1].
  const mirrored = points
    .filter((point) => Math.abs(point[across]) > 1e-9)
    .map((point) => {
      // A copy, since the points belong to the shared tables.
      const other = point.slice() as CurvePoint;
      other[across] = -point[across];
      return other;
    });
  return sampleCurve([...points, ...mirrored.reverse()]);
}

export function inside(curve: Curve): Field {
  if (typeof curve === 'object' && 'circle' in curve) return insideCircle(...curve.circle);
  const outline = resolve(curve);
  const field = insideOutline(drawOutline(outline), outline.view);
  return outline.above ? both(field, above(outline.above)) : field;
}

/** From where a curve is drawn. */
export const viewOf = (curve: Curve): View =>
  typeof curve === 'object' && 'circle' in curve ? 'side' : resolve(curve).view;
