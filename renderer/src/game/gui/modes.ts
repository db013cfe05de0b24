/** What comes and goes by itself; the two paddles together. */
export type Part =
  | 'dials'
  | 'shifters'
  | 'nitro'
  | 'gas'
  | 'microSpeedometer'
  | 'brake'
  | 'pause'
  | 'raceTimer'
  | 'performanceMessages'
  | 'progressIndicator'
  | 'progressIndicatorOpponent';

const starting: Part[] = ['dials', 'gas', 'pause', 'raceTimer', 'performanceMessages', 'progressIndicator'];
const shifting: Part[] = [
  'dials',
  'nitro',
  'shifters',
  'pause',
  'raceTimer',
  'performanceMessages',
  'progressIndicator',
];
const braking: Part[] = ['microSpeedometer', 'brake', 'pause', 'performanceMessages', 'progressIndicator'];
const opponent: Part = 'progressIndicatorOpponent';

/** What shows in each phase of a race, and in each step of its instructions. */
export const carGuiModes = {
  nothing: [],
  nothingOpponent: [],
  starting,
  startingOpponent: [...starting, opponent],
  shifting,
  shiftingOpponent: [...shifting, opponent],
  braking,
  brakingOpponent: [...braking, opponent],
  startingTutorial: ['gas'],
  revvingTutorial: ['dials', 'gas'],
  shiftingTutorial: ['dials', 'shifters'],
  nitroTutorial: ['dials', 'nitro', 'shifters'],
  brakingTutorial: ['brake'],
} satisfies Record<string, Part[]>;

export type DashboardMode = keyof typeof carGuiModes;

/** The same phase against an opponent; instructions have none. */
export const withOpponent: Partial<Record<DashboardMode, DashboardMode>> = {
  nothing: 'nothingOpponent',
  starting: 'startingOpponent',
  shifting: 'shiftingOpponent',
  braking: 'brakingOpponent',
};
