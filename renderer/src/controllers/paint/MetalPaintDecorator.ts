/*
 * Writes finish records into the uniforms of metal materials and reads them back as records. The
 * controller gains two general methods that work on a given material, and createMaterialApi adds
 * named members that bind them to one library material. The last given values are kept unscaled
 * for each material, because the uniforms hold colours already multiplied by reflectivity. A named
 * change goes through changeMaterial first and then on to the current part's custom data.
 */
import { Signal } from '@talvino/signal';
import type { Color, ShaderMaterial } from 'three';
import { cubeMapNames } from '../../materials/CarMaterialLibrary';
import { capitalizeFirstLetter } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';
import { tintLikeChrome } from './PaintLayer';
import { BLACK, isRecord, type MetalMaterialParams } from './paint-records';

/** Materials that the user changes beside the paint, with members of their own for each. */
export type MetalName = 'wheels';
/**
 * For 'wheels' these types give changeWheelsMaterial, getWheelsMaterialParams and
 * onWheelsMaterialChangedSignal. They only describe the members: a new name also needs a call of
 * createMaterialApi to exist at run time.
 */
type MetalApi = {
  [Name in MetalName as `change${Capitalize<Name>}Material`]: (record: unknown) => void;
} & {
  [Name in MetalName as `get${Capitalize<Name>}MaterialParams`]: () => MetalMaterialParams;
} & {
  [Name in MetalName as `on${Capitalize<Name>}MaterialChangedSignal`]: Signal;
};

declare module '../ViewsAndUI' {
  interface ViewsAndUI extends MetalApi {
    changeMaterial(material: ShaderMaterial, record: unknown): void;
    getMetalMaterialParams(material: ShaderMaterial): MetalMaterialParams;
    /** Makes the members for a metal material, once. */
    createMaterialApi(name: string): void;
  }
}

const DEFAULT_CUBE_MAP = 'metalBase';
/** What a metal has that was never told otherwise. */
const FIRST_METAL = {
  diffuse: '#ffffff',
  topCoatFilterColor: '#ffffff',
  topCoatReflectivity: 1,
  chromify: false,
};

/** Gives metals such as the wheels' their finish by records. */
export function MetalPaintDecorator(controller: ViewsAndUI): void {
  const metals = new WeakMap<ShaderMaterial, Partial<MetalMaterialParams>>();
  const signals = new WeakMap<ShaderMaterial, Signal>();

  Object.assign(controller, {
    changeMaterial(material, record) {
      if (!isRecord(record)) return;
      const change = record as Partial<MetalMaterialParams>;
      // This writes into the caller's own object, so the record that later becomes a part's custom
      // data carries the black specular too.
      change.specular = BLACK;
      // Later spreads win: a record with only a diffuse colour keeps the filter, reflectivity and
      // chrome setting given before.
      const stored = { ...FIRST_METAL, ...metals.get(material), ...change };
      metals.set(material, stored);
      const { chromify, diffuse, topCoatFilterColor } = stored;
      const { uniforms } = material;
      const filter = uniforms.topCoatFilterColor!.value as Color;
      // Setting the full colour before scaling keeps repeated changes from adding up. White at a
      // reflectivity of 0.5 always ends at 0.5 per channel, and at 2 when chromified.
      (uniforms.diffuse?.value as Color | undefined)
        ?.set(diffuse)
        .multiplyScalar(chromify ? 2 : (stored.cubemapDiffuseReflectivity ?? 1));
      filter.set(topCoatFilterColor).multiplyScalar(chromify ? 1 : stored.topCoatReflectivity);
      // The tint multiplies what the filter holds, so it has to follow the line that sets it.
      if (chromify) tintLikeChrome(filter, diffuse);
      for (const key of ['topCoatNoiseScale', 'topCoatNoiseStrength'] as const)
        if (change[key] !== undefined) uniforms[key]!.value = change[key];
      // A missing or unknown name falls back to the default cube map.
      const cubeMap = cubeMapNames.find((name) => name === stored.topCoatEnvMap) ?? DEFAULT_CUBE_MAP;
      uniforms.topCoatEnvMap!.value = controller.environment.cubeMaps[cubeMap];
      // Only materials registered by createMaterialApi have a signal. It is dispatched before the
      // named method stores the record in the part.
      signals.get(material)?.dispatch();
      controller._view3dChanged = true;
    },
    getMetalMaterialParams(material) {
      const { uniforms } = material;
      const stored = metals.get(material) ?? {};
      const text = (name: string) => `#${(uniforms[name]!.value as Color).getHexString()}`;
      return {
        specular: text('specular'),
        diffuse: stored.diffuse ?? text('diffuse'),
        topCoatReflectivity: stored.topCoatReflectivity ?? 1,
        topCoatFilterColor: stored.topCoatFilterColor ?? text('topCoatFilterColor'),
        chromify: stored.chromify ?? false,
        topCoatNoiseStrength: uniforms.topCoatNoiseStrength!.value,
        topCoatNoiseScale: uniforms.topCoatNoiseScale!.value,
        topCoatEnvMap:
          controller.environment.getEnvMapName(uniforms.topCoatEnvMap!.value) ?? DEFAULT_CUBE_MAP,
      };
    },

    createMaterialApi(name) {
      const material = controller.carMaterials.getMaterial(name);
      const key = capitalizeFirstLetter(name);
      // Without a material, or when the members exist already, nothing is added, so a second call
      // keeps the first signal and its listeners.
      if (!material || `change${key}Material` in controller) return;
      const signal = new Signal();
      signals.set(material, signal);
      Object.assign(controller, {
        [`on${key}MaterialChangedSignal`]: signal,
        [`get${key}MaterialParams`]: () => controller.getMetalMaterialParams(material),
        [`change${key}Material`](record: unknown) {
          controller.changeMaterial(material, record);
          const part = controller.dataProvider.getCurrentPart(`${name}-custom-material`);
          if (!part || !isRecord(record)) return;
          // A record that counts as standard is not stored in the part, but the part's signal is
          // dispatched either way.
          if (!controller.isMaterialStandard(record)) part.customData = record;
          controller.onPartChangedSignal.dispatch(part.category, -1);
        },
      });
      controller.createMaterialLibraryApi(name);
    },
  } satisfies Partial<ViewsAndUI>);
}
