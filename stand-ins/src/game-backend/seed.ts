/*
 * Turns the listed people and their challenges into stored game data. Each person's record is
 * built from upgrades, badges and cars, then written both to the user and to the game profile.
 * After that the challenges are added, each with a description of both sides. The users must exist
 * beforehand, since `userIds` has to lead from each person's id to a number, and `carIds`
 * translates the car positions that people hold.
 */
import { socialEmail } from '@talvino/mobile/util/gamedonia/socialEmail';
import {
  completeGameRecord,
  createGameDataCar,
  type GameRecord,
} from '@talvino/renderer/controllers/data-provider/game-record';
import { badges } from '@talvino/renderer/controllers/data-provider/game-tables';
import { challengeStatus, type RacePoints } from '@talvino/renderer/game/types';
import type { AppServer } from '../app-server/AppServer';
import { challenges, type Person, people, races } from '../people/people';
import { Challenges } from './Challenges';
import { Players } from './Players';

const HOUR = 60 * 60 * 1000;

/** Fills leaderboard and challenges with people who have played for a while. */
export function seedGame(app: AppServer, userIds: Map<string, number>, carIds: number[]): void {
  const players = new Players(app);
  const played = new Challenges(app);

  const describe = (person: Person) => ({
    userId: userIds.get(person.id)!,
    nameFirst: person.firstName,
    nameLast: person.lastName,
    email: person.socialId ? socialEmail(person.socialId) : person.email,
    imageURL: `/assets/${person.portrait}`,
    wins: person.wins,
    losses: person.losses,
  });

  for (const person of people) {
    const userId = userIds.get(person.id)!;
    const gameData = createGameData(person, ownCars(person, carIds));
    app.users.change(userId, { game_custom_data: JSON.stringify(gameData) });
    players.writeProfile(userId, {
      ...describe(person),
      points: person.points,
      userCredits: person.credits,
      usesFacebook: person.socialId !== undefined,
      gameData,
    });
  }

  for (const { from, to, bet, hoursAgo, winner, racePoints } of challenges) {
    // Both ids must name somebody in `people`; `describe` would throw on a missing one.
    const [sender, opponent] = [from, to].map((id) => people.find((person) => person.id === id)!);
    const [senderPoints, opponentPoints] = racePoints.map(sumUp);
    // Ages count back from the moment of seeding: with `hoursAgo` 2, the challenge was sent
    // 7,200,000 milliseconds ago.
    const sent = Date.now() - hoursAgo * HOUR;
    played.add(
      userIds.get(from)!,
      userIds.get(to)!,
      {
        user: {
          ...describe(sender!),
          carId: ownCars(sender!, carIds)[0] ?? null,
          badges: sender!.badges.length,
          // Who answers it races against the recording.
          racePoints: winner === undefined ? races[from]!.racePoints : senderPoints,
        },
        opponent: { ...describe(opponent!), racePoints: opponentPoints ?? null },
        bet,
        race: JSON.stringify(races[from]!.race),
        date: new Date(sent).toISOString(),
        winner: winner ?? null,
        viaEmail: false,
        emailId: null,
      },
      winner === undefined ? challengeStatus.PENDING : challengeStatus.DONE,
      sent,
    );
  }
}

/**
 * Cars are positions in `carIds`, and those beyond its end drop out: cars 0 and 5 with ids [11,
 * 12] give [11].
 */
const ownCars = ({ cars }: Person, carIds: number[]) =>
  cars.map((i) => carIds[i]).filter((id) => id !== undefined);

/** The best of what a player has bought is in all of their cars. */
function createGameData({ upgrades, badges: earned }: Person, carIds: number[]): GameRecord {
  const record = completeGameRecord();
  const { game } = record;
  Object.assign(game.parts, upgrades);
  // Filtering makes a new array, so sorting into the order of earning leaves the shared table as
  // it is.
  game.badges = badges
    .filter(({ name }) => earned.includes(name))
    .sort((a, b) => earned.indexOf(a.name) - earned.indexOf(b.name));
  // One without a number stands for whatever car has not been saved.
  game.cars = [undefined, ...carIds].map(createGameDataCar);
  for (const { parts } of game.cars) {
    for (const [category, tiers = []] of Object.entries(upgrades)) {
      // Tiers [1, 3] become 3; the 0 keeps an empty list from giving -Infinity.
      Object.assign(parts, { [category]: Math.max(0, ...tiers) });
    }
  }
  return record;
}

/**
 * Missing numbers count as zero: [50, 30] gives 80 points earned, with `topSpeed` 0.
 */
const sumUp = ([perfectLaunch = 0, shifting = 0, topSpeed = 0]: number[]): RacePoints => ({
  victoryBonus: 0,
  perfectLaunch,
  shifting,
  topSpeed,
  stoppingDistance: 0,
  pointsEarned: perfectLaunch + shifting + topSpeed,
});
