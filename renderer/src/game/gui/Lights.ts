/*
 * Keeps one palette that instruments draw with and an untouched second one to compute it from. An
 * endless flicker tweens the brightness, and its steps rewrite the shared colours in place, mixing
 * in the power and any feedback tint.
 */
import { eases } from '../../ui/controllers/eases';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { tweenerGameRaf } from '../../util/tween-clocks';
import type { ShiftGrade } from '../types';
import { createPalette } from './palette';

/** The flicker, in shares of full brightness. */
const DIMMEST = 0.9;
const BRIGHTEST = 1;
/** How often the gas pedal throbs: radians in a millisecond. */
const PULSE = 0.004;

const { QUINT_IN, QUINT_OUT } = eases;

/** Lights all instruments by changing the colours that they share, never the instruments themselves. */
export class Lights {
  readonly colors = createPalette();
  /** From 0 to 1. */
  electricalPower = 1;
  private readonly original = createPalette();
  private readonly brightness = new GsapValue({
    durationIn: 3,
    durationOut: 3,
    tweener: tweenerGameRaf,
    onUpdate: (brightness) => this.update(brightness * this.electricalPower),
  });
  /**
   * These have no `onUpdate`: their values show at the next step of the flicker, which reads them.
   */
  readonly bad = new GsapValue({ easeIn: QUINT_OUT, easeOut: QUINT_IN });
  readonly good = new GsapValue({ easeIn: QUINT_OUT, easeOut: QUINT_IN });
  readonly perfect = new GsapValue({ easeIn: QUINT_OUT, easeOut: QUINT_OUT });
  /**
   * `okay` has no entry, so such a shift tints nothing.
   */
  readonly feedbacks: Partial<Record<ShiftGrade, GsapValue>> = {
    early: this.bad,
    late: this.bad,
    good: this.good,
    perfect: this.perfect,
  };

  constructor() {
    this.flicker();
  }

  /** The gas pedal asks to be pressed. */
  pulseGasPedal(isWaiting: boolean): void {
    const { gasPedalWhite, gasPedalRed } = this.original;
    // Swings between 0 and 1 about every 1.57 seconds; 0 restores the plain white.
    const share = isWaiting ? 0.5 * Math.sin(PULSE * tweenerGameRaf.now) + 0.5 : 0;
    this.colors.gasPedalWhite.lerpColors(gasPedalWhite, gasPedalRed, share);
  }

  dispose(): void {
    tweenerGameRaf.killTweensOf(this.brightness);
  }

  /**
   * Hands itself on as the callback, so it goes on until `dispose` kills the tween.
   */
  private readonly flicker = (): void => {
    this.brightness.animateTo(DIMMEST + (BRIGHTEST - DIMMEST) * Math.random(), this.flicker);
  };

  private update(power: number): void {
    const { colors, original } = this;
    // Tints come after the dimming and keep their full strength: at power 0.5 with `bad` at 1 the
    // result is the undimmed red.
    colors.whiteLight
      .copy(original.whiteLight)
      .multiplyScalar(power)
      .lerp(original.redLight, this.bad.value)
      .lerp(original.blueLight, this.good.value)
      .lerp(original.greenLight, this.perfect.value);
    colors.redLight.copy(original.redLight).multiplyScalar(power);
    colors.greenLight.copy(original.greenLight).multiplyScalar(power);
  }
}
