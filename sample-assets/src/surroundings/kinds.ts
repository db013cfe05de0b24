import type { AssetKind } from '../AssetKind';
import { backdrops } from './backdrops/kind';
import { city } from './city/kind';
import { commonSurroundings } from './common/kind';
import { shadowOfCar } from './common/shadowKind';
import { desert } from './desert/kind';
import { ghostCar } from './gameRaceTrack/ghostKind';
import { gameRaceTrack } from './gameRaceTrack/kind';
import { garageDoor } from './garage/doorKind';
import { garage } from './garage/kind';
import { groundGrain } from './grain/kind';
import { mountain } from './mountain/kind';
import { night12 } from './night12/kind';
import { stickerSkies } from './stickers/kind';
import { merchandiseBackdrops } from './studio/kind';
import { tarmac } from './tarmac/kind';

/** Everything round the car. */
export const surroundings: AssetKind[] = [
  tarmac,
  night12,
  commonSurroundings,
  shadowOfCar,
  city,
  garage,
  garageDoor,
  groundGrain,
  desert,
  merchandiseBackdrops,
  mountain,
  gameRaceTrack,
  ghostCar,
  stickerSkies,
  ...backdrops,
];
