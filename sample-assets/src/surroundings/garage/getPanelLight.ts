import { clamp, cross, dot, normalize, subtract, type Vec3 } from '../../geometry/vector';
import { hall, panels } from './settings';

/** The share of what a surface sees that a polygon of light fills, weighted by the angle it comes from. */
function getFormFactor(point: Vec3, normal: Vec3, corners: Vec3[]): number {
  const directions = corners.map((corner) => normalize(subtract(corner, point)));
  const sum = directions.reduce((total, a, i) => {
    const b = directions[(i + 1) % directions.length]!;
    return total + Math.acos(clamp(dot(a, b), -1, 1)) * dot(normalize(cross(a, b)), normal);
  }, 0);
  return Math.abs(sum) / (2 * Math.PI);
}

/** What the panels in the ceiling throw on a surface. */
export const getPanelLight = (point: Vec3, normal: Vec3): number =>
  panels.z.reduce((sum, middle) => {
    const { halfLength: x, halfWidth } = panels;
    const [near, far] = [middle - halfWidth, middle + halfWidth];
    const y = hall.height;
    return (
      sum +
      getFormFactor(point, normal, [
        [-x, y, near],
        [x, y, near],
        [x, y, far],
        [-x, y, far],
      ])
    );
  }, 0);
