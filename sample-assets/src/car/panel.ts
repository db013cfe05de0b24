/*
 * Builds a body panel from half a region of the body: raises domes, cuts out inserts, recesses and
 * openings, then gives the edges that remain their strips. Each step works on the `panel` that the
 * one before left over, so the order matters, and edges are sorted only after the last cut. Pieces
 * are mirrored to both sides as they are added; until then everything is one half.
 */
import { cutMesh, refineMesh } from '../geometry/cut';
import { detail } from '../geometry/detail';
import { displace } from '../geometry/displace';
import { createEdgeStrip, type EdgeLoop, findEdgeLoops, type ProfilePoint } from '../geometry/edges';
import type { Field } from '../geometry/field';
import {
  inflateMesh,
  mergeMeshes,
  normalOf,
  positionOf,
  type TriangleMesh,
  withMirrored,
} from '../geometry/TriangleMesh';
import { smoothStep, type Vec3 } from '../geometry/vector';
import { body, type PanelFeatures } from './design';
import { inside } from './outline';
import type { Piece } from './recipes';
import { isOnMiddle } from './surfaceRecipes';

/**
 * Tells which cut made a loop: all its vertices must lie where the cut's field is nearly zero. One
 * vertex elsewhere is enough to say no.
 */
const liesOn = (mesh: TriangleMesh, { vertices }: EdgeLoop, field: Field): boolean =>
  vertices.every((vertex) => Math.abs(field(positionOf(mesh, vertex), normalOf(mesh, vertex))) < 0.004);

/** The open edges of half a panel: those on a wheel arch, and all others. */
export function findPanelEdges(mesh: TriangleMesh): { arch: EdgeLoop[]; rest: EdgeLoop[] } {
  const { front, rear } = body.axles;
  const isOnArch = ([x, y]: Vec3) =>
    [front, rear].some((axle) => Math.abs(Math.hypot(x - axle.x, y - axle.y) - axle.arch) < 0.002);
  const arch: EdgeLoop[] = [];
  const rest: EdgeLoop[] = [];
  for (const loop of findEdgeLoops(mesh, isOnMiddle)) {
    const { vertices, isClosed } = loop;
    const onArch = vertices.map((vertex) => isOnArch(positionOf(mesh, vertex)));
    const count = vertices.length;
    // A loop wholly on or wholly off the arches stays in one piece and keeps its `isClosed`.
    if (onArch.every((value) => value === onArch[0])) {
      (onArch[0] ? arch : rest).push(loop);
      continue;
    }
    // A loop that lies on an arch in part is broken up where it joins and leaves it.
    const sideIsOnArch = (i: number) => onArch[i % count]! && onArch[(i + 1) % count]!;
    let start = 0;
    if (isClosed) while (sideIsOnArch(start) === sideIsOnArch(start + count - 1)) start++;
    let run: number[] = [];
    // A side is on the arch only if both its ends are, and runs share the vertex where they meet,
    // so their strips leave no hole. In an open loop of four whose last two vertices are on the
    // arch, vertices 0, 1, 2 go to `rest` and 2, 3 to `arch`.
    for (let side = 0; side < (isClosed ? count : count - 1); side++) {
      const i = start + side;
      if (!side || sideIsOnArch(i) !== sideIsOnArch(i + count - 1)) {
        run = [vertices[i % count]!];
        // The list gets the array itself, which the pushes below go on filling.
        (sideIsOnArch(i) ? arch : rest).push({ vertices: run, isClosed: false });
      }
      run.push(vertices[(i + 1) % count]!);
    }
  }
  return { arch, rest };
}

type Dome = NonNullable<PanelFeatures['domes']>[0];

function raiseDome(panel: TriangleMesh, { x, halfWidth, nose, tail, edge, height }: Dome): TriangleMesh {
  const widthAt = (at: number) =>
    halfWidth[0] + ((halfWidth[1] - halfWidth[0]) * (at - x[0])) / (x[1] - x[0]);
  // The triangles are made finer before anything is raised, as a dome's shape can only show where
  // there are vertices. Edges of 14 mm are asked for at the nose and 20 mm along the flanks, where
  // the height changes over a short distance.
  const refined = refineMesh(
    panel,
    ([atX, , atZ]) => {
      if (atX < x[0] - 0.03 || atX > x[1] || atZ > halfWidth[1] + edge) return 0;
      if (atX < x[0] + nose + 0.02) return 0.014;
      return Math.abs(Math.abs(atZ) - widthAt(atX)) < edge * 0.7 ? 0.02 : 0;
    },
    2,
  );
  // The three ramps are multiplied, so the full height is reached only where all of them are
  // complete. The one across is centred on the dome's outline: with a half width of 0.2 and an
  // edge of 0.04 it climbs from 0.22 to 0.18.
  return displace(
    refined,
    ([atX, , atZ]) =>
      height *
      smoothStep((atX - x[0]) / nose) *
      smoothStep((x[1] - atX) / tail) *
      smoothStep((widthAt(atX) + edge / 2 - Math.abs(atZ)) / edge),
  );
}

interface PanelOptions {
  material?: string;
  /** Its edges run on under the neighbours, or light shows through the gaps. */
  closesGaps?: boolean;
}

/** A painted panel of both sides, made from half a region of the body. Its gaps are dark: a painted edge would shine. */
export function makePanel(
  region: TriangleMesh,
  features: PanelFeatures = {},
  { material = 'carPaint', closesGaps = false }: PanelOptions = {},
): Piece[] {
  const pieces: Piece[] = [];
  const add = (of: string, ...meshes: TriangleMesh[]) =>
    pieces.push({ material: of, mesh: withMirrored(mergeMeshes(...meshes)) });
  let panel = region;
  for (const dome of features.domes ?? []) panel = raiseDome(panel, dome);

  for (const { curve, material: other, offset = 0, hole } of features.inserts ?? []) {
    const parts = cutMesh(panel, inside(curve), { gap: 0.002 });
    // Later inserts, recesses and openings cut only what is left here.
    panel = parts.outside;
    const holeField = hole && inside(hole.curve);
    const insert = inflateMesh(holeField ? cutMesh(parts.inside, holeField).outside : parts.inside, offset);
    const loops = findEdgeLoops(insert, isOnMiddle);
    const isHole = (loop: EdgeLoop) => !!holeField && liesOn(insert, loop, holeField);
    const wall: ProfilePoint[] = [
      [0, 0],
      [0.002, -0.012],
    ];
    // Without a hole the depth falls back to 0, but then no loop counts as a hole's and this wall
    // is not used.
    const holeWall: ProfilePoint[] = [
      [0, 0, 0.3, 0.9],
      [0.003, -0.004, 0.9, 0.4],
      [0.003, -(hole?.depth ?? 0), 1, 0],
    ];
    add(
      other,
      insert,
      createEdgeStrip(
        insert,
        wall,
        loops.filter((loop) => !isHole(loop)),
      ),
      createEdgeStrip(insert, holeWall, loops.filter(isHole)),
    );
  }

  const finished: Field[] = [];
  for (const { curve, depth } of features.recesses ?? []) {
    const field = inside(curve);
    const parts = cutMesh(panel, field);
    panel = parts.outside;
    // The loops are taken from the panel, not from the sunk field, so the wall starts at the upper
    // rim and goes down by `depth` to meet the floor.
    const loops = findEdgeLoops(panel, isOnMiddle).filter((loop) => liesOn(panel, loop, field));
    // At most a third of the depth, so that the rounding ends above the floor: a recess of 9 mm
    // gets 3 mm, one of 30 mm gets 6 mm.
    const rounding = Math.min(0.006, depth / 3);
    const wall: ProfilePoint[] = [
      [0, 0, 0.1, 1],
      [rounding * 0.4, -rounding * 0.2, 0.5, 0.85],
      [rounding * 0.5, -rounding, 1, 0.1],
      [rounding * 0.5, -depth, 1, 0],
    ];
    add(material, inflateMesh(parts.inside, -depth), createEdgeStrip(panel, wall, loops));
    // Remembered because these loops are still open edges of the panel and would otherwise get a
    // gap's edge on top of their wall.
    finished.push(field);
  }

  const openings = (features.openings ?? []).map(({ curve, depth }) => ({ field: inside(curve), depth }));
  // All openings are cut before edges are looked for, and what lay inside them is dropped.
  for (const { field } of openings) panel = cutMesh(panel, field).outside;

  const { arch, rest } = findPanelEdges(panel);
  const painted = [panel, createEdgeStrip(panel, body.edges.arch, arch)];
  const dark: TriangleMesh[] = [];
  const gaps: EdgeLoop[] = [];
  // What belongs to neither a recess nor an opening borders on a neighbouring panel and counts as
  // a gap.
  for (const loop of rest) {
    if (finished.some((field) => liesOn(panel, loop, field))) continue;
    const opening = openings.find(({ field }) => liesOn(panel, loop, field));
    if (!opening) {
      gaps.push(loop);
      continue;
    }
    const roll = body.edges.openingRoll;
    const rolledEdge: ProfilePoint[] = [
      [0, 0, 0.1, 1],
      [roll * 0.5, -roll * 0.15, 0.5, 0.85],
      [roll * 0.9, -roll * 0.6, 0.85, 0.5],
      [roll, -roll * 1.6, 1, 0],
    ];
    // Starts exactly where the painted roll ends, or a crack would show between paint and black: a
    // roll of 0.005 ends at [0.005, -0.008], and so the wall begins there.
    const wall: ProfilePoint[] = [
      [roll, -roll * 1.6],
      [roll, -opening.depth],
    ];
    painted.push(createEdgeStrip(panel, rolledEdge, [loop]));
    dark.push(createEdgeStrip(panel, wall, [loop]));
  }
  // The coarse car has one profile for all gaps, so `closesGaps` matters only for the fine one.
  const gap = detail.isCoarse ? 'gapLow' : closesGaps ? 'gapClosing' : 'gap';
  add(material, ...painted);
  add('black', createEdgeStrip(panel, body.edges[gap], gaps), ...dark);
  return pieces;
}
