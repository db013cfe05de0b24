import type { Dictionary } from './Dictionary';

/** How far a colour may be off on paint and in skies, where grain shows … */
const CALM = 8;
/** … and among edges, where it hardly does. */
const BUSY = 30;
const PER_CONTRAST = 1.5;
/** What the next pixel makes up for of a colour's error, and the one after it, and so on. */
const CARRY = Float64Array.from({ length: 16 }, (_, distance) => 0.75 ** distance);
/** Green counts most, as it does for the eye. */
const WEIGHTS = [0.6, 1.8, 0.6] as const;
/** Grain shows most in black and in the white of captions: they have this share of the tolerance. */
const LEAST = 0.4;
/** Between these brightnesses it is whole. */
const DARK = 110;
const BRIGHT = 230;

const shareOfTolerance = (brightness: number) =>
  LEAST + (1 - LEAST) * Math.min(1, brightness / DARK, (255 - brightness) / (255 - BRIGHT));

/**
 * Where no string goes on with a pixel's colour, one may go on with a colour that looks the same: over a quarter
 * fewer bytes. How near it must be depends on the place.
 */
export class NearColors {
  private indexes: Uint8Array = new Uint8Array();
  private palette: Uint8Array = new Uint8Array();
  private readonly brightness = new Int16Array(256);
  private readonly tolerance = new Float64Array(256);
  /** The last error, and the pixel where it was made. */
  private readonly error = new Float64Array(3);
  private errorAt = 0;

  constructor(
    private readonly width: number,
    private readonly dictionary: Dictionary,
  ) {}

  begin(indexes: Uint8Array, palette: Uint8Array): void {
    this.indexes = indexes;
    this.palette = palette;
    for (let i = 0; i < 256; i++) {
      this.brightness[i] = 0.3 * palette[3 * i]! + 0.59 * palette[3 * i + 1]! + 0.11 * palette[3 * i + 2]!;
      this.tolerance[i] = shareOfTolerance(this.brightness[i]!);
    }
    this.error.fill(0);
    this.errorAt = 0;
  }

  /** The code of a string and a colour near that of pixel `at`, or 0. */
  find(code: number, at: number): number {
    const { firstLonger, nextLonger, lastIndex } = this.dictionary;
    if (!firstLonger[code]) return 0;
    const { indexes, palette, error } = this;
    const index = indexes[at]!;
    const owed = this.shareOwedAt(at);
    const red = palette[3 * index]! + owed * error[0]!;
    const green = palette[3 * index + 1]! + owed * error[1]!;
    const blue = palette[3 * index + 2]! + owed * error[2]!;

    const tolerance = this.tolerance[index]! * Math.min(BUSY, CALM + PER_CONTRAST * this.contrastAt(at));
    let least = tolerance * tolerance;
    let near = 0;
    for (let longer = firstLonger[code]!; longer; longer = nextLonger[longer]!) {
      const k = 3 * lastIndex[longer]!;
      const distance =
        WEIGHTS[0] * (palette[k]! - red) ** 2 +
        WEIGHTS[1] * (palette[k + 1]! - green) ** 2 +
        WEIGHTS[2] * (palette[k + 2]! - blue) ** 2;
      if (distance < least) {
        least = distance;
        near = longer;
      }
    }
    if (!near) return 0;

    const k = 3 * lastIndex[near]!;
    error[0] = red - palette[k]!;
    error[1] = green - palette[k + 1]!;
    error[2] = blue - palette[k + 2]!;
    this.errorAt = at;
    return near;
  }

  /** An error is made up for in its own row only. */
  private shareOwedAt(at: number): number {
    const distance = at - this.errorAt;
    return distance < CARRY.length && distance <= at % this.width ? CARRY[distance]! : 0;
  }

  /** How much a pixel differs from those beside and above it. Two on, the dither is the same. */
  private contrastAt(at: number): number {
    const { indexes, brightness, width } = this;
    const here = brightness[indexes[at]!]!;
    const left = brightness[indexes[at < 2 ? 0 : at - 2]!]!;
    const above = brightness[indexes[at < 2 * width ? at : at - 2 * width]!]!;
    return Math.max(Math.abs(here - left), Math.abs(here - above));
  }
}
