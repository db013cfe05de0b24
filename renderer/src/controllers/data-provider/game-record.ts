import { type Badge, type GamePartCategory, gamePartCategories } from './game-tables';

export interface GameCar {
  id?: number | string;
  /** The installed tier of each category; 0 is the stock part. */
  parts: Record<GamePartCategory, number>;
}

/** The player's progress; it travels with the profile. */
export interface GameRecord {
  game: {
    /** The tiers bought in each category. */
    parts: Record<GamePartCategory, number[]>;
    cars: GameCar[];
    badges: Badge[];
    achievementProgress: {
      challengeWins: number;
      challengeRaceWins: number;
      challengeWinFrequency: string[];
      modelCompletion: string[];
      carCulture: (number | string)[];
      raceSectionWins: unknown[];
    };
  };
}

const forEachCategory = <T>(value: () => T) =>
  Object.fromEntries(gamePartCategories.map((category) => [category, value()])) as Record<
    GamePartCategory,
    T
  >;

export const createGameDataCar = (id?: number | string): GameCar => ({ id, parts: forEachCategory(() => 0) });

/** Any part of a record, as an older app or a new account may have it. */
export interface PartialGameRecord {
  game?: {
    parts?: Partial<GameRecord['game']['parts']>;
    cars?: (GameCar | null)[];
    badges?: Badge[];
    achievementProgress?: Partial<GameRecord['game']['achievementProgress']>;
  };
}

/** Gives a record what it lacks; JSON writes some of that as null. */
function fillIn<T extends object>(record: Partial<T>, defaults: T): void {
  for (const key of Object.keys(defaults) as (keyof T)[]) record[key] ??= defaults[key];
}

/** Completes a record in place: its caller goes on holding the one in force. */
export function completeGameRecord(given?: PartialGameRecord | null): GameRecord {
  const record = given ?? {};
  record.game ??= {};
  const { game } = record;
  game.parts ??= {};
  fillIn(
    game.parts,
    forEachCategory((): number[] => []),
  );
  game.achievementProgress ??= {};
  fillIn(game.achievementProgress, {
    challengeWins: 0,
    challengeRaceWins: 0,
    challengeWinFrequency: [],
    modelCompletion: [],
    carCulture: [],
    raceSectionWins: [],
  });
  game.cars = (game.cars ?? []).filter(Boolean);
  game.badges ??= [];
  return record as GameRecord;
}

/** Adds what was earned or bought, and takes over those cars and counters that have changed. */
export function extendGameRecord(
  record: GameRecord,
  { parts = {}, cars = [], badges = [], achievementProgress }: NonNullable<PartialGameRecord['game']> = {},
): GameRecord {
  const { game } = record;
  for (const [category, tiers] of Object.entries(parts) as [GamePartCategory, number[]][]) {
    game.parts[category] = [...new Set([...game.parts[category], ...tiers])].sort((a, b) => a - b);
  }
  for (const car of cars.filter((car) => car !== null)) {
    const at = game.cars.findIndex(({ id }) => id === car.id);
    game.cars.splice(at === -1 ? game.cars.length : at, 1, car);
  }
  game.badges.push(...badges.filter(({ name }) => !game.badges.some((held) => held.name === name)));
  Object.assign(game.achievementProgress, achievementProgress);
  return record;
}

export const getDefaultGameData = (): GameRecord =>
  completeGameRecord({ game: { cars: [createGameDataCar()] } });
