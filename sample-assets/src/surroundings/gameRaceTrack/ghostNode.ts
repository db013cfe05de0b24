import type { SceneHierarchy, SceneRecord } from '../../shared/scene-hierarchy';
import { track } from './settings';

/** The opponent's car: one mesh for the body, and one for each wheel by the name that the race knows it by. */
export const ghostParts = ['body', 'wheel_fl', 'wheel_fr', 'wheel_rl', 'wheel_rr'] as const;
export type GhostPart = (typeof ghostParts)[number];

export const ghostGeometry = (part: GhostPart): string => `ghost.${part}`;

const children: SceneHierarchy = Object.fromEntries(
  ghostParts.map((part) => [
    part,
    { type: 'Object3D', material: 'ghostCar', geometry: ghostGeometry(part) } satisfies SceneRecord,
  ]),
);

/** It is modelled lying on its side, with z upwards: the race turns its wheels round y. */
const upright = [-Math.SQRT1_2, 0, 0, Math.SQRT1_2];
export const ghost: SceneRecord & { position: number[]; quaternion: number[] } = {
  type: 'Object3D',
  position: [0, track.height, track.lanes[1]],
  quaternion: upright,
  children,
};
