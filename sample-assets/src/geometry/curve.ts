/*
 * Turns a few design points into fine lines. `sampleCurve` cuts a plane curve into runs at its
 * corners, samples each run straight or as a spline, shortens the runs by the corner lengths and
 * fills the gaps with roundings. A closed curve without corners is a single spline instead.
 * `sampleSpaceCurve` works apart from this, without corners and without regard to `detail`.
 */
import { detail } from './detail';
import type { Vec2 } from './vector';

/** [a, b] is a smooth point; [a, b, r] is a corner, cut back by the length r on both sides and rounded. */
export type CurvePoint = [number, number] | [number, number, number];

const distance = (a: ArrayLike<number>, b: ArrayLike<number>) => Math.hypot(b[0]! - a[0]!, b[1]! - a[1]!);
const blend = (a: ArrayLike<number>, b: ArrayLike<number>, t: number): Vec2 => [
  a[0]! + (b[0]! - a[0]!) * t,
  a[1]! + (b[1]! - a[1]!) * t,
];

/** A natural cubic spline through the values at ascending places. */
function createSpline(places: number[], values: number[]): (place: number) => number {
  const n = places.length;
  // Each inner point gives an equation that ties its bend to those of its two neighbours. The
  // first and last rows stay at bend = 0, which is what makes the spline natural. Two equal places
  // would divide by zero.
  const below = new Array(n).fill(0);
  const middle = new Array(n).fill(1);
  const above = new Array(n).fill(0);
  const right = new Array(n).fill(0);
  for (let i = 1; i < n - 1; i++) {
    const before = places[i]! - places[i - 1]!;
    const after = places[i + 1]! - places[i]!;
    below[i] = before;
    middle[i] = 2 * (before + after);
    above[i] = after;
    right[i] = 6 * ((values[i + 1]! - values[i]!) / after - (values[i]! - values[i - 1]!) / before);
  }
  // Elimination from the front clears `below`; the loop after it then finds the bends from the
  // last point backwards.
  for (let i = 1; i < n; i++) {
    const factor = below[i] / middle[i - 1];
    middle[i] -= factor * above[i - 1];
    right[i] -= factor * right[i - 1];
  }
  const bend: number[] = new Array(n).fill(0);
  for (let i = n - 1; i >= 0; i--) bend[i] = (right[i] - above[i] * (bend[i + 1] ?? 0)) / middle[i];
  return (place) => {
    let i = 0;
    // Stops at the last stretch, so a place beyond the end continues that stretch's curve.
    while (i < n - 2 && place > places[i + 1]!) i++;
    const step = places[i + 1]! - places[i]!;
    const a = (places[i + 1]! - place) / step;
    const b = (place - places[i]!) / step;
    // Both cubic terms vanish where `a` or `b` is 1, so the line passes exactly through the given
    // points.
    const curved = ((a ** 3 - a) * bend[i]! + (b ** 3 - b) * bend[i + 1]!) * step * step;
    return a * values[i]! + b * values[i + 1]! + curved / 6;
  };
}

/** Points every `step` on a smooth line through all points, from one of them to another. */
function sampleSmooth(
  points: CurvePoint[],
  step: number,
  from = 0,
  to = points.length - 1,
  least = 2,
): Vec2[] {
  const places = [0];
  let length = 0;
  for (let i = 1; i < points.length; i++) {
    const distanceTo = distance(points[i - 1]!, points[i]!);
    // Places grow more slowly than distances: gaps of 1 and 16 become 1 and 8.
    places.push(places[i - 1]! + distanceTo ** 0.75);
    if (i > from && i <= to) length += distanceTo;
  }
  const count = Math.max(least, Math.round(length / step));
  const x = createSpline(
    places,
    points.map((point) => point[0]),
  );
  const y = createSpline(
    places,
    points.map((point) => point[1]),
  );
  return Array.from({ length: count + 1 }, (_, i) => {
    // Even steps in place, not in length, so the points are only roughly `step` apart.
    const place = places[from]! + ((places[to]! - places[from]!) * i) / count;
    return [x(place), y(place)];
  });
}

function sampleStraight([a, b]: CurvePoint[], step: number): Vec2[] {
  const count = Math.max(1, Math.round(distance(a!, b!) / step));
  return Array.from({ length: count + 1 }, (_, i) => blend(a!, b!, i / count));
}

/** Takes a length off the beginning of a line. */
function shorten(line: Vec2[], by: number): Vec2[] {
  if (!by) return line;
  let gone = 0;
  let i = 0;
  while (i < line.length - 2 && gone + distance(line[i]!, line[i + 1]!) < by) {
    gone += distance(line[i]!, line[i + 1]!);
    i++;
  }
  // The last stretch is never used up, since at most 98 percent of it goes, so two points always
  // remain. Taking 1.5 off stretches of length 1 drops the first and half of the second.
  const t = Math.min(0.98, Math.max(0, (by - gone) / distance(line[i]!, line[i + 1]!)));
  return [blend(line[i]!, line[i + 1]!, t), ...line.slice(i + 1)];
}

const ROUNDING_STEP = 0.006;

function roundCorner(from: Vec2, corner: Vec2, to: Vec2, radius: number): Vec2[] {
  // A quadratic curve that is pulled towards the corner. Its two ends are left out, as the
  // neighbouring runs already hold them: a length of 0.03 makes 5 steps and adds 4 points.
  const count = Math.max(3, Math.round(radius / ROUNDING_STEP));
  return Array.from({ length: count - 1 }, (_, i) => {
    const t = (i + 1) / count;
    return blend(blend(from, corner, t), blend(corner, to, t), t);
  });
}

/** Turns the few points of a design into a fine line: smooth runs between rounded corners. */
export function sampleCurve(points: CurvePoint[], isClosed = true, wantedStep = 0.012): Vec2[] {
  const step = detail.isCoarse ? Math.max(wantedStep * 3, 0.05) : wantedStep;
  const isCorner = (point: CurvePoint) => point.length > 2;
  const firstCorner = points.findIndex(isCorner);
  if (isClosed && firstCorner < 0) {
    // Only the middle of three rounds is sampled, so the seam has neighbours on both sides and the
    // loose ends of the spline lie far away. The final point repeats the first and is cut off.
    const thrice = [...points, ...points, ...points];
    return sampleSmooth(thrice, step, points.length, 2 * points.length, 8).slice(0, -1);
  }
  // A closed curve is turned to begin and end at its first corner, so that no run crosses the
  // seam.
  const line = isClosed
    ? [...points.slice(firstCorner), ...points.slice(0, firstCorner), points[firstCorner]!]
    : points;

  const runs: { line: Vec2[]; end: Vec2; radius: number }[] = [];
  let run = [line[0]!];
  line.slice(1).forEach((point, i) => {
    run.push(point);
    // `i` lags one behind the position in `line`, so `line.length - 2` is the last point, which
    // ends a run even without being a corner.
    if (!isCorner(point) && i < line.length - 2) return;
    const sampled = run.length === 2 ? sampleStraight(run, step) : sampleSmooth(run, step);
    runs.push({ line: sampled, end: sampled.at(-1)!, radius: point[2] ?? 0 });
    run = [point];
  });
  // Each run gives way to the corner before and the one after it; reversing lets `shorten` work on
  // the far end. `end` was noted earlier and still holds the uncut corner, which the rounding
  // needs.
  runs.forEach((current, i) => {
    const isLast = i === runs.length - 1;
    const radiusBefore = i ? runs[i - 1]!.radius : isClosed ? runs.at(-1)!.radius : 0;
    const shortened = shorten(current.line, radiusBefore).reverse();
    current.line = shorten(shortened, isLast && !isClosed ? 0 : current.radius).reverse();
  });

  const rounded: Vec2[] = [];
  runs.forEach(({ line, end, radius }, i) => {
    rounded.push(...line);
    const next = runs[i + 1] ?? (isClosed ? runs[0] : undefined);
    if (next && radius) rounded.push(...roundCorner(line.at(-1)!, end, next.line[0]!, radius));
  });
  // A corner of length 0 stays sharp and leaves the same point at the end of one run and the start
  // of the next; one of them goes here.
  const distinct = rounded.filter((point, i) => i === 0 || distance(point, rounded[i - 1]!) > 1e-5);
  if (isClosed && distance(distinct[0]!, distinct.at(-1)!) < 1e-5) distinct.pop();
  return distinct;
}

/** Points every `step` on a smooth line through points in space. */
export function sampleSpaceCurve(
  points: [number, number, number][],
  step: number,
): [number, number, number][] {
  const sampled: [number, number, number][] = [];
  for (let i = 0; i < points.length - 1; i++) {
    // At the ends of the line, the end point stands in for its absent neighbour.
    const [before, from, to, after] = [
      points[Math.max(0, i - 1)]!,
      points[i]!,
      points[i + 1]!,
      points[i + 2] ?? points[i + 1]!,
    ];
    const count = Math.max(
      1,
      Math.round(Math.hypot(to[0] - from[0], to[1] - from[1], to[2] - from[2]) / step),
    );
    // A cubic that gives `from` at t = 0 and `to` at t = 1, with the neighbours shaping only the
    // directions there.
    const at = (c: 0 | 1 | 2, t: number) =>
      (2 * from[c] +
        (to[c] - before[c]) * t +
        (2 * before[c] - 5 * from[c] + 4 * to[c] - after[c]) * t ** 2 +
        (-before[c] + 3 * from[c] - 3 * to[c] + after[c]) * t ** 3) /
      2;
    // Stops short of `to`, which the next stretch adds as its own beginning; the very last point
    // is added after the loop.
    for (let k = 0; k < count; k++) sampled.push([at(0, k / count), at(1, k / count), at(2, k / count)]);
  }
  return [...sampled, points.at(-1)!];
}
