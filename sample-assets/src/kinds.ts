import type { AssetKind } from './AssetKind';
import { cameras } from './cameras/kind';
import { carCheck } from './car/check';
import { car } from './car/kind';
import { catalogue } from './catalogue/kind';
import { paints } from './paints/kind';
import { surroundings } from './surroundings/kinds';

/** Everything that the asset tree holds. Those that take longest stand first in their stage. */
export const kinds: AssetKind[] = [...car, ...surroundings, carCheck, cameras, catalogue, paints];
