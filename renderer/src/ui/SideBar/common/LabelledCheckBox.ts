/*
 * Joins a check box and a fading label into one menu row. The check box holds the value, the
 * signal and the roll-over state, and the row hands these on instead of keeping copies. The check
 * box's own hit area is stretched over the whole row, so the label needs none. Setting the width
 * places things sideways, and updating the layout places them in height.
 */
import type { Color } from 'three';
import { smoothly } from '../../../util/smoothly';
import { colors } from '../../colors';
import type { HitArea } from '../../controllers/button-protocol';
import type { GsapValue } from '../../controllers/GsapValue';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import { CheckBoxButton } from '../../meshes/CheckBoxButton';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface LabelledCheckBoxOptions extends WidgetOptions, SideBarChildOptions {
  labelText?: string;
  buttonSize?: number;
  hitAreaPadding?: number;
  fontSize?: number;
  weight?: string;
  /** Of the label. */
  color?: Color | number;
  letterSpacing?: number;
  spacingBetweenCheckBoxAndLabel?: number;
  align?: 'center' | 'left';
}

/** A box to tick, with its label: a tap anywhere on the row counts. */
export class LabelledCheckBox extends AnimatedObject3D {
  readonly checkBox: CheckBoxButton;
  readonly label: AnimatedTextFade;
  readonly hitArea: HitArea;
  readonly hitAreaPadding: number;
  readonly spacingBetweenCheckBoxAndLabel: number;
  readonly rollOverValue: GsapValue;
  private readonly isCentered: boolean;

  constructor(options: LabelledCheckBoxOptions = {}) {
    super(options);
    const { buttonSize = 22, hitAreaPadding = 10, marginTop = 10, marginBottom = 10 } = options;
    this.hitAreaPadding = hitAreaPadding;
    this.spacingBetweenCheckBoxAndLabel = options.spacingBetweenCheckBoxAndLabel ?? 16;
    this.isCentered = options.align !== 'left';
    this.checkBox = new CheckBoxButton({
      size: buttonSize,
      padding: 4,
      hitAreaPadding,
      // The label's opacity depends on the roll-over value too, so the row must update along with
      // the box.
      rollOverUpdate: () => {
        this.checkBox.animationUpdate();
        this.animationUpdate();
      },
    });
    this.hitArea = this.checkBox.hitArea;
    this.rollOverValue = this.checkBox.rollOverValue;
    this.label = new AnimatedTextFade({
      text: options.labelText ?? 'Thing',
      size: options.fontSize ?? 12.5,
      weight: options.weight,
      color: options.color ?? colors.darkGray,
      letterSpacing: options.letterSpacing ?? 1,
      align: 'left',
      pivot: { x: 0, y: 0.5 },
    });
    this.add(this.checkBox, this.label);
    // Margins are part of the height: 22 + 10 + 10 gives 42. They are passed on with their
    // defaults filled in, so that the mixin reckons with the same numbers.
    const height = buttonSize + marginTop + marginBottom;
    sideBarChildMixin(this, { ...options, marginTop, marginBottom, height });
  }

  /** Tells of every change, the owner's own ones too. */
  get onValueChangedSignal(): CheckBoxButton['onValueChangedSignal'] {
    return this.checkBox.onValueChangedSignal;
  }

  getValue(): 0 | 1 {
    return this.checkBox.value;
  }

  setValue(isOn: boolean | number): void {
    this.checkBox.setValue(isOn, smoothly);
  }

  setWidth(outerWidth: number, innerWidth: number): void {
    const { checkBox, label, hitArea, spacingBetweenCheckBoxAndLabel: gap } = this;
    const { size } = checkBox;
    // A centred row is as wide as its content. With a box of 22, a gap of 16 and a label of 62 the
    // row is 100; in a column of 300 the box then has its centre at 111 and the label starts at
    // 138. Aligned left, the row counts as the full inner width, so the box starts at the margin.
    const row = this.isCentered ? size + gap + label.width : innerWidth;
    checkBox.position.x = (outerWidth - row + size) / 2;
    label.position.x = checkBox.position.x + size / 2 + gap;
    if (!this.isCentered) label.setWidth(innerWidth - label.position.x);
    // Measured from the box, not from the row: with the box at 111 in a column of 300, an offset
    // of 39 brings the centre of the area to 150.
    hitArea.position.x = outerWidth / 2 - checkBox.position.x;
    hitArea.scale.x = innerWidth + 2 * this.hitAreaPadding;
  }

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    this.checkBox.position.y = y;
    this.label.position.y = y;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The smaller value counts, so roll-over dims the label to a half only when the row is fully
    // shown; while the row is hidden, at 0, roll-over changes nothing here.
    this.label.opacity = 1 - Math.min(this.animationValue.value, this.rollOverValue.value) / 2;
  }
}

export interface LabelledCheckBox extends SideBarChild {}
