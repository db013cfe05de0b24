import type { Occluder } from '../geometry/Occluder';
import { normalOf, positionOf, type TriangleMesh } from '../geometry/TriangleMesh';
import type { Vec3 } from '../geometry/vector';

// Reflections come from pictures of the surroundings, which know nothing of the car itself. All shade inside grilles,
// wheel arches and cabin is in the vertex colours: how much of the sky each vertex sees past the car.

const RAYS = 64;
const REACH = 0.55;
/** Directions round the z axis, more of them near it, where more light comes in. */
const directions = Array.from({ length: RAYS }, (_, i): Vec3 => {
  const radius = Math.sqrt((i + 0.5) / RAYS);
  const angle = i * Math.PI * (3 - Math.sqrt(5));
  return [radius * Math.cos(angle), radius * Math.sin(angle), Math.sqrt(1 - radius * radius)];
});

/** Where rays start: trims that stand on the paint would leave smudges between its vertices. */
const liftOf = (material: string) => (material === 'carPaint' ? 0.022 : 0.004);
/** From light to what the screen shows. Mirrors see a single direction, which is mostly free. */
const powerOf = (material: string) => (material === 'Chrome' || material === 'mirror' ? 0.1 : 1 / 2.2);

function seeSky([x, y, z]: Vec3, [nx, ny, nz]: Vec3, lift: number, occluders: Occluder[]): number {
  const [ox, oy, oz] = [x + nx * lift, y + ny * lift, z + nz * lift];
  const near = occluders.filter((occluder) => occluder.isNear(ox, oy, oz, REACH));
  if (!near.length) return 1;
  const sign = nz < 0 ? -1 : 1;
  const a = -1 / (sign + nz);
  const b = nx * ny * a;
  let open = 0;
  for (const direction of directions) {
    const u = direction[0];
    const v = direction[1];
    const w = direction[2];
    const dx = u * (1 + sign * nx * nx * a) + v * b + w * nx;
    const dy = u * sign * b + v * (sign + ny * ny * a) + w * ny;
    const dz = -u * sign * nx - v * ny + w * nz;
    let reach = REACH;
    for (const occluder of near) reach = occluder.follow(ox, oy, oz, dx, dy, dz, reach);
    open += (reach / REACH) ** 1.5;
  }
  return open / RAYS;
}

/**
 * Finds the light at every vertex of a mesh, from 0 to 1. The car's two sides count as alike, so the second of two
 * mirrored meshes costs nothing.
 */
export function createShade(occluders: Occluder[]): (mesh: TriangleMesh, material: string) => number[] {
  const known = new Map<string, number>();
  return (mesh, material) =>
    Array.from({ length: mesh.position.length / 3 }, (_, i) => {
      const point = positionOf(mesh, i);
      const normal = normalOf(mesh, i);
      if (point[2] < 0) {
        point[2] *= -1;
        normal[2] *= -1;
      }
      const place = point.map((value) => Math.round(value * 2000));
      const key = `${place}:${normal.map((value) => Math.round(value * 20))}:${material}`;
      let light = known.get(key);
      if (light === undefined) {
        light = seeSky(point, normal, liftOf(material), occluders) ** powerOf(material);
        known.set(key, light);
      }
      return light;
    });
}
