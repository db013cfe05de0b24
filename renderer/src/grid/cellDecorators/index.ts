import type { CellDecorator, CellDecoratorName } from '../types';
import { category } from './category';
import { decal } from './decal';
import { JitGeometry } from './JitGeometry';
import { jpeg } from './jpeg';
import { movieClip } from './movieClip';
import { rezezi } from './rezezi';
import { blank, textOnly } from './text';

/** What brings an item into a cell, by the name that the item gives. */
export const cellDecorators: Readonly<Record<CellDecoratorName, CellDecorator>> = {
  blank,
  textOnly,
  jpeg,
  rezezi,
  JitGeometry,
  category,
  decal,
  movieClip,
};
