/*
 * Provides three covers for the screen, driven by an animation value from 0, where they are
 * hidden, to 1. Curtain multiplies what lies behind it by a colour, CurtainWipe moves two quads,
 * and CurtainSplitWipe runs two thin lines ahead of such a wipe. A mixin gives them show, hide and
 * the value, which animationUpdate turns into colour or geometry. The two wipes compare the value
 * with the last one to tell covering from uncovering, and their play lets the scene change in
 * between.
 */
import { BOTH_SIDES, InterfaceObject3D, makeMaterial, useMultiplyBlending } from '@talvino/engine';
import { Color, type Material, MeshBasicMaterial } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { eases } from '../../controllers/eases';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
  withDefaults,
} from '../../controllers/visibility';
import { AnimatedQuad } from '../AnimatedQuad';
import { Quad } from '../Quad';

type Callback = () => void;

const WHITE = new Color(1, 1, 1);

/** Tints what lies behind it. */
export class Curtain extends Quad<MeshBasicMaterial> {
  private readonly targetColor: Color;

  constructor(options: WidgetOptions & { color?: Color | number } = {}) {
    super(useMultiplyBlending(makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0xffffff })));
    this.targetColor = new Color(options.color ?? 0x7f0000);
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
  }

  setSize(width: number, height: number): void {
    this.scale.set(width, height, 1);
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    // Multiplying by white leaves the picture behind as it is, so the tint starts from nothing at
    // 0.
    this.material.color.lerpColors(WHITE, this.targetColor, value);
    this.visible = value !== 0;
    this._changed = true;
  }
}

/**
 * The mixin adds these members in the constructor; an interface of the same name merges with the
 * class and makes them known to TypeScript.
 */
export interface Curtain extends Widget {}

export interface CurtainWipeOptions extends WidgetOptions {
  color?: Color | number;
  material?: Material;
}

const plain = (color: Color | number) => makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color });

/** Just below 0, so that the first update counts as rising. */
const NOTHING_YET = -0.01;

/** Covers from the middle line outwards, and uncovers from there, too. */
export class CurtainWipe extends InterfaceObject3D {
  readonly quadLeft: Quad;
  readonly quadRight: Quad;
  width = 10;
  height = 10;
  private lastAnimationValue = NOTHING_YET;

  constructor(options: CurtainWipeOptions = {}) {
    super();
    // Both quads share one material, so it does not show that they change sides between covering
    // and uncovering.
    const material = options.material ?? plain(options.color ?? 0xffffff);
    this.quadLeft = new Quad(material);
    this.quadRight = new Quad(material);
    this.add(this.quadLeft, this.quadRight);
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      withDefaults(options, {
        animationDuration: 0.5,
        easeIn: 'easeOutExpo',
      }),
    );
    this.setSize(this.width, this.height);
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
    // The widths depend on the value, too, and follow in the next animationUpdate.
    this.quadLeft.scale.y = height;
    this.quadRight.scale.y = height;
  }

  play(onCovered: Callback, onDone: Callback): void {
    // Hiding starts after onCovered, so the scene can be changed while the quads lie over it.
    this.show(() => {
      onCovered();
      this.hide(onDone);
    });
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    const half = this.width / 2;
    const isRising = value >= this.lastAnimationValue;
    // Rising, the quads stand on the middle line; falling, on the outer edges.
    const middle = (value * half) / 2 - (isRising ? 0 : half);
    // With a width of 100 and a value of 0.4 a quad is 20 wide. Rising, quadLeft is centred at 10
    // and reaches from 0 to 20; falling, it is centred at -40 and reaches from -50 to -30.
    // quadRight mirrors it.
    this.quadLeft.scale.x = value * half;
    this.quadRight.scale.x = value * half;
    this.quadLeft.position.x = middle;
    this.quadRight.position.x = -middle;
    this.visible = value !== 0;
    this.lastAnimationValue = value;
    this._changed = true;
  }
}

export interface CurtainWipe extends Widget {}

export interface CurtainSplitWipeOptions extends WidgetOptions {
  controller: ViewsAndUI;
  color?: Color | number;
  colorSplit?: Color | number;
}

/** A line splits the screen, then a curtain opens out of it. */
export class CurtainSplitWipe extends InterfaceObject3D {
  readonly line: AnimatedQuad;
  readonly split: AnimatedQuad;
  readonly curtainWipe: CurtainWipe;
  width = 10;
  height = 10;
  private lastAnimationValue = NOTHING_YET;
  private readonly controller: ViewsAndUI;

  constructor(options: CurtainSplitWipeOptions) {
    super();
    const { color = 0xffffff, colorSplit = 0x7f0000 } = options;
    const material = plain(color);
    const line = { animationMode: 'scaleY', height: 200, timeRemapEase: eases.EXPO_IN } as const;
    this.controller = options.controller;
    this.line = new AnimatedQuad({ ...line, width: 0.5, material, timeRemapDuration: 0.4 });
    this.split = new AnimatedQuad({
      ...line,
      width: 0.25,
      material: plain(colorSplit),
      timeRemapDelay: 0.2,
      timeRemapDuration: 0.4,
    });
    this.curtainWipe = new CurtainWipe({ material });
    this.openWindow(0.4, eases.EXPO_IN);
    this.line.position.z = 1;
    this.split.position.z = 2;
    this.add(this.line, this.split, this.curtainWipe);
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, withDefaults(options, { animationDuration: 0.5 }));
    // Taken after the mixin has set them, and called without their object, so they must work
    // without "this". The wrappers set the wipe's time window before the animation starts.
    const { show, hide } = this;
    this.show = (callback) => {
      this.openWindow(0.4, eases.EXPO_IN);
      show(callback);
    };
    this.hide = (callback) => {
      this.openWindow(0.01, eases.EXPO_OUT);
      hide(callback);
    };
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
    for (const quad of [this.line, this.split]) {
      // A new height alone would bring back the one that has had its turn.
      const { visible } = quad;
      quad.setHeight(height);
      quad.visible = visible;
    }
    this.curtainWipe.setSize(width, height);
  }

  /** Between covering and uncovering a frame is drawn, in which the scene behind can change. */
  play(onCovered: Callback, onDone: Callback): void {
    this.show(() => {
      onCovered();
      this.controller.onEnterFrameSignal.addOnce(() => this.hide(onDone));
    });
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    // Unlike in CurtainWipe, an equal value does not count as rising, so the line goes when the
    // value stands still.
    const isRising = value > this.lastAnimationValue;
    this.line.setAnimationValue(value);
    this.line.visible = isRising && value > 0 && value <= 0.5;
    this.split.setAnimationValue(value);
    // Rising, the split shows from 0.2 on. At full cover a repeated 1 no longer rises, and the
    // second condition keeps the split there until uncovering begins.
    this.split.visible = (isRising && value > 0.2) || value > 0.999;
    this.visible = value !== 0;
    this.curtainWipe.setAnimationValue(value);
    this.lastAnimationValue = value;
    this._changed = true;
  }

  /**
   * The window ends at 1 in both cases: a delay of 0.4 leaves 0.6 for the curtain after the line,
   * and 0.01 lets it open almost at once.
   */
  private openWindow(delay: number, ease: (value: number) => number): void {
    this.curtainWipe.animationValue.initTimeRemap({
      timeRemapDelay: delay,
      timeRemapDuration: 1 - delay,
      timeRemapEase: ease,
    });
  }
}

export interface CurtainSplitWipe extends Widget {}
