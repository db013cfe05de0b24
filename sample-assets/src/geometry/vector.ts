/**
 * Arithmetic on points and directions held as plain tuples, with a few functions of a single
 * number. Each vector function returns a new tuple and leaves its arguments unchanged, so calls
 * can be nested freely.
 */
export type Vec2 = [number, number];
export type Vec3 = [number, number, number];

export const add = (a: Vec3, b: Vec3): Vec3 => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
export const subtract = (a: Vec3, b: Vec3): Vec3 => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
export const scale = (a: Vec3, s: number): Vec3 => [a[0] * s, a[1] * s, a[2] * s];
export const dot = (a: Vec3, b: Vec3): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
export const cross = (a: Vec3, b: Vec3): Vec3 => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
export const length = (a: Vec3): number => Math.hypot(a[0], a[1], a[2]);
export const distance = (a: Vec3, b: Vec3): number => Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);
/**
 * A vector of length 0 is divided by 1 instead, so it comes back as zeros and not as NaN.
 */
export const normalize = (a: Vec3): Vec3 => scale(a, 1 / (length(a) || 1));
/** a + s·b */
export const addScaled = (a: Vec3, b: Vec3, s: number): Vec3 => [
  a[0] + b[0] * s,
  a[1] + b[1] * s,
  a[2] + b[2] * s,
];
export const mix = (a: Vec3, b: Vec3, t: number): Vec3 => [
  a[0] + (b[0] - a[0]) * t,
  a[1] + (b[1] - a[1]) * t,
  a[2] + (b[2] - a[2]) * t,
];

export const clamp = (value: number, low = 0, high = 1): number => Math.min(high, Math.max(low, value));
/** From 0 to 1 without a bend at either end. */
export function smoothStep(value: number): number {
  const t = clamp(value);
  return t * t * (3 - 2 * t);
}
/** The value at `x` of straight lines through points [x, value]. */
export function interpolate(points: Vec2[], x: number): number {
  // The points must ascend in x, since the first one at or beyond `x` ends the segment. With [0,
  // 10] and [4, 30], x = 1 gives 10 + 20 * 1 / 4 = 15.
  const next = points.findIndex(([at]) => x <= at);
  if (next === 0) return points[0]![1];
  // Beyond the last point its value holds, as the first one's does before it. An empty list also
  // lands here and throws.
  if (next < 0) return points.at(-1)![1];
  const [x0, a] = points[next - 1]!;
  const [x1, b] = points[next]!;
  return a + ((b - a) * (x - x0)) / (x1 - x0);
}
