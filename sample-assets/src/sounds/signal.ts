/*
 * Makes, shapes and mixes sounds held as arrays of samples, with times in seconds and an index
 * divided by the rate as the time of a sample. Filter descriptions become coefficients for one
 * rate, and the stages then run one after the other, each into a new array. Of the functions here,
 * addInto alone changes an array it is given. In a loop the filters go through the input twice and
 * the second round overwrites the first, so the start is heard with the state that the end left
 * behind.
 */
import { createRandom } from '../shared/random';

export type Samples = Float64Array<ArrayBuffer>;
/** Through [time, value] points. */
export type Curve = [time: number, value: number][];
/** Kind, frequency, width, and for the last three the gain in decibels. */
export type Filter = [type: FilterType, frequency: number, width?: number, gain?: number];
export type FilterType = 'lp' | 'hp' | 'bp' | 'peak' | 'low' | 'high' | 'rise';

export const TURN = 2 * Math.PI;
export const fromDecibels = (value: number): number => 10 ** (value / 20);
export const clamp = (value: number, low: number, high: number): number =>
  Math.max(low, Math.min(high, value));

/**
 * Flat at both ends. From may lie above to, which turns the curve round: smooth(10, 0, 2.5) has t
 * = 0.75 and gives 0.84375. The two must differ.
 */
export function smooth(from: number, to: number, value: number): number {
  const t = clamp((value - from) / (to - from), 0, 1);
  return t * t * (3 - 2 * t);
}

export function makeNoise(count: number, seed: number): Samples {
  const random = createRandom(seed);
  // With draws from 0 to 1 the sum lies between -1.5 and 1.5 and gathers around 0. Another number
  // of draws would change the noise of every seed.
  return new Float64Array(count).map(() => random() + random() + random() - 1.5);
}

/** Eases from point to point. */
export function follow(points: Curve): (time: number) => number {
  // Points must be in order of time, and there must be at least one. Before the first point its
  // value holds, and after the last one (next is -1) the last value does.
  return (time) => {
    const next = points.findIndex(([at]) => at > time);
    const before = points.at(next < 0 ? -1 : next - 1)!;
    if (next <= 0) return next ? before[1] : points[0]![1];
    const after = points[next]!;
    return before[1] + (after[1] - before[1]) * smooth(before[0], after[0], time);
  };
}

/** Wanders slowly about -1 to 1, made of whole numbers of waves: after a period it is where it began. */
export function wander(
  period: number,
  slowest: number,
  fastest: number,
  seed: number,
): (time: number) => number {
  const random = createRandom(seed);
  // Even the fastest wave gets 32 table entries, enough for straight lines between them.
  const count = 32 * fastest;
  const table = new Float64Array(count);
  let power = 0;
  for (let wave = slowest; wave <= fastest; wave++) {
    const phase = random() * TURN;
    const strength = 1 / Math.sqrt(wave);
    for (let i = 0; i < count; i++) table[i]! += strength * Math.sin((TURN * wave * i) / count + phase);
    power += strength * strength;
  }
  // Evens out the loudness for any range of waves. The mean square becomes one half, so single
  // peaks can pass 1.
  const level = 1 / Math.sqrt(power);
  return (time) => {
    // The remainder of a negative time is negative; adding count brings the place back above 0 for
    // the table.
    const place = ((time / period) % 1) * count + count;
    const i = Math.floor(place);
    const here = table[i % count]!;
    return level * (here + (table[(i + 1) % count]! - here) * (place - i));
  };
}

type Coefficients = [b0: number, b1: number, b2: number, a1: number, a2: number];

function coefficientsOf(
  [type, frequency, width = Math.SQRT1_2, gain = 0]: Filter,
  rate: number,
): Coefficients {
  if (type === 'rise') {
    // 6 dB an octave up to the frequency, then flat.
    const k = Math.exp((-TURN * frequency) / rate);
    // Standing values are blocked and half the rate passes at exactly 1. Width and gain play no
    // part.
    return [(1 + k) / 2, -(1 + k) / 2, 0, -k, 0];
  }
  // Past half the rate the sine turns negative, and alpha with it, which would make the filter
  // unstable.
  const angle = (TURN * Math.min(frequency, rate * 0.49)) / rate;
  const cos = Math.cos(angle);
  const alpha = Math.sin(angle) / (2 * width);
  // Divided by 40 and not 20, because the gain reached is A squared: 12 decibels give A = 2 and a
  // factor of about 4.
  const A = 10 ** (gain / 40);
  const r = 2 * Math.sqrt(A) * alpha;
  const forms: Record<Exclude<FilterType, 'rise'>, number[]> = {
    lp: [(1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha],
    hp: [(1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha],
    bp: [alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha],
    peak: [1 + alpha * A, -2 * cos, 1 - alpha * A, 1 + alpha / A, -2 * cos, 1 - alpha / A],
    low: [
      A * (A + 1 - (A - 1) * cos + r),
      2 * A * (A - 1 - (A + 1) * cos),
      A * (A + 1 - (A - 1) * cos - r),
      A + 1 + (A - 1) * cos + r,
      -2 * (A - 1 + (A + 1) * cos),
      A + 1 + (A - 1) * cos - r,
    ],
    high: [
      A * (A + 1 + (A - 1) * cos + r),
      -2 * A * (A - 1 + (A + 1) * cos),
      A * (A + 1 + (A - 1) * cos - r),
      A + 1 - (A - 1) * cos + r,
      2 * (A - 1 - (A + 1) * cos),
      A + 1 - (A - 1) * cos - r,
    ],
  };
  const [b0, b1, b2, a0, a1, a2] = forms[type] as [number, number, number, number, number, number];
  // Dividing by a0 here spares runStage a sixth coefficient.
  return [b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0];
}

/** A loop goes round once before, so that its end flows into its start. */
export const rounds = (isLoop: boolean): number[] => (isLoop ? [0, 1] : [1]);

export function runStage(input: Samples, [b0, b1, b2, a1, a2]: Coefficients, isLoop = false): Samples {
  const output = new Float64Array(input.length);
  let s1 = 0;
  let s2 = 0;
  for (const _ of rounds(isLoop)) {
    for (let i = 0; i < input.length; i++) {
      const value = input[i]!;
      const result = b0 * value + s1;
      s1 = b1 * value - a1 * result + s2;
      s2 = b2 * value - a2 * result;
      output[i] = result;
    }
  }
  return output;
}

/**
 * An empty list of filters hands back the input array itself, not a copy.
 */
export const filter = (input: Samples, filters: Filter[], rate: number, isLoop = false): Samples =>
  filters.reduce((samples, stage) => runStage(samples, coefficientsOf(stage, rate), isLoop), input);

/** So often, in samples, a moving filter is set anew. */
const SWEEP_STEP = 32;

/** Lets through one band, whose frequency and width move. */
export function sweep(
  input: Samples,
  frequency: (time: number) => number,
  width: (time: number) => number,
  rate: number,
  isLoop = false,
): Samples {
  const output = new Float64Array(input.length);
  let [s1, s2, a1, a2, k, g] = [0, 0, 0, 0, 0, 0];
  for (const _ of rounds(isLoop)) {
    for (let i = 0; i < input.length; i++) {
      // Index 0 sets the coefficients before their first use. The state s1 and s2 carries on
      // through each change, so the band moves without a restart.
      if (i % SWEEP_STEP === 0) {
        const time = i / rate;
        // The tangent grows without bound towards half the rate, hence the limit at 0.45.
        g = Math.tan((Math.PI * Math.min(frequency(time), rate * 0.45)) / rate);
        k = 1 / width(time);
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
      }
      const v3 = input[i]! - s2;
      const v1 = a1 * s1 + a2 * v3;
      const v2 = s2 + a2 * s1 + g * a2 * v3;
      s1 = 2 * v1 - s1;
      s2 = 2 * v2 - s2;
      // The factor k keeps the middle of the band at gain 1, whatever the width.
      output[i] = k * v1;
    }
  }
  return output;
}

/**
 * The part must be at least as long as the sum, or the rest becomes NaN; anything longer is
 * ignored.
 */
export function addInto(sum: Samples, part: Samples, gain = 1): void {
  for (let i = 0; i < sum.length; i++) sum[i]! += gain * part[i]!;
}

/** Fades the last seconds out. */
export const fadeOut = (samples: Samples, rate: number, seconds: number): Samples =>
  samples.map((value, i) => value * smooth(0, seconds, (samples.length - 1 - i) / rate));
