/*
 * Shows an amount that follows a source, by default the user's credits. The constructor opens
 * maskCreditsValue and then subscribes; every amount arrives in changeText, which closes the mask,
 * swaps the text and opens it again. animationUpdate joins the mask with the widget's own
 * visibility, so the amount can leave while its title and rule stay.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { prettyNumberString } from '../../../util/text-case';
import { colors } from '../../colors';
import { GsapValue } from '../../controllers/GsapValue';
import { type WidgetOptions, withDefaults } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import type { TextOptions } from '../../meshes/Text';
import { PageBreak } from './PageBreak';

export interface CreditsCounterOptions
  extends WidgetOptions,
    Pick<TextOptions, 'text' | 'color' | 'weight' | 'letterSpacing'> {
  controller: ViewsAndUI;
  name?: string;
  /** What costs nothing any more is said to be purchased. */
  counterType?: 'credits' | 'cost';
  title?: string;
  /** Lets the counter follow an amount, which it is told at once; otherwise the user's credits. */
  listenToMethod?: (listener: (amount?: number) => void) => void;
  defaultText?: string;
  fontSizeLabel?: number;
  fontSizeCounter?: number;
  slideX?: number;
  slideXScale?: number;
}

const LEFT = { align: 'left', pivot: { x: 0, y: 0.5 } } as const;

/** An amount under its name and a rule; a new amount slides in when the old one has gone. */
export class CreditsCounter extends AnimatedObject3D {
  readonly counterType: 'credits' | 'cost';
  readonly labelCredits: AnimatedTextFade;
  readonly pageBreak = new PageBreak({ thickness: 1, color: colors.darkGray });
  readonly labelCreditsCounter: AnimatedTextFade;
  readonly maskCreditsValue = new GsapValue({
    durationIn: 0.4,
    easeIn: 'easeOutExpo',
    durationOut: 0.3,
    easeOut: 'easeInExpo',
    onUpdate: () => this.animationUpdate(),
  });
  readonly defaultText: string;
  latestText = '';
  /**
   * How far the amount stands from its resting place when it is invisible; homeX is that resting
   * place.
   */
  private readonly slide: number;
  private homeX = 0;
  /**
   * Lies below 0 so that the first update is not skipped as unchanged, even at a value of 0, and
   * counts as coming in.
   */
  private lastCreditsAnimationValue = -0.1;

  constructor(options: CreditsCounterOptions) {
    super(withDefaults(options, { ease: 'easeInExpo' }));
    const { controller, counterType = 'credits', title = 'CREDITS', weight = 'light' } = options;
    // The user's data is read only if no method is given, so a counter with its own source does
    // not need it.
    const { listenToMethod = controller.userData.listenToUserCredits } = options;
    this.name = options.name ?? '';
    this.counterType = counterType;
    this.defaultText = options.defaultText ?? '';
    this.slide = (options.slideX ?? 50) * (options.slideXScale ?? 1);
    this.labelCredits = new AnimatedTextFade({
      ...LEFT,
      text: title,
      size: options.fontSizeLabel ?? 10,
      letterSpacing: 4,
      weight: 'light',
      color: colors.darkGray,
    });
    // Detached, because animationUpdate sets its value from the mask as well as from the widget.
    this.labelCreditsCounter = new AnimatedTextFade({
      ...LEFT,
      text: options.text,
      size: options.fontSizeCounter ?? 14,
      letterSpacing: options.letterSpacing ?? 3,
      weight,
      color: options.color ?? colors.darkGray,
      detachedAnimation: true,
    });
    this.labelCredits.position.y = 5;
    this.pageBreak.position.y = 14;
    this.labelCreditsCounter.position.y = 28;
    this.add(this.labelCredits, this.pageBreak, this.labelCreditsCounter);
    this.maskCreditsValue.animateIn(() => listenToMethod((amount) => this.changeText(amount)));
  }

  /** What the counter shows, or is about to show. */
  getText(): string {
    return this.latestText;
  }

  changeText(amount?: number, immediate = false): void {
    const { labelCreditsCounter: label, maskCreditsValue: mask } = this;
    // An unknown amount blanks the label at once but leaves latestText alone. If the same amount
    // comes again it is shown, since the comparison below is with the label.
    if (amount === undefined) {
      label.setText(' ');
      return;
    }
    if (Number.isNaN(amount)) console.warn(`Setting amount as NaN ${amount}`);
    // Stored before the old text has gone, so getText is ahead of the label. A credit amount of 0
    // becomes the text '0', which is not empty and does not give way to the default.
    this.latestText = this.format(amount) || this.defaultText;
    if (immediate) {
      label.setText(this.latestText);
    } else if (label.getText() !== this.latestText) {
      mask.hide(() => {
        // Reads latestText when the mask has closed, not when the change was asked for: if 200 and
        // then 300 arrive while 100 is leaving, 300 appears.
        label.setText(this.latestText);
        mask.animateIn();
      });
    }
  }

  setWidth(width: number): void {
    this.layOut(0, width);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The base class asks before this one has got its fields.
    if (!this.maskCreditsValue) return;
    // The lower value wins: the amount is hidden if either the whole widget or the mask is closed.
    const value = Math.min(this.animationValue.value, this.maskCreditsValue.value);
    if (value === this.lastCreditsAnimationValue) return;
    // A growing value brings the amount in from the left, a falling one sends it out to the right.
    // With a slide of 50 and a value of 0.75 it stands 12.5 to the left of homeX on its way in and
    // 12.5 to the right on its way out.
    const direction = value > this.lastCreditsAnimationValue ? -1 : 1;
    this.labelCreditsCounter.setAnimationValue(value);
    this.labelCreditsCounter.position.x = this.homeX + (1 - value) * direction * this.slide;
    this.lastCreditsAnimationValue = value;
  }

  protected layOut(middle: number, width: number): void {
    const { labelCredits, labelCreditsCounter, pageBreak } = this;
    const left = middle - width / 2;
    // Moves the amount by as much as its home moves, which keeps a slide in progress.
    // animationUpdate would not correct it while the value stands still.
    labelCreditsCounter.position.x += left - this.homeX;
    this.homeX = left;
    labelCredits.position.x = left;
    pageBreak.position.x = middle;
    pageBreak.setWidth(width);
    labelCredits.setWidth(width);
    labelCreditsCounter.setWidth(width);
  }

  private format(amount: number): string {
    return this.counterType === 'cost' && amount === 0 ? 'PURCHASED' : prettyNumberString(amount);
  }
}
