/*
 * Keeps the player's game record in memory and answers from it which upgrades are owned and
 * fitted, what they add to speed and braking, and which badges are earned. The members that
 * `gameMembers` returns share one record and two prepared lists, the leaderboard and the wins and
 * losses. Part objects are built once from the tier tables, but look up ownership and fitting when
 * read, so a new record or another current car takes effect without rebuilding them. Bonuses and
 * credit totals are in turn summed from those parts.
 */
import type { ChallengeRecord } from '../../game/types';
import { capitalizeFirstLetter, prettyNumberString } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';
import {
  completeGameRecord,
  createGameDataCar,
  type GameCar,
  type GameRecord,
  getDefaultGameData,
  type PartialGameRecord,
} from './game-record';
import {
  type Badge,
  badges,
  type GamePartCategory,
  type GameTier,
  gamePartCategories,
  gamePartNamesFull,
  gameTiers,
} from './game-tables';
import { answerLate, temporary } from './placeholder';

type Attribute = keyof GameTier['attributes'];

/** A tier of an upgrade, as the player has it at the moment of asking. */
export interface GamePart extends GameTier {
  readonly category: GamePartCategory;
  /** For all cars. */
  readonly bought: boolean;
  /** In the current car. */
  readonly installed: boolean;
}

/** A player, as the game backend lists them. */
export interface GamedoniaUser {
  profile: {
    userId?: number | string;
    nameFirst: string;
    nameLast: string;
    email: string;
    imageURL?: string;
    points: number;
    userCredits: number;
    wins: number;
    losses: number;
  };
}

/**
 * One shape serves badges, leaderboard and challenges, so most fields are optional. `labels` holds
 * the cells in column order; badges add `achieved`, challenges `challengeData`, and leaderboard
 * rows the player's id, names and email.
 */
export interface GameRow {
  labels: (string | number)[];
  url?: string;
  achieved?: boolean;
  challengeData?: ChallengeRecord;
  userId?: number | string;
  email?: string;
  nameFirst?: string;
  nameLast?: string;
}

/** Points from which a rank is held, lowest first. */
const RANKS = [0, 50_000, 150_000];
/**
 * Turns attribute points into a multiplier: 12 points of speed give 1 + 0.01 * 12 = 1.12.
 */
const BONUS_PER_POINT = 0.01;

/** The player's upgrades, badges and results. */
export function gameMembers(controller: ViewsAndUI) {
  // `setCustomGameData` replaces this object as a whole, so the members read it anew on each call.
  // Holding on to one of its inner arrays would show the old player.
  let record = getDefaultGameData();
  let leaderboard: GameRow[] = [];
  let winsAndLosses: GameRow[] = [];

  const asset = (path: string) => controller.paths.assets + path;
  const parseBadgeName = (index: number) => `badge_${String(index).padStart(5, '0')}`;
  const formatBadge = (name: string) => name.split('-').map(capitalizeFirstLetter).join(' ');
  // An earned badge shows its numbered picture, an unearned one the picture under its name:
  // 'first-race' uses `badge_00016.png` once earned and `first-race.png` before.
  const badgeRow = (badge: Badge, achieved: boolean): GameRow => ({
    labels: [formatBadge(badge.name).toUpperCase(), badge.copy],
    url: asset(`game/badges/${achieved ? parseBadgeName(badge.index) : badge.name}.png`),
    achieved,
  });
  const getBadgeByName = (name: string) => badges.find((badge) => badge.name === name);

  // Undefined as long as the record has no entry for the current car; readers then assume stock
  // parts, and `commitGamePart` creates the entry.
  const findCar = () => record.game.cars.find(({ id }) => id === controller.Renderer.currentCar?.id);

  const gameParts = Object.fromEntries(
    gamePartCategories.map((category) => [
      category,
      gameTiers[category].map((tier, position) => ({
        ...tier,
        category,
        // This and `installed` must stay getters. Spreading a part into a new object would freeze
        // both at their values of that moment.
        get bought() {
          return record.game.parts[category].includes(position);
        },
        get installed() {
          // The car stores one index per category, so at most one tier of a category is fitted.
          // Without an entry the index is 0, the stock part.
          return position === (findCar()?.parts[category] ?? 0);
        },
      })),
    ]),
  ) as Record<GamePartCategory, GamePart[]>;

  // Adds the attribute over the fitted tiers of all categories. With 'Rocket' engines (speed 5),
  // 'Silver Series' brakes (speed 1) and stock parts elsewhere, speed is 6.
  const sumInstalled = (attribute: Attribute) =>
    Object.values(gameParts)
      .flat()
      .filter(({ installed }) => installed)
      .reduce((sum, { attributes }) => sum + (attributes[attribute] ?? 0), 0);

  const attributeMax = (category: GamePartCategory, attribute: Attribute) =>
    Math.max(0, ...gameParts[category].map(({ attributes }) => attributes[attribute] ?? 0));

  // Adds the prices of all bought tiers, not just the fitted one: brakes bought as [0, 1, 2] come
  // to 0 + 149 + 225 = 374. An index outside the table adds nothing.
  const creditsSpent = (category: GamePartCategory) =>
    record.game.parts[category].reduce((sum, tier) => sum + (gameParts[category][tier]?.price ?? 0), 0);

  // Shows a challenge from the current user's side. If `winner` equals the race's `player`, the
  // receiver won, so the receiver reads 'W' and the sender 'L'. A winner that is none of the three
  // known values leaves the cell blank.
  const winsAndLossesRow = (challenge: ChallengeRecord): GameRow => {
    const { user, opponent, winner, bet = 0 } = challenge;
    const { player, enemy, tie } = controller.race.raceConfig.race;
    const isReceiver = controller.userData.data.userId === opponent.userId;
    const other = isReceiver ? user : opponent;
    // The race's player is the one who received the challenge; its enemy is the sender's recorded race.
    const letters = new Map<unknown, string>([
      [tie, 'T'],
      [player, isReceiver ? 'W' : 'L'],
      [enemy, isReceiver ? 'L' : 'W'],
    ]);
    return {
      labels: [letters.get(winner) ?? '', `${other.nameFirst} ${other.nameLast}`, prettyNumberString(bet)],
      challengeData: challenge,
    };
  };

  return {
    ...temporary({
      getGamePartCategories: (): GamePartCategory[] => gamePartCategories,
      getCuratedGamePartCategoryNames: (): GamePartCategory[] => gamePartCategories,
      getGamePartCategory: (category: GamePartCategory): GamePart[] => gameParts[category],
      getGamePart: (category: GamePartCategory, position: number): GamePart | undefined =>
        gameParts[category][position],
    }),
    getGameParts: () => gameParts,
    getGamePartCategoryCopy: (category: GamePartCategory): string =>
      gamePartNamesFull[category].toUpperCase(),
    getGamePartCategoryAttributeMax: attributeMax,
    getGamePartCategoryAggregatedAttributesMax(category: GamePartCategory): number {
      // Any tier would do, since all tiers of a category have the same attributes. For brakes the
      // result is 3 for speed plus 7 for brake, 10 in all.
      const attributes = Object.keys(gameParts[category].at(-1)!.attributes) as Attribute[];
      return attributes.reduce((sum, attribute) => sum + attributeMax(category, attribute), 0);
    },
    getGamePartStatsByLabel: (category: GamePartCategory, label: string): string[] =>
      gameParts[category].filter((part) => part.label === label).map((part) => part.label),

    getUserGameData: (): GameRecord => record,
    getDefaultGameData,
    createGameDataCar,
    setCustomGameData(data?: PartialGameRecord | null): void {
      record = completeGameRecord(data);
      // Has to follow the replacement, so that the count belongs to the new record.
      controller.userData.changeUserBadges(record.game.badges.length);
    },
    /** Puts it into the current car. */
    commitGamePart(category: GamePartCategory, tier: GamePart): GameCar {
      let car = findCar();
      if (!car) {
        car = createGameDataCar(controller.Renderer.currentCar?.id);
        record.game.cars.push(car);
      }
      // `indexOf` compares identity, so the tier must be one of the objects from `getGameParts`; a
      // copy would store -1. The list of bought tiers is neither checked nor changed here.
      car.parts[category] = gameParts[category].indexOf(tier);
      return car;
    },
    ...temporary({
      commitUserGameData(callback: (error?: string) => void): void {
        answerLate(callback, 'Save not implemented');
      },
    }),

    computeGameBonus: sumInstalled,
    computeGameAccelerationBonus: (): number => 1 + BONUS_PER_POINT * sumInstalled('speed'),
    computeGameBrakingBonus: (): number => 1 + BONUS_PER_POINT * sumInstalled('brake'),
    // The rank is the index of the last threshold reached: 49,999 points give 0, 50,000 give 1. A
    // total below zero gives -1.
    getUserRank: (): number =>
      RANKS.findLastIndex((points) => controller.userData.data.totalPoints >= points),
    getPartsCreditTotalCategoy: creditsSpent,
    getPartsCreditTotal: (): number =>
      gamePartCategories.reduce((sum, category) => sum + creditsSpent(category), 0),

    getBadgeByName,
    badgeExistsInUser: (name: string): Badge | false =>
      record.game.badges.find((badge) => badge.name === name) ?? false,
    getDataUserGameBadges: (): Badge[] => record.game.badges,
    parseBadgeName,
    formatBadge,
    /** Earned badges first, then all that are still to be earned. */
    getDataGameBadges(): GameRow[] {
      // Swaps the record's badges for the table's own objects, because the `includes` below
      // compares identity. Names that the table does not know are dropped here.
      const earned = record.game.badges
        .map(({ name }) => getBadgeByName(name))
        .filter((badge) => badge !== undefined);
      return [
        ...earned.toSorted((a, b) => a.position - b.position).map((badge) => badgeRow(badge, true)),
        ...badges.filter((badge) => !earned.includes(badge)).map((badge) => badgeRow(badge, false)),
      ];
    },

    // Rows keep the order of `users`; nothing is sorted here, so the caller has to pass them
    // ranked.
    setDataGameLeaderboardFriends(users: GamedoniaUser[]): void {
      leaderboard = [];
      // Players write their profiles themselves: a broken one must not cost the others the list.
      for (const { profile } of users) {
        if (!profile?.userId) {
          console.error(`The player ${profile?.nameFirst} ${profile?.nameLast} has no user id.`);
          continue;
        }
        const { userId, nameFirst, nameLast, email, imageURL, points, userCredits, wins, losses } = profile;
        // The place is counted from the rows already accepted, so a skipped player leaves no gap:
        // of three players with a broken second one, the third gets '2.'.
        leaderboard.push({
          labels: [
            `${leaderboard.length + 1}.`,
            `${nameFirst} ${nameLast}`,
            points,
            userCredits,
            `${wins} / ${losses}`,
          ],
          url: imageURL || asset('images/talvino/icon-default-avatar.png'),
          userId,
          email,
          nameFirst,
          nameLast,
        });
      }
    },
    getDataGameLeaderboardFriends: (): GameRow[] => leaderboard,
    setDataGameWinsLossesFriends(challenges: ChallengeRecord[]): void {
      // A row needs the names and ids of both sides, so challenges that lack one are left out.
      winsAndLosses = challenges.filter(({ user, opponent }) => user && opponent).map(winsAndLossesRow);
    },
    // The heading is added on reading, so the first challenge is at index 1, and an empty list
    // still returns the heading.
    getDataGameWinsLossesFriends: (): GameRow[] => [{ labels: ['W/L', 'OPPONENT', 'BET'] }, ...winsAndLosses],
  };
}
