import { UVProjector, type UVProjectorOptions } from '@talvino/decal-projection';
import { Matrix4 } from 'three';
import { projectorOf } from '../../catalogue/decals';
import { clamp } from '../../geometry/vector';
import type { Texture } from '../reading/Texture';

type Thrower = UVProjectorOptions & { stretch?: number };

/** In the decals' pictures, side pictures end and the car's top begins at these rows. */
const ROWS = { hood: 490 / 760, side: 550 / 760 };
/** The pictures' shape. */
const ASPECT = 2;
const MARGIN = 1.2;

const hoodAndSides = (isMirrored: boolean): Thrower[] => [
  { position: [-2.2, 11, 0], target: [-1.3, 0, 0], fov: 8, far: 11, right: 0.5, bottom: ROWS.hood },
  { position: [0.2, 0.45, 4], target: [0.2, 0.45, 0], fov: 10, far: 3.7, top: ROWS.side, flipX: isMirrored },
  { position: [0.2, 0.45, -4], target: [0.2, 0.45, 0], fov: 10, far: 3.7, top: ROWS.side },
];

/** How the app throws decals onto the car, by number of the projector. */
const THROWERS: Thrower[][] = [
  [
    { position: [-0.6, 0.45, 5], target: [-0.6, 0.45, 0], fov: 10, far: 4.3, bottom: 0.5, flipX: true },
    { position: [-0.6, 0.45, -5], target: [-0.6, 0.45, 0], fov: 10, far: 4.3, bottom: 0.5 },
    { position: [3, 0.45, 4], target: [2, 0.45, 0], fov: 10, far: 3.5, bottom: 0.5, flipX: true },
    { position: [3, 0.45, -4], target: [2, 0.45, 0], fov: 10, far: 3.5, bottom: 0.5 },
    { position: [0, 10, 0], target: [0, 0, 0], up: [-1, 0, 0], fov: 30, far: 10, top: 0.5, stretch: 1 / 20 },
  ],
  hoodAndSides(false),
  hoodAndSides(true),
];

/** Tells how much of a decal covers a point of the body. */
export type DecalReader = (x: number, y: number, z: number) => number;

function createReader(options: Thrower, { width, height, data }: Texture) {
  const projector = new UVProjector({ ...options, aspect: ASPECT * (options.stretch ?? 1) }, 0);
  projector.updateMatrixWorld();
  const e = new Matrix4().multiplyMatrices(projector.projectionMatrix, projector.matrixWorldInverse).elements;
  const { left, top, width: share, height: shareDown, flipX } = projector;
  return (x: number, y: number, z: number): number | undefined => {
    const w = e[3]! * x + e[7]! * y + e[11]! * z + e[15]!;
    const across = (e[0]! * x + e[4]! * y + e[8]! * z + e[12]!) / w;
    const up = (e[1]! * x + e[5]! * y + e[9]! * z + e[13]!) / w;
    const depth = (e[2]! * x + e[6]! * y + e[10]! * z + e[14]!) / w;
    if (Math.abs(across) >= MARGIN || Math.abs(up) >= MARGIN || Math.abs(depth) >= 1) return undefined;
    const u = (0.5 * across + 0.5) * share + left;
    const v = (0.5 - 0.5 * up) * shareDown + top;
    const column = clamp((flipX ? 1 - u : u) * width - 0.5, 0, width - 1.001);
    const row = clamp(v * height - 0.5, 0, height - 1.001);
    const i = Math.floor(column);
    const j = Math.floor(row);
    const a = (j * width + i) * 4;
    const b = a + width * 4;
    const right = column - i;
    const above = data[a]! * (1 - right) + data[a + 4]! * right;
    const below = data[b]! * (1 - right) + data[b + 4]! * right;
    return (above + (below - above) * (row - j)) / 255;
  };
}

export function createDecalReader(decal: string, picture: Texture): DecalReader {
  // Where pictures overlap, the last one wins.
  const readers = THROWERS[projectorOf(decal)]!.toReversed().map((thrower) => createReader(thrower, picture));
  return (x, y, z) => {
    for (const read of readers) {
      const share = read(x, y, z);
      if (share !== undefined) return share;
    }
    return 0;
  };
}
