/*
 * Fills the outlines in shapes.json with triangles and writes one flat geometry file, with z at 0,
 * for each name.
 */
import { writeGeometry } from '@talvino/binary-geometry';
import type { AssetKind } from '../AssetKind';
import { fillOutlines } from './flatten';
import shapes from './shapes.json';

const fileOf = (name: string) => `game/gui/dashboard-instruments/${name}.b3d.dflr`;

/** The flat shapes of the race's dashboard, and the titles of its results. */
export const instruments: AssetKind = {
  name: 'instruments',
  stage: 'later',
  module: import.meta.url,
  files: () => Object.keys(shapes).map(fileOf),
  make(write) {
    for (const [name, outlines] of Object.entries(shapes)) {
      const { points, index } = fillOutlines(outlines);
      const position = Float32Array.from(points.flatMap(([x, y]) => [x, y, 0]));
      // Corners are numbered in 16 bits, so a shape can have at most 65536 points before numbers
      // wrap.
      write(fileOf(name), writeGeometry({ position, index: Uint16Array.from(index) }));
    }
  },
};
