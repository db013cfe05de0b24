import type { RacePoints } from '@talvino/renderer/game/types';
import peopleAndChallenges from '@talvino/sample-assets/src/people/people.json';
import recordedRaces from '@talvino/sample-assets/src/people/races.json';

/** A person of the sample world. The numbers were played by the game's own rules, so they fit each other. */
export interface Person {
  id: string;
  firstName: string;
  lastName: string;
  email: string;
  /** Below the asset base. */
  portrait: string;
  /** Numbers of their community cars, from 0. */
  cars: number[];
  /** Go both ways. */
  friends: string[];
  /** Who has one can be found through the social network. */
  socialId?: string;
  /** On the leaderboard; the account to look at is the first of the list whatever their rank. */
  rank: number;
  points: number;
  credits: number;
  wins: number;
  losses: number;
  /** In the order earned. */
  badges: string[];
  /** Positions of the tiers bought, by category; 0 is stock. */
  upgrades: Partial<Record<string, number[]>>;
}

export interface PlayedChallenge {
  from: string;
  to: string;
  bet: number;
  hoursAgo: number;
  /** 0: who was challenged won; 1: who challenged; missing: still open. */
  winner?: number;
  /** Launch, shifting and top speed: first of `from`, then of `to`. */
  racePoints: number[][];
}

export interface RecordedRace {
  racePoints: RacePoints;
  race: object;
}

export const people: readonly Person[] = peopleAndChallenges.people;
export const challenges: readonly PlayedChallenge[] = peopleAndChallenges.challenges;
/** One race of each, by their id. */
export const races: Readonly<Record<string, RecordedRace>> = recordedRaces;
