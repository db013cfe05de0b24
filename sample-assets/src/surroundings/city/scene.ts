/*
 * Builds the meshes that the panorama is shown on: a dome joined with the four parapet walls in
 * one sky mesh, and a floor disc squeezed into the roof's rectangle. Sizes come from `deck` and
 * the eye's height from `settings`, which the traced picture uses too, so picture and mesh line
 * up.
 */
import type { Vec3 } from '../../geometry/vector';
import { openLand } from '../meshes/openLand';
import {
  joinMeshes,
  makeDisc,
  makeDome,
  makeSheet,
  type PictureMesh,
  panoramaHeight,
} from '../meshes/panoramaMeshes';
import type { SceneParts } from '../meshes/scene';
import { deck, settings } from './settings';

const { eye } = settings;
const { halfLength, halfWidth, parapet, coping } = deck;

/** One side of the parapet and its coping, which is longer. */
function makeWall(
  columns: number,
  normal: Vec3,
  half: number,
  at: (along: number, outwards: number, y: number) => Vec3,
) {
  return [
    makeSheet({ eye, columns, rows: 3, normal, at: (s, t) => at((2 * s - 1) * half, 0, t * parapet) }),
    makeSheet({
      eye,
      columns,
      rows: 1,
      normal: [0, 1, 0],
      at: (s, t) => at((2 * s - 1) * (half + coping), t * coping, parapet),
    }),
  ];
}

const makeParapet = () =>
  [1, -1].flatMap((side) => [
    ...makeWall(64, [0, 0, -side], halfLength, (along, out, y) => [along, y, side * (halfWidth + out)]),
    ...makeWall(40, [-side, 0, 0], halfWidth, (along, out, y) => [side * (halfLength + out), y, along]),
  ]);

/** A disc whose outer rings are drawn in to the roof's edges. */
function makeDeck(): PictureMesh {
  const disc = makeDisc({ eye, radius: Math.hypot(halfLength, halfWidth), ratio: 1.08 });
  const { position, uv } = disc;
  for (let i = 0; i < position.length; i += 3) {
    const [x, z] = [position[i]!, position[i + 2]!];
    // A vertex beyond the edge is pulled straight towards the middle and ends 0.1 past the wall,
    // so that no gap shows: at x 0 and z 38 the share is 19.1 / 38, about 0.5.
    const share = Math.min((halfLength + 0.1) / Math.abs(x || 1e-9), (halfWidth + 0.1) / Math.abs(z || 1e-9));
    if (share >= 1) continue;
    position[i] = x * share;
    position[i + 2] = z * share;
    // The pull keeps the compass direction, so only the picture's vertical coordinate has to
    // follow the new distance.
    uv[(i / 3) * 2 + 1] = panoramaHeight(Math.hypot(x, z) * share, -eye);
  }
  return disc;
}

export const scene: SceneParts = {
  sky: {
    material: 'sky',
    make: () => joinMeshes([makeDome({ eye, radius: openLand.skyRadius, bottom: -18 }), ...makeParapet()]),
  },
  floor: { material: 'floor', make: makeDeck },
};
