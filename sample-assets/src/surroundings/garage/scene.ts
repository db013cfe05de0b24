/*
 * Builds the meshes that the hall is shown on, from the same measures by which its light is
 * traced. Every bay is a set of flat sheets turned into place, and together they close into a ring
 * with twenty sides. A drum and a ceiling disc surround them, while the floor and the turntable's
 * joint are parts with materials of their own.
 */
import type { Vec3 } from '../../geometry/vector';
import { mix } from '../math';
import { joinMeshes, makeDisc, makeRing, makeSheet, type PictureMesh } from '../meshes/panoramaMeshes';
import type { SceneParts } from '../meshes/scene';
import { hall, settings } from './settings';

const { eye } = settings;
const { wall, back, height, halfOpening, floors, turntable } = hall;
const BAY = (2 * Math.PI) / hall.bays;
/**
 * The far corners of a bay lie at hypot(24.75, 3.31), about 24.97 m, so discs of 25.25 m reach
 * beneath and above them all.
 */
const OUTSIDE = back + 0.5;

/** The wall round one bay of both floors, and the bays themselves. */
function makeBay(number: number): PictureMesh[] {
  // Must match the turn in `trace`, or the painted openings would slip off the modelled ones.
  const azimuth = number * BAY - Math.PI / 2;
  const [cosine, sine] = [Math.cos(azimuth), Math.sin(azimuth)];
  // Half a side of the ring, about 3.6 m; with it the edges of neighbouring bays meet exactly.
  const half = Math.tan(BAY / 2) * wall;
  const at = (out: number, across: number, y: number): Vec3 => [
    cosine * out - sine * across,
    y,
    sine * out + cosine * across,
  ];
  const face = (out: number, [left, right]: number[], [low, high]: number[], columns: number, rows: number) =>
    makeSheet({
      eye,
      columns,
      rows,
      normal: [-cosine, 0, -sine],
      at: (s, t) => at(out, mix(left!, right!, s), mix(low!, high!, t)),
    });
  const [lower, upper] = floors as [(typeof floors)[0], (typeof floors)[0]];
  const whole = [-half, half];
  // Full-width bands fill the heights without openings: 0 to 2.88, 5.32 to 5.93 and 8.32 to 10.6
  // m. This relies on exactly two floors, the lower one first.
  return [
    face(wall, whole, [0, lower.from], 8, 4),
    face(wall, whole, [lower.to, upper.from], 8, 1),
    face(wall, whole, [upper.to, height], 8, 3),
    ...floors.flatMap(({ from, to }) => [
      face(wall, [-half, -halfOpening], [from, to], 1, 4),
      face(wall, [halfOpening, half], [from, to], 1, 4),
      face(back, [-halfOpening, halfOpening], [from, to], 8, 4),
      ...[-halfOpening, halfOpening].map((across) =>
        makeSheet({
          eye,
          columns: 2,
          rows: 4,
          normal: [0, 1, 0],
          at: (s, t) => at(mix(wall, back, s), across, mix(from, to, t)),
        }),
      ),
      ...[from, to].map((y) =>
        makeSheet({
          eye,
          columns: 8,
          rows: 2,
          normal: [0, 1, 0],
          at: (s, t) => at(mix(wall, back, t), mix(-halfOpening, halfOpening, s), y),
        }),
      ),
    ]),
  ];
}

/** Stands behind everything and closes the hair cracks between sheets of different fineness. */
const makeDrum = (): PictureMesh[] =>
  [0, 1, 2, 3].map((quarter) =>
    makeSheet({
      eye,
      columns: 24,
      rows: 6,
      normal: [0, 1, 0],
      at: (s, t) => {
        const angle = ((quarter + s) * Math.PI) / 2 - Math.PI;
        // 10 cm beyond the discs' edge, and 20 cm past floor and ceiling, so it stays behind the
        // other sheets.
        const radius = back + 0.6;
        return [Math.cos(angle) * radius, mix(-0.2, height + 0.2, t), Math.sin(angle) * radius];
      },
    }),
  );

export const scene: SceneParts = {
  hall: {
    material: 'sky',
    make: () =>
      joinMeshes([
        ...Array.from({ length: hall.bays }, (_, bay) => makeBay(bay)).flat(),
        ...makeDrum(),
        makeDisc({ eye, y: height, radius: OUTSIDE }),
      ]),
  },
  floor: { material: 'floor', make: () => makeDisc({ eye, radius: OUTSIDE }) },
  // Narrow, because it mirrors single texels.
  platform: { material: 'platform', make: () => makeRing(0.004, turntable - 0.025, turntable + 0.025) },
};
