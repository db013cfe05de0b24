/*
 * Cuts one half of the car's body into regions and makes parts of the car from them. The
 * constructor cuts in a fixed order: wheel openings first, then, after the walls behind them are
 * made, region after region from what is left. The make methods read the stored regions, fields
 * and uncut surface and return pieces with a material. Detailed glass and the lining start from
 * body surfaces of their own density, cut with the same fields so that they fit the panels.
 */
import { cutMesh } from '../geometry/cut';
import { detail } from '../geometry/detail';
import { createEdgeStrip, findEdgeLoops } from '../geometry/edges';
import { above, type Field, insideCircle } from '../geometry/field';
import { lathe } from '../geometry/solids';
import {
  addVertex,
  createMesh,
  flipMesh,
  inflateMesh,
  mergeMeshes,
  moveMesh,
  normalOf,
  positionOf,
  type TriangleMesh,
  withMirrored,
} from '../geometry/TriangleMesh';
import { BodySurface, createBodySurface } from './BodySurface';
import { body, outlines } from './design';
import { inside } from './outline';
import { findPanelEdges, makePanel } from './panel';
import { followRecipes, type Piece } from './recipes';
import { makeExtrusion } from './solidRecipes';
import { isOnMiddle } from './surfaceRecipes';

const axles = [body.axles.front, body.axles.rear];
/** These run on under their neighbours. */
const CLOSING = new Set(['quarter', 'fender', 'frontBumper', 'rocker']);

/** The body, cut into the regions from which all panels are made, and what is always on it. */
export class CarBody {
  readonly surface = new BodySurface(
    createBodySurface(detail.isCoarse ? body.density.coarse : body.density.body),
  );
  private readonly fields: Record<string, Field> = {};
  private readonly regions: Record<string, TriangleMesh> = {};
  private readonly wellWalls: TriangleMesh;

  constructor() {
    let left = this.surface.mesh;
    for (const { x, y, arch } of axles) left = cutMesh(left, insideCircle(x, y, arch)).outside;
    // The walls need the arch edges while these are still whole, so this comes before the regions
    // are cut.
    this.wellWalls = this.makeWellWalls(left);
    // Where outlines overlap, the earlier region wins, since each cut works on what the last one
    // left. The rest, which gets no field, is the quarter.
    for (const [name, gap] of body.regions) {
      const field = inside(outlines[name]!);
      const { inside: region, outside } = cutMesh(left, field, { gap });
      this.fields[name] = field;
      this.regions[name] = region;
      left = outside;
    }
    this.regions['quarter'] = left;
  }

  makePanel(region: string, features = {}, material?: string): Piece[] {
    return makePanel(this.regions[region]!, features, { material, closesGaps: CLOSING.has(region) });
  }

  makeShell(): Piece[] {
    const cowl = withMirrored(inflateMesh(this.regions['cowl']!, -body.cowlInset));
    return [
      ...['quarter', 'fender', 'door', 'deck'].flatMap((region) => this.makePanel(region)),
      { material: 'plasticMatteBlack', mesh: cowl },
    ];
  }

  /** Dark glass with a black border, which runs on under the bodywork: that makes it a window, not a hole. */
  makeGlass(): Piece[] {
    const { inset, border, tuck, pillar } = body.glass;
    const panes = ['sideGlass', 'windscreen', 'rearGlass'] as const;
    const place = (material: string, mesh: TriangleMesh): Piece => ({
      material,
      mesh: withMirrored(inflateMesh(mesh, -inset)),
    });
    const lamps = followRecipes(body.headlamp, this.surface);
    if (detail.isCoarse) return [...panes.map((name) => place('glassWindow', this.regions[name]!)), ...lamps];

    const surface = createBodySurface(body.density.glass);
    // A larger number shrinks the shape: with 0.05, a point is inside where the field is below
    // -0.05.
    const within =
      (field: Field, by: number): Field =>
      (point, normal) =>
        field(point, normal) + by;
    const windows = panes.flatMap((name) => {
      const field = this.fields[name]!;
      const near = this.surface.near(field, outlines[name]!.view, surface);
      const pane = cutMesh(near, within(field, 0.002), { tolerance: 0.001 }).inside;
      const parts = cutMesh(pane, within(field, border[name]), { tolerance: 0.001 });
      const rim = parts.outside;
      // The pane's own edges have field values near -0.002 and pass; the rim's inner edges lie
      // near the negative border and fail, so long as that border is wider than 0.008. The strip
      // thus runs along the outer edge only.
      const outerEdges = findEdgeLoops(rim, isOnMiddle).filter(({ vertices }) =>
        vertices.every((vertex) => field(positionOf(rim, vertex), normalOf(rim, vertex)) > -0.008),
      );
      // The part of the side glass inside the pillar's outline joins the black rim; for the other
      // panes split is false.
      const split = name === 'sideGlass' && cutMesh(parts.inside, inside(pillar));
      return [
        place('glassWindow', split ? split.outside : parts.inside),
        place(
          'laquerBlack',
          mergeMeshes(rim, split ? split.inside : undefined, createEdgeStrip(rim, tuck, outerEdges)),
        ),
      ];
    });
    return [...windows, ...lamps];
  }

  /** Seen through dark glass, a silhouette is enough. */
  makeInterior(): Piece[] {
    const { above: height, x, inset } = body.lining;
    let lining = createBodySurface(detail.isCoarse ? body.density.coarse : body.density.lining);
    lining = cutMesh(lining, above(height)).inside;
    for (const name of ['sideGlass', 'windscreen', 'rearGlass'])
      lining = cutMesh(lining, this.fields[name]!).outside;
    // Negative between the two ends: with -1 and 2, x = 0 gives -1 and stays, x = 3 gives 1 and
    // goes.
    lining = cutMesh(lining, ([at]) => Math.max(x[0] - at, at - x[1])).inside;
    return [
      { material: 'fabricBlack', mesh: withMirrored(flipMesh(inflateMesh(lining, -inset))) },
      ...followRecipes(body.interior, this.surface),
    ];
  }

  makeDetails(): Piece[] {
    return followRecipes(body.details, this.surface);
  }

  makeUnderbody(): Piece[] {
    const { points, depths } = body.underbody;
    // Discs close the wells at their inner ends, reaching 0.01 beyond the arch and covering about
    // 232 degrees.
    const ends = axles.map(({ x, y, arch }) => {
      // Not all the way round: below the sill it would be seen.
      const disc = lathe(
        [
          [arch + 0.01, 0],
          [0, 0],
        ],
        20,
        { from: -0.45, to: Math.PI + 0.45 },
      );
      return moveMesh(disc, [x, y, body.wheelWell.inner]);
    });
    const floor = makeExtrusion({ view: 'top', points, depths, step: 1 });
    return [
      { material: 'black', mesh: withMirrored(mergeMeshes(this.wellWalls, ...ends, floor)) },
      ...followRecipes(body.floor, this.surface),
    ];
  }

  /** From the lips of the arches inwards, in one piece behind all gaps. */
  private makeWellWalls(panels: TriangleMesh): TriangleMesh {
    const { lip, inner } = body.wheelWell;
    const walls = createMesh();
    for (const { vertices } of findPanelEdges(panels).arch)
      vertices.forEach((vertex, i) => {
        const [px, py, pz] = positionOf(panels, vertex);
        // The front axle has the smaller x, and 0.4 lies between the two.
        const axle = px < 0.4 ? axles[0]! : axles[1]!;
        const [dx, dy] = [px - axle.x, py - axle.y];
        const distance = Math.hypot(dx, dy);
        // Brings each point to the radius arch - lip: an arch of 0.36 with a lip of 0.01 scales a
        // point at distance 0.36 by about 0.972, to 0.35.
        const pulled = (axle.arch - lip) / distance;
        const [x, y] = [axle.x + dx * pulled, axle.y + dy * pulled];
        const outer = addVertex(walls, [x, y, pz - 0.009], [-dx / distance, -dy / distance, 0]);
        addVertex(walls, [x, y, inner], [-dx / distance, -dy / distance, 0]);
        // Each edge point adds an outer and an inner vertex, so the previous pair is outer - 2 and
        // outer - 1. The first point has no pair to join.
        if (i) walls.index.push(outer - 2, outer - 1, outer + 1, outer - 2, outer + 1, outer);
      });
    return walls;
  }
}
