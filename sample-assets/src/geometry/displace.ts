/*
 * Moves vertices along their normals by a height function and tilts the normals to match;
 * everything is measured on the original mesh and written to copies, while the index array is
 * shared.
 */
import { normalOf, positionOf, type TriangleMesh } from './TriangleMesh';
import { addScaled, dot, normalize, subtract, type Vec3 } from './vector';

const PROBE = 0.002;

/** Raises a surface along its normals, and turns the normals as the new slope wants it. */
export function displace(mesh: TriangleMesh, heightAt: (point: Vec3) => number): TriangleMesh {
  const position = mesh.position.slice();
  const normal = mesh.normal.slice();
  for (let i = 0; i < position.length / 3; i++) {
    const point = positionOf(mesh, i);
    const own = normalOf(mesh, i);
    const height = heightAt(point);
    const slope = [0, 1, 2].map((axis) => {
      const step: Vec3 = [0, 0, 0];
      step[axis] = PROBE;
      return (heightAt(addScaled(point, step, 1)) - heightAt(addScaled(point, step, -1))) / (2 * PROBE);
    }) as Vec3;
    // Flat places at height 0 stay exactly as they are; where only the height is 0, the normal
    // still has to turn.
    if (!height && slope.every((value) => !value)) continue;
    const alongSurface = addScaled(slope, own, -dot(slope, own));
    position.splice(3 * i, 3, ...addScaled(point, own, height));
    normal.splice(3 * i, 3, ...normalize(subtract(own, alongSurface)));
  }
  return { position, normal, index: mesh.index };
}
