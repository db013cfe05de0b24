import { ShapeUtils, Vector2 } from 'three';
import type { Vec2 } from '../geometry/vector';

/** How far a flattened curve may stray from the drawn one. The largest words show a unit as 3 pixels. */
const TOLERANCE = 0.06;

const isSame = (a: Vector2, b: Vector2) => a.distanceToSquared(b) < 1e-8;

/** Only as many points as the bend needs. */
function* flattenCurve([a, b, c, d]: [Vector2, Vector2, Vector2, Vector2]): Generator<Vector2> {
  const bend = Math.max(
    Math.hypot(a.x - 2 * b.x + c.x, a.y - 2 * b.y + c.y),
    Math.hypot(b.x - 2 * c.x + d.x, b.y - 2 * c.y + d.y),
  );
  const steps = Math.max(1, Math.ceil(Math.sqrt((0.75 * bend) / TOLERANCE)));
  for (let i = 1; i <= steps; i++) {
    const t = i / steps;
    const s = 1 - t;
    const [wa, wb, wc, wd] = [s ** 3, 3 * s * s * t, 3 * s * t * t, t ** 3];
    yield new Vector2(wa * a.x + wb * b.x + wc * c.x + wd * d.x, wa * a.y + wb * b.y + wc * c.y + wd * d.y);
  }
}

/** The closed lines of an outline that is written with absolute M, L, C and Z. */
function readRings(outline: string): Vector2[][] {
  const rings: Vector2[][] = [];
  for (const [, command, numbers = ''] of outline.matchAll(/([MLC])([^MLCZ]*)/g)) {
    const values = numbers
      .trim()
      .split(/[\s,]+/)
      .map(Number);
    const points = values.flatMap((x, i) => (i % 2 ? [] : new Vector2(x, values[i + 1])));
    const ring = rings.at(-1)!;
    if (command === 'M') rings.push(points);
    else if (command === 'L') ring.push(...points);
    else ring.push(...flattenCurve([ring.at(-1)!, points[0]!, points[1]!, points[2]!]));
  }
  return rings.map((ring) => ring.filter((point, i) => !isSame(point, ring[(i + 1) % ring.length]!)));
}

/** Triangles that fill closed shapes; each shape's first line is its edge, and the others are its holes. */
export function fillOutlines(outlines: string[]): { points: Vec2[]; index: number[] } {
  const points: Vec2[] = [];
  const index: number[] = [];
  for (const outline of outlines) {
    const [edge = [], ...holes] = readRings(outline);
    for (const triangle of ShapeUtils.triangulateShape(edge, holes))
      index.push(...triangle.map((corner) => points.length + corner));
    for (const { x, y } of [edge, ...holes].flat()) points.push([x, y]);
  }
  return { points, index };
}
