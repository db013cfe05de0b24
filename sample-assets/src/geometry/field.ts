import { dot, type Vec2, type Vec3 } from './vector';

/** Signed distance on a surface, at a point with its normal; negative inside. */
export type Field = (point: Vec3, normal: Vec3) => number;

/** How a picture's axes lie in space when one looks at the car from somewhere, and where that is. */
export interface ViewAxes {
  right: Vec3;
  up: Vec3;
  towardsEye: Vec3;
}
const HALF = Math.SQRT1_2;
/** The corner views look diagonally, so that one flat curve runs round a corner without distortion. */
export const views = {
  side: { right: [1, 0, 0], up: [0, 1, 0], towardsEye: [0, 0, 1] },
  top: { right: [1, 0, 0], up: [0, 0, 1], towardsEye: [0, 1, 0] },
  front: { right: [0, 0, 1], up: [0, 1, 0], towardsEye: [-1, 0, 0] },
  rear: { right: [0, 0, 1], up: [0, 1, 0], towardsEye: [1, 0, 0] },
  frontCorner: { right: [HALF, 0, HALF], up: [0, 1, 0], towardsEye: [-HALF, 0, HALF] },
  rearCorner: { right: [-HALF, 0, HALF], up: [0, 1, 0], towardsEye: [HALF, 0, HALF] },
} satisfies Record<string, ViewAxes>;
export type View = keyof typeof views;

/** Signed distance to a closed line, and the direction in which it grows. */
export function createOutlineDistance(
  line: Vec2[],
): (x: number, y: number) => [distance: number, gx: number, gy: number] {
  const xs = line.map(([x]) => x);
  const ys = line.map(([, y]) => y);
  const [left, right, bottom, top] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const farAway = 0.08;
  return (x, y) => {
    const outX = Math.max(left - x, 0, x - right);
    const outY = Math.max(bottom - y, 0, y - top);
    if (outX > farAway || outY > farAway) {
      const distance = Math.hypot(outX, outY);
      return [distance, (Math.sign(x - left) * outX) / distance, (Math.sign(y - bottom) * outY) / distance];
    }
    // No pairs of numbers in here: this loop takes most of the time that cutting does.
    let best = Number.POSITIVE_INFINITY;
    let bestX = 0;
    let bestY = 0;
    let isInside = false;
    for (let i = 0; i < line.length; i++) {
      const j = i + 1 < line.length ? i + 1 : 0;
      const ax = xs[i]!;
      const ay = ys[i]!;
      const ex = xs[j]! - ax;
      const ey = ys[j]! - ay;
      const t = Math.min(1, Math.max(0, ((x - ax) * ex + (y - ay) * ey) / (ex * ex + ey * ey)));
      const dx = x - ax - ex * t;
      const dy = y - ay - ey * t;
      const squared = dx * dx + dy * dy;
      if (squared < best) {
        best = squared;
        bestX = dx;
        bestY = dy;
      }
      if (ay > y !== ys[j]! > y && x < (ex * (y - ay)) / ey + ax) isInside = !isInside;
    }
    const distance = Math.sqrt(best) || 1e-9;
    const sign = isInside ? -1 : 1;
    return [sign * distance, (sign * bestX) / distance, (sign * bestY) / distance];
  };
}

/**
 * The distance as measured on the surface, which is longer than in the picture where the surface turns away: so gaps
 * keep their width all round. `steepest` limits that.
 */
const onSurface = (distance: number, slope: number, steepest = 0.35) =>
  distance / Math.max(steepest, Math.sqrt(Math.max(0, 1 - slope * slope)));

/** Inside a closed line that is drawn in a view. */
export function insideOutline(line: Vec2[], view: View): Field {
  const measure = createOutlineDistance(line);
  const { right, up }: ViewAxes = views[view];
  return (point, normal) => {
    const [distance, gx, gy] = measure(dot(point, right), dot(point, up));
    return onSurface(distance, gx * dot(right, normal) + gy * dot(up, normal));
  };
}

/** Inside a circle in side view. */
export function insideCircle(x: number, y: number, radius: number): Field {
  return (point, normal) => {
    const [dx, dy] = [point[0] - x, point[1] - y];
    const distance = Math.hypot(dx, dy) || 1e-9;
    return onSurface(distance - radius, (dx * normal[0] + dy * normal[1]) / distance, 0.4);
  };
}

export const above =
  (height: number): Field =>
  (point, normal) =>
    onSurface(height - point[1], normal[1]);

export const both =
  (a: Field, b: Field): Field =>
  (point, normal) =>
    Math.max(a(point, normal), b(point, normal));
