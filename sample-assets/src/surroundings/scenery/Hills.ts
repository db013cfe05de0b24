import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, smooth } from '../math';
import { fractalNoise } from '../noise';
import type { GradientSky } from './GradientSky';

interface HillLayer {
  base: number;
  swing: number;
  frequency: number;
  air: number;
}
interface HillStyle {
  layers: HillLayer[];
  color: { r: number; g: number; b: number };
  /** How bright the haze before them is, beside the sky behind them, and where that is read. */
  haze: { gain: number; height: number };
  /** Noise: how it is stretched, shifted and seeded. */
  noise: { stretch: number; shift: number; layers: number; seed: number; base: number };
}
/** Degrees; nothing rises higher. */
const HIGHEST = 3;

/** Low hills all round, each layer paler than the one before it. */
export class Hills {
  private readonly color: Light;
  private readonly haze = new Light();

  constructor(
    private readonly sky: GradientSky,
    private readonly style: HillStyle,
  ) {
    const { r, g, b } = style.color;
    this.color = new Light(r, g, b);
  }

  /** Covers the light of a direction where hills stand before it. */
  cover(x: number, y: number, z: number, light: Light): void {
    const elevation = Math.asin(clamp(y, -1, 1)) / DEGREE;
    if (elevation > HIGHEST) return;
    const { layers, haze, noise } = this.style;
    const angle = Math.atan2(z, x);
    for (const { base, swing, frequency, air } of layers) {
      const stretch = frequency * noise.stretch;
      const rise = fractalNoise(
        Math.cos(angle) * stretch + noise.shift,
        Math.sin(angle) * stretch,
        noise.layers,
        frequency * noise.seed,
      );
      const cover = smooth(0.03, -0.03, elevation - base - swing * (noise.base + 0.8 * rise));
      if (cover <= 0) continue;
      this.sky.look(x, haze.height, z, this.haze);
      light.mix(this.haze.scale(haze.gain * air).add(this.color, 1 - air), cover);
    }
  }
}
