import { encodePng } from '../../shared/png';
import type { LightCube } from '../tracing/cubeFaces';
import { develop, type Film } from './develop';
import { DISPLAY_GAMMA } from './gamma';
import { Light } from './Light';

/** Keeps the multiplier small and thus alpha far from 0, where colours would be lost on their way to the screen. */
const HIGHEST = 24;

/** How a reflection shows light: bent as in the panorama behind the car, or straight and levelled by a gain. */
export type Exposure = Film | { exposure: number; gain: number };

function show(light: Light, how: Exposure): Light {
  if ('knee' in how) return develop(light, how);
  const channel = (value: number) =>
    Math.min(HIGHEST, how.gain * Math.max(0, value * how.exposure) ** (1 / DISPLAY_GAMMA));
  return light.set(channel(light.r), channel(light.g), channel(light.b));
}

/**
 * Shown values above 1 in 8 bits: the colour is divided by the smallest whole number that brings it down to 1, and alpha
 * tells that number, counted down from 256.
 */
export function encodeCubeFace({ size, data }: LightCube, face: number, how: Exposure): Uint8Array {
  const pixels = new Uint8Array(size * size * 4);
  const light = new Light();
  for (let i = 0; i < size * size; i++) {
    const from = (face * size * size + i) * 3;
    const { r, g, b, brightest } = show(light.set(data[from]!, data[from + 1]!, data[from + 2]!), how);
    const multiplier = Math.max(1, Math.ceil(brightest - 1e-3));
    const toByte = (value: number) => Math.min(255, Math.round((value / multiplier) * 255));
    pixels.set([toByte(r), toByte(g), toByte(b), 256 - multiplier], i * 4);
  }
  return encodePng({ width: size, height: size, data: pixels });
}
