/*
 * Builds made-up challenge records, one for each status listed for a side, with the given user on
 * that side and a sample player on the other.
 */
import { type ChallengeRecord, type ChallengeStatus, challengeStatus } from '@talvino/renderer/game/types';

const { PENDING, PLAYED, REJECTED } = challengeStatus;

/**
 * pointsEarned is the sum of the others: 0 + 80 + 60 + 50 + 40 = 230. Keep it so when changing
 * one.
 */
const racePoints = {
  victoryBonus: 0,
  perfectLaunch: 80,
  shifting: 60,
  topSpeed: 50,
  stoppingDistance: 40,
  pointsEarned: 230,
};

const states: Record<'user' | 'opponent', ChallengeStatus[]> = {
  user: [PLAYED, REJECTED],
  opponent: [PENDING, REJECTED],
};

/** Challenges for looking at their notifications: the user has sent or received them. The backend knows none of them. */
export function sampleChallenges(
  side: 'user' | 'opponent',
  userId: ChallengeRecord['user']['userId'],
): ChallengeRecord[] {
  // For side 'user', the user's record gets the given id and the opponent's gets 'sample'; for
  // 'opponent' it is the other way round.
  const idOf = (other: typeof side) => (other === side ? userId : 'sample');
  return states[side].map((status) => ({
    _id: `sample-${side}-${status}`,
    user: {
      userId: idOf('user'),
      email: 'robin@example.org',
      nameFirst: 'Robin',
      nameLast: 'Vale',
      carId: 0,
      imageURL: '',
      wins: 3,
      losses: 2,
      badges: 4,
      racePoints,
    },
    opponent: {
      userId: idOf('opponent'),
      email: 'noa@example.org',
      nameFirst: 'Noa',
      nameLast: 'Berg',
      racePoints: status === PLAYED ? racePoints : null,
    },
    bet: 500,
    race: null,
    status,
    date: null,
    winner: status === PLAYED ? 1 : null,
    viaEmail: false,
    emailId: null,
  }));
}
