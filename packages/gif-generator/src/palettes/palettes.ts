/*
 * Thins a picture out to samples and builds a palette from them in one of three ways. Votes and
 * means both begin with the colours counted in coarse steps, so they may return fewer than 256
 * entries; the network returns exactly 256. The position in the returned list matters, as it is
 * the index of the colour.
 */
import { createEntry, PALETTE_SIZE, type PaletteEntry } from './PaletteEntry';
import { TypedNeuQuant } from './TypedNeuQuant';

const MOST_SAMPLES = 10_000;
const KMEANS_ROUNDS = 10;

/** Every so many pixels of an RGBA picture, as triplets. */
export function takeSamples(pixels: Uint8Array): Uint8Array {
  const count = pixels.length / 4;
  // Rounded up, so that there are never more than MOST_SAMPLES: 90,000 pixels give a step of 9,
  // and 90,001 a step of 10 with 9,001 samples.
  const step = Math.ceil(count / MOST_SAMPLES);
  const samples = new Uint8Array(3 * Math.ceil(count / step));
  for (let from = 0, to = 0; from < pixels.length; from += 4 * step, to += 3)
    samples.set(pixels.subarray(from, from + 3), to);
  return samples;
}

export function buildPaletteNeuQuant(samples: Uint8Array): PaletteEntry[] {
  const colors = new TypedNeuQuant().learn(samples);
  // The network doesn't count its samples, so every weight is 1.
  return Array.from({ length: PALETTE_SIZE }, (_, i) =>
    createEntry(1, colors[3 * i]!, colors[3 * i + 1]!, colors[3 * i + 2]!),
  );
}

/** The colours that occur most often, channels rounded down to whole steps. */
export const buildPaletteVotes = (samples: Uint8Array, step: number): PaletteEntry[] =>
  countColors(samples, step).slice(0, PALETTE_SIZE);

/** Starts with the most frequent colours, and moves each into the middle of those that are nearest to it. */
export function buildPaletteKMeans(samples: Uint8Array, step: number): PaletteEntry[] {
  const points = countColors(samples, step);
  let centres = points.slice(0, PALETTE_SIZE).map(([, , ...color]) => color);
  for (let round = 0; round < KMEANS_ROUNDS; round++) {
    // Weighted sums of the three channels, and the total weight in the last place.
    const sums = centres.map(
      () => [0, 0, 0, 0] as [red: number, green: number, blue: number, weight: number],
    );
    for (const [, weight, red, green, blue] of points) {
      const sum = sums[findNearest(centres, red, green, blue)]!;
      sum[0] += weight * red;
      sum[1] += weight * green;
      sum[2] += weight * blue;
      sum[3] += weight;
    }
    // A centre that no point is nearest to stays where it is; its weight of 0 would otherwise
    // divide.
    centres = sums.map(([red, green, blue, weight], i) =>
      weight ? [red / weight, green / weight, blue / weight] : centres[i]!,
    );
  }
  // Means are fractions, while an entry needs whole channels.
  return centres.map(([red, green, blue]) =>
    createEntry(1, Math.trunc(red), Math.trunc(green), Math.trunc(blue)),
  );
}

type Color = [red: number, green: number, blue: number];

/**
 * Squared distances are enough to compare. On a tie the earlier centre wins, which is the one that
 * began as the more frequent colour.
 */
function findNearest(centres: readonly Color[], red: number, green: number, blue: number): number {
  let nearest = 0;
  let least = Number.POSITIVE_INFINITY;
  for (let i = 0; i < centres.length; i++) {
    const centre = centres[i]!;
    const distance = (centre[0] - red) ** 2 + (centre[1] - green) ** 2 + (centre[2] - blue) ** 2;
    if (distance < least) {
      least = distance;
      nearest = i;
    }
  }
  return nearest;
}

/** Most frequent first; of those that are as frequent, the one that came first. */
function countColors(samples: Uint8Array, step: number): PaletteEntry[] {
  // With a step of 8, channel 201 becomes 200, and 7 becomes 0.
  const floor = (channel: number) => Math.floor(channel / step) * step;
  const counts = new Map<number, number>();
  for (let i = 0; i < samples.length; i += 3) {
    const packed = (floor(samples[i]!) << 16) | (floor(samples[i + 1]!) << 8) | floor(samples[i + 2]!);
    counts.set(packed, (counts.get(packed) ?? 0) + 1);
  }
  // The map keeps the order of first appearance and the sort is stable, which together settle
  // ties.
  return [...counts]
    .sort(([, a], [, b]) => b - a)
    .map(([packed, count]) => createEntry(count, packed >> 16, (packed >> 8) & 255, packed & 255));
}
