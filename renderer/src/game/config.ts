const HALF_MILE = 804.67;

/** Distances in metres by which races are judged, and what `winner` of a challenge says. */
export const config = {
  race: { distance: HALF_MILE, player: 0, enemy: 1, tie: 2 },
  /** Where to come to rest in the brake test. */
  brake: { distance: HALF_MILE + 500 },
} as const;

/** Seen from the player who answered the challenge: `player` won, the sender's `enemy` recording won, or a tie. */
export type WinnerCode = 0 | 1 | 2;
