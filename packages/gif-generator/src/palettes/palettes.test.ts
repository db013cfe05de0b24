/*
 * Checks the sampling and the three palette builders on small made-up pictures whose results can
 * be worked out by hand, except for the network, which is held to distances only.
 */
import { expect, test } from 'vitest';
import { buildPaletteKMeans, buildPaletteNeuQuant, buildPaletteVotes, takeSamples } from './palettes';

const RED = [201, 10, 20];
const BLUE = [12, 34, 250];
const repeat = (color: number[], count: number) => Array.from({ length: count }, () => color).flat();

test('samples are spread over the whole picture', () => {
  const pixels = new Uint8Array(4 * 300 * 300);
  // Each pixel holds its own number, with the lowest byte in red. 90,000 pixels give a step of 9,
  // so the second and third samples are pixels 9 and 18.
  new Uint32Array(pixels.buffer).forEach((_, i, all) => {
    all[i] = i;
  });
  const samples = takeSamples(pixels);
  expect(samples).toHaveLength(3 * 10_000);
  expect([...samples.subarray(3, 9)]).toEqual([9, 0, 0, 18, 0, 0]);
});

test('votes and means put the most frequent colour first, and make no colours up', () => {
  // In steps of 8, red 201 becomes 200, 10 becomes 8 and 20 becomes 16. RED comes second but leads
  // by five to three.
  const samples = Uint8Array.from([...repeat(BLUE, 3), ...repeat(RED, 5)]);
  expect(buildPaletteVotes(samples, 8)).toEqual([
    [0xc80810, 5, 200, 8, 16],
    [0x0820f8, 3, 8, 32, 248],
  ]);
  expect(buildPaletteKMeans(samples, 8).map(([packed]) => packed)).toEqual([0xc80810, 0x0820f8]);
});

test('the network learns gradients evenly, and rare colours, too', () => {
  // White makes up only 100 of 10,000 samples.
  const gradient = Array.from({ length: 9900 }, (_, i) => [i % 256, 80, 255 - (i % 256)]).flat();
  const palette = buildPaletteNeuQuant(Uint8Array.from([...gradient, ...repeat([255, 255, 255], 100)]));
  expect(palette).toHaveLength(256);
  const distanceTo = (r: number, g: number, b: number) =>
    Math.min(...palette.map(([, , red, green, blue]) => Math.hypot(red - r, green - g, blue - b)));
  for (let i = 5; i < 250; i++) expect(distanceTo(i, 80, 255 - i)).toBeLessThan(5);
  expect(distanceTo(255, 255, 255)).toBeLessThan(12);
});
