/*
 * Builds solid shapes by joining rows of points. Sweeps and tubes only work out their
 * cross-sections and leave the triangles, end caps, facing and normals to the loft. Turned shapes
 * go their own way: they compute exact normals from the profile and need no smoothing afterwards.
 * The shared coarse setting is read while a shape is built and thins out sections, rings, profiles
 * and steps, so it has to be set before.
 */
import { detail } from './detail';
import {
  addVertex,
  createMesh,
  eachTriangle,
  flipMesh,
  positionOf,
  smoothNormals,
  type TriangleMesh,
} from './TriangleMesh';
import { add, addScaled, cross, dot, normalize, scale, subtract, type Vec2, type Vec3 } from './vector';

/**
 * The last item stays even at an odd index, because a shape's end or a loop's closing section sits
 * there: six items leave 0, 2, 4 and 5.
 */
const everySecond = <Item>(items: Item[]): Item[] =>
  items.filter((_, i) => i % 2 === 0 || i === items.length - 1);

export interface LoftOptions {
  /** Sections are rings, not lines. */
  isClosed?: boolean;
  /**
   * Closes the first and last ring with a fan of triangles; has no effect on sections that are
   * lines.
   */
  hasEnds?: boolean;
  /** Edges sharper than this, in degrees, stay sharp. */
  angle?: number;
}

/** Joins sections with equal numbers of points; closed ones face outwards. */
export function loft(
  allSections: Vec3[][],
  { isClosed = true, hasEnds = true, angle = 35 }: LoftOptions = {},
): TriangleMesh {
  let sections = allSections;
  if (detail.isCoarse) {
    if (sections.length > 4) sections = everySecond(sections);
    // A ring wraps round, so its last point needs no special care: eight points become four.
    if (isClosed && sections[0]!.length > 7)
      sections = sections.map((section) => section.filter((_, i) => i % 2 === 0));
  }
  const mesh = createMesh();
  const count = sections[0]!.length;
  for (const section of sections) for (const point of section) addVertex(mesh, point);
  for (let k = 0; k < sections.length - 1; k++)
    for (let i = 0; i < (isClosed ? count : count - 1); i++) {
      const a = k * count + i;
      const b = k * count + ((i + 1) % count);
      mesh.index.push(a, b, b + count, a, b + count, a + count);
    }
  if (isClosed && hasEnds)
    for (const k of [0, sections.length - 1]) {
      const centre = addVertex(mesh, scale(sections[k]!.reduce(add), 1 / count));
      for (let i = 0; i < count; i++) {
        const a = k * count + i;
        const b = k * count + ((i + 1) % count);
        // The two caps run in opposite directions, each against the wall's own edge, so that all
        // triangles face the same way.
        mesh.index.push(centre, ...(k ? [a, b] : [b, a]));
      }
    }
  // The order of sections and points decides which way the walls face, so a closed shape is
  // measured and turned if need be. Open strips keep the facing that their order gives them.
  return smoothNormals(isClosed && findVolume(mesh) < 0 ? flipMesh(mesh) : mesh, angle);
}

/** Negative when the triangles face inwards. */
function findVolume(mesh: TriangleMesh): number {
  // Measured from the middle of the vertices, since a tube without caps would otherwise give a
  // sign that depends on where it lies in space.
  const count = mesh.position.length / 3;
  const centre: Vec3 = [0, 0, 0];
  mesh.position.forEach((value, i) => {
    centre[i % 3]! += value / count;
  });
  let volume = 0;
  eachTriangle(mesh, (...corners) => {
    const [a, b, c] = corners.map((corner) => subtract(positionOf(mesh, corner), centre)) as [
      Vec3,
      Vec3,
      Vec3,
    ];
    // Six times the volume of the tetrahedron down to the centre; only the sign of the sum is
    // used.
    volume += dot(a, cross(b, c));
  });
  return volume;
}

export interface GuidePoint {
  point: Vec3;
  normal: Vec3;
}

interface SweepOptions extends LoftOptions {
  /** The line ends where it began. */
  isLoop?: boolean;
  /** Sizes of the section across and up, from the line's beginning (0) to its end (1). */
  scaleAt?: (t: number) => Vec2;
}

/** Sweeps a section along a line on a surface; [to the right of the direction of travel, along the normal]. */
export function sweep(
  line: GuidePoint[],
  section: Vec2[],
  { isLoop = false, scaleAt, ...options }: SweepOptions = {},
): TriangleMesh {
  const last = line.length - 1;
  const sections = line.map(({ point, normal }, i) => {
    // At the ends of an open line the point stands in for its missing neighbour, so the direction
    // comes from one side alone.
    const before = line[i > 0 ? i - 1 : isLoop ? last : 0]!.point;
    const after = line[i < last ? i + 1 : isLoop ? 0 : last]!.point;
    const along = normalize(subtract(after, before));
    const across = normalize(cross(along, normal));
    // Square to the direction of travel, even where the given normal leans along the line.
    const up = cross(across, along);
    const [wide, high] = scaleAt?.(i / last) ?? [1, 1];
    return section.map(([x, y]) => addScaled(addScaled(point, across, x * wide), up, y * high));
  });
  // The first section comes again as the last to close the loop; thinning keeps both.
  if (isLoop) sections.push(sections[0]!);
  // An unset hasEnds stays undefined for an open line, so the loft's default of true still
  // applies.
  return loft(sections, { ...options, hasEnds: !isLoop && options.hasEnds });
}

/** A round bar along a line. */
export function createTube(points: Vec3[], radius: number, sides = 8): TriangleMesh {
  const sections = points.map((point, i) => {
    const along = normalize(
      subtract(points[Math.min(points.length - 1, i + 1)]!, points[Math.max(0, i - 1)]!),
    );
    // A nearly upright bar takes another reference axis, as the cross product with a parallel one
    // would vanish.
    const across = normalize(cross(along, Math.abs(along[1]) < 0.9 ? [0, 1, 0] : [1, 0, 0]));
    const up = cross(across, along);
    return Array.from({ length: sides }, (_, k) => {
      const angle = (2 * Math.PI * k) / sides;
      return addScaled(addScaled(point, across, Math.cos(angle) * radius), up, Math.sin(angle) * radius);
    });
  });
  // Eight sides turn by 45 degrees each and are smoothed; the caps of a straight bar meet it at 90
  // and stay sharp.
  return loft(sections, { angle: 60 });
}

interface LatheOptions {
  axis?: 'x' | 'z';
  from?: number;
  to?: number;
  /** Edges sharper than this, in degrees, stay sharp. */
  angle?: number;
}

/** Turns a profile [radius, height] round an axis. */
export function lathe(
  fullProfile: Vec2[],
  fullSteps: number,
  { axis = 'z', from = 0, to = 2 * Math.PI, angle = 40 }: LatheOptions = {},
): TriangleMesh {
  const steps = detail.isCoarse ? Math.max(6, Math.round(fullSteps * 0.45)) : fullSteps;
  const profile = detail.isCoarse && fullProfile.length > 7 ? everySecond(fullProfile) : fullProfile;
  const mesh = createMesh();
  const leastCosine = Math.cos((angle * Math.PI) / 180);
  const unit = (a: number, b: number): Vec2 => {
    const size = Math.hypot(a, b) || 1;
    return [a / size, b / size];
  };
  // The normal lies to one side of the profile's direction: from [1, 0] to [1, 1] it is [1, 0],
  // away from the axis. A profile listed backwards faces inwards.
  const normals = profile.slice(1).map(([radius, height], k): Vec2 => {
    const [lastRadius, lastHeight] = profile[k]!;
    return unit(height - lastHeight, lastRadius - radius);
  });
  // Neighbouring stretches share the mean normal if they bend by less than the angle; at the
  // profile's ends there is no neighbour and the own normal stays.
  const smoothWith = (other: Vec2 | undefined, own: Vec2): Vec2 =>
    other && other[0] * own[0] + other[1] * own[1] > leastCosine
      ? unit(other[0] + own[0], other[1] + own[1])
      : own;
  // Both forms are the same turn with the coordinates moved on by one, so triangles face alike for
  // either axis.
  const turn = ([radius, height]: Vec2, cosine: number, sine: number): Vec3 =>
    axis === 'z' ? [radius * cosine, radius * sine, height] : [height, radius * cosine, radius * sine];

  // Each stretch has its own two rings of vertices, so that a sharp edge can carry two normals.
  normals.forEach((own, k) => {
    const start = profile[k]!;
    const end = profile[k + 1]!;
    const startNormal = smoothWith(normals[k - 1], own);
    const endNormal = smoothWith(normals[k + 1], own);
    const first = mesh.position.length / 3;
    // One column more than there are steps: a full turn repeats its first column at the seam.
    for (let i = 0; i <= steps; i++) {
      const at = from + ((to - from) * i) / steps;
      const [cosine, sine] = [Math.cos(at), Math.sin(at)];
      addVertex(mesh, turn(start, cosine, sine), turn(startNormal, cosine, sine));
      addVertex(mesh, turn(end, cosine, sine), turn(endNormal, cosine, sine));
    }
    for (let i = 0; i < steps; i++) {
      const a = first + 2 * i;
      // On the axis a ring shrinks to a point, and the triangle with two corners there is left
      // out.
      if (start[0] > 1e-6) mesh.index.push(a, a + 2, a + 1);
      if (end[0] > 1e-6) mesh.index.push(a + 1, a + 2, a + 3);
    }
  });
  return mesh;
}
