/*
 * Builds the meshes of a long hall from its measures: two calls of makeWalls close all four sides,
 * and the discs at floor and ceiling height reach 1 m past the corners, about 91.7 m from the
 * axis.
 */
import { joinMeshes, makeDisc, makeSheet, type PictureMesh } from '../meshes/panoramaMeshes';
import type { SceneParts } from '../meshes/scene';
import { hall, settings } from './settings';

const { eye } = settings;
const { halfWidth, halfLength, height } = hall;
const radius = Math.hypot(halfLength, halfWidth) + 1;

/** Vertices stand densest near the car. */
const spread = (across: number) => Math.sign(across) * halfLength * Math.abs(across) ** 2.2;

const makeWalls = (side: number): PictureMesh[] => [
  makeSheet({
    eye,
    columns: 96,
    rows: 10,
    normal: [0, 0, -side],
    // At s = 0.75 spread gives 90 * 0.5 ** 2.2, about 19.6 m, not 45.
    at: (s, t) => [spread(2 * s - 1), t * height, side * halfWidth],
  }),
  makeSheet({
    eye,
    columns: 16,
    rows: 4,
    normal: [-side, 0, 0],
    at: (s, t) => [side * halfLength, t * height, (2 * s - 1) * halfWidth],
  }),
];

export const scene: SceneParts = {
  sky: {
    material: 'sky',
    make: () => joinMeshes([...makeWalls(1), ...makeWalls(-1), makeDisc({ eye, y: height, radius })]),
  },
  floor: { material: 'floor', make: () => makeDisc({ eye, radius }) },
};
