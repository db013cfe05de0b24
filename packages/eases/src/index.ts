/** Maps progress 0..1 to eased progress; 0 stays 0 and 1 stays 1, but back and elastic overshoot between. */
export type Ease = (t: number) => number;

/** How far the back curves overshoot: a tenth of the way. */
const BACK_OVERSHOOT = 1.70158;
/**
 * One swing of the sine, as a share of the whole time.
 */
const ELASTIC_PERIOD = 0.3;

/**
 * Only the rising halves are written out; `out` and `inOut` make the other forms by mirroring
 * them.
 */
const easeIn = {
  quad: (t: number) => t * t,
  cubic: (t: number) => t * t * t,
  quart: (t: number) => t ** 4,
  quint: (t: number) => t ** 5,
  // In floating point the cosine of a quarter turn is not quite 0, so the end is set by hand.
  sine: (t: number) => (t === 1 ? 1 : 1 - Math.cos((t * Math.PI) / 2)),
  // The power alone would start at 2 ** -10, about 0.001, instead of 0.
  expo: (t: number) => (t === 0 ? 0 : 2 ** (10 * (t - 1))),
  // For t slightly above 1 the root would be NaN; held at 0, the curve stays at 1.
  circ: (t: number) => 1 - Math.sqrt(Math.max(0, 1 - t * t)),
  back: (t: number) => t * t * ((BACK_OVERSHOOT + 1) * t - BACK_OVERSHOOT),
  // The quarter period puts the sine at -1 when t is 1, so the curve ends on a peak of exactly
  // that height.
  elastic: (t: number) =>
    t === 0 || t === 1
      ? t
      : -(2 ** (10 * (t - 1))) * Math.sin(((t - 1 - ELASTIC_PERIOD / 4) * 2 * Math.PI) / ELASTIC_PERIOD),
  bounce: (t: number) => 1 - bounceOut(1 - t),
};

/**
 * Four parabolas that meet at 1, with low points at 0, 0.75, 0.9375 and 0.984375. At 0.5 the
 * second applies: 7.5625 * 0.04545 ** 2 + 0.75 = 0.765625.
 */
export function bounceOut(t: number): number {
  if (t < 1 / 2.75) return 7.5625 * t * t;
  if (t < 2 / 2.75) return 7.5625 * (t - 1.5 / 2.75) ** 2 + 0.75;
  if (t < 2.5 / 2.75) return 7.5625 * (t - 2.25 / 2.75) ** 2 + 0.9375;
  return 7.5625 * (t - 2.625 / 2.75) ** 2 + 0.984375;
}

/**
 * Runs the curve backwards and upside down: cubic at 0.5 gives 1 - 0.125 = 0.875.
 */
const out =
  (ease: Ease): Ease =>
  (t) =>
    1 - ease(1 - t);
/**
 * Each half is the curve at double speed and half height. Cubic gives 0.0625 at 0.25 and 0.9375 at
 * 0.75; the halves meet at 0.5 because the curve ends at 1.
 */
const inOut =
  (ease: Ease): Ease =>
  (t) =>
    t < 0.5 ? ease(t * 2) / 2 : 1 - ease(2 - t * 2) / 2;

export const linear: Ease = (t) => t;

export const quadIn: Ease = easeIn.quad;
export const quadOut = out(easeIn.quad);
export const quadInOut = inOut(easeIn.quad);
export const cubicIn: Ease = easeIn.cubic;
export const cubicOut = out(easeIn.cubic);
export const cubicInOut = inOut(easeIn.cubic);
export const quartIn: Ease = easeIn.quart;
export const quartOut = out(easeIn.quart);
export const quartInOut = inOut(easeIn.quart);
export const quintIn: Ease = easeIn.quint;
export const quintOut = out(easeIn.quint);
export const quintInOut = inOut(easeIn.quint);
export const sineIn: Ease = easeIn.sine;
export const sineOut = out(easeIn.sine);
export const sineInOut = inOut(easeIn.sine);
export const expoIn: Ease = easeIn.expo;
export const expoOut = out(easeIn.expo);
export const expoInOut = inOut(easeIn.expo);
export const circIn: Ease = easeIn.circ;
export const circOut = out(easeIn.circ);
export const circInOut = inOut(easeIn.circ);
export const backIn: Ease = easeIn.back;
export const backOut = out(easeIn.back);
export const backInOut = inOut(easeIn.back);
export const elasticIn: Ease = easeIn.elastic;
export const elasticOut = out(easeIn.elastic);
export const elasticInOut = inOut(easeIn.elastic);
export const bounceIn: Ease = easeIn.bounce;
export const bounceInOut = inOut(easeIn.bounce);
