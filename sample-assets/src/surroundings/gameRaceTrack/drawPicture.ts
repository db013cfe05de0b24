import type { Pixels } from '../../shared/png';
import { Light } from '../light/Light';
import type { LightPicture } from '../light/LightPicture';
import { mix } from '../math';
import { type RowTask, runRows, sharedFloats } from '../parallel/runRows';
import { orderPlace } from '../tracing/Place';
import { tracePanorama } from '../tracing/tracePanorama';
import { createSky } from './createSky';
import { settings, track } from './settings';
import { trackSkyPlace } from './skyPlace';
import { Track } from './Track';

// The cars run for more than a kilometre, so only the sky is a panorama; below it lie strips that repeat along the track.

const WIDTH = 4096;
const HEIGHT = 2048;
const SKY_ROWS = 1070;

/** Rows of the picture. Gutters of a dozen rows keep smaller versions of it from mixing the strips. */
export const strips = {
  wall: { from: 1084, to: 1164 },
  steel: { from: 1180, to: 1188 },
  lamp: { from: 1200, to: 1208 },
  halo: { from: 1224, to: 1352 },
  road: { from: 1372, to: 2040 },
};
type Strip = keyof typeof strips;
const GUTTER = 6;
/** Lamps fill only the left end of their rows: smaller versions of the picture spread whole rows over the far ground. */
const LAMP_WIDTH = WIDTH / 32;

/** Place in the picture, from 0 at its lower edge to 1. */
export const heightOfRow = (row: number): number => 1 - row / HEIGHT;
export const haloSize = (strips.halo.to - strips.halo.from) / WIDTH;

interface StripInput {
  data: Float32Array;
}

export const stripRows: RowTask<StripInput> = {
  module: import.meta.url,
  prepare({ data }) {
    const surface = new Track(createSky());
    const light = new Light();
    const paint: Record<Strip, (column: number, down: number) => void> = {
      wall(column, down) {
        const x = ((column + 0.5) / WIDTH) * track.period;
        surface.paintWall(x, (1 - down) * track.walls.height, track.walls.right, light);
      },
      steel: () => light.set(0.035, 0.037, 0.042),
      lamp(column) {
        if (column < LAMP_WIDTH) light.copy(surface.lamp, 6);
        else light.set(0.03, 0.03, 0.03);
      },
      halo: (column, down) => paint.lamp(column, down),
      road(column, down) {
        const x = ((column + 0.5) / WIDTH) * track.period;
        surface.paintRoad(x, mix(track.strip.left, track.strip.right, down), 0.035, light);
      },
    };
    return (rowBelowSky) => {
      const row = SKY_ROWS + rowBelowSky;
      const name = (Object.keys(strips) as Strip[]).find(
        (strip) => row >= strips[strip].from - GUTTER && row < strips[strip].to + GUTTER,
      );
      if (!name) return;
      const { from, to } = strips[name];
      const down = Math.min(1, Math.max(0, (row + 0.5 - from) / (to - from)));
      for (let column = 0; column < WIDTH; column++) {
        paint[name](column, down);
        data.set([light.r, light.g, light.b], (row * WIDTH + column) * 3);
      }
    };
  },
};

export async function drawPicture(): Promise<LightPicture> {
  const data = sharedFloats(WIDTH * HEIGHT * 3);
  const sky = await tracePanorama(orderPlace(trackSkyPlace, undefined), {
    eye: settings.eye,
    width: WIDTH,
    height: SKY_ROWS,
    bottom: 90 - (180 * SKY_ROWS) / HEIGHT,
  });
  data.set(sky.data);
  await runRows(stripRows, { data }, HEIGHT - SKY_ROWS);
  return { width: WIDTH, height: HEIGHT, data };
}

/** All is opaque but the halo, a soft round glow. Half as large as the picture. */
export function drawAlpha(): Pixels {
  const [width, height] = [WIDTH / 2, HEIGHT / 2];
  const data = new Uint8ClampedArray(width * height * 4).fill(255);
  const from = strips.halo.from / 2;
  const size = strips.halo.to / 2 - from;
  for (let row = from - 10; row < from + size + 10; row++)
    for (let column = 0; column < width; column++) {
      const x = ((column + 0.5) / size) * 2 - 1;
      const y = ((row + 0.5 - from) / size) * 2 - 1;
      const distance = Math.hypot(x, y);
      const glow = 0.85 * Math.exp(-distance * distance * 14) + 0.28 * Math.exp(-distance * 4.2) - 0.0043;
      const at = (row * width + column) * 4;
      data.fill(x > 1 ? 0 : 255 * glow, at, at + 3);
    }
  return { width, height, data };
}
