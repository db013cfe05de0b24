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

/** Completes a record in place: whoever handed it over goes on holding the one in force. */
export function completeGameRecord(record: PartialGameRecord = {}): GameRecord {
  record.game ??= {};
  const { game } = record;
  game.parts = Object.assign(game.parts ?? {}, { ...forEachCategory((): number[] => []), ...game.parts });
  game.achievementProgress = Object.assign(game.achievementProgress ?? {}, {
    challengeWins: 0,
    challengeRaceWins: 0,
    challengeWinFrequency: [],
    modelCompletion: [],
    carCulture: [],
    raceSectionWins: [],
    ...game.achievementProgress,
  });
  game.cars = (game.cars ?? []).filter(Boolean);
  game.badges ??= [];
  return record as GameRecord;
}

export const getDefaultGameData = (): GameRecord =>
  completeGameRecord({ game: { cars: [createGameDataCar()] } });
