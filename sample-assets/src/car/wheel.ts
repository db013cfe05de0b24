/*
 * Makes wheels, brakes and tyres out of the figures in `wheels`. The fine wheel cuts one flat
 * sector along a distance field, raises it to its height, adds walls and normals, and only then
 * repeats it round the axis; rim, nuts and cap are turned on a lathe. The coarse wheel reads the
 * same designs but builds its spokes as plain bars. Both are scaled at the very end, so all sizes
 * before that are unscaled. Brake and tyre are built on their own.
 */
import { cutMesh } from '../geometry/cut';
import { detail } from '../geometry/detail';
import { createEdgeStrip, findEdgeLoops } from '../geometry/edges';
import { lathe, loft } from '../geometry/solids';
import {
  addVertex,
  createMesh,
  flipMesh,
  mergeMeshes,
  moveMesh,
  type TriangleMesh,
  weldMesh,
} from '../geometry/TriangleMesh';
import {
  cross,
  interpolate,
  normalize,
  smoothStep,
  subtract,
  type Vec2,
  type Vec3,
} from '../geometry/vector';
import { type RimPoint, type WheelDesign, wheels } from './design';
import type { Piece } from './recipes';

// A wheel is drawn flat and then given depth. Its axis is z, with z = 0 at the outer face of the rim, growing outwards.

const { rim, tyre, brake } = wheels;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/**
 * Takes radians, unlike the angles in the designs. The result shares its index array with the mesh
 * it came from.
 */
function turn(mesh: TriangleMesh, angle: number): TriangleMesh {
  const [cosine, sine] = [Math.cos(angle), Math.sin(angle)];
  const rotate = (array: number[]) =>
    array.map((value, i) => {
      if (i % 3 === 2) return value;
      return i % 3 ? array[i - 1]! * sine + value * cosine : value * cosine - array[i + 1]! * sine;
    });
  return { position: rotate(mesh.position), normal: rotate(mesh.normal), index: mesh.index };
}
const repeat = (mesh: TriangleMesh, times: number) =>
  mergeMeshes(...Array.from({ length: times }, (_, i) => turn(mesh, (2 * Math.PI * i) / times)));

/** The lesser of two distances, with a fillet where they meet. */
function filletMinimum(a: number, b: number, fillet: number): number {
  // Two equal distances of 0.01 with a fillet of 0.02 give 0.005, a quarter of the fillet less.
  // Once they differ by the fillet or more, this is the plain minimum. The fillet must be above 0.
  const near = Math.max(fillet - Math.abs(a - b), 0) / fillet;
  return Math.min(a, b) - (near * near * fillet) / 4;
}

type MetalOutline = (x: number, y: number) => number;

/** Metres between two looks at a height. */
const STEP = 0.0004;

/** Negative where there is metal: in the hub, the ring and the spokes, which run into each other like a casting. */
function outlineMetal({ repeats, hub, ring, fillet, spokes }: WheelDesign): MetalOutline {
  // Spoke points go from radius and degrees to x and y once, here, because the function returned
  // below is called for very many points.
  const lines = spokes.flatMap((spoke) =>
    Array.from({ length: repeats }, (_, copy) =>
      spoke.map(([radius, angle, half]): Vec3 => {
        const at = radians(angle) + (copy * 2 * Math.PI) / repeats;
        return [radius * Math.cos(at), radius * Math.sin(at), half];
      }),
    ),
  );
  return (x, y) => {
    const radius = Math.hypot(x, y);
    // The first distance is negative inside the hub, the second beyond the ring, so the gap
    // between them starts out as empty.
    let distance = filletMinimum(radius - hub, ring - radius, fillet);
    for (const line of lines) {
      let nearest = 1;
      for (let i = 0; i < line.length - 1; i++) {
        const [ax, ay, from] = line[i]!;
        const [bx, by, to] = line[i + 1]!;
        const [ex, ey] = [bx - ax, by - ay];
        // How far along the segment the nearest point lies, held between its ends. Neighbouring
        // points of a spoke must differ, or this divides by zero.
        const t = Math.min(1, Math.max(0, ((x - ax) * ex + (y - ay) * ey) / (ex * ex + ey * ey)));
        // The half width changes evenly along the segment. Between 0.01 and 0.02, a point 0.02
        // away from the middle of the segment is 0.005 outside the metal.
        nearest = Math.min(nearest, Math.hypot(x - ax - ex * t, y - ay - ey * t) - (from + (to - from) * t));
      }
      if (nearest < 0.06) distance = filletMinimum(distance, nearest, fillet);
    }
    return distance;
  };
}

/** One of the equal parts of the face, flat. */
function createSector({ repeats, steps }: WheelDesign): TriangleMesh {
  const { inner, outer, rings } = rim.grid;
  const sector = createMesh();
  for (let i = 0; i <= rings; i++)
    for (let j = 0; j <= steps; j++) {
      const radius = inner + ((outer - inner) * i) / rings;
      // Both borders get vertices, so that the repeated sectors meet: with 5 repeats and 20 steps
      // the columns are 3.6 degrees apart and the last stands at 72.
      const angle = (2 * Math.PI * j) / repeats / steps;
      addVertex(sector, [radius * Math.cos(angle), radius * Math.sin(angle), 0], [0, 0, 1]);
    }
  for (let i = 0; i < rings; i++)
    for (let j = 0; j < steps; j++) {
      // A ring has steps + 1 vertices, so `b` is the same column one ring further out.
      const a = i * (steps + 1) + j;
      const b = a + steps + 1;
      sector.index.push(a, b, b + 1, a, b + 1, a + 1);
    }
  return sector;
}

function makeFace(design: WheelDesign): { face: TriangleMesh; heightAt: MetalOutline } {
  const { repeats, steps, ring, dish, depth, tolerance = 0.0016 } = design;
  const [bevelWidth, bevelDepth] = design.bevel;
  const metal = outlineMetal(design);
  // The inside of a cut is where the field is negative, which here means metal.
  let sector = cutMesh(createSector(design), ([x, y]) => metal(x, y), { tolerance }).inside;
  if (bevelWidth) {
    // Nothing is thrown away by this cut. It only lays triangle edges along the line where the
    // bevel begins, so that no triangle has to bend across it.
    const parts = cutMesh(sector, ([x, y]) => metal(x, y) + bevelWidth, { tolerance: tolerance * 1.5 });
    sector = mergeMeshes(parts.inside, parts.outside);
  }
  // The two parts meet along the bevel line with vertices of their own. Welding them, with all
  // normals alike, keeps that line from being taken for an open edge when the walls are made.
  sector = weldMesh({ ...sector, normal: sector.normal.map((_, i) => (i % 3 === 2 ? 1 : 0)) });

  const heightAt = (x: number, y: number) => {
    const radius = Math.hypot(x, y);
    const height = interpolate(dish, radius);
    if (!bevelWidth || radius >= ring - 0.002) return height;
    // From 0 where the bevel begins to 1 at the edge of the metal: with a width of 0.004, a point
    // 0.001 inside the edge gets 0.75 of the bevel's depth. The bevel fades out over the last
    // 0.012 before the ring.
    const slope = Math.min(1, Math.max(0, (metal(x, y) + bevelWidth) / bevelWidth));
    return height - bevelDepth * slope * smoothStep((ring - radius) / 0.012);
  };
  // Adds to z and does not replace it, so the lower border of the walls keeps its depth below the
  // face.
  const raise = (mesh: TriangleMesh): TriangleMesh => ({
    ...mesh,
    position: mesh.position.map((value, i, all) =>
      i % 3 === 2 ? value + heightAt(all[i - 2]!, all[i - 1]!) : value,
    ),
  });

  // Walls stand on the edges of the metal, not where the parts of the face meet, nor at the hub and the rim.
  const angle = (2 * Math.PI) / repeats;
  const { inner, outer } = rim.grid;
  const isSeam = (a: Vec3, b: Vec3) => {
    const both = (test: (point: Vec3) => boolean) => test(a) && test(b);
    const isAt = (wanted: number) => both(([x, y]) => Math.abs(Math.atan2(y, x) - wanted) < 1e-4);
    // An edge is a seam only if both its ends lie on the same border. The outer border consists of
    // straight chords, and a point cut into one can lie nearer the axis than `outer`; the cosine
    // gives the chord's nearest point.
    return (
      isAt(0) ||
      isAt(angle) ||
      both(([x, y]) => Math.hypot(x, y) < inner + 1e-4) ||
      both(([x, y]) => Math.hypot(x, y) > outer * Math.cos(angle / steps / 2) - 1e-4)
    );
  };
  const flatWalls = createEdgeStrip(
    sector,
    [
      [0, 0],
      [0.004, -depth],
    ],
    findEdgeLoops(sector, isSeam),
  );
  // The walls are made flat and raised by the same function as the face, so their upper border
  // meets it at every height.
  const walls = raise(flatWalls);
  // The outline is a distance: its gradient is the wall's normal, without the facets of the triangles.
  const slopeOf = (field: MetalOutline, x: number, y: number): Vec2 => [
    (field(x + STEP, y) - field(x - STEP, y)) / (2 * STEP),
    (field(x, y + STEP) - field(x, y - STEP)) / (2 * STEP),
  ];
  const wallNormals = walls.position.flatMap((_, i, all) => {
    if (i % 3) return [];
    const [dx, dy] = slopeOf(metal, all[i]!, all[i + 1]!);
    // The small z leans the normals a little towards the front.
    return normalize([dx, dy, 0.1]);
  });
  const dishAt = (x: number, y: number) => interpolate(dish, Math.hypot(x, y));
  /** Flat middle and bevel meet in a sharp edge: each triangle takes the slope of its own side. */
  const shadeFace = (mesh: TriangleMesh): TriangleMesh => {
    // Builds the vertices anew. A corner on the bevel line is stored twice, once for each side,
    // while triangles on the same side share it.
    const shaded = createMesh();
    const known = new Map<string, number>();
    for (let i = 0; i < mesh.index.length; i += 3) {
      const corners = mesh.index.slice(i, i + 3);
      const middle = [0, 1].map(
        (axis) => corners.reduce((sum, at) => sum + mesh.position[3 * at + axis]!, 0) / 3,
      );
      // Judged at the triangle's middle, because corners on the bevel line belong to both sides.
      const isFlat = !bevelWidth || metal(middle[0]!, middle[1]!) < -bevelWidth;
      for (const at of corners) {
        const key = `${at} ${isFlat}`;
        let vertex = known.get(key);
        if (vertex === undefined) {
          const [x, y, z] = mesh.position.slice(3 * at, 3 * at + 3) as [number, number, number];
          // On the bevel the slope is measured a little towards the triangle's middle, away from
          // the sharp lines at its corners. The flat side needs no such shift, as it uses the dish
          // without the bevel.
          const pull = isFlat ? 0 : 0.15;
          const [dx, dy] = slopeOf(
            isFlat ? dishAt : heightAt,
            x + pull * (middle[0]! - x),
            y + pull * (middle[1]! - y),
          );
          // The normal of a height field: where the face climbs towards +x, it leans towards -x.
          vertex = addVertex(shaded, [x, y, z], normalize([-dx, -dy, 1]));
          known.set(key, vertex);
        }
        shaded.index.push(vertex);
      }
    }
    return shaded;
  };
  const face = mergeMeshes(shadeFace(raise(sector)), { ...walls, normal: wallNormals });
  return { face: repeat(face, repeats), heightAt };
}

/** The coarse wheel: a hub disc, a rim, and for each spoke a bar that is open at the back. */
function makeCoarseWheel({ repeats, hub, dish, depth, spokes }: WheelDesign, width: number): Piece[] {
  const heightAt = (radius: number) => interpolate(dish, radius);
  const bars = createMesh();
  const addQuad = (corners: Vec3[]) => {
    // Corners must run counter-clockwise as seen from outside. Each quad has its own four
    // vertices, which keeps the bar's edges sharp.
    const [p, q, , s] = corners as [Vec3, Vec3, Vec3, Vec3];
    const normal = normalize(cross(subtract(q, p), subtract(s, p)));
    const [a, b, c, d] = corners.map((corner) => addVertex(bars, corner, normal)) as [
      number,
      number,
      number,
      number,
    ];
    bars.index.push(a, b, c, a, c, d);
  };
  for (const spoke of spokes) {
    // Thins out long spokes: of seven points, those at 1, 4 and 6 stay. The last is always kept so
    // that the bar still reaches its end.
    const line = spoke.length > 4 ? spoke.filter((_, i) => i % 3 === 1 || i === spoke.length - 1) : spoke;
    for (let copy = 0; copy < repeats; copy++) {
      const points = line.map(([radius, angle, half]) => {
        const at = radians(angle) + (copy * 2 * Math.PI) / repeats;
        return {
          x: radius * Math.cos(at),
          y: radius * Math.sin(at),
          z: heightAt(radius),
          half: half + 0.001,
        };
      });
      const edges = points.map(({ x, y, z, half }, i): [Vec3, Vec3] => {
        const [before, after] = [points[Math.max(0, i - 1)]!, points[Math.min(points.length - 1, i + 1)]!];
        // Dividing by this turns the direction between the neighbours into a sideways step as long
        // as `half`: a distance of 0.1 and a half of 0.01 give 10, and so a step of 0.01.
        const size = Math.hypot(after.x - before.x, after.y - before.y) / half;
        const [nx, ny] = [-(after.y - before.y) / size, (after.x - before.x) / size];
        return [
          [x + nx, y + ny, z],
          [x - nx, y - ny, z],
        ];
      });
      const back = ([x, y, z]: Vec3): Vec3 => [x, y, z - depth];
      for (let i = 0; i < edges.length - 1; i++) {
        const [a, b] = edges[i]!;
        const [c, d] = edges[i + 1]!;
        // For a bar along +x, `a` and `c` are on the left, `b` and `d` on the right; this order
        // makes the quad face +z.
        addQuad([a, b, d, c]);
        addQuad([b, back(b), back(d), d]);
        addQuad([back(a), a, c, back(c)]);
      }
    }
  }
  const [middle, edge] = [heightAt(0.05), heightAt(0.25)];
  const ring = lathe(
    [
      [0.271, -0.002],
      [0.258, 0],
      [0.238, edge],
      [0.238, edge - 0.02],
    ],
    56,
  );
  const hubDisc = lathe(
    [
      [hub, middle - 0.02],
      [hub, middle + 0.001],
      [0, middle + 0.004],
    ],
    30,
  );
  const barrel = flipMesh(
    lathe(
      [
        [0.258, -width + 0.03],
        [0.25, -0.03],
      ],
      40,
    ),
  );
  return [{ material: 'wheels', mesh: mergeMeshes(bars, ring, hubDisc, barrel) }];
}

function makeFineWheel(design: WheelDesign, width: number): Piece[] {
  const { face, heightAt } = makeFace(design);
  const dishEdge = interpolate(design.dish, 0.25);
  // Heights count from the dish's edge, from the back of the wheel or from the rim's outer face.
  // With a width of 0.2, a height of 0.01 from 'back' becomes -0.19.
  const place = (points: RimPoint[]) =>
    points.map(([radius, height, from]): Vec2 => {
      const base = from === 'dish' ? dishEdge : from === 'back' ? -width : 0;
      return [radius, height + base];
    });
  const hubHeight = interpolate(design.dish, 0.03);
  const { count, circle, radius, height } = rim.nuts;
  const nuts = Array.from({ length: count }, (_, i) => {
    // Half a step of offset: five nuts stand at 36, 108, 180, 252 and 324 degrees.
    const angle = ((i + 0.5) * 2 * Math.PI) / count;
    const [x, y] = [circle * Math.cos(angle), circle * Math.sin(angle)];
    const z = heightAt(x, y);
    // Six segments make the hexagon. Its foot goes 0.004 below the face, so that no gap shows
    // where the face slopes under the nut.
    const nut = lathe(
      [
        [radius, z - 0.004],
        [radius, z + height],
        [0, z + height],
      ],
      6,
      { angle: 30 },
    );
    // The height is already in the profile, so only x and y move.
    return moveMesh(nut, [x, y, 0]);
  });
  const cap = rim.cap.map(([at, up]): Vec2 => [at, hubHeight + up]);
  return [
    {
      material: 'wheels',
      mesh: mergeMeshes(
        face,
        lathe(place(rim.outer), rim.segments, { angle: 50 }),
        flipMesh(lathe(place(rim.barrel), Math.round(rim.segments * 0.7))),
        ...nuts,
      ),
    },
    { material: 'laquerBlack', mesh: lathe(cap, 20, { angle: 50 }) },
  ];
}

export function makeWheel(name: string, width: number): Piece[] {
  const design = wheels.designs[name]!;
  const pieces = detail.isCoarse ? makeCoarseWheel(design, width) : makeFineWheel(design, width);
  // Only x and y are scaled; z keeps the width and depths as given.
  return pieces.map(({ material, mesh }) => ({
    material,
    mesh: { ...mesh, position: mesh.position.map((value, i) => (i % 3 === 2 ? value : value * rim.scale)) },
  }));
}

/** Disc, shield and calliper, with z = 0 at the disc's outer face. */
export function makeBrake(): Piece[] {
  const steps = detail.isCoarse ? 0.6 : 1;
  const { from, to, steps: sections, inner, outer, height } = brake.caliper;
  const middle = 0.198;
  const caliper = Array.from({ length: sections + 1 }, (_, i) => {
    const t = i / sections;
    const angle = radians(from + (to - from) * t);
    // The calliper tapers at both ends: the size is 0.72 at t = 0, full from about t = 0.117, and
    // falls again in the same way before t = 1.
    const size = Math.min(1, 0.72 + 2.4 * Math.min(t, 1 - t));
    const [low, high] = [middle - (middle - inner) * size, middle + (outer - middle) * size];
    // The height shrinks less than the breadth, to 0.888 of its full value at the ends.
    const top = height * (0.6 + 0.4 * size);
    const section: Vec2[] = [
      [low, -0.03],
      [low, top * 0.75],
      [low + 0.018, top],
      [high - 0.012, top],
      [high, top * 0.6],
      [high, -0.03],
    ];
    return section.map(([radius, z]): Vec3 => [radius * Math.cos(angle), radius * Math.sin(angle), z]);
  });
  return [
    { material: 'BrushedMetal', mesh: lathe(brake.disc, Math.round(48 * steps), { angle: 30 }) },
    { material: 'CarPaint', mesh: loft(caliper, { angle: 60 }) },
    // Stops the view through the spokes.
    { material: 'black', mesh: lathe(brake.shield, Math.round(28 * steps)) },
  ];
}

/** Two pictures go round a tyre, turned so that their letters can be read from outside on either side of the car. */
export function makeTyre(width: number, isLeft: boolean): TriangleMesh & { uv: number[] } {
  // Profile depths count from the tyre's outer side, so depth 0 lands at z = -width / 2 and the
  // tyre is centred on z = 0.
  const wall = tyre.profile.map(([radius, depth]): Vec2 => [radius, depth - width / 2]);
  // Mirrored and reversed, so that the profile runs on from one rim over the tread to the other
  // without doubling back.
  const otherWall = wall.map(([radius, z]): Vec2 => [radius, -z]).reverse();
  const mesh = lathe([...wall, [wall.at(-1)![0], 0], ...otherWall], tyre.segments, { angle: 60 });

  const lengths = [0];
  for (let i = 1; i < wall.length; i++) {
    const [a, b] = [wall[i - 1]!, wall[i]!];
    lengths.push(lengths[i - 1]! + Math.hypot(b[0] - a[0], b[1] - a[1]));
  }
  /** From 0 at the rim over 0.6 at the edge of the tread to 1 in its middle. */
  const rowAt = (z: number) => {
    // Finds the profile point again by its z, on either wall. The ring at z = 0 matches none and
    // gets 1. With lengths 0, 0.05 and 0.1, the middle point gets 0.3.
    const corner = wall.findIndex(([, at]) => Math.abs(at + Math.abs(z)) < 1e-9);
    return corner < 0 ? 1 : (0.6 * lengths[corner]!) / lengths.at(-1)!;
  };
  const uv: number[] = [];
  for (let i = 0; i < mesh.position.length; i += 3) {
    const [x, y, z] = [mesh.position[i]!, mesh.position[i + 1]!, mesh.position[i + 2]!];
    // The last column of vertices comes out just below 0, which is a whole turn.
    const angle = Math.atan2(y, x);
    // Without the added turn, the last column would jump back to about 0 and squeeze the whole
    // picture backwards into one segment.
    const turns = (angle < 0 ? angle + 2 * Math.PI : angle) / (2 * Math.PI);
    uv.push(isLeft ? -2 * turns : 2 * turns, rowAt(z));
  }
  return { ...mesh, uv };
}
