import {
  createFromSplineLoopAndScalarAndOffsetY,
  SplineLoop,
  type SplineLoopPrism,
} from '@talvino/camera-rail';
import { Vector3 } from 'three';
import { copyPointsArray } from '../../util/copyPointsArray';

export interface Point {
  x: number;
  y: number;
  z: number;
}

/** Where the camera stands on its rail, and what it frames. */
export interface CameraViewData {
  /** Along the rail; 0 and 1 are the same place. */
  u: number;
  /** From the top to the bottom. */
  v: number;
  /** From the inner ring to the outer one. */
  w: number;
  /** Roll about the line of sight. */
  r: number;
  /** Free room on each side, as a share of what is framed. */
  m: number;
  /** Points to be seen, in the car's space. */
  tp: Point[];
}

/** Poses by focus and view. */
export type CameraPoses = Record<string, Record<string, Partial<CameraViewData>>>;

const TARGETS = 6;
const angleOf = (k: number) => (k / TARGETS + 0.25) * Math.PI * 2;

/** Round the car, at the height of its doors. */
export const createTargetPoints = (): Vector3[] =>
  Array.from({ length: TARGETS }, (_, k) => new Vector3(2 * Math.cos(angleOf(k)), 0.6, Math.sin(angleOf(k))));

/** Fills in what a pose leaves out, in place: its record in the camera's data is whole then, too. */
export function conformPose(pose: Partial<CameraViewData>): CameraViewData {
  pose.u ??= 0;
  pose.v ??= 0.5;
  pose.w ??= 0.5;
  pose.r ??= 0;
  pose.m ??= 0.25;
  pose.tp ??= copyPointsArray(createTargetPoints());
  return pose as CameraViewData;
}

export const createDefaultPoses = (): CameraPoses => ({
  default: { orbit: conformPose({ u: 0.001, m: 0.2 }) },
});

const SAMPLES = 100;

/** The camera's way round the car, unless the scene settings bring another. */
export function createRail(): SplineLoopPrism {
  const points = Array.from(
    { length: TARGETS },
    (_, k) => new Vector3(4.5 * Math.cos(angleOf(k)), 1, 3 * Math.sin(angleOf(k))),
  );
  const rail = createFromSplineLoopAndScalarAndOffsetY(new SplineLoop(points), 0.8, 0.5);
  rail.cache(SAMPLES);
  return rail;
}

const builtIn = createRail().points;

/** Adds the built-in rail's points where a list is too short. */
export function completeRail(points: Point[]): Point[] {
  points.push(...copyPointsArray(builtIn.slice(points.length)));
  return points;
}
