/*
 * Finds how strongly a decal covers a point of the car's body. createDecalReader makes one reader
 * for each thrower of the decal's projector; a reader projects the point into the picture and
 * blends the four nearest pixels. The first reader whose frame holds the point decides.
 */
import { UVProjector } from '@talvino/decal-projection';
import { decalThrowers, type Thrower } from '@talvino/renderer/controllers/car/decal-throwers';
import { Matrix4 } from 'three';
import { projectorOf } from '../../catalogue/decals';
import { clamp } from '../../geometry/vector';
import type { Texture } from '../reading/Texture';

/** The pictures' shape. */
const ASPECT = 2;
/**
 * Points a little outside the frame still count and take the clamped edge pixels.
 */
const MARGIN = 1.2;

/** Tells how much of a decal covers a point of the body. */
export type DecalReader = (x: number, y: number, z: number) => number;

function createReader(options: Thrower, { width, height, data }: Texture) {
  const projector = new UVProjector({ ...options, aspect: ASPECT * (options.stretch ?? 1) }, 0);
  projector.updateMatrixWorld();
  // The elements lie column by column, so e[3], e[7], e[11] and e[15] form the bottom row, which
  // gives w.
  const e = new Matrix4().multiplyMatrices(projector.projectionMatrix, projector.matrixWorldInverse).elements;
  const { left, top, width: share, height: shareDown, flipX } = projector;
  return (x: number, y: number, z: number): number | undefined => {
    const w = e[3]! * x + e[7]! * y + e[11]! * z + e[15]!;
    const across = (e[0]! * x + e[4]! * y + e[8]! * z + e[12]!) / w;
    const up = (e[1]! * x + e[5]! * y + e[9]! * z + e[13]!) / w;
    const depth = (e[2]! * x + e[6]! * y + e[10]! * z + e[14]!) / w;
    if (Math.abs(across) >= MARGIN || Math.abs(up) >= MARGIN || Math.abs(depth) >= 1) return undefined;
    const u = (0.5 * across + 0.5) * share + left;
    // Rows count from the top, so up is turned over: 1 gives the top edge.
    const v = (0.5 - 0.5 * up) * shareDown + top;
    // Pixel centres lie at halves: u 0.75 of 256 pixels gives 191.5, half of pixel 191 and half of
    // 192. The upper limit keeps the right neighbour inside the row.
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
  const readers = decalThrowers[projectorOf(decal)]!.toReversed().map((thrower) =>
    createReader(thrower, picture),
  );
  return (x, y, z) => {
    for (const read of readers) {
      const share = read(x, y, z);
      // A share of 0 ends the search too; only undefined passes the point on.
      if (share !== undefined) return share;
    }
    return 0;
  };
}
