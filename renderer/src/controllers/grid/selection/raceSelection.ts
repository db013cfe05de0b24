/*
 * Answers choices in the lists of the race: cars, dashboard, upgrades, leaderboards and results.
 * Handlers that open a section with a chosen part or challenge first store it in the user data,
 * where the next screen can find it. Rows that cannot be acted on, such as a heading or the user's
 * own, are passed over.
 */
import type { CarRecord } from '../../../car-types';
import type { CellData, CellRecord } from '../../../grid/types';
import { smoothly } from '../../../util/smoothly';
import type { GamePart, GameRow } from '../../data-provider/game';
import type { GamePartCategory } from '../../data-provider/game-tables';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { createSteps, temporary } from './steps';

/**
 * Leads from the names of dashboard cells to sections; a name that is not here gives undefined,
 * and the handler then stays where it is.
 */
const DASHBOARD: Record<string, string> = {
  customizer: 'splash',
  leaderboards: 'gameLeaderboards',
  garage: 'gameGarage',
  howToPlay: 'gameHowToPlay',
};

/** Players, results, cars and upgrades of the race. */
export function raceSelection(controller: ViewsAndUI) {
  const { go, preview } = createSteps(controller);

  return {
    ...temporary({
      /** For the race, or for the street. */
      onSelectCellGameCar(cell: CellRecord<CarRecord>): void {
        const { dataProvider, grid, game, Renderer } = controller;
        // The car is taken from the garage by its id, not from the cell, so one that is no longer
        // there is ignored.
        const car = dataProvider.getCarsInGarage().find(({ id }) => id === cell.data?.id);
        if (!car || !controller.mayChangeCar()) return;
        preview(cell);
        grid.hide(smoothly);
        // With a gameplay model the game takes the car over; otherwise the renderer changes it and
        // the user goes back afterwards.
        if (game.gameplayModel) game.onChangeCar(car);
        else Renderer.changeCar(car, true, () => go('back'));
      },

      onSelectCellGameDashboard(cell: CellRecord): void {
        const section = DASHBOARD[cell.name];
        // From here the leaderboard is only looked at, whatever the user was about to do there before.
        controller.race.userChallengeLDB = false;
        preview(cell);
        if (section) go(section);
      },

      onSelectCellGamePartCategory(cell: CellRecord<GamePartCategory>): void {
        const { analytics } = controller;
        const { name } = cell;
        preview(cell);
        // The category travels inside the section's name, so no stored value is needed to open the
        // right list.
        go(`gamePartCategory:${name}`);
        analytics.data.game.upgrades.category = name;
        analytics.report('challenge:upgrade:<category>');
      },

      onSelectCellGamePart(cell: CellRecord<GamePart>): void {
        const { grid, userData, analytics } = controller;
        const { data: part, index, name } = cell;
        preview(cell);
        // A cell without a part category leads back to the categories, and the stored part stays
        // as it was.
        if (!part?.category) {
          grid.showGamePartCategories(smoothly);
          return;
        }
        // Both values must be stored before the section opens: `showGamePart` reads them to find
        // the part again.
        userData.changeGamePartCategoryName(part.category);
        userData.changeGamePartIndex(index);
        analytics.data.game.upgrades.part = name;
        go('gamePartSummary');
      },

      onSelectCellGamePartSummary(_cell: CellRecord): void {},
      onSelectCellGameBadges(_cell: CellRecord): void {},
    }),

    /** On the way to a challenge, the player who is tapped is challenged. */
    onSelectCellGameLeaderboards({ data }: CellRecord<GameRow>): void {
      const { race, userData } = controller;
      const { userId, email = '', nameFirst = '', nameLast = '' } = data ?? {};
      // Nothing happens outside the way to a challenge, on a row without a user, or on the user's
      // own row, so nobody challenges themselves.
      if (!race.userChallengeLDB || !userId || userId === userData.data.userId) return;
      race.setUpChallenge({ userId, email, nameFirst, nameLast }, false);
    },

    /** The first row is the heading. */
    onSelectCellGameWinsLosses({ data: item }: CellRecord<CellData<GameRow>>): void {
      // The heading carries no challenge and so drops out here, as does a row without data.
      const challenge = item?.data?.challengeData;
      if (!challenge) return;
      controller.userData.setupChallengeData(challenge);
      go('gameWinsLossesItem');
    },
  };
}
