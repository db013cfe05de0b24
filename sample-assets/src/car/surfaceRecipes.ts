/*
 * Builds the pieces that get their place from the body surface. A patch is cut out of the body's
 * own mesh, a belt follows one of its contours, and lines, nets and blisters look up flat points
 * with `surface.hit`, whose points and normals then carry a section or a grid. Where the car is
 * drawn coarsely, belts, nets and blisters take larger steps.
 */
import { sampleCurve } from '../geometry/curve';
import { cutMesh } from '../geometry/cut';
import { detail } from '../geometry/detail';
import { createEdgeStrip, findEdgeLoops } from '../geometry/edges';
import { above, createOutlineDistance } from '../geometry/field';
import { type GuidePoint, loft, sweep } from '../geometry/solids';
import {
  addVertex,
  createMesh,
  flipMesh,
  inflateMesh,
  mergeMeshes,
  normalOf,
  smoothNormals,
  type TriangleMesh,
} from '../geometry/TriangleMesh';
import { addScaled, dot, smoothStep, type Vec2, type Vec3 } from '../geometry/vector';
import { type BodySurface, levelOut } from './BodySurface';
import type { BeltRecipe, BlisterRecipe, LineRecipe, NetRecipe, PatchRecipe, Scale } from './design';
import { drawOutline, inside, viewOf } from './outline';

// Pieces that lie on the body and follow its shape.

/** Two points on the car's middle, where its halves meet. */
export const isOnMiddle = (a: Vec3, b: Vec3): boolean => Math.abs(a[2]) < 1e-6 && Math.abs(b[2]) < 1e-6;

/** The size or sizes at a place; between the given places they change without a bend. */
function sizesAt(scale: Scale, t: number): number[] {
  // Starts at the second row so that there is always one before it. Past the last place, or with a
  // single row, nothing is found and the last row's sizes hold.
  const next = scale.findIndex(([place], i) => i > 0 && t <= place);
  if (next < 0) return scale.at(-1)!.slice(1);
  const [from, ...before] = scale[next - 1]!;
  const [to, ...after] = scale[next]!;
  // Rows [0, 1] and [1, 3] at t = 0.5 give a blend of 0.5 and so a size of 2. Both rows need
  // equally many sizes.
  const blend = smoothStep((t - from) / (to - from));
  return before.map((size, i) => size + (after[i]! - size) * blend);
}

export function makePatch(recipe: PatchRecipe, surface: BodySurface): TriangleMesh {
  const field = inside(recipe.curve);
  // All cuts come before the offset, so the outlines are measured on the body's own points and not
  // on inflated ones.
  let patch = cutMesh(surface.near(field, viewOf(recipe.curve)), field).inside;
  if (recipe.without) patch = cutMesh(patch, inside(recipe.without)).outside;
  if (recipe.above) patch = cutMesh(patch, above(recipe.above)).inside;
  if (recipe.offset) patch = inflateMesh(patch, recipe.offset);
  // Made from the patch after its offset, so the strip starts at the raised border. Edges on the
  // car's middle are passed over, as a wall there would stand between the two halves.
  const strip = recipe.edge && createEdgeStrip(patch, recipe.edge, findEdgeLoops(patch, isOnMiddle));
  // `rimOnly` needs an `edge` in the recipe, because the strip is then the whole piece.
  const mesh = recipe.rimOnly ? strip! : mergeMeshes(patch, strip);
  return recipe.flip ? flipMesh(mesh) : mesh;
}

export function makeLine(recipe: LineRecipe, surface: BodySurface): TriangleMesh {
  const { view, points, section, closed, scale, step = 0.03, angle } = recipe;
  // Points that miss the car are dropped and their neighbours joined directly, so a line may run
  // past the body's border.
  const line = sampleCurve(points, !!closed, step)
    .map(([x, y]) => surface.hit(view, x, y))
    .filter((hit) => hit !== undefined);
  if (line.length < 2) throw new Error(`a line misses the car: ${JSON.stringify(recipe)}`);
  // A row with one size uses it both across and up.
  const scaleAt = (t: number): Vec2 => {
    const [across, up = across] = sizesAt(scale!, t);
    return [across!, up!];
  };
  return sweep(line, section, { isLoop: closed, scaleAt: scale && scaleAt, angle });
}

export function makeBelt(recipe: BeltRecipe, surface: BodySurface): TriangleMesh {
  const { contour, y, x, section, scale, rise, step = 0.05, angle } = recipe;
  const line = surface.contour(contour).filter(({ point }) => point[0] >= x[0] && point[0] <= x[1]);
  const even = levelOut(line, step * (detail.isCoarse ? 3 : 1));
  const sections = even.map(({ point, normal }, i) => {
    // Runs from 0 to 1 by count of points, not by x. The x range has to leave at least two points,
    // or this divides zero by zero.
    const t = i / (even.length - 1);
    const [outScale, upScale = 1] = scale ? sizesAt(scale, t) : [1];
    // The height comes from the recipe and not from the contour's point, and the section is pushed
    // out only along x and z, so the belt stays level where the body leans.
    const height = y + (rise ? sizesAt(rise, t)[0]! : 0);
    return section.map(
      ([out, up]): Vec3 => [
        point[0] + normal[0] * out * outScale!,
        height + up * upScale,
        point[2] + normal[2] * out * outScale!,
      ],
    );
  });
  return loft(sections, { angle });
}

export function makeNet(recipe: NetRecipe, surface: BodySurface): TriangleMesh {
  const { curve, stretch, depth, offset } = recipe;
  if (typeof curve === 'object' && 'circle' in curve)
    throw new Error('honeycomb needs an outline in front view');
  const outline = drawOutline(curve);
  const measure = createOutlineDistance(outline);
  const isOutside = ([x, y]: Vec2) => measure(x, y)[0] > 0;
  const cell = recipe.cell * (detail.isCoarse ? 1.8 : 1);
  // From the middle of a hexagon to its corners, when `cell` is the width between two flat sides:
  // a cell of 0.03 gives about 0.0173.
  const radius = cell / Math.sqrt(3);
  const right = Math.max(...outline.map(([x]) => x));
  const [bottom, top] = [Math.min(...outline.map(([, y]) => y)), Math.max(...outline.map(([, y]) => y))];
  const half = recipe.width / 2;
  // The struts widen with depth, from 0.6 of the width at the top to 1.3 at the bottom.
  const section: Vec2[] = [
    [-half * 0.6, 0],
    [half * 0.6, 0],
    [half * 1.3, -depth],
    [-half * 1.3, -depth],
  ];

  /** Shortens a side that leaves the outline, or crosses the car's middle. */
  const clip = (from: Vec2, to: Vec2): [Vec2, Vec2] | undefined => {
    const [fromOut, toOut] = [isOutside(from), isOutside(to)];
    // A side with both ends outside is dropped whole, even if its middle crosses the outline.
    if ((fromOut && toOut) || (from[0] < -1e-6 && to[0] < -1e-6)) return undefined;
    let [a, b] = [from, to];
    if (fromOut || toOut) {
      let [inner, outer] = fromOut ? [to, from] : [from, to];
      // Eight halvings pin the crossing down to 1/256 of the side's length. The outer point is
      // kept, so a strut ends just past the outline and not short of it.
      for (let round = 0; round < 8; round++) {
        const middle: Vec2 = [(inner[0] + outer[0]) / 2, (inner[1] + outer[1]) / 2];
        if (isOutside(middle)) outer = middle;
        else inner = middle;
      }
      if (fromOut) a = outer;
      else b = outer;
    }
    // Slides an end along the side to x = 0: from [-1, 0] towards [3, 4] it comes to [0, 1].
    const onMiddle = (p: Vec2, q: Vec2): Vec2 =>
      p[0] < 0 ? [0, p[1] - ((q[1] - p[1]) * p[0]) / (q[0] - p[0])] : p;
    a = onMiddle(a, b);
    return [a, onMiddle(b, a)];
  };

  const struts: TriangleMesh[] = [];
  // One row and column more on each side catch cells whose middle lies outside but whose sides
  // reach in.
  for (let row = -1; row < (top - bottom) / (1.5 * radius) + 1; row++)
    for (let column = -1; column < right / (cell * stretch) + 1; column++) {
      // Odd rows shift by half a cell, and `row & 1` is 1 for row -1 too.
      const x = (column + (row & 1 ? 0.5 : 0)) * cell * stretch;
      const y = bottom + row * 1.5 * radius;
      const corner = (k: number): Vec2 => [
        x + radius * Math.sin((k * Math.PI) / 3) * stretch,
        y + radius * Math.cos((k * Math.PI) / 3),
      ];
      // Three of the six sides are enough: the neighbours draw the others, and no strut comes
      // twice.
      for (const k of [0, 1, 2]) {
        const ends = clip(corner(k), corner(k + 1));
        const line = ends?.map(([u, v]) => surface.hit('front', u, v)).filter((hit) => hit !== undefined);
        if (line?.length !== 2) continue;
        const sunk = line.map(({ point, normal }) => ({ point: addScaled(point, normal, offset), normal }));
        struts.push(sweep(sunk, section, { hasEnds: false, angle: 30 }));
      }
    }
  return mergeMeshes(...struts);
}

/** Returns the skin and its dark inside. */
export function makeBlister(
  recipe: BlisterRecipe,
  surface: BodySurface,
): { skin: TriangleMesh; lining: TriangleMesh } {
  const { rows, power } = recipe;
  const coarser = detail.isCoarse ? 2 : 1;
  // Both counts must be even for the coarse build, since the halves are used to number the grid's
  // vertices.
  const [along, across] = [recipe.rowsAlong / coarser, recipe.rowsAcross / coarser];
  // A Catmull-Rom curve through the rows, with the end rows repeated beyond the ends. With three
  // rows, t = 0.75 gives i = 1 and s = 0.5, halfway between the second and the third; t = 1 gives
  // exactly the last.
  const rowAt = (t: number) => {
    const i = Math.min(rows.length - 2, Math.floor(t * (rows.length - 1)));
    const s = t * (rows.length - 1) - i;
    const row = (k: number) => rows[Math.min(rows.length - 1, Math.max(0, k))]!;
    return [0, 1, 2, 3].map((c) => {
      const [a, b, d, e] = [row(i - 1)[c]!, row(i)[c]!, row(i + 1)[c]!, row(i + 2)[c]!];
      return (
        (2 * b + (d - a) * s + (2 * a - 5 * b + 4 * d - e) * s * s + (-a + 3 * b - 3 * d + e) * s ** 3) / 2
      );
    }) as [number, number, number, number];
  };
  const grid = createMesh();
  for (let i = 0; i <= along; i++) {
    const [u, from, to, height] = rowAt(i / along);
    for (let j = 0; j <= across; j++) {
      // Closer steps at both ends, where the skin rises.
      const e = (1 - Math.cos((Math.PI * j) / across)) / 2;
      const hit = surface.hit('side', u, from + (to - from) * e) as GuidePoint;
      // The bulge is full at e = 0.5 and gone at both borders, where 0.002 is left below the body
      // so that the skin's edge sinks in. A height of 0.05 rises to 0.048 in the middle.
      const raised = Math.max(-0.004, height) * (1 - Math.abs(2 * e - 1) ** power) - 0.002;
      addVertex(grid, addScaled(hit.point, hit.normal, raised), hit.normal);
    }
  }
  for (let i = 0; i < along; i++)
    for (let j = 0; j < across; j++) {
      const a = i * (across + 1) + j;
      const b = a + across + 1;
      grid.index.push(a, b, b + 1, a, b + 1, a + 1);
    }
  const smooth = smoothNormals(grid, recipe.angle ?? 60);
  // Which way the triangles face depends on the direction of the rows. The body's normal at the
  // first grid point decides: if the smoothed one opposes it, the skin is turned over.
  const skin = dot(normalOf(smooth, smooth.index[0]!), normalOf(grid, 0)) < 0 ? flipMesh(smooth) : smooth;
  // The strip goes down 0.004, as far as the lining is sunk, and so closes the gap between them.
  // Change both together.
  const edge = createEdgeStrip(
    skin,
    [
      [0, 0],
      [0, -0.004],
    ],
    findEdgeLoops(skin),
  );
  return { skin: mergeMeshes(skin, edge), lining: flipMesh(inflateMesh(skin, -0.004)) };
}
