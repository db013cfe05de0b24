/*
 * Shows one number from the user's data above a label and keeps it current. The constructor draws
 * the stored value and then listens to the same key, so each change reaches the score as new text.
 * With that text goes makeRoom as callback, which has a parent WidgetBar spread its widgets again,
 * because sizeMin and sizeMax depend on the texts as they are now.
 */
import type { NumberKey } from '../../controllers/account/UserData';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { prettyNumberString } from '../../util/text-case';
import { colors } from '../colors';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedTextFadeSlideUp, type AnimatedTextOptions } from './AnimatedTextFade';
import type { Resizable } from './ResizableAnimatedObject3D';
import { WidgetBar } from './WidgetBar';

export interface ScoreWidgetOptions extends WidgetOptions {
  controller: ViewsAndUI;
  /** The value of the user's that is shown. */
  scoreDataKey: NumberKey;
  scoreParams?: AnimatedTextOptions;
  labelParams?: AnimatedTextOptions;
}

const SCORE_BASELINE = 11;

/** A number with its name below, exactly as wide as the wider of them. */
export class ScoreWidget extends AnimatedObject3D implements Resizable {
  readonly score: AnimatedTextFadeSlideUp;
  readonly label: AnimatedTextFadeSlideUp;

  constructor({ scoreDataKey, scoreParams, labelParams, ...options }: ScoreWidgetOptions) {
    // The caller's options come last, so they can replace both time values.
    super({ timeRemapDelay: 0.2, timeRemapDuration: 0.2, ...options });
    const { userData } = options.controller;
    this.score = new AnimatedTextFadeSlideUp({
      text: prettyNumberString(userData.data[scoreDataKey]),
      size: 15,
      pivot: { x: 0.5, y: 1 },
      ...scoreParams,
    });
    this.score.position.y = SCORE_BASELINE;
    this.label = new AnimatedTextFadeSlideUp({
      text: 'label',
      size: 7,
      color: colors.gray,
      pivot: { x: 0.5, y: 1 },
      ...labelParams,
    });
    this.add(this.score, this.label);
    userData.listenTo(scoreDataKey, (score) =>
      this.score.changeText(prettyNumberString(score), false, () => this.makeRoom()),
    );
  }

  get sizeMin(): number {
    // Measured at each call: a score 30 wide over a label 42 wide gives 42.
    return Math.max(this.score.actualWidth, this.label.actualWidth);
  }

  get sizeMax(): number {
    return this.sizeMin;
  }

  setHeight(height: number): void {
    // Only the label follows the height. At 30 the label's y is 30, while the score stays at 11.
    this.label.position.y = height;
    this._changed = true;
  }

  /** A number with more digits moves its neighbours. */
  private makeRoom(): void {
    const { parent } = this;
    if (!(parent instanceof WidgetBar)) return;
    // The outer widths stay as they were; only the share of this widget has changed.
    parent.setWidth(parent.lastOuterWidth, parent.lastInnerWidth);
    parent.updateLayout();
  }
}
