/**
 * Copies points into new objects, so changing one spares its source.
 */
interface Point {
  x: number;
  y: number;
  z: number;
}

export const copyPointsArray = (points: Point[]): Point[] => points.map(({ x, y, z }) => ({ x, y, z }));
