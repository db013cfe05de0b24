/*
 * Turns records of settings into page classes. `message` and `boxed` each return a new subclass
 * whose constructor takes only the view's options and hands the captured settings to its base, so
 * that whoever shows a page need not know its picture or where it leads. `raceMessages` keeps such
 * classes by name, while `BeginBrakeTest` stands apart and has no `nextNav`.
 */
import { colors } from '../colors';
import type { ViewOptions } from '../controllers/GuiManager';
import { GameSplashMessage, type SplashMessage } from './GameSplashMessage';
import { type BoxedMessage, GameSplashMessageBox } from './GameSplashMessageBox';

const message = (settings: SplashMessage) =>
  class extends GameSplashMessage {
    constructor(options: ViewOptions) {
      super(options, settings);
    }
  };
const boxed = (settings: BoxedMessage) =>
  class extends GameSplashMessageBox {
    constructor(options: ViewOptions) {
      super(options, settings);
    }
  };

/**
 * Shared by the messages built on `won` and by GreatJob; the others bring rows of their own.
 */
const rows = { title: 0.25, divider: 0.675, subtitle: 0.775 };
/**
 * Four messages start from this record. It is spread first, so the keys after it win: YouTie
 * changes the picture and its pivot but keeps the blue and `gameResultVSChallenge`.
 */
const won: SplashMessage = {
  svgFile: 'postRaceMessages/YouWin',
  svgColor: colors.blueWin,
  svgPivot: [165.2, -517.3],
  nextNav: 'gameResultVSChallenge',
  rows,
};

/** Pages by the names under which sections show them. */
export const raceMessages = {
  GameSplashMessage: message({ ...won, nextNav: 'gameCarSummary' }),
  GameSplashMessageYouWin: message(won),
  GameSplashMessageYouLose: message({
    ...won,
    svgFile: 'postRaceMessages/YouLose',
    svgColor: colors.redLose,
    svgPivot: [160.3, -517.3],
  }),
  GameSplashMessageYouTie: message({
    ...won,
    svgFile: 'postRaceMessages/YouTie',
    svgPivot: [161.7, -602.8],
  }),
  GameSplashMessageGreatJob: message({
    svgFile: 'postRaceMessages/GreatJob',
    svgColor: colors.blueWin,
    svgPivot: [151.2, -518.4],
    nextNav: 'gameResultSinglePlayer',
    rows,
  }),
  GameSplashMessageChallengeSent: message({
    svgFile: 'postRaceMessages/ChallengeSent',
    svgColor: colors.blueWin,
    svgPivot: [343.09, -850.54],
    nextNav: 'gameCarSummary',
    rows: { title: 0.2, divider: 0.8, subtitle: 0.9 },
  }),
  GameSplashMessageNiceTry: boxed({
    svgFile: 'postRaceMessages/NiceTry',
    svgColor: colors.redLose,
    svgPivot: [566.2, -253.2],
    nextNav: 'gameResultSinglePlayer',
    titleOffset: -105,
    rows: { title: 0.4, divider: 0.69, subtitle: 0.75 },
  }),
};

/** Stands over the race between its half mile and the brake. */
export const BeginBrakeTest = boxed({
  svgFile: 'postRaceMessages/BrakeTest',
  svgColor: colors.redLose,
  svgPivot: [517.8, -247.9],
  bgOpacity: 0.4,
  isInMiddle: true,
  titleOffset: -138,
  rows: { title: 0.45, divider: 0.74, subtitle: 0.4 },
});
