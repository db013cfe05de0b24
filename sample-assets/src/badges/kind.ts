/*
 * Draws each badge of the design twice and writes both pictures as PNG files, the earned one named
 * by its index and the missing one by its key.
 */
import type { AssetKind } from '../AssetKind';
import { encodePng } from '../shared/png';
import { design, drawBadge } from './drawBadge';

const folder = 'game/badges';
/**
 * Index 7 gives badge_00007.png, so two badges must not share an index.
 */
const earnedFile = (index: number) => `${folder}/badge_${String(index).padStart(5, '0')}.png`;
const missingFile = (name: string) => `${folder}/${name}.png`;

/** What players can achieve, each as it looks before and after. */
export const badges: AssetKind = {
  name: 'badges',
  stage: 'later',
  module: import.meta.url,
  files: () =>
    Object.entries(design.badges).flatMap(([name, { index }]) => [earnedFile(index), missingFile(name)]),
  make(write) {
    for (const [name, badge] of Object.entries(design.badges)) {
      write(earnedFile(badge.index), encodePng(drawBadge(badge, true)));
      write(missingFile(name), encodePng(drawBadge(badge, false)));
    }
  },
};
