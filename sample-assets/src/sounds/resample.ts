import type { Samples } from './signal';

const STEPS = 512;
const HALF_WIDTH = 14;
const SHAPE = 9;

interface Kernel {
  reach: number;
  values: Samples;
}

function bessel(x: number): number {
  let sum = 1;
  let term = 1;
  for (let k = 1; k < 40; k++) {
    term *= (x / (2 * k)) ** 2;
    sum += term;
  }
  return sum;
}

const kernels = new Map<string, Kernel>();

/** A windowed sinc, read from a table. */
function kernelFor(ratio: number): Kernel {
  const key = ratio.toFixed(6);
  const known = kernels.get(key);
  if (known) return known;
  const reach = Math.ceil(HALF_WIDTH / ratio);
  const values = new Float64Array(reach * STEPS + 2);
  for (let i = 0; i <= reach * STEPS; i++) {
    const place = i / STEPS;
    const window = bessel(SHAPE * Math.sqrt(Math.max(0, 1 - (place / reach) ** 2))) / bessel(SHAPE);
    const angle = Math.PI * place * ratio;
    values[i] = (i ? Math.sin(angle) / angle : 1) * ratio * window;
  }
  const kernel = { reach, values };
  kernels.set(key, kernel);
  return kernel;
}

export interface Reading {
  rate: number;
  /** Place of the first new sample, and the way to the next, in old samples. */
  from: number;
  step: number;
  count: number;
  /** Everything above this frequency is left out. */
  cut: number;
  isLoop: boolean;
}

/** The same sound at another rate, or from between its samples. */
export function resample(input: Samples, { rate, from, step, count, cut, isLoop }: Reading): Samples {
  const { reach, values } = kernelFor((2 * cut) / rate);
  const total = input.length;
  return new Float64Array(count).map((_, i) => {
    const place = from + i * step;
    let first = Math.ceil(place - reach);
    let last = Math.floor(place + reach);
    if (!isLoop) {
      first = Math.max(0, first);
      last = Math.min(total - 1, last);
    }
    let sum = 0;
    for (let j = first; j <= last; j++) {
      const at = Math.abs(j - place) * STEPS;
      const k = Math.trunc(at);
      const weight = values[k]! + (values[k + 1]! - values[k]!) * (at - k);
      sum += input[((j % total) + total) % total]! * weight;
    }
    return sum;
  });
}
