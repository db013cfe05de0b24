import { gameTiers } from '@talvino/renderer/controllers/data-provider/game-tables';
import type { AssetKind } from '../AssetKind';
import { encodeJpeg } from '../shared/jpeg';
import { design } from './design';
import { drawPart } from './drawing/drawPart';
import { develop, drawPicture, type PictureKind } from './drawPicture';

const plainFile = (name: string) => `game/parts/${name}.jpg`;
const fileOf = (name: string, tier: number, folder: 'full' | 'thumbnails') =>
  `game/parts/${name}/${folder}/${tier}.jpg`;

/** Pictures of one tier, which share the drawing of the part. Without materials it stands for all tiers. */
function drawTier(name: string, tier: number): (kind: PictureKind) => Uint8Array {
  const drawing = drawPart(name, tier);
  const part = develop(drawing);
  return (kind) =>
    encodeJpeg(drawPicture(name, tier, kind, part, drawing.centreLine), design.pictures.quality);
}

const createKind = (name: string, tiers: number[]): AssetKind => ({
  name: `upgrades-${name}`,
  stage: 'later',
  module: import.meta.url,
  reads: { tables: ['game-tables.ts'], records: tiers },
  files: () => [
    plainFile(name),
    ...tiers.flatMap((tier) => [fileOf(name, tier, 'full'), fileOf(name, tier, 'thumbnails')]),
  ],
  make(write) {
    write(plainFile(name), drawTier(name, 0)('thumbnail'));
    for (const tier of tiers) {
      const draw = drawTier(name, tier);
      write(fileOf(name, tier, 'full'), draw('full'));
      write(fileOf(name, tier, 'thumbnails'), draw('thumbnail'));
    }
  },
});

/** Every tier of what makes a car race better, and a picture for whatever has none. */
export const upgrades: AssetKind[] = [
  ...Object.entries(gameTiers).map(([name, tiers]) =>
    createKind(
      name,
      tiers.map((_tier, i) => i + 1),
    ),
  ),
  createKind('notFound', []),
];
