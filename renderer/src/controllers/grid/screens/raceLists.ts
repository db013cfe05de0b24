import type { CellData } from '../../../grid/types';
import type { GameRow } from '../../data-provider/game';
import type { GamePart, GamePartCategory } from '../../data-provider/game-tables';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { pictureItem, textItem } from './items';

/** An upgrade that the lists have shown: the very record of the game's tables, which choosing it changes. */
export type OfferedPart = GamePart & { category: GamePartCategory; locked: boolean };

const DASHBOARD = {
  customizer: { label: 'BACK TO CUSTOMIZER', picture: 'customizer' },
  leaderboards: { label: 'LEADERBOARDS', picture: 'leaderboards' },
  garage: { label: 'GARAGE', picture: 'garage' },
  howToPlay: { label: 'HOW TO PLAY', picture: 'how-to-play' },
};

/** Upgrades, players, badges and results of the race. */
export function raceLists(controller: ViewsAndUI) {
  const asset = (path: string) => controller.paths.assets + path;
  const partPicture = (path: string) => asset(`game/parts/${path}.jpg`);

  const upgradeItem = (
    part: GamePart,
    category: GamePartCategory,
    size: 'thumbnails' | 'full',
  ): CellData<OfferedPart> => {
    // What costs nothing everybody has.
    const isOwned = part.bought || part.price === 0;
    return {
      cellDecorator: 'jpeg',
      name: part.name,
      labels: [part.label, isOwned ? 'PURCHASED' : part.price],
      data: Object.assign(part, { category, locked: !isOwned }),
      url: partPicture(`${category}/${size}/${part.name}`),
      notFoundImagePath: partPicture('notFound'),
      selectable: true,
      selected: part.installed,
    };
  };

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

    getDataGamePartCategory: (category: GamePartCategory): CellData<OfferedPart>[] =>
      controller.dataProvider
        .getGamePartCategory(category)
        .map((part) => upgradeItem(part, category, 'thumbnails')),

    getDataGamePart(category: GamePartCategory, index: number): CellData<OfferedPart>[] {
      const part = controller.dataProvider.getGamePart(category, index);
      return part ? [{ ...upgradeItem(part, category, 'full'), selectable: false }] : [];
    },
  };
}
