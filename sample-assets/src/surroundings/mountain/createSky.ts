/*
 * Returns a function that fills a light with the sky in one direction. It lays down the clear
 * gradient first, then mixes wisps into it and adds the two banks on top.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { smooth } from '../math';
import { fractalNoise } from '../noise';
import { GradientSky } from '../scenery/GradientSky';
import { sky, softbox } from './settings';

/** Clear mountain air with thin clouds, and two long white banks overhead that the car's shoulders mirror. */
export function createSky() {
  const clear = new GradientSky(sky);
  const white = new Light(0.98, 0.99, 1.02);
  return (x: number, y: number, z: number, light: Light): void => {
    clear.look(x, Math.max(y, 0), z, light);
    if (y < 0.01) return;
    // Places the direction on a flat layer overhead, so clouds crowd towards the horizon; 0.03
    // limits how tightly they do.
    const along = x / (y + 0.03);
    const across = z / (y + 0.03);
    const bend = fractalNoise(along * 0.24 + 3, across * 0.4, 4, 41);
    const wisps = fractalNoise(along * 0.35 + bend, across * 0.8 + bend * 0.7, 6, 63);
    light.mix(white, clamp(wisps * 1.1 + 0.05) * smooth(0.03, 0.2, y) * 0.8);
    const isNear = smooth(2.4, 1.3, Math.abs(across)) * smooth(0.46, 0.68, y);
    const fromBank = Math.abs(Math.abs(across) + bend * 0.14 - 0.95);
    light.add(white, smooth(0.52, 0.24, fromBank) * isNear * softbox);
  };
}
