/*
 * Draws a keyboard key from a hit area, a coloured quad and a face that is either text or an icon.
 * animationValue brings the key on and rollValue stretches it upwards; both end in
 * animationUpdate, which derives colours, sizes and the face's place from them. A new face waits
 * until the old one has hidden itself, so a change of symbol can finish later than the call that
 * asked for it.
 */
import { InterfaceObject3D } from '@talvino/engine';
import { Color, type Object3D } from 'three';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { IconBackspace, IconReturn, IconShift, IconSpace, type KeyIcon } from '../icons/key-icons';
import { AnimatedQuadFade } from './AnimatedQuad';
import { AnimatedTextFade } from './AnimatedTextFade';
import { createHitArea } from './createHitArea';

type IconType = new (options: { color: Color; timeRemapDelay: number; timeRemapDuration: number }) => KeyIcon;

/** What stands on the keys that are not simply a letter. */
const FACES: Record<string, IconType | string> = {
  ' ': IconSpace,
  '↵': IconReturn,
  '↑': IconShift,
  '←': IconBackspace,
  '☺': '12#',
  '✍': 'ABC',
};

export interface KeyOptions extends WidgetOptions {
  colorQuad?: Color | number;
  colorQuadRolled?: Color | number;
  colorSymbol?: Color | number;
  colorSymbolRolled?: Color | number;
}

/**
 * The face comes on in the second half of its animation, when the quad, with its duration of 0.5,
 * is already there.
 */
const SYMBOL_WINDOW = { timeRemapDelay: 0.5, timeRemapDuration: 0.5 };

/** A key that rises above the finger and shows its letter there. */
export class Key extends InterfaceObject3D implements ButtonOwner {
  readonly hitArea: HitArea;
  readonly quad: AnimatedQuadFade;
  symbol?: Object3D & Widget;
  readonly rollValue: GsapValue;
  width = 10;
  height = 10;
  line = 0;
  index = 0;
  private readonly colors: Record<'quad' | 'quadRolled' | 'symbol' | 'symbolRolled', Color>;
  private readonly quadColor = new Color();
  private readonly symbolColor = new Color();
  private text?: AnimatedTextFade;
  /** Counts faces: only the newest one comes on. */
  private face = 0;

  constructor(options: KeyOptions = {}) {
    super();
    this.colors = {
      quad: new Color(options.colorQuad ?? 0xffffff),
      quadRolled: new Color(options.colorQuadRolled ?? 0x003f8f),
      symbol: new Color(options.colorSymbol ?? 0x000000),
      symbolRolled: new Color(options.colorSymbolRolled ?? 0xffffff),
    };
    this.hitArea = createHitArea(this);
    this.quad = new AnimatedQuadFade({ opacity: 1, color: this.quadColor, timeRemapDuration: 0.5 });
    this.add(this.hitArea, this.quad);
    this.rollValue = new GsapValue({
      durationIn: 0.2,
      easeIn: 'easeOutQuint',
      durationOut: 0.1,
      easeOut: 'easeInOutQuint',
      onUpdate: () => this.animationUpdate(),
    });
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    this.animationUpdate();
  }

  onOver(): void {
    console.log('onOver');
    this.rollValue.animateIn();
  }

  onOut(): void {
    console.log('onOut');
    this.rollValue.animateOut();
  }

  onPress(): void {
    console.log('onPress');
    this.rollValue.animateOut();
  }

  onSelect(): void {
    console.log('onSelect');
    this.rollValue.animateOut();
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
    // The hit area keeps this size while the quad grows, so rolling does not change where the key
    // can be touched.
    this.hitArea.scale.set(width, height, 1);
    this.animationUpdate();
  }

  setSymbol(character: string): void {
    // A character without an entry stands for itself: "a" is drawn as "a", while "☺" gives the
    // text "12#".
    const face = FACES[character] ?? character;
    if (typeof face === 'string') this.setText(face);
    else this.setGraphic(face);
  }

  setText(text: string): void {
    this.changeFace(() => {
      // One text object is made at the first need and used again. Its content changes in here,
      // after the old face has gone, so the letter never switches in plain view.
      this.text ??= new AnimatedTextFade({ size: 24, ...SYMBOL_WINDOW });
      this.text.color = this.symbolColor;
      this.text.setText(text);
      return this.text;
    });
  }

  setGraphic(Icon: IconType): void {
    this.changeFace(() => new Icon({ color: this.symbolColor, ...SYMBOL_WINDOW }));
  }

  hideSymbol(then: () => void): void {
    const { symbol } = this;
    if (!symbol) {
      then();
      return;
    }
    symbol.hide(() => {
      // Two calls may hide the same symbol, and the later callback then finds it removed already.
      if (symbol.parent === this) this.remove(symbol);
      then();
    });
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    const { value: roll } = this.rollValue;
    const { colors, height, quad, symbol } = this;
    this.quadColor.lerpColors(colors.quad, colors.quadRolled, roll);
    this.symbolColor.lerpColors(colors.symbol, colors.symbolRolled, roll);
    quad.setAnimationValue(value);
    // The quad grows upwards only. With a height of 10 and a roll of 1 it is 20 high and centred
    // at -5, so it spans -15 to 5: the lower edge stays where it was.
    quad.scale.set(this.width, height * (1 + roll), 1);
    quad.position.y = -0.5 * height * roll;
    if (symbol) {
      // The face fades out towards the middle of the roll and in again after it: the factor is 1
      // at roll 0, 0.5 at 0.25, 0 at 0.5 and 1 at 1. The jump from 0 to -height falls where the
      // factor is 0 and so is not seen.
      symbol.setAnimationValue(value * 2 * Math.abs(roll - 0.5));
      symbol.position.y = roll < 0.5 ? 0 : -height;
    }
    this._changed = true;
  }

  private changeFace(make: () => Object3D & Widget): void {
    const face = ++this.face;
    this.hideSymbol(() => {
      // If "b" is asked for while the old face is still hiding for "a", the counter has moved on
      // when the callback for "a" runs, and only "b" is made.
      if (face !== this.face) return;
      this.symbol = make();
      this.symbol.position.z = 1;
      this.add(this.symbol);
      // Gives the new face the current value, colour and place at once, without waiting for the
      // next step of an animation.
      this.animationUpdate();
    });
  }
}

export interface Key extends Widget {}
