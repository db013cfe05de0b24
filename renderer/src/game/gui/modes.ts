/** What comes and goes by itself, by the dashboard's members; the two paddles do so together. */
export type Part =
  | 'dials'
  | 'shifters'
  | 'nitroButton'
  | 'gasButton'
  | 'microSpeedometer'
  | 'brakePedal'
  | 'pause'
  | 'raceTimer'
  | 'performanceMessages'
  | 'progressIndicator'
  | 'progressIndicatorOpponent';

const starting: Part[] = [
  'dials',
  'gasButton',
  'pause',
  'raceTimer',
  'performanceMessages',
  'progressIndicator',
];
const shifting: Part[] = [
  'dials',
  'nitroButton',
  'shifters',
  'pause',
  'raceTimer',
  'performanceMessages',
  'progressIndicator',
];
const braking: Part[] = [
  'microSpeedometer',
  'brakePedal',
  'pause',
  'performanceMessages',
  'progressIndicator',
];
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
  startingTutorial: ['gasButton'],
  revvingTutorial: ['dials', 'gasButton'],
  shiftingTutorial: ['dials', 'shifters'],
  nitroTutorial: ['dials', 'nitroButton', 'shifters'],
  brakingTutorial: ['brakePedal'],
} satisfies Record<string, Part[]>;

export type DashboardMode = keyof typeof carGuiModes;

/** The same phase against an opponent; instructions have none. */
export const withOpponent: Partial<Record<DashboardMode, DashboardMode>> = {
  nothing: 'nothingOpponent',
  starting: 'startingOpponent',
  shifting: 'shiftingOpponent',
  braking: 'brakingOpponent',
};
