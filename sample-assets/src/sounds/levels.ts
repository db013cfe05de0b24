/*
 * Measures how loud a sound is and holds its peaks under a ceiling. Loudness is the power of
 * weighed samples in overlapping blocks, with quiet blocks left out of the whole. Both parts treat
 * a loop as a ring, so its ends count as neighbours.
 */
import { clamp, runStage, type Samples } from './signal';

/**
 * The tiny addend keeps silence finite, at about -200.7.
 */
const decibels = (power: number) => -0.691 + 10 * Math.log10(power + 1e-20);
/**
 * An empty list gives 0 rather than NaN, as when no block passes the gate.
 */
const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / (values.length || 1);

/** As the ear weighs frequencies (ITU-R BS.1770-4). */
function weigh(samples: Samples, rate: number, isLoop: boolean): Samples {
  const K = Math.tan((Math.PI * 1681.974450955533) / rate);
  const Q = 0.7071752369554196;
  const high = 10 ** (3.999843853973347 / 20);
  const band = high ** 0.4996667741545416;
  const a0 = 1 + K / Q + K * K;
  const K2 = Math.tan((Math.PI * 38.13547087602444) / rate);
  const Q2 = 0.5003270373238773;
  const c0 = 1 + K2 / Q2 + K2 * K2;
  const shelved = runStage(
    samples,
    [
      (high + (band * K) / Q + K * K) / a0,
      (2 * (K * K - high)) / a0,
      (high - (band * K) / Q + K * K) / a0,
      (2 * (K * K - 1)) / a0,
      (1 - K / Q + K * K) / a0,
    ],
    isLoop,
  );
  return runStage(shelved, [1, -2, 1, (2 * (K2 * K2 - 1)) / c0, (1 - K2 / Q2 + K2 * K2) / c0], isLoop);
}

/** In LUFS. A tick is over before a usual block of 400 ms: shorter sounds are judged by their loudest 100 ms. */
export function measureLoudness(channels: Samples[], rate: number, isLoop: boolean) {
  const weighed = channels.map((channel) => weigh(channel, rate, isLoop));
  const count = weighed[0]!.length;
  const isShort = !isLoop && count < 0.4 * rate;
  const block = Math.round((isShort ? 0.1 : 0.4) * rate);
  const step = Math.round((isShort ? 0.01 : 0.1) * rate);
  const powers: number[] = [];
  // The first block is taken even if the sound is shorter. It is still divided by a full block, so
  // 50 ms of sound in 100 ms counts 3 dB quieter.
  for (let start = 0; start === 0 || start + block <= count; start += step) {
    let sum = 0;
    const end = isLoop ? start + block : Math.min(count, start + block);
    for (const channel of weighed) for (let i = start; i < end; i++) sum += channel[i % count]! ** 2;
    powers.push(sum / block);
  }
  const heard = powers.filter((power) => decibels(power) > -70);
  const gate = decibels(mean(heard)) - 10;
  return {
    integrated: decibels(mean(heard.filter((power) => decibels(power) > gate))),
    momentary: decibels(Math.max(...powers)),
  };
}

const LOOK_AHEAD = 0.003;

/** Holds peaks down. The gain is a moving mean of a moving minimum: no peak passes, and no corner is heard. */
export function limit(samples: Samples, ceiling: number, rate: number, isLoop: boolean): Samples {
  const count = samples.length;
  // An untouched sound comes back as the same array, not a copy.
  if (samples.every((value) => Math.abs(value) <= ceiling)) return samples;
  const reach = Math.round(LOOK_AHEAD * rate);
  const wrap = (i: number) => (isLoop ? ((i % count) + count) % count : i);
  const lowest = new Float64Array(count).fill(1);
  samples.forEach((value, i) => {
    const gain = ceiling / Math.abs(value);
    if (gain >= 1) return;
    // A peak of 0.8 under a ceiling of 0.5 needs a gain of 0.625, which is spread over the reach
    // on both sides. Every value in the mean around that peak is then at most 0.625.
    for (let j = i - reach; j <= i + reach; j++) {
      const k = wrap(j);
      if (k >= 0 && k < count && lowest[k]! > gain) lowest[k] = gain;
    }
  });
  const at = (i: number) => lowest[isLoop ? wrap(i) : clamp(i, 0, count - 1)]!;
  let sum = 0;
  for (let j = -reach; j <= reach; j++) sum += at(j);
  return samples.map((value, i) => {
    const limited = (value * sum) / (2 * reach + 1);
    // Slides the window by one: the next value enters and the oldest leaves.
    sum += at(i + reach + 1) - at(i - reach);
    return limited;
  });
}
