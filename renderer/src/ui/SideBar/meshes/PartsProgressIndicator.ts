/*
 * Puts a label in capitals and a progress bar on one line. The constructor creates both, and
 * setWidth must follow to size the bar, since layOut measures the label and gives the bar what is
 * left. The label's animation lasts a third of the whole, and the bar's is delayed by that same
 * third.
 */
import type { Color } from 'three';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { colors } from '../../colors';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { ProgressIndicator } from '../../meshes/ProgressIndicator';
import { InstructionLabelSmall } from './InstructionLabelSmall';

export interface PartsProgressIndicatorOptions extends WidgetOptions {
  text: string;
  renderRegion: InteractiveRenderRegion;
  fontSize?: number;
  /** Between the text and the bar. */
  spacing?: number;
  color?: Color | number;
  progress?: number;
  progressTimeRemapDelay?: number;
}

/** How good a part is at something: a word, and a bar on the rest of the line. */
export class PartsProgressIndicator extends AnimatedObject3D {
  readonly typeLabel: InstructionLabelSmall;
  readonly progressIndicator: ProgressIndicator;
  readonly spacing: number;

  constructor(options: PartsProgressIndicatorOptions) {
    super(options);
    const { text, renderRegion, fontSize = 10, color = colors.redDark, progress = 0.5 } = options;
    this.spacing = options.spacing ?? 10;
    this.typeLabel = new InstructionLabelSmall({
      text: text.toUpperCase(),
      fontSize,
      letterSpacing: 3,
      align: 'left',
      pivot: { x: 0, y: 0.65 },
      timeRemapDuration: 1 / 3,
    });
    this.progressIndicator = new ProgressIndicator({
      renderRegion,
      color,
      progress,
      progressTimeRemapDelay: options.progressTimeRemapDelay,
      thickness: 2,
      dotStartRadius: 0,
      dotMiddleRadius: 2.5,
      timeRemapDelay: 1 / 3,
      timeRemapDuration: 2 / 3,
    });
    this.add(this.typeLabel, this.progressIndicator);
  }

  setWidth(width: number): void {
    this.layOut(0, width);
  }

  /**
   * With a label 60 wide, a spacing of 10 and a width of 200, the bar starts at left + 70 and is
   * scaled to 130. A width below 70 would make that scale negative, so the line must be longer
   * than label and spacing together.
   */
  protected layOut(left: number, width: number): void {
    const { typeLabel, progressIndicator } = this;
    const barStart = typeLabel.getWidth() + this.spacing;
    typeLabel.position.x = left;
    progressIndicator.position.x = left + barStart;
    progressIndicator.scale.x = width - barStart;
    this._changed = true;
  }
}
