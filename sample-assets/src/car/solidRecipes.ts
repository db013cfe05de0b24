/*
 * Builds the pieces whose shape comes from the recipe alone, without a look at the body surface.
 * Each maker turns its recipe into cross-sections, a profile or a path, and leaves the triangles
 * to `loft`, `lathe` or `createTube`.
 */
import { sampleCurve, sampleSpaceCurve } from '../geometry/curve';
import { type ViewAxes, views } from '../geometry/field';
import { createTube, lathe, loft } from '../geometry/solids';
import { moveMesh, type TriangleMesh } from '../geometry/TriangleMesh';
import { addScaled, scale, type Vec2, type Vec3 } from '../geometry/vector';
import { type BladeRecipe, body, type ExtrudeRecipe, type LatheRecipe, type TubeRecipe } from './design';

// Pieces with a shape of their own.

const radians = (degrees: number) => (degrees * Math.PI) / 180;

export function makeBlade({ shape, stations, angle = 40 }: BladeRecipe): TriangleMesh {
  const section = body.sections[shape]!;
  // Each station scales the shared section, turns it about z and moves it into place. With length
  // 2 and turn 90, the section point [1, 0] lands at [x, y + 2, z].
  const sections = stations.map(([x, y, z, length, thickness, turn = 0]) => {
    const [cosine, sine] = [Math.cos(radians(turn)), Math.sin(radians(turn))];
    return section.map(([u, v]): Vec3 => {
      const [along, up] = [u * length, v * thickness];
      return [x + along * cosine - up * sine, y + along * sine + up * cosine, z];
    });
  });
  return loft(sections, { angle });
}

const PUSHED_ALONG: Record<ExtrudeRecipe['view'], Vec3> = {
  side: [0, 0, 1],
  top: [0, 1, 0],
  front: [1, 0, 0],
};

export function makeExtrusion(recipe: Omit<ExtrudeRecipe, 'make' | 'material'>): TriangleMesh {
  const { view, points, depths, bevel = 0, step = 0.03, angle } = recipe;
  const { right, up }: ViewAxes = views[view];
  const outline = sampleCurve(points, true, step);
  const next = (i: number) => outline[(i + 1) % outline.length]!;
  // Twice the signed area, positive for a counter-clockwise outline. Its sign makes the normals
  // below point outwards whichever way the points run.
  const area = outline.reduce((sum, p, i) => sum + p[0] * next(i)[1] - next(i)[0] * p[1], 0);
  const outwards = outline.map((_, i): Vec2 => {
    const before = outline[(i + outline.length - 1) % outline.length]!;
    const [dx, dy] = [next(i)[0] - before[0], next(i)[1] - before[1]];
    // Where both neighbours fall on one spot, the 1 avoids a division by zero; the normal is then
    // zero and the bevel leaves that point where it is.
    const size = Math.sign(area) * (Math.hypot(dx, dy) || 1);
    return [dy / size, -dx / size];
  });
  const ring = (depth: number, inwards: number) =>
    outline.map(([x, y], i) => {
      const [outX, outY] = outwards[i]!;
      const flat = addScaled(scale(right, x - outX * inwards), up, y - outY * inwards);
      return addScaled(flat, PUSHED_ALONG[view], depth);
    });
  // The bevel lies within the depths: 0 to 0.1 with a bevel of 0.01 gives rings at 0, 0.01, 0.09
  // and 0.1, the outer two drawn inwards.
  const [from, to] = depths;
  return loft(
    bevel
      ? [ring(from, bevel), ring(from + bevel, 0), ring(to - bevel, 0), ring(to, bevel)]
      : [ring(from, 0), ring(to, 0)],
    { angle },
  );
}

/** Turned round the x axis; tilted in side view. */
export function makeLathe({ profile, segments = 32, at, tilt = 0, angle }: LatheRecipe): TriangleMesh {
  const mesh = lathe(profile, segments, { axis: 'x', angle });
  const [cosine, sine] = [Math.cos(radians(tilt)), Math.sin(radians(tilt))];
  // Turns flat x, y, z triples about z. It reads both old values from `array`, so x and y never
  // mix with results already turned.
  const turn = (array: number[]) =>
    array.map((value, i) => {
      if (i % 3 === 2) return value;
      return i % 3 ? array[i - 1]! * sine + value * cosine : value * cosine - array[i + 1]! * sine;
    });
  return moveMesh({ ...mesh, position: turn(mesh.position), normal: turn(mesh.normal) }, at);
}

export const makeTube = ({ points, radius, step = 0.05 }: TubeRecipe): TriangleMesh =>
  createTube(sampleSpaceCurve(points, step), radius);
