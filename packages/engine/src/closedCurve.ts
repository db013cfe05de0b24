import { CatmullRomCurve3, type Vector3 } from 'three';

const TENSION = 0.5;

/** A smooth loop through the points, which treats every piece alike however long it is. */
export function closedCurve(points: Vector3[]): CatmullRomCurve3 {
  return new CatmullRomCurve3(points, true, 'catmullrom', TENSION);
}
