/*
 * Paints clouds over a clear sky for one direction. `look` first has the clear sky fill `light`
 * and return its glow, then projects the direction onto a flat layer, bends it with noise and cuts
 * it into numbered streets. Dense cloud, a thin veil and the softboxes' glare are then laid over
 * `light` in turn. `cloud` is scratch space that the next call overwrites.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { mix, smooth } from '../math';
import { fractalNoise } from '../noise';
import type { GradientSky } from '../scenery/GradientSky';
import { clouds } from './settings';

/** Dusk with streets of cloud that run to a vanishing point. */
export class CloudySky {
  private readonly lit = Light.fromShown(clouds.lit.color, clouds.lit.gain);
  private readonly cool = Light.fromShown(clouds.cool.color, clouds.cool.gain);
  private readonly tint = new Light(clouds.softboxTint.r, clouds.softboxTint.g, clouds.softboxTint.b);
  private readonly cloud = new Light();

  constructor(private readonly clear: GradientSky) {}

  /**
   * An arrow function, so that it keeps its `this` when passed on as a plain look-up.
   */
  readonly look = (x: number, y: number, z: number, light: Light): void => {
    const glow = this.clear.look(x, y, z, light);
    if (y < 0.004) return;
    // Where a flat layer of clouds is met, along and across the streets.
    const along = x / (y + 0.012);
    // The 0.012 keeps the quotients bounded near the horizon: at y = 0.004 they stay within 62.5.
    const across = z / (y + 0.012);
    const bendAlong = fractalNoise(along * 0.22, across * 0.5, 4, 11);
    const bendAcross = fractalNoise(along * 0.2 + 7, across * 0.5 + 3, 4, 23);
    const isNear = smooth(2.3, 1.3, Math.abs(across)) * smooth(0.36, 0.6, y);
    const street = across + bendAcross * mix(0.42, 0.1, isNear);
    const place = along + bendAlong * 0.8;
    const number = Math.floor(street / clouds.spacing);
    // 0 in the middle of a street, 1 at its borders: with a spacing of 1.75, a `street` of 0.875
    // gives 0 and 1.75 gives 1.
    const fromMiddle = Math.abs(street / clouds.spacing - number - 0.5) * 2;

    // The number goes into the seed, so that neighbouring streets do not repeat one pattern.
    const fibre = fractalNoise(place * 0.55, street * 3.2, 5, 31 + number);
    const puff = fractalNoise(place * 1.1 + 3, street * 1.7, 6, 57 + number);
    const band = smooth(mix(0.66, 0.52, isNear), mix(0.1, 0.28, isNear), fromMiddle);
    const body = mix(0.7 + 0.6 * puff + 0.4 * fibre, 0.98 + 0.16 * puff + 0.1 * fibre, isNear);
    const aboveHaze = smooth(0.012, 0.1, y);
    const density = clamp(band * body - 0.12 * (1 - isNear)) * aboveHaze;
    const thin = fractalNoise(along * 0.35 + bendAlong, street * 1.9 + bendAcross, 5, 77);
    const veil = clamp(thin * 0.5 + 0.1) * aboveHaze * 0.3;
    // An edge that faces the glow is bright: there, density falls towards it.
    const towardsGlow = fractalNoise(
      (place + this.clear.glowX * 0.25) * 1.1 + 3,
      (street + this.clear.glowZ * 0.25) * 1.7,
      5,
      57 + number,
    );
    const rim = clamp(0.55 + (puff - towardsGlow) * 1.6, 0, 1.4);
    const { softbox, softboxFade } = clouds;
    const glare = isNear * band * density * softbox * smooth(softboxFade.from, softboxFade.to, y);

    this.cloud.copy(this.cool, 0.7 + 0.3 * rim).mix(this.lit, (0.3 + 0.7 * glow) * 0.75, 0.35 + 0.85 * rim);
    light
      .mix(this.cloud, density * 0.85)
      .mix(this.cloud, veil)
      .add(this.tint, glare * (0.85 + 0.15 * rim));
  };
}
