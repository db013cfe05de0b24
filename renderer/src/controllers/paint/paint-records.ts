/** One layer of the car's paint, as cars and the paint library keep it. Colours are texts such as "#be1315". */
export interface CarPaintMaterialParams {
  specular: string;
  diffuse: string;
  cubemapDiffuseReflectivity: number;
  metalBaseReflectivity: number;
  metalBaseColor: string;
  /** 0 shows the even layer alone, 1 the metal one. */
  cubemapDiffuseMetalBaseMix: number;
  topCoatReflectivity: number;
  topCoatFilterColor: string;
  fresnelPower: number;
  fresnelMin: number;
  chromify: boolean;
  topCoatNoiseStrength: number;
  topCoatNoiseScale: number;
  metalBaseNoiseStrength: number;
  metalBaseNoiseScale: number;
  /** The surroundings that the record was made for. */
  environment: string;
  paintName: string;
  /** Whether the name is one of the paint library. */
  standardColor: boolean;
}

/** The finish of a wheel. */
export interface MetalMaterialParams {
  specular: string;
  diffuse: string;
  cubemapDiffuseReflectivity?: number;
  topCoatReflectivity: number;
  topCoatFilterColor: string;
  chromify: boolean;
  topCoatNoiseStrength: number;
  topCoatNoiseScale: number;
  /** Which of the surroundings' cube maps it reflects. */
  topCoatEnvMap: string;
  environment?: string;
}

/** Keys of older records, and what they are called now. */
interface OldKeys {
  topCoatFresnel?: number;
  fresnel?: number;
  topCoatFresnelMin?: number;
}
export type PaintChange = Partial<CarPaintMaterialParams> & OldKeys;

const RENAMED = [
  ['topCoatFresnel', 'fresnel'],
  ['fresnel', 'fresnelPower'],
  ['topCoatFresnelMin', 'fresnelMin'],
] as const;

/** Gives an older record today's keys, in place. */
export function renameOldKeys(record: PaintChange): void {
  const values = record as Record<string, unknown>;
  for (const [before, now] of RENAMED) {
    if (values[before] && values[now] === undefined) values[now] = values[before];
    delete values[before];
  }
}

/** What wheels have that bring no finish of their own. */
export const DEFAULT_WHEEL_FINISH = 'anodized-aluminum';

/** Parts without a finish of their own carry "" or {}. */
export const isEmptyCustomData = (data: unknown): boolean =>
  !data || (typeof data === 'object' && Object.keys(data).length === 0);

export const isRecord = (record: unknown): record is object =>
  typeof record === 'object' && !isEmptyCustomData(record);

/** Neither paint nor metal has a shine of its own beside its reflections. */
export const BLACK = '#000000';
