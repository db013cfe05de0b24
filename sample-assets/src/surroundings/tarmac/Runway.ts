/*
 * Works out what a ray sees where it meets the ground. The constructor gathers the sky into an
 * average and into mirrors, so that `trace` need not work out the clouds again. `trace` finds the
 * hit point, mixes an albedo from asphalt, joints, paint and grass, adds sheen from the mirrors,
 * then haze, then lamps. `near`, `far` and `mirrored` are scratch lights that hold nothing of use
 * between calls. `getGloss` tells separately how much the ground mirrors, from the same dampness
 * and films.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, fromNearest, mix, onLine, smooth } from '../math';
import { fractalNoise, hash, noise } from '../noise';
import type { GradientSky } from '../scenery/GradientSky';
import { gatherSkylight, type LookUp, SkyMirror } from '../scenery/SkyMirror';
import type { Ray } from '../tracing/Place';
import { FilmMirror } from './FilmMirror';
import { ground, photographer } from './settings';

/** Eyes below this height are the car's own: they see the ground's real sheen. */
const LOW_EYE = 2;

/** Dampness of the asphalt, before it is cut to 0..1. */
const dampness = (x: number, z: number) => fractalNoise(x * 0.06 + 4, z * 0.2, 5, 41);
/** Films of water: none by the car, thin ones farther out. */
const filmOfWater = (x: number, z: number, distance: number) =>
  smooth(0.02, 0.3, fractalNoise(x * 0.05 + 2, z * 0.24, 6, 43) - 0.5 * smooth(22, 7, distance));

/** Damp asphalt in lanes, with joints, worn paint and sunk lamps, and grass beyond. */
export class Runway {
  private readonly skylight: Light;
  private readonly lowSky: SkyMirror;
  private readonly highSky: SkyMirror;
  private readonly film: FilmMirror;
  private readonly lamp: Light;
  private readonly far = new Light();
  private readonly near = new Light();
  private readonly mirrored = new Light();

  constructor(
    private readonly clear: GradientSky,
    lookAtSky: LookUp,
    lookAtHorizon: LookUp,
  ) {
    this.skylight = gatherSkylight(lookAtSky);
    this.lowSky = new SkyMirror(lookAtSky, [1, 2, 3.5, 5.5, 8]);
    this.highSky = new SkyMirror(lookAtSky, [8, 12, 17, 23, 30]);
    this.film = new FilmMirror(lookAtHorizon);
    const { r, g, b } = ground.lamps.light;
    this.lamp = new Light(r, g, b);
  }

  /**
   * Films take away up to 70% of the gloss. It also fades out across the runway's edge, from 43 to
   * 45 metres, and between 12 and 70 metres from the origin.
   */
  getGloss(x: number, z: number): number {
    const distance = Math.hypot(x, z);
    const onRunway = smooth(ground.edge + 1, ground.edge - 1, Math.abs(z));
    const dry = 1 - 0.7 * filmOfWater(x, z, distance);
    return (0.42 + 0.4 * dampness(x, z)) * dry * onRunway * smooth(70, 12, distance);
  }

  trace(ray: Ray, light: Light): void {
    const { dx, dy, dz } = ray;
    // Needs a `dy` below 0, which `tarmacPlace` sees to before it calls. From 1.6 up with a `dy`
    // of -0.1, the ground is met after 16.
    const away = -ray.y / dy;
    const x = ray.x + dx * away;
    const z = ray.z + dz * away;
    const distance = Math.hypot(x, z);
    const isPicture = ray.y > LOW_EYE;
    // How wide a texel is on the ground, across and along the line of sight.
    const texel = Math.max(0.006, away * ray.texel * 0.7);
    // A flat line of sight stretches the texel's footprint: ten times at a `dy` of -0.1.
    const longTexel = Math.max(texel, ((away * ray.texel) / -dy) * 0.7);

    // Joints along the runway fall at z = -2.6, 2.6, 7.8 and so on, the same borders by which
    // `getAsphalt` numbers its lanes.
    const joint = Math.max(
      onLine(fromNearest(z + ground.lanes.shift, ground.lanes.width), ground.jointHalf, texel),
      0.9 * onLine(fromNearest(x + ground.jointEvery / 2, ground.jointEvery), ground.jointHalf, longTexel),
    );
    const paint = this.getPaint(x, z, texel, longTexel);
    const ragged = 1.2 * fractalNoise(x * 0.12, z > 0 ? 5 : 9, 4, 8);
    const grass = smooth(0, 1.6 + longTexel, Math.abs(z) - ground.edge + ragged);
    let albedo = this.getAsphalt(x, z, distance, longTexel, isPicture) * (1 - joint * 0.42);
    albedo = mix(albedo, ground.paint, paint * 0.8);
    albedo = mix(albedo, ground.grass * (1 + 0.5 * fractalNoise(x * 0.02, z * 0.05, 4, 71)), grass);
    const wet = clamp(0.5 + 0.6 * dampness(x, z)) * (1 - joint * 0.45) * (1 - paint * 0.4);

    // For the picture, the origin gives 1.25 / 5.5 = 0.23 and so a fresnel of 0.30; 20 metres out,
    // 0.06 gives 0.74. Low eyes use their own angle, held at 0.01 or more.
    const steepness = isPicture
      ? photographer.height / Math.hypot(distance, photographer.distance)
      : Math.max(0.01, -dy);
    const fresnel = 0.035 + 0.965 * (1 - steepness) ** 5;
    const film = filmOfWater(x, z, distance) * (1 - grass) * (1 - joint * 0.5);
    // A level mirror turns `dy` alone, so `dx` and `dz` serve unchanged for the reflected ray.
    this.highSky.read(dx, dz, this.near);
    this.lowSky.read(dx, dz, this.far);
    // By the car, where "behind it" means nothing yet, the sky is the same all round.
    const side = smooth(4, 20, distance);
    this.near.mix(this.highSky.mean, 1 - side);
    this.far.mix(this.lowSky.mean, 1 - side);
    this.near.mix(this.far, smooth(9, 36, distance)).scale(fresnel * mix(0.22 + 0.4 * wet, 0.05, grass));
    if (film > 0) {
      this.film.read(dx, dz, Math.asin(Math.min(1, steepness)) / DEGREE, this.mirrored);
      this.near.mix(this.mirrored, film, fresnel * 0.86);
    }
    light.copy(this.skylight, albedo * (1 - 0.5 * film)).add(this.near);

    // `far` is used anew for the haze; its low sky has gone into `near` by now. At 300 metres the
    // haze takes a share of 0.08 + 0.34 = 0.42.
    this.clear.look(dx, 0.012, dz, this.far);
    light.mix(this.far, 1 - Math.exp(-distance / 3500) + 0.34 * smooth(70, 300, distance), 0.62);
    this.addLamps(x, z, texel, longTexel, light);
  }

  private getAsphalt(x: number, z: number, distance: number, texel: number, isPicture: boolean): number {
    const lane = hash(Math.floor((z + ground.lanes.shift) / ground.lanes.width), 3) - 0.5;
    const patches = 1 + 0.22 * lane + 0.22 * fractalNoise(x * 0.11, z * 0.16, 4, 5);
    // Grain fades out as texels grow from 0.03 to 0.5 metres, since noise finer than a texel would
    // turn into speckle.
    const grain = smooth(0.5, 0.03, texel) * 0.26 * fractalNoise(x * 2.7, z * 2.9, 4, 9);
    const stones = isPicture ? 0.26 * smooth(5.5, 2.5, distance) * noise(x * 19, z * 19, 15) : 0;
    return ground.albedo * patches * (1 + grain + stones);
  }

  private getPaint(x: number, z: number, texel: number, longTexel: number): number {
    const { dashes, lines } = ground;
    // Dashes have their middles at x = -11, 7, 25 and so on, and reach 4.5 to either side.
    const along = onLine(fromNearest(x - dashes.shift, dashes.every), dashes.length / 2, longTexel);
    let paint = onLine(z - dashes.z, dashes.half, texel) * along;
    for (const line of lines.z) paint = Math.max(paint, onLine(z - line, lines.half, texel));
    return paint && paint * clamp(0.75 + 0.35 * fractalNoise(x * 1.3, z * 2.1, 4, 63));
  }

  /** A lamp keeps its light when a texel is wider than it is. */
  private addLamps(x: number, z: number, texel: number, longTexel: number, light: Light): void {
    const { lamps } = ground;
    const long = Math.max(lamps.radius, longTexel);
    const wide = Math.max(lamps.radius, texel);
    for (const row of lamps.z) {
      const square = (fromNearest(x - lamps.shift, lamps.every) / long) ** 2 + ((z - row) / wide) ** 2;
      // A texel 0.4 long and 0.1 wide gives 0.01 / 0.04, a quarter of the strength over four times
      // the length. From 30 on, the falloff is below exp(-27), too little to see.
      if (square < 30) light.add(this.lamp, (lamps.radius ** 2 / (long * wide)) * Math.exp(-0.9 * square));
    }
  }
}
