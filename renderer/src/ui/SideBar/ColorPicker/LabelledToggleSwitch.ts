/*
 * Puts a toggle switch and a text label side by side as one row of a side bar menu. The switch
 * holds the value, the signal and the hit area, and the outer object just passes them on.
 * `setWidth` places the two horizontally, `updateLayout` vertically, and `animationUpdate` fades
 * the label along with the widget.
 */
import type { Color } from 'three';
import type { HitArea } from '../../controllers/button-protocol';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import type { PixelShapeOptions } from '../../meshes/pixel-shape';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';
import { ToggleSwitch } from './ToggleSwitch';

export interface LabelledToggleSwitchOptions extends WidgetOptions, PixelShapeOptions, SideBarChildOptions {
  labelText?: string;
  switchWidth?: number;
  switchHeight?: number;
  fontSize?: number;
  /** Of the label. */
  color?: Color | number;
  letterSpacing?: number;
  spacingBetweenSwitchAndLabelX?: number;
  align?: 'center' | 'left';
}

/** Moves the label towards the switch, whose round ends have room beside them. */
const LABEL_SHIFT = 30;

export class LabelledToggleSwitch extends AnimatedObject3D {
  readonly toggleSwitch: ToggleSwitch;
  readonly label: AnimatedTextFade;
  /**
   * The switch's own area, so the label has no part in it.
   */
  readonly hitArea: HitArea;
  readonly spacingBetweenSwitchAndLabelX: number;
  readonly align: 'center' | 'left';

  constructor(options: LabelledToggleSwitchOptions = {}) {
    super(options);
    const { switchWidth = 50, switchHeight = 96, marginTop = 5, marginBottom = 16 } = options;
    this.spacingBetweenSwitchAndLabelX = options.spacingBetweenSwitchAndLabelX ?? 0;
    this.align = options.align ?? 'center';
    this.toggleSwitch = new ToggleSwitch({
      renderRegion: options.renderRegion,
      width: switchWidth,
      height: switchHeight,
      colorFade: 0xffffff,
    });
    this.hitArea = this.toggleSwitch.hitArea;
    this.label = new AnimatedTextFade({
      text: options.labelText ?? 'Thing',
      size: options.fontSize ?? 12.5,
      color: options.color ?? 0x444444,
      letterSpacing: options.letterSpacing ?? 1,
      weight: 'light',
      align: 'left',
      pivot: { x: 0, y: 0.5 },
    });
    this.add(this.toggleSwitch, this.label);
    // Replaces a height given in the options. A switch 20 high with the default margins of 5 and
    // 16 takes 41.
    const height = switchHeight + marginTop + marginBottom;
    sideBarChildMixin(this, { ...options, marginTop, marginBottom, height });
  }

  /** Tells of every change, the owner's own ones too. */
  get onValueChangedSignal(): ToggleSwitch['onValueChangedSignal'] {
    return this.toggleSwitch.onValueChangedSignal;
  }

  setValue(isOn: boolean | number): void {
    this.toggleSwitch.setValue(isOn);
  }

  setWidth(outerWidth: number, innerWidth: number): void {
    const { toggleSwitch, label, spacingBetweenSwitchAndLabelX: gap } = this;
    const row = toggleSwitch.width + gap + label.width;
    const isLeft = this.align === 'left';
    // When aligned left, the row's own width cancels out and the switch starts at the inner edge.
    // With 300 outside, 260 inside and a row of 160, the middle is 100, and a switch 50 wide is
    // centred at 45, its left edge at 20.
    const middle = (isLeft ? outerWidth - innerWidth + row : outerWidth) / 2;
    toggleSwitch.position.x = middle - row / 2 + toggleSwitch.width / 2;
    if (isLeft) {
      label.position.x = toggleSwitch.position.x + toggleSwitch.width / 2 + gap - LABEL_SHIFT;
      // Gives the label what is left of the inner width, so this has to follow the line that sets
      // its position.
      label.setWidth(innerWidth - label.position.x);
    } else {
      // For a width of 300, a switch of 50, a gap of 10 and a label of 100, the middle is 150; the
      // switch lands at 95 and the label at 150.
      label.position.x = middle + row / 2 - label.width / 2 - LABEL_SHIFT;
    }
  }

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    this.toggleSwitch.position.y = y;
    this.label.position.y = y;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The label doesn't get the animation value itself, only an opacity equal to it.
    this.label.opacity = this.animationValue.value;
  }
}

/**
 * Declares to the type checker what `sideBarChildMixin` adds in the constructor.
 */
export interface LabelledToggleSwitch extends SideBarChild {}
