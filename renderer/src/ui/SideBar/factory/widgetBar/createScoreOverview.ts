/*
 * Builds a bar of four scores from a table of data keys and labels, with a grey separator between
 * neighbours.
 */
import type { NumberKey } from '../../../../controllers/account/UserData';
import { colors } from '../../../colors';
import { ScoreWidget } from '../../../meshes/ScoreWidget';
import { HorizontalSeperator } from '../../common/HorizontalSeperator';
import { WidgetBar } from '../../common/WidgetBar';
import type { BarFactoryOptions } from './BarFactoryOptions';

const SCORES: [key: NumberKey, text: string][] = [
  ['pointsEarnedUser', 'POINTS EARNED'],
  ['totalPoints', 'TOTAL POINTS'],
  ['creditsEarned', 'CREDITS EARNED'],
  ['userCredits', 'TOTAL CREDITS'],
];

/** What the race has brought, and what the user has now. */
export function createScoreOverview(options: BarFactoryOptions): WidgetBar {
  const { controller } = options;
  const widgets = SCORES.flatMap(([scoreDataKey, text], i) => {
    const score = new ScoreWidget({
      controller,
      scoreDataKey,
      labelParams: { text },
      timeRemapDelay: 0.2 * (i + 1),
      timeRemapDuration: 0.2,
    });
    // The first score has no separator before it, so four scores make seven widgets.
    return i ? [new HorizontalSeperator({ thickness: 1, color: colors.gray }), score] : [score];
  });
  return new WidgetBar({ height: 31, ...options, widgets });
}
