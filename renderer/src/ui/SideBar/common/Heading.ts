/*
 * Builds a menu row of icon, label, touch area and optional line. Touch events and the highlight
 * drive two animated values, and each update of these runs animationUpdate, which combines them
 * into the label's opacity. Placing is split in two: setWidth handles x and the widths,
 * updateLayout handles y and the touch area's height. The owner supplies onSelect, and the margin
 * of the surrounding menu sets the left edge.
 */
import type { Color, Object3D } from 'three';
import { Vector3 } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { assertNumber } from '../../../util/small-helpers';
import { smoothly } from '../../../util/smoothly';
import { colors } from '../../colors';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { GsapValue } from '../../controllers/GsapValue';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import { createHitArea } from '../../meshes/createHitArea';
import { PageBreak } from '../meshes/PageBreak';
import type { Margin, SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

/** A mesh that may say how large it is, and how far its middle lies from its left edge. */
export type HeadingIcon = Object3D & { width?: number; height?: number; offsetX?: number };

export interface HeadingOptions extends WidgetOptions, SideBarChildOptions {
  controller: ViewsAndUI;
  /** Of the menu. */
  margin: Margin;
  /** A sprite's name, or a mesh. */
  iconArg: string | HeadingIcon;
  heading?: string;
  labelOffsetY?: number;
  /** A line below. */
  pageBreak?: boolean;
  fontSize?: number;
  letterSpacing?: number;
  color?: Color | number;
  weight?: string;
}

/**
 * The scale multiplies the one that the icon already has; the gap lies between icon and label.
 */
const SIZES = {
  phone: { fontSize: 12, iconScale: 1.2, gap: 20 },
  other: { fontSize: 15, iconScale: 0.8, gap: 40 },
};
const INACTIVE = 0x808080;
const LEFT_MIDDLE = new Vector3(0.5, 0, 0);

/** An icon and a label that answer to touch; its owner says what a tap does. */
export class Heading extends AnimatedObject3D implements ButtonOwner {
  readonly icon: HeadingIcon;
  readonly label: AnimatedTextFade;
  readonly hitArea: HitArea = createHitArea(this);
  readonly pageBreak?: PageBreak;
  readonly margin: Margin;
  readonly labelOffsetY: number;
  readonly iconTextPadding: number;
  readonly highlightOpacityOn = 1;
  readonly highlightOpacityOff = 0.75;
  /**
   * Runs from 0 at rest to 1 under the pointer, where it halves the label's opacity.
   */
  readonly rollValue = new GsapValue({
    durationIn: 0.2,
    easeIn: 'easeOutQuad',
    durationOut: 0.5,
    easeOut: 'easeInOutQuad',
    onUpdate: () => this.animationUpdate(),
  });
  readonly highlightValue = new GsapValue({
    durationIn: 0.3,
    durationOut: 0.3,
    onUpdate: () => this.animationUpdate(),
  });
  /**
   * Left unset here, for the owner to fill in.
   */
  onSelect?: () => void;
  private readonly iconWidth: number;

  constructor(options: HeadingOptions) {
    super(options);
    const { controller, margin, iconArg, height = 22, labelOffsetY = -1, pageBreak = false } = options;
    // The types demand a margin already; this stops a caller that gets round them, before setWidth
    // would need it.
    if (!margin) throw new Error('You must provide a margin {x:_,y:_} object from the containing view.');
    const { fontSize, iconScale, gap } = SIZES[controller.mobile ? 'phone' : 'other'];
    this.margin = margin;
    this.labelOffsetY = labelOffsetY;
    this.iconTextPadding = gap;
    // A sprite made here hangs from its pivot and needs no shift. A mesh that is passed in is used
    // itself, not copied, so the scaling below changes the caller's object.
    this.icon =
      typeof iconArg === 'string'
        ? Object.assign(controller.createSprite(iconArg, { pivot: LEFT_MIDDLE }), { offsetX: 0 })
        : iconArg;
    // Read before the scaling below, since a mesh without a width is measured by its scale.
    this.iconWidth = this.icon.width ?? this.icon.scale.x;
    // A mesh that does not say otherwise counts as centred on its origin, so it moves right by
    // half its width.
    this.icon.offsetX ??= this.iconWidth / 2;
    this.icon.scale.multiplyScalar(iconScale);
    this.label = new AnimatedTextFade({
      text: options.heading,
      align: 'left',
      pivot: { x: 0, y: 0.5 },
      size: options.fontSize ?? fontSize,
      letterSpacing: options.letterSpacing,
      color: options.color ?? colors.darkGray,
      weight: options.weight ?? 'semibold',
    });
    this.add(this.icon, this.label, this.hitArea);
    if (pageBreak) {
      this.pageBreak = new PageBreak();
      this.add(this.pageBreak);
    }
    // Passes the height on with its default of 22, which the options alone may lack.
    sideBarChildMixin(this, { ...options, height });
  }

  onOver(): void {
    this.rollValue.animateIn();
  }

  onOut(): void {
    this.rollValue.animateOut();
  }

  /**
   * The label returns to its resting opacity on the press itself, without waiting for the pointer
   * to leave.
   */
  onPress(): void {
    this.rollValue.animateOut();
  }

  setTextActive(isActive: boolean): void {
    this.label.color = isActive ? colors.darkGray : INACTIVE;
    this._changed = true;
  }

  setHighlight(isOn: boolean): void {
    this.highlightValue.changeState(isOn, smoothly);
  }

  setWidth(outerWidth: number, innerWidth: number): void {
    const { icon, label, hitArea, pageBreak, margin } = this;
    // The touch area spans the whole column, margins included, while the line below takes just the
    // inner width.
    hitArea.scale.x = outerWidth;
    hitArea.position.x = outerWidth / 2;
    icon.position.x = margin.x + icon.offsetX!;
    // On a phone, with a margin of 18 and a mesh 20 wide, the icon's middle stands at 18 + 10 = 28
    // and the label starts at 18 + 20 + 20 = 58.
    label.position.x = margin.x + this.iconWidth + this.iconTextPadding;
    if (!pageBreak) return;
    pageBreak.position.x = outerWidth / 2;
    pageBreak.setWidth(innerWidth);
  }

  updateLayout(): void {
    // The whole row counts here, margins included, so the space around the text answers to touch
    // too. A height of 22 puts the icon at 11, the label at 10 by default and the line at 22.
    const height = assertNumber(this.height);
    this.hitArea.scale.y = height;
    this.hitArea.position.y = height / 2;
    this.icon.position.y = height / 2;
    this.label.position.y = height / 2 + this.labelOffsetY;
    if (this.pageBreak) this.pageBreak.position.y = height;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { highlightOpacityOn, highlightOpacityOff } = this;
    const highlight = this.highlightValue.value * (highlightOpacityOn - highlightOpacityOff);
    // At rest the label has 0.75 and highlighted 1; a full roll halves these to 0.375 and 0.5.
    this.label.opacity = (1 - this.rollValue.value / 2) * (highlightOpacityOff + highlight);
  }
}

export interface Heading extends SideBarChild {}
