/*
 * Builds a bar with a "CHALLENGE" title, a thin rule and one score, between two separators of no
 * thickness. The key picks the number to show, and the label comes from the given text, from the
 * key or from a fixed phrase.
 */
import type { NumberKey } from '../../../../controllers/account/UserData';
import { convertToSpaceDelimiter } from '../../../../util/text-case';
import { ScoreWidget } from '../../../meshes/ScoreWidget';
import { HorizontalSeperator } from '../../common/HorizontalSeperator';
import { WidgetBar } from '../../common/WidgetBar';
import { TitleSlideUp } from '../../meshes/TitleSlideUp';
import type { BarFactoryOptions } from './BarFactoryOptions';

export interface ChallengeHeaderOptions extends BarFactoryOptions {
  /** The user's credits, unless another number is wanted. */
  scoreDataKey?: NumberKey;
  /** Otherwise the key's own words. */
  scoreText?: string;
}

/** "CHALLENGE", and what is at stake. */
export function createChallengeHeader({
  scoreDataKey,
  scoreText,
  ...options
}: ChallengeHeaderOptions): WidgetBar {
  const { controller } = options;
  // An empty scoreText still counts as given, since ?? passes over null and undefined alone. With
  // neither text nor key the label is "TOTAL CREDITS", which matches the userCredits fallback
  // below.
  const label = scoreText ?? (scoreDataKey ? convertToSpaceDelimiter(scoreDataKey) : 'total credits');
  const title = new TitleSlideUp({
    text: 'CHALLENGE',
    fontSize: 31,
    weight: 'bold',
    italic: true,
    align: 'left',
    recenter: true,
    pivot: { x: 0, y: 0.65 },
    color: 0xffffff,
    timeRemapDelay: 0.1,
    timeRemapDuration: 0.3,
  });
  const rule = new HorizontalSeperator({
    thickness: 0.5,
    color: 0xffffff,
    size: 50,
    scaleHeightFactor: 1.5,
    timeRemapDelay: 0.4,
    timeRemapDuration: 0.3,
  });
  // The three parts appear in turn: the title's 0.1 + 0.3 ends where the rule starts, and the
  // rule's 0.4 + 0.3 ends at 0.7, where the score starts.
  const score = new ScoreWidget({
    controller,
    scoreDataKey: scoreDataKey ?? 'userCredits',
    labelParams: { text: label.toUpperCase() },
    timeRemapDelay: 0.7,
    timeRemapDuration: 0.3,
  });
  const space = () => new HorizontalSeperator({ thickness: 0 });
  return new WidgetBar({ height: 31, ...options, widgets: [space(), title, rule, score, space()] });
}
