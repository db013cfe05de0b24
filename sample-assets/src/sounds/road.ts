/*
 * Builds two looping or one-shot sounds, each a single channel made from seeded noise and sine
 * waves. Both functions round the number of samples first and then work out the real rate from it,
 * so the buffer lasts exactly the wanted seconds. Rushing is a sum of moving noise bands that
 * closes on itself. Squealing adds up voices with a trembling pitch, squashes them, and lays
 * filtered noise beneath.
 */
import { type Sound, slowly } from './builders';
import {
  addInto,
  type Curve,
  clamp,
  type Filter,
  filter,
  follow,
  makeNoise,
  sweep,
  TURN,
  wander,
} from './signal';

export interface RushDesign {
  make: 'rush';
  /** Wandering counts octaves, swelling decibels. */
  bands: [frequency: number, width: number, gain: number, wander: number, swell: number][];
  tone: Filter[];
}
export interface SquealDesign {
  make: 'squeal';
  loop: boolean;
  voices: [frequency: number, gain: number, tremble: number][];
  scrub: { gain: number; filters: Filter[] };
  level?: Curve;
  /** Of the pitch. */
  bend?: Curve;
}

/**
 * One point is enough: follow gives its value before, at and after it.
 */
const STEADY: Curve = [[0, 1]];

/** Rolling tyres, or wind along the car: noise that swells slowly and closes on itself. */
export function rush({ bands, tone }: RushDesign, seconds: number, wantedRate: number, seed: number): Sound {
  const count = Math.round(seconds * wantedRate);
  // For 2.5 seconds at 11025 the count is 27563 and the rate 11025.2. With the wanted rate the
  // loop would end off its period.
  const rate = count / seconds;
  const sum = new Float64Array(count);
  bands.forEach(([frequency, width, gain, octaves, swell], k) => {
    const drift = wander(seconds, 1, Math.max(2, Math.round(seconds * 0.8)), seed + 3 * k);
    const band = sweep(
      makeNoise(count, seed + 50 + k),
      (time) => frequency * 2 ** (octaves * drift(time)),
      () => width,
      rate,
      true,
    );
    // Loudness reads the same drift 0.3 seconds ahead of the pitch, so the two are related without
    // moving in step. Reading past the end is fine, as the drift repeats.
    const level = slowly(count, (i) => gain * 10 ** ((swell * drift(i / rate + 0.3)) / 20));
    addInto(
      sum,
      band.map((value, i) => value * level[i]!),
    );
  });
  return { channels: [filter(sum, tone, rate, true)], rate, isLoop: true };
}

/** Rubber that sticks and slips: a few voices whose pitch trembles. Steady ones would sound like a kettle. */
export function squeal(
  { voices, scrub, level = STEADY, bend = STEADY, loop: isLoop }: SquealDesign,
  seconds: number,
  wantedRate: number,
  seed: number,
): Sound {
  const count = Math.round(seconds * wantedRate);
  const rate = count / seconds;
  const sum = new Float64Array(count);
  const pitch = follow(bend);
  voices.forEach(([frequency, gain, tremble], k) => {
    const slow = wander(seconds, 1, Math.round(seconds * 6), seed + k);
    const strength = wander(seconds, Math.round(seconds * 5), Math.round(seconds * 30), seed + 40 + k);
    const shake = filter(
      makeNoise(count, seed + 20 + k),
      [
        ['lp', 70],
        ['hp', 8],
      ],
      rate,
      isLoop,
    );
    // Dividing by this root mean square makes tremble a share of the pitch, however much the
    // filters above take away: 0.02 is a usual deviation of 2 percent.
    const usualShake = Math.sqrt(shake.reduce((power, value) => power + value * value, 0) / count);
    let waves = 0;
    const phase = shake.map((value, i) => {
      const before = waves;
      const time = i / rate;
      // Waves are summed sample by sample because the pitch moves; frequency times time would make
      // the phase jump.
      waves += (frequency * pitch(time) * (1 + 0.05 * slow(time) + (tremble * value) / usualShake)) / rate;
      return before;
    });
    // A loop must hold a whole number of waves, or it clicks at the seam: 812.4 waves are squeezed
    // into 812.
    const closing = isLoop ? Math.round(waves) / waves : 1;
    phase.forEach((value, i) => {
      const angle = TURN * value * closing;
      const tone =
        Math.sin(angle) +
        0.45 * Math.sin(2 * angle + 0.7) +
        0.28 * Math.sin(3 * angle + 2) +
        0.12 * Math.sin(4 * angle) +
        0.07 * Math.sin(5 * angle + 1);
      sum[i]! += gain * clamp(0.7 + 0.55 * strength(i / rate), 0.05, 1.5) * tone;
    });
  });
  const scrubbing = filter(makeNoise(count, seed + 80), scrub.filters, rate, isLoop);
  const loudness = follow(level);
  // The squashing comes before the level, so a quieter squeal keeps its timbre.
  const heard = sum.map(
    (value, i) => loudness(i / rate) * (Math.tanh(0.9 * value) + scrub.gain * scrubbing[i]!),
  );
  return { channels: [heard], rate, isLoop };
}
