/*
 * Turns each kind of outline into short pieces with normals. drawShape picks by kind: a circle is
 * computed directly, while gears, sectors, hulls and polygons first become corners of x, y and
 * rounding, which drawOutline rounds and cuts up. Corners must run against the clock for normals
 * to point outwards, so a plain list that runs the other way is reversed first.
 */
import { clamp, type Vec2 } from '../../geometry/vector';
import type { Circle, Corner, GearShape, HoleCircle, Outline } from '../design';
import { drawOutline, type OutlinePiece } from './outline';

const RADIANS = Math.PI / 180;
const polar = (radius: number, angle: number): Vec2 => [radius * Math.cos(angle), radius * Math.sin(angle)];

/**
 * Twice the signed area, positive against the clock: a unit square gives 2.
 */
export const areaOf = (points: readonly (readonly [x: number, y: number, ...rest: unknown[]])[]): number =>
  points.reduce((sum, [x, y], i) => {
    const [nextX, nextY] = points[(i + 1) % points.length]!;
    return sum + x * nextY - y * nextX;
  }, 0);

const circlePoints = ([x, y, radius]: Circle, steps: number): Vec2[] =>
  Array.from({ length: steps }, (_, i) => {
    const [dx, dy] = polar(radius, (i / steps) * 2 * Math.PI);
    return [x + dx, y + dy];
  });

/**
 * Larger circles get more steps by default: radius 0.5 gives 44, and from about 1.37 on it stays
 * at 96.
 */
function drawCircle(circle: Circle, steps = clamp(Math.round(14 + circle[2] * 60), 10, 96)): OutlinePiece[] {
  const ring = circlePoints(circle, steps);
  const step = (2 * Math.PI) / steps;
  const point = (i: number) => {
    // The last piece ends at i = steps: its place wraps round to the first point, while `along`
    // goes on to the full circumference instead of jumping back to 0.
    const [x, y] = ring[i % steps]!;
    const [nx, ny] = polar(1, i * step);
    return { x, y, nx, ny, along: i * step * circle[2] };
  };
  return ring.map((_, i) => [point(i), point(i + 1)]);
}

/** Room is left between the arcs' points and the corners, which need it for their rounding. */
function sectorCorners([inner, outer, from, to, rounding = 0.02]: [
  number,
  number,
  number,
  number,
  number?,
]): Corner[] {
  const corner = (radius: number, degrees: number, round: number): Corner => [
    ...polar(radius, degrees * RADIANS),
    round,
  ];
  const arc = (radius: number, start: number, end: number): Corner[] => {
    // Degrees kept free beside each corner, at most a third of the arc: rounding 0.02 at radius 1
    // gives about 2.5. The sign follows the direction, as the inner arc runs backwards.
    const room = Math.min((to - from) / 3, (2.2 * rounding) / radius / RADIANS) * Math.sign(end - start);
    const length = end - start - 2 * room;
    // Points lie at most 5 degrees apart and take the arc's own radius as their rounding.
    const steps = Math.ceil(Math.abs(length) / 5);
    return [
      corner(radius, start, rounding),
      ...Array.from({ length: steps + 1 }, (_, i) =>
        corner(radius, start + room + (length * i) / steps, radius),
      ),
      corner(radius, end, rounding),
    ];
  };
  // Out along the outer arc and back along the inner one, which is against the clock while `from`
  // is less than `to`.
  return [...arc(outer, from, to), ...arc(inner, to, from)];
}

/**
 * Convex hull as a monotone chain: the points, sorted by x and then y, are walked forwards for the
 * lower half and backwards for the upper.
 */
function hullCorners(circles: Circle[]): Corner[] {
  const points = circles
    .flatMap((circle) => circlePoints(circle, 48))
    .sort((a, b) => a[0] - b[0] || a[1] - b[1]);
  const half = (list: Vec2[]) => {
    const line: Vec2[] = [];
    const turnsInwards = ([x, y]: Vec2) => {
      const [a, b] = line.slice(-2) as [Vec2, Vec2];
      return (b[0] - a[0]) * (y - a[1]) - (b[1] - a[1]) * (x - a[0]) <= 1e-9;
    };
    for (const point of list) {
      // Drops points until the line turns left, which keeps it convex and leaves out points on a
      // straight edge. The test needs two points to measure from.
      while (line.length > 1 && turnsInwards(point)) line.pop();
      line.push(point);
    }
    // The other half starts with this last point.
    return line.slice(0, -1);
  };
  return [...half(points), ...half(points.toReversed())];
}

/**
 * Widths are shares of one tooth's pitch: with 10 teeth that is 36 degrees, and a foot of 0.56
 * takes 20.16 of them. `lean` shifts the tip alone, so the flanks slant differently.
 */
function gearCorners({ teeth, root, tip, top = 0.28, foot = 0.56, lean = 0 }: GearShape): Corner[] {
  const tooth = [
    [root, -foot / 2],
    [tip, -top / 2 + lean],
    [tip, top / 2 + lean],
    [root, foot / 2],
  ] as const;
  return Array.from({ length: teeth }, (_, i) =>
    tooth.map(([radius, share]) => polar(radius, ((i + share) * 2 * Math.PI) / teeth)),
  ).flat();
}

/**
 * Turns about the origin; whatever follows x and y, a rounding or a circle's radius, is carried
 * over unchanged.
 */
const turnCorner = ([x, y, ...rest]: Corner | Circle, degrees: number): Corner => {
  const [cos, sin] = polar(1, degrees * RADIANS);
  return [x * cos - y * sin, x * sin + y * cos, ...rest] as Corner;
};

/** Any outline in short pieces, against the clock. */
export function drawShape(shape: Outline, edge: number): OutlinePiece[] {
  if (Array.isArray(shape)) return drawOutline(areaOf(shape) < 0 ? shape.toReversed() : shape, true, edge);
  if (shape.circle) return drawCircle(shape.circle, shape.steps);
  if (shape.gear) return drawOutline(gearCorners(shape.gear), true, edge);
  if (shape.sector) return drawOutline(sectorCorners(shape.sector), true, edge);
  if (shape.hull) return drawOutline(hullCorners(shape.hull), true);
  if (shape.poly) {
    const [count, radius, rounding = edge, turn = 0] = shape.poly;
    const corners = circlePoints([0, 0, radius], count).map((point) =>
      turnCorner([...point, rounding], turn),
    );
    return drawOutline(corners, true, edge);
  }
  throw new Error(`unknown outline ${JSON.stringify(shape)}`);
}

/**
 * Copies are spread evenly round the origin: 4 around from 45 stand at 45, 135, 225 and 315
 * degrees.
 */
export const repeatHole = ({ around, from = 0, hole }: HoleCircle): Outline[] =>
  Array.from({ length: around }, (_, i) => {
    const degrees = from + (i * 360) / around;
    return Array.isArray(hole)
      ? hole.map((corner) => turnCorner(corner, degrees))
      : { ...hole, circle: turnCorner(hole.circle, degrees) as Circle };
  });
