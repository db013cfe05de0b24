/*
 * Builds a text button from two faces at right angles on a reel and turns the reel by a quarter to
 * swap them. Pointer events, holds and resets all move rollValue, whose updates run
 * animationUpdate; that turns the reel, picks the visible faces and passes the button's animation
 * value on to them. Checking goes the same way through the first face's checkedValue. The first
 * face is the source for text, width and letter position, which the second must be given again
 * after each change. Size and mixin have to be set up in the constructor before the first update.
 */
import { InterfaceObject3D } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import { Color, type Material, type MeshBasicMaterial, ShaderMaterial } from 'three';
import { rolloverAudio } from '../../audio/rolloverAudio';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  withDefaults,
} from '../controllers/visibility';
import { createHitArea } from './createHitArea';
import { type FaceOptions, RectangularIconTextBar } from './RectangularIconTextBar';
import { materialsFor } from './slot-button-materials';

type Callback = () => void;

export interface SlotButtonOptions extends Omit<FaceOptions, 'bgMaterial' | 'labelMaterial' | 'original'> {
  controller: ViewsAndUI;
  colorText?: Color | number;
  colorBg?: Color | number;
  colorText2?: Color | number;
  opacityText2?: number;
  colorIcon2?: Color | number;
  colorBg2?: Color | number;
  opacityBg2?: number;
  /** False lets buttons of the same colours share their materials. */
  uniqueMaterials?: boolean;
  /** The second face never borrows the first one's letters' material. */
  uniqueLabelColors?: boolean;
}

/**
 * A field left out falls back to the defaults in setColor, not to the button's own colours.
 */
export interface SlotButtonPalette {
  colorText?: Color | number;
  colorBg?: Color | number;
  bgOpacity?: number;
  colorOutline?: Color | number;
  colorText2?: Color | number;
}

const QUARTER_TURN = Math.PI / 2;
const CHECKED_GRAY = new Color(0.7, 0.7, 0.7);
/** How far a button fades before its text changes. */
const TEXT_DIP = 0.4;

const MARK = {
  desktop: { right: 10, top: 12, labelShift: 10 },
  mobile: { right: 19, top: 8, labelShift: 5 },
};

/**
 * The four colours are certain here because complete fills them in, so the constructor can store
 * them without a check.
 */
export type CompleteSlotButtonOptions = SlotButtonOptions & {
  colorText: Color | number;
  colorText2: Color | number;
  colorBg: Color | number;
  colorOutline: Color | number;
};

const complete = (options: SlotButtonOptions): CompleteSlotButtonOptions =>
  withDefaults(options, {
    text: 'PUSH ME',
    size: options.controller.mobile ? 8 : 11,
    weight: 'light',
    letterSpacing: 2.5,
    align: 'center',
    iconScale: 1,
    iconSpriteSpacing: 5,
    offsetIconY: 0,
    offsetLabelY: -1,
    paddingX: 20,
    paddingY: 14,
    colorText: colors.red,
    opacityText: 1,
    colorIcon: colors.red,
    colorBg: colors.grayLight,
    opacityBg: 0,
    colorOutline: colors.red,
    opacityOutline: 1,
    thicknessOutline: 1 / window.devicePixelRatio,
    colorText2: colors.grayLight,
    opacityText2: 1,
    colorIcon2: colors.grayLight,
    colorBg2: colors.red,
    opacityBg2: 1,
    uniqueMaterials: true,
  });

/**
 * Returns the material's live colour, so calling set or copy on the result recolours the material
 * itself.
 */
const colorOf = (material: Material): Color =>
  material instanceof ShaderMaterial ? material.uniforms.color!.value : (material as MeshBasicMaterial).color;

/** A text button with two faces that rolls over like the reel of a slot machine. */
export class SlotButton extends InterfaceObject3D implements ButtonOwner {
  readonly controller: ViewsAndUI;
  readonly reel = new InterfaceObject3D();
  readonly face1: RectangularIconTextBar;
  readonly face2: RectangularIconTextBar;
  /**
   * Measured once in the constructor; later texts and widths do not change it.
   */
  readonly faceHeight: number;
  readonly heightHalf: number;
  readonly hitArea: HitArea;
  readonly rollValue: GsapValue;
  readonly activeValue: GsapValue;
  readonly checkedValue: GsapValue;
  readonly onSelectSignal = new Signal();
  /**
   * The wanted text. During the fade of setText it is ahead of getText, which still gives the old
   * one.
   */
  currentText: string;
  readonly colorText: Color | number;
  readonly colorBg: Color | number;
  readonly colorOutline: Color | number;
  /**
   * Undefined until setColor is called; chooseLabelColor then uses colorText.
   */
  labelTextColor?: Color | number;
  labelTextColor2?: Color | number;
  /** True holds the button rolled, false at rest. */
  overridingState?: boolean;
  /**
   * Decides only about the sound: it plays once per entry, until onOut clears this.
   */
  rollOver = false;
  sizeMin?: number;
  sizeMax?: number;
  sizePriority?: number;
  /**
   * The state last drawn by showCheck, kept so that unchecking is undone on the face once.
   */
  private isChecked = false;

  constructor(options: SlotButtonOptions) {
    super();
    if (!options.controller) throw new Error('You must provide a reference to the controller.');
    const settings = complete(options);
    // Only a warning: the button is still built with the given thickness.
    if (settings.thicknessOutline !== 1 / window.devicePixelRatio)
      console.warn('Thickness is being overridden. Are you sure?');
    const materials = materialsFor(settings);
    this.controller = options.controller;
    this.colorText = settings.colorText;
    this.colorBg = settings.colorBg;
    this.colorOutline = settings.colorOutline;
    this.currentText = settings.text ?? '';

    this.face1 = new RectangularIconTextBar({
      ...settings,
      bgMaterial: materials.bgMaterial1,
      labelMaterial: materials.labelMaterial1,
    });
    this.face2 = this.face1.makeCopy({
      bgMaterial: materials.bgMaterial2,
      labelMaterial: materials.labelMaterial2,
      colorIcon: settings.colorIcon2,
      opacityBg: settings.opacityBg2,
      opacityText: settings.opacityText2,
    });
    this.face2.border.visible = false;
    this.faceHeight = this.face1.getHeight();
    this.heightHalf = this.faceHeight / 2;
    // With a height of 40 the first face stands at z 20 and the second at y 20, tilted back by a
    // quarter turn. Turning the reel by a quarter brings the second to z 20, upright, and the
    // first to y -20, so both show at the same depth.
    this.face1.position.z = this.heightHalf;
    this.face2.position.y = this.heightHalf;
    this.face2.rotation.x = -QUARTER_TURN;
    this.reel.position.z = this.heightHalf;
    this.reel.add(this.face1, this.face2);

    this.hitArea = createHitArea(this, this.face1.getWidth(), this.faceHeight);
    this.add(this.reel, this.hitArea);

    this.activeValue = this.face1.activeValue;
    this.checkedValue = this.face1.checkedValue;
    // The button redraws from the first face's value alone; the second face's value runs beside
    // it.
    this.checkedValue.onUpdate = () => this.animationUpdate();
    this.rollValue = new GsapValue({
      durationIn: 0.8,
      easeIn: 'easeOutExpo',
      durationOut: 0.5,
      easeOut: 'easeInExpo',
      onUpdate: () => this.animationUpdate(),
    });
    // Has to come before the first animationUpdate, which reads animationValue.
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    this.enable();
    this.animationUpdate();
    // The width before the letters have come. If it is 40 and the text turns out 60 wide, the
    // button becomes 100; if it has been set to 120 meanwhile, it stays 120.
    const width = this.getWidth();
    this.face1.whenLettersCome(() => {
      this.face2.labelText.position.copy(this.face1.labelText.position);
      // A column sets the width of its buttons itself.
      if (this.getWidth() === width) this.setWidth(width + this.getTextWidth());
    });
  }

  animationUpdate(): void {
    const { value: roll } = this.rollValue;
    // First: it updates both faces as they were, and their letters may share a material.
    if (this.animationValue.value === 0) this.disable();
    else this.enable();
    this.reel.rotation.x = roll * QUARTER_TURN;
    // Between the ends both faces are visible. At rest only the first is, and at a full roll only
    // the second, and a hidden face is not updated below.
    this.face1.visible = roll < 1;
    this.face2.visible = roll > 0.0001;
    this.animationUpdateCommon();
  }

  animationUpdateCommon(): void {
    const { value } = this.animationValue;
    const { face1, face2 } = this;
    if (face1.visible) {
      face1.setAnimationValue(value);
      face1.animationUpdate();
      // After the face's own update, so that this colour is the last one written.
      this.chooseLabelColor();
      // Runs only while the first face is visible, so a check made during a full roll is drawn
      // once the button rolls back.
      this.showCheck(value);
    }
    if (face2.visible) {
      face2.setAnimationValue(value);
      face2.animationUpdate();
      this.chooseLabelColor();
    }
    this._changed = true;
  }

  /** The faces also change by themselves, when they are enabled or disabled at leisure. */
  changed(): boolean {
    const { face1, face2 } = this;
    // All three flags are read before they are cleared, so one call covers every change since the
    // last.
    const result = this._changed || face1._changed || face2._changed;
    this._changed = false;
    face1._changed = false;
    face2._changed = false;
    return result;
  }

  onOver(): void {
    // A button held at rest still makes the sound but does not roll.
    if (this.overridingState !== false) this.rollValue.animateIn();
    if (!this.rollOver) rolloverAudio.play('rollover6', 1);
    this.rollOver = true;
  }

  onOut(): void {
    this.rollOver = false;
    if (this.overridingState !== true) this.rollValue.animateOut();
  }

  onPress(): void {
    if (this.overridingState === true) return;
    // A press rolls the button once and back, even one held at rest. The state is read again at
    // the end, since a hold may have begun during the roll.
    this.rollValue.animateIn(() => {
      if (this.overridingState !== true) this.rollValue.animateOut();
    });
  }

  onSelect(): void {
    this.onSelectSignal.dispatch();
  }

  onResize(_x: number, _y: number, _width: number, _height: number): void {}

  onEnterFrame(): void {}

  overrideActivity(isRolled: boolean): void {
    this.overridingState = isRolled;
    this.rollValue.changeState(isRolled, smoothly);
  }

  /**
   * Rolls back to rest even if the pointer is still over the button.
   */
  releaseOverrideActivity(): void {
    this.overridingState = undefined;
    this.rollValue.animateOut();
  }

  /**
   * Also ends a hold: the state is undefined afterwards, whatever overrideActivity had set.
   */
  reset(): void {
    // Both ways, so that everything is updated even when the button is at rest. Held meanwhile: the update of a
    // hidden button would set out to roll it back.
    this.overridingState = true;
    this.rollValue.setValue(1);
    this.overridingState = undefined;
    this.rollValue.setValue(0);
  }

  /**
   * The same text again returns at once, without using the callback. Otherwise a button at 1 fades
   * to 0.4, swaps and shows again, while one at 0.3 swaps straight away. Both paths end in show,
   * so a hidden button comes in too.
   */
  setText(text: string, keepState = false, callback?: Callback): void {
    if (text === this.currentText) return;
    this.currentText = text;
    const swap = () => {
      // Reads the field and not the argument, so that when two calls overlap both swaps set the
      // later text.
      this.swapText(this.currentText, keepState);
      this.show(callback);
    };
    if (this.animationValue.value > TEXT_DIP) this.animationValue.hide(swap, TEXT_DIP);
    else swap();
  }

  /**
   * Leaves the visibility alone, and resets even when the text is the same.
   */
  setTextInstant(text: string, keepState = false): void {
    this.currentText = text;
    this.swapText(text, keepState);
  }

  getText(): string {
    return this.face1.getText();
  }

  /** One colour for letters and outline, or several by name. */
  setColor(color: Color | number | string | SlotButtonPalette): void {
    const { face1 } = this;
    if (typeof color !== 'object' || color instanceof Color) {
      // A copy, so later changes to the caller's Color do not reach the button.
      const cast = new Color(color);
      this.setOutlineColor(cast);
      this.labelTextColor = cast;
      this.labelTextColor2 = cast;
    } else {
      const { colorText = colors.red, colorText2 = colors.grayLight, bgOpacity = 1 } = color;
      colorOf(face1.bg.material).set(color.colorBg ?? colors.grayLight);
      face1.bgHomeOpacity = bgOpacity;
      this.setOutlineColor(color.colorOutline ?? colors.red);
      this.labelTextColor = colorText;
      this.labelTextColor2 = colorText2;
    }
    this.animationUpdate();
  }

  resetColor(): void {
    const { face1, colorText } = this;
    this.setOutlineColor(this.colorOutline);
    colorOf(face1.bg.material).set(this.colorBg);
    face1.bgHomeOpacity = 0;
    // If setColor was never called there is nothing to put back, as the fallback is colorText
    // anyway.
    if (this.labelTextColor !== undefined) this.labelTextColor = colorText;
    if (this.labelTextColor2 !== undefined) this.labelTextColor2 = colorText;
    this.animationUpdate();
  }

  getWidth(): number {
    return this.face1.getWidth();
  }

  getTextWidth(): number {
    return this.face1.getTextWidth();
  }

  setWidth(width: number): void {
    // The scale is the width itself, not a ratio to the old width.
    this.hitArea.scale.x = width;
    this.face1.setWidth(width);
    this.face2.setWidth(width);
    // Only after both widths are set, because the first face's letters may have moved with its
    // width.
    this.face2.labelText.position.copy(this.face1.labelText.position);
    this._changed = true;
  }

  /**
   * The callback goes to both faces, so it has to bear being called more than once. The same holds
   * for disable, check and uncheck.
   */
  enable(callback?: Callback): void {
    this.face1.activeValue.show(callback);
    this.face2.activeValue.show(callback);
  }

  disable(callback?: Callback): void {
    this.face1.activeValue.hide(callback);
    this.face2.activeValue.hide(callback);
  }

  check(callback?: Callback): void {
    this.face1.checkedValue.show(callback);
    this.face2.checkedValue.show(callback);
  }

  uncheck(callback?: Callback): void {
    this.face1.checkedValue.hide(callback);
    this.face2.checkedValue.hide(callback);
  }

  private swapText(text: string, keepState: boolean): void {
    this.face1.setText(text);
    this.face2.labelText.position.copy(this.face1.labelText.position);
    // Unless keepState is set, a new text puts the button at rest and ends any hold.
    if (!keepState) this.reset();
    this._changed = true;
  }

  private setOutlineColor(color: Color | number): void {
    colorOf(this.face1.border.material).set(color);
  }

  private chooseLabelColor(): void {
    // The change comes at half the roll, where the reel stands at 45 degrees. The colour is
    // written to the first face's letters and reaches the second's only if they share the
    // material.
    const wanted = this.rollValue.value > 0.5 ? this.labelTextColor2 : this.labelTextColor;
    colorOf(this.face1.labelText.material as Material).set(wanted ?? this.colorText);
  }

  private showCheck(value: number): void {
    const { face1 } = this;
    const isChecked = this.checkedValue.value > 0.5;
    // A button that was never checked leaves here, so its checkmark is not asked for and its label
    // stays where it is.
    if (!isChecked && !this.isChecked) return;
    this.isChecked = isChecked;
    const mark = face1.getCheckmark();
    mark.visible = isChecked;
    if (!isChecked) {
      colorOf(face1.bg.material).set(this.colorBg);
      face1.label.position.x = face1.labelHomeX;
      return;
    }
    const { right, top, labelShift } = MARK[this.controller.mobile ? 'mobile' : 'desktop'];
    colorOf(face1.bg.material).copy(CHECKED_GRAY);
    // Follows the face's own update, so these values win over what that wrote for the background.
    face1.bg.material.opacity = 0;
    face1.bg.visible = false;
    mark.scale.setScalar(0.8);
    // On a desktop face 200 wide and 40 high, a mark measuring 10 by 10 gets x 100 - 5 - 10 = 85
    // and y -20 + 5 + 12 = -3.
    mark.position.x = face1.getWidth() / 2 - mark.width / 2 - right;
    mark.position.y = -face1.getHeight() / 2 + mark.height / 2 + top;
    // The label slides with the animation value: on a desktop it is 5 to the left at 0.5 and 10 at
    // 1.
    face1.label.position.x = -value * labelShift;
  }
}

/**
 * Merges with the class of the same name, so the compiler knows members such as show, hide and
 * animationValue, which the class body does not define.
 */
export interface SlotButton extends Widget {}
