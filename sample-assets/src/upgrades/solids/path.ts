/*
 * Turns the path of a tube into points, each with its place and its share of the way, by which the
 * tube blends its radii. followPath picks the method: a helix object becomes a spring, and a list
 * of points becomes a smooth curve or straight runs with bends. refinePath then fills long gaps,
 * blending place and share alike.
 */
import { clamp, distance, mix, type Vec3 } from '../../geometry/vector';
import type { HelixShape, PartNode } from '../design';

export interface PathPoint {
  at: Vec3;
  /** Share of the given points that lie behind. */
  share: number;
}

type Path = NonNullable<PartNode['tube']>;

/** The place at `t` of a smooth curve through points, whose numbers t counts. */
export function smoothAt(points: readonly (readonly number[])[], t: number): Vec3 {
  // i stops one short of the last point, so that there is still one after it: with 4 points, t = 3
  // gives i = 2 and f = 1, which lands on the last. Neighbours beyond an end repeat the end point.
  const i = clamp(Math.floor(t), 0, points.length - 2);
  const [a, b, c, d] = [-1, 0, 1, 2].map((step) => points[clamp(i + step, 0, points.length - 1)]!) as [
    number[],
    number[],
    number[],
    number[],
  ];
  const f = t - i;
  return [0, 1, 2].map(
    (k) =>
      0.5 *
      (2 * b[k]! +
        (c[k]! - a[k]!) * f +
        (2 * a[k]! - 5 * b[k]! + 4 * c[k]! - d[k]!) * f ** 2 +
        (3 * b[k]! - a[k]! - 3 * c[k]! + d[k]!) * f ** 3),
  ) as Vec3;
}

/** A spring: its ends lie flat. */
function followHelix({ radius, height, turns, flat = 0.75, steps = 40 }: HelixShape): PathPoint[] {
  const count = Math.round(turns * steps);
  const end = flat / turns;
  // The climb speeds up over the first `flat` turns and slows down over the last, so the middle
  // must be steeper: 5 turns with 0.75 flat give end 0.15 and slope 1 / 0.85. The three parts meet
  // as long as `end` is at most a half.
  const slope = 1 / (1 - end);
  const climb = (t: number) => {
    if (t < end) return (slope * t * t) / (2 * end);
    if (t > 1 - end) return 1 - (slope * (1 - t) ** 2) / (2 * end);
    return slope * (t - end / 2);
  };
  return Array.from({ length: count + 1 }, (_, i) => {
    const share = i / count;
    const angle = share * turns * 2 * Math.PI;
    return { at: [radius * Math.cos(angle), height * climb(share), radius * Math.sin(angle)], share };
  });
}

function followSmooth(points: number[][]): PathPoint[] {
  const last = points.length - 1;
  return points.slice(0, last).flatMap((from, i) => {
    const count = Math.max(2, Math.ceil(distance(from as Vec3, points[i + 1] as Vec3) / 0.05));
    const steps = Array.from({ length: count + 1 }, (_, k) => i + k / count);
    // Later stretches drop their first step, which the stretch before has already given as its
    // last.
    return steps.slice(i ? 1 : 0).map((t) => ({ at: smoothAt(points, t), share: t / last }));
  });
}

const BEND_STEPS = 10;

function followCorners(points: number[][]): PathPoint[] {
  const last = points.length - 1;
  return points.flatMap(([x, y, z, radius = 0], i): PathPoint[] => {
    const at: Vec3 = [x!, y!, z!];
    if (!radius || i === 0 || i === last) return [{ at, share: i / last }];
    const [before, after] = [points[i - 1] as Vec3, points[i + 1] as Vec3];
    const [toBefore, toAfter] = [distance(at, before), distance(at, after)];
    // Less than half of the way to each neighbour, so two bends in a row cannot overlap.
    const cut = Math.min(radius, toBefore * 0.49, toAfter * 0.49);
    const from = mix(at, before, cut / toBefore);
    const to = mix(at, after, cut / toAfter);
    return Array.from({ length: BEND_STEPS + 1 }, (_, k) => {
      const t = k / BEND_STEPS;
      // A quadratic curve pulled towards the corner. Its share runs from a tenth of a stretch
      // before the point to a tenth after: the middle one of three points goes from 0.45 to 0.55.
      return { at: mix(mix(from, at, t), mix(at, to, t), t), share: (i + (t - 0.5) * 0.2) / last };
    });
  });
}

export function followPath(path: Path, isSmooth = false): PathPoint[] {
  if (!Array.isArray(path)) return followHelix(path.helix);
  return isSmooth ? followSmooth(path) : followCorners(path);
}

/** The same path with points at least every `step`. */
export function refinePath(points: PathPoint[], step: number): PathPoint[] {
  // Each point after the first brings the steps that lead up to it, itself last: a gap of 0.25
  // with step 0.1 becomes three.
  return points.flatMap((point, i) => {
    const before = points[i - 1];
    if (!before) return [point];
    const count = Math.max(1, Math.ceil(distance(point.at, before.at) / step));
    return Array.from({ length: count }, (_, k) => {
      const t = (k + 1) / count;
      return { at: mix(before.at, point.at, t), share: before.share + (point.share - before.share) * t };
    });
  });
}
