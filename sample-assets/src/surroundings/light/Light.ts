import { DISPLAY_GAMMA } from './gamma';

/** A colour in real light, where 1 is a white sheet at full exposure. It changes in place: millions are worked out. */
export class Light {
  constructor(
    public r = 0,
    public g = 0,
    public b = 0,
  ) {}

  /** From a colour as a screen shows it. */
  static fromShown(hex: string, gain = 1): Light {
    const bits = Number.parseInt(hex.slice(1), 16);
    const channel = (shift: number) => (((bits >> shift) & 255) / 255) ** DISPLAY_GAMMA * gain;
    return new Light(channel(16), channel(8), channel(0));
  }

  set(r: number, g: number, b: number): this {
    this.r = r;
    this.g = g;
    this.b = b;
    return this;
  }

  copy({ r, g, b }: Light, gain = 1): this {
    return this.set(r * gain, g * gain, b * gain);
  }

  add({ r, g, b }: Light, gain = 1): this {
    return this.set(this.r + r * gain, this.g + g * gain, this.b + b * gain);
  }

  scale(gain: number): this {
    return this.set(this.r * gain, this.g * gain, this.b * gain);
  }

  multiply({ r, g, b }: Light): this {
    return this.set(this.r * r, this.g * g, this.b * b);
  }

  /** Goes a share of the way to another light, which may be dimmed first. */
  mix({ r, g, b }: Light, share: number, gain = 1): this {
    return this.set(
      this.r + (r * gain - this.r) * share,
      this.g + (g * gain - this.g) * share,
      this.b + (b * gain - this.b) * share,
    );
  }

  get brightest(): number {
    return Math.max(this.r, this.g, this.b);
  }
}
