/*
 * Makes the cells for the race: its dashboard, leaderboard, badges, results and upgrades. Upgrade
 * cells carry the part itself as `data`, which is what the shop is given to present. `isForSale`
 * is shared with the shop, so the label in a list and the offer beside it follow the same rule.
 */
import type { CellData } from '../../../grid/types';
import type { GamePart, GameRow } from '../../data-provider/game';
import type { GamePartCategory } from '../../data-provider/game-tables';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { pictureItem, textItem } from './items';

/**
 * Keys become the names of the cells, and their order here is the order on screen.
 */
const DASHBOARD = {
  customizer: { label: 'BACK TO CUSTOMIZER', picture: 'customizer' },
  leaderboards: { label: 'LEADERBOARDS', picture: 'leaderboards' },
  garage: { label: 'GARAGE', picture: 'garage' },
  howToPlay: { label: 'HOW TO PLAY', picture: 'how-to-play' },
};

/** What costs nothing every player has. */
export const isForSale = ({ bought, price }: GamePart): boolean => !bought && price > 0;

/** Upgrades, players, badges and results of the race. */
export function raceLists(controller: ViewsAndUI) {
  const asset = (path: string) => controller.paths.assets + path;
  // Paths are relative to the folder of parts: `brakes` becomes `game/parts/brakes.jpg` below the
  // assets.
  const partPicture = (path: string) => asset(`game/parts/${path}.jpg`);

  // The second label is the price while the part is for sale. A part with price 0 reads
  // `PURCHASED` even if it was never bought.
  const upgradeItem = (part: GamePart, size: 'thumbnails' | 'full'): CellData<GamePart> => ({
    cellDecorator: 'jpeg',
    name: part.name,
    labels: [part.label, isForSale(part) ? part.price : 'PURCHASED'],
    data: part,
    url: partPicture(`${part.category}/${size}/${part.name}`),
    notFoundImagePath: partPicture('notFound'),
    selectable: true,
    selected: part.installed,
  });

  return {
    getDataGameDashboard: (): CellData[] =>
      Object.entries(DASHBOARD).map(([name, { label, picture }], i) => ({
        ...pictureItem({ name, labels: [label], url: asset(`mobile/grid-nav-${picture}.jpg`) }, i),
        titleStandsFree: true,
      })),

    getDataGameLeaderboards: (): CellData<GameRow>[] =>
      controller.dataProvider.getDataGameLeaderboardFriends().map(pictureItem),
    getDataGameBadges: (): CellData<GameRow>[] =>
      controller.dataProvider.getDataGameBadges().map(pictureItem),
    getDataGameWinsLosses: (): CellData<GameRow>[] =>
      controller.dataProvider.getDataGameWinsLossesFriends().map(textItem),

    /** Each kind of upgrade with the one that the car has. */
    getDataGamePartCategories(): CellData[] {
      const { dataProvider } = controller;
      return dataProvider.getGamePartCategories().map((category) => {
        // Should several parts count as installed, the last in the category's order is shown. With
        // none, the picture of the category itself is used.
        const installed = dataProvider.getGamePartCategory(category).findLast((part) => part.installed);
        return {
          cellDecorator: 'jpeg',
          name: category,
          labels: [dataProvider.getGamePartCategoryCopy(category)],
          url: partPicture(installed ? `${category}/thumbnails/${installed.name}` : category),
          notFoundImagePath: partPicture('notFound'),
        };
      });
    },

    getDataGamePartCategory: (category: GamePartCategory): CellData<GamePart>[] =>
      controller.dataProvider.getGamePartCategory(category).map((part) => upgradeItem(part, 'thumbnails')),

    // The index counts from zero. If there is no such part the list is empty, so callers must not
    // take a first cell for granted. The single cell shows the full picture and cannot be
    // selected, though it still tells whether the part is installed.
    getDataGamePart(category: GamePartCategory, index: number): CellData<GamePart>[] {
      const part = controller.dataProvider.getGamePart(category, index);
      return part ? [{ ...upgradeItem(part, 'full'), selectable: false }] : [];
    },
  };
}
