import type { AssetKind } from './AssetKind';
import { badges } from './badges/kind';
import { cameras } from './cameras/kind';
import { carCheck } from './car/check';
import { car } from './car/kind';
import { catalogue } from './catalogue/kind';
import { decals } from './decals/kind';
import { fonts } from './fonts/kind';
import { icons } from './icons/kind';
import { instruments } from './instruments/kind';
import { paints } from './paints/kind';
import { people } from './people/kind';
import { pictures } from './pictures/kind';
import { sounds } from './sounds/kind';
import { streetViews } from './street-view/kinds';
import { surroundings } from './surroundings/kinds';
import { upgrades } from './upgrades/kind';

/**
 * Everything that the asset tree holds. Those that take longest stand first in their stage, but for the portraits: lists
 * of people are opened soon.
 */
export const kinds: AssetKind[] = [
  ...car,
  decals,
  ...fonts,
  ...surroundings,
  ...people,
  ...streetViews,
  ...pictures,
  ...upgrades,
  ...sounds,
  carCheck,
  badges,
  icons,
  instruments,
  cameras,
  catalogue,
  paints,
];
