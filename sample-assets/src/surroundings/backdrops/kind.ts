/*
 * Turns a list of names into surroundings that share one group of settings and differ in their
 * place and in the surrounding they resemble.
 */
import type { AssetKind } from '../../AssetKind';
import { createSurrounding } from '../createSurrounding';
import { openLand } from '../meshes/openLand';
import { orderPlace } from '../tracing/Place';
import { type BackdropName, backdropPlace } from './place';

interface Backdrop {
  name: BackdropName;
  /** The surrounding whose light comes closest. */
  looksLike: string;
}
/**
 * A painter shows up here only once it is listed, and its name must exist in place.ts.
 */
const list: Backdrop[] = [
  { name: 'basic', looksLike: 'rezezi1' },
  { name: 'storm', looksLike: 'city' },
  { name: 'sea', looksLike: 'rezezi1' },
  { name: 'eighties', looksLike: 'night12' },
  { name: 'space', looksLike: 'night12' },
  { name: 'flame', looksLike: 'tarmac' },
];

/** Simple places behind the car, for moving pictures. */
export const backdrops: AssetKind[] = list.map(({ name, looksLike }) =>
  createSurrounding({
    name,
    looksLike,
    stage: 'later',
    module: import.meta.url,
    settings: { eye: openLand.eye, exposure: 1, knee: 0.55 },
    width: 2048,
    thumbnail: -55,
    // A function, so nothing is ordered until it is called.
    preparePlace: () => orderPlace(backdropPlace, name),
  }),
);
