/*
 * Renders a PNG for each name in the catalogue's decals and three JPEG textures. The list of files
 * and the writing go through the same two tables, so they agree.
 */
import type { AssetKind } from '../AssetKind';
import { decals as names } from '../catalogue/decals';
import { encodeJpeg, pixelsToJpeg } from '../shared/jpeg';
import { encodePng } from '../shared/png';
import data from './decals.json';
import { drawDecal, drawPlateNormals, drawShadow, drawTyre, type Outline } from './drawings';

const DECAL_WIDTH = 1024;
/** Slopes and soft shades show what the compression does to them. */
const FINE = 95;
/**
 * Functions rather than pictures, so that listing the paths draws nothing.
 */
const textures = {
  'textures/license-plate.normals.jpg': () => pixelsToJpeg(drawPlateNormals(1024), FINE),
  'textures/shadow.jpg': () => pixelsToJpeg(drawShadow(512), FINE),
  'textures/tyre.jpg': () => encodeJpeg(drawTyre(2048), 90),
};
/**
 * Needs a key for each catalogued name: drawDecal would throw on undefined.
 */
const outlines: Record<string, Outline[]> = data.decals;
const decalFile = (name: string) => `decals/${name}.png`;

export const decals: AssetKind = {
  name: 'decals',
  stage: 'first',
  module: import.meta.url,
  files: () => [...Object.keys(names).map(decalFile), ...Object.keys(textures)],
  make(write) {
    for (const [path, draw] of Object.entries(textures)) write(path, draw());
    for (const name of Object.keys(names)) {
      write(decalFile(name), encodePng(drawDecal(outlines[name]!, DECAL_WIDTH)));
    }
  },
};
