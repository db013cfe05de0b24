/*
 * Turns paint records into uniform values for one layer of the car's paint material, and gives the
 * layer back as a full record. A change is merged into stored, unscaled values, from which the
 * scaled uniforms are computed afresh; reading prefers the stored values over the uniforms. The
 * chrome tint is shared with the metal finishes and multiplies a filter colour that must be set
 * beforehand.
 */
import { Color, type ShaderMaterial } from 'three';
import type { CarPaintMaterialParams, PaintChange } from './paint-records';

const CHROME = { colorBoost: 2, tintBoost: 1.2, fresnelMin: 0.85 };
const CHROME_TINT_FLOOR = 0.01;
const NOISE = [
  'topCoatNoiseStrength',
  'topCoatNoiseScale',
  'metalBaseNoiseStrength',
  'metalBaseNoiseScale',
] as const;

/**
 * One scratch colour serves each call of tintLikeChrome, so nothing may hold on to it afterwards.
 */
const color = new Color();
const toText = (value: Color) => `#${value.getHexString()}`;

/** Mirrors shine in the colour's own tint, however dark it is. */
export function tintLikeChrome(target: Color, diffuse: string): void {
  color.set(diffuse);
  // The floor keeps the length below from being zero. Black gives 0.01 per channel, a length of
  // about 0.0173 and so an even factor of about 0.69; pure red gives factors of about 1.2, 0.012
  // and 0.012.
  const r = color.r + CHROME_TINT_FLOOR;
  const g = color.g + CHROME_TINT_FLOOR;
  const b = color.b + CHROME_TINT_FLOOR;
  const scale = CHROME.tintBoost / Math.hypot(r, g, b);
  target.setRGB(target.r * r * scale, target.g * g * scale, target.b * b * scale);
}

/** What a layer was last given, unscaled; the uniforms hold what the shader needs. */
type Stored = Pick<
  CarPaintMaterialParams,
  | 'diffuse'
  | 'cubemapDiffuseReflectivity'
  | 'metalBaseColor'
  | 'metalBaseReflectivity'
  | 'topCoatFilterColor'
  | 'topCoatReflectivity'
  | 'fresnelMin'
  | 'chromify'
  | 'paintName'
  | 'standardColor'
>;

/** What a layer has that was never told otherwise. */
const FIRST: Required<Omit<Stored, 'paintName' | 'standardColor'>> = {
  diffuse: '#ffffff',
  cubemapDiffuseReflectivity: 1,
  metalBaseColor: '#ffffff',
  metalBaseReflectivity: 1,
  topCoatFilterColor: '#ffffff',
  topCoatReflectivity: 1,
  fresnelMin: 0.2,
  chromify: false,
};

/** The paint, or the colour of the decals on it: one set of uniforms of the car's paint material. */
export class PaintLayer {
  private stored: Partial<Stored> = {};

  /**
   * The material is asked for at each access instead of being kept, so the uniforms are those of
   * whatever the getter returns at that moment.
   */
  constructor(
    private readonly getMaterial: () => ShaderMaterial,
    /** Ends the names of the layer's uniforms. */
    private readonly suffix: '' | '2',
  ) {}

  apply(record: PaintChange): void {
    const stored = { ...FIRST, ...this.stored };
    // Undefined values are skipped so that they cannot wipe out a stored value or a default.
    for (const key of Object.keys(record) as (keyof Stored)[])
      if (record[key] !== undefined) Object.assign(stored, { [key]: record[key] });
    this.stored = stored;
    const { chromify, diffuse, fresnelMin } = stored;
    const scaled = (reflectivity: number) => (chromify ? CHROME.colorBoost : reflectivity);

    this.setColor('diffuse', diffuse, scaled(stored.cubemapDiffuseReflectivity));
    this.setColor('metalBaseColor', stored.metalBaseColor, scaled(stored.metalBaseReflectivity));
    // Chrome leaves the filter at full strength instead of boosting it, since the tint on the next
    // line brings a boost of its own.
    this.setColor('topCoatFilterColor', stored.topCoatFilterColor, chromify ? 1 : stored.topCoatReflectivity);
    if (chromify) tintLikeChrome(this.uniform('topCoatFilterColor').value as Color, diffuse);
    const shownMin = chromify ? CHROME.fresnelMin : fresnelMin;
    this.uniform('fresnelMin').value = shownMin;
    // Minimum and range add up to 1: a minimum of 0.2 gives a range of 0.8, and chrome's 0.85
    // gives 0.15. The stored minimum stays as given, so it returns when chrome is switched off.
    this.uniform('fresnelRange').value = 1 - shownMin;
    for (const key of ['cubemapDiffuseMetalBaseMix', 'fresnelPower', ...NOISE] as const)
      if (record[key] !== undefined) this.uniform(key).value = record[key];
  }

  /**
   * Only the store changes, not the uniforms; the next apply carries both values along unless its
   * record brings others.
   */
  name(paintName: string, standardColor: boolean): void {
    Object.assign(this.stored, { paintName, standardColor });
  }

  read(environment: string): CarPaintMaterialParams {
    const { stored } = this;
    // A uniform may be scaled: white at a reflectivity of 0.5 would read back as grey. It is
    // therefore used only while no colour is stored.
    const colorOf = (name: 'diffuse' | 'metalBaseColor' | 'topCoatFilterColor') =>
      stored[name] ?? toText(this.uniform(name).value as Color);
    const numberOf = (name: string) => this.uniform(name).value as number;
    return {
      specular: toText(this.getMaterial().uniforms.specular!.value as Color),
      diffuse: colorOf('diffuse'),
      cubemapDiffuseReflectivity: stored.cubemapDiffuseReflectivity ?? 1,
      metalBaseReflectivity: stored.metalBaseReflectivity ?? 1,
      metalBaseColor: colorOf('metalBaseColor'),
      cubemapDiffuseMetalBaseMix: numberOf('cubemapDiffuseMetalBaseMix'),
      topCoatReflectivity: stored.topCoatReflectivity ?? 1,
      topCoatFilterColor: colorOf('topCoatFilterColor'),
      fresnelPower: numberOf('fresnelPower'),
      fresnelMin: stored.fresnelMin ?? 0,
      chromify: stored.chromify ?? false,
      topCoatNoiseStrength: numberOf('topCoatNoiseStrength'),
      topCoatNoiseScale: numberOf('topCoatNoiseScale'),
      metalBaseNoiseStrength: numberOf('metalBaseNoiseStrength'),
      metalBaseNoiseScale: numberOf('metalBaseNoiseScale'),
      environment,
      paintName: stored.paintName ?? 'no-name',
      standardColor: stored.standardColor ?? true,
    };
  }

  private uniform(name: string) {
    // The suffix '2' turns diffuse into diffuse2, which lets two layers live in one material. The
    // specular colour is read without it.
    return this.getMaterial().uniforms[name + this.suffix]!;
  }

  private setColor(name: string, value: string, scale: number): void {
    (this.uniform(name).value as Color).set(value).multiplyScalar(scale);
  }
}
