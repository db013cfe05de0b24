import { Light } from '../light/Light';
import { mix, smooth } from '../math';
import { fractalNoise } from '../noise';
import { gatherSkylight, type LookUp, SkyMirror } from '../scenery/SkyMirror';

interface GroundStyle {
  /** Share of light thrown back, by colour. */
  albedo: Light;
  /** How much it mirrors the low sky, from 0 to 1. */
  gloss: number;
  /** How much its shades differ. */
  patches: number;
}

/** Ground that takes its light from the sky above it, and fades into it. */
export class SimpleGround {
  private readonly matte: Light;
  private readonly mirror: SkyMirror;
  private readonly sheen = new Light();

  constructor(
    look: LookUp,
    private readonly style: GroundStyle,
  ) {
    this.matte = gatherSkylight(look, 6, 12, 4).multiply(style.albedo);
    this.mirror = new SkyMirror(look, [1.5, 4, 8, 14], 90);
  }

  paint(x: number, z: number, light: Light): void {
    const { gloss, patches } = this.style;
    const distance = Math.hypot(x, z);
    const stains = fractalNoise(x * 0.22, z * 0.22, 6, 5);
    this.mirror.read(x, z, this.sheen);
    this.sheen.mix(this.mirror.mean, 1 - smooth(3, 18, distance));
    const fresnel = 0.04 + 0.96 * (1 - 1.25 / Math.hypot(distance, 5.5)) ** 5;
    light
      .copy(this.matte, 1 + patches * stains)
      .add(this.sheen, fresnel * gloss * mix(0.6, 1, smooth(-0.2, 0.2, stains)));
    this.mirror.read(x, z, this.sheen);
    light.mix(this.sheen, smooth(40, 260, distance), 0.8);
  }
}
