import { Signal } from '@talvino/signal';
import { Color, type ShaderMaterial } from 'three';
import { cubeMapNames } from '../../materials/CarMaterialLibrary';
import { standardColors } from '../../ui/SideBar/ColorPicker/standardColors';
import { capitalizeFirstLetter } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';
import { PaintLayer, tintLikeChrome } from './PaintLayer';
import {
  type CarPaintMaterialParams,
  isEmptyCustomData,
  type MetalMaterialParams,
  type PaintChange,
  renameOldKeys,
} from './paint-records';

/** Materials that the user changes beside the paint, with members of their own for each. */
export type MetalName = 'wheels';
type MetalApi = {
  [Name in MetalName as `change${Capitalize<Name>}Material`]: (record: unknown) => void;
} & {
  [Name in MetalName as `get${Capitalize<Name>}MaterialParams`]: () => MetalMaterialParams;
} & {
  [Name in MetalName as `on${Capitalize<Name>}MaterialChangedSignal`]: Signal;
};

declare module '../ViewsAndUI' {
  interface ViewsAndUI extends MetalApi {
    onCarPaintMaterialChangedSignal: Signal;
    onDecalCarPaintMaterialChangedSignal: Signal;
    onLicensePlateMaterialChangedSignal: Signal;
    /** Shown by the hot spot of the paint; it changes in place. */
    carPaintSwatchColor: Color;
    standardCarPaintColors: typeof standardColors;
    changeCarPaintMaterial(record: unknown): void;
    changeDecalCarPaintMaterial(record: unknown): void;
    getCarPaintMaterialParams(): CarPaintMaterialParams;
    getDecalCarPaintMaterialParams(): CarPaintMaterialParams;
    changeMaterial(material: ShaderMaterial, record: unknown): void;
    getMetalMaterialParams(material: ShaderMaterial): MetalMaterialParams;
    /** Makes the members for a metal material, once. */
    createMaterialApi(name: string): void;
    changeLicensePlateMaterial(record: { diffuse?: string; diffuse2?: string }): void;
    updateCarPaintColorSwatch(): void;
    getApparentCarColorHex(): number;
  }
}

const BLACK = '#000000';
const DEFAULT_CUBE_MAP = 'metalBase';
/** What a metal has that was never told otherwise. */
const FIRST_METAL = {
  diffuse: '#ffffff',
  topCoatFilterColor: '#ffffff',
  topCoatReflectivity: 1,
  chromify: false,
};

const isRecord = (record: unknown): record is object =>
  typeof record === 'object' && !isEmptyCustomData(record);

/** Paints the car, its decals and its wheels by records. */
export function CarPaintDecorator(controller: ViewsAndUI): void {
  const paintMaterial = () => controller.carMaterials.carPaint;
  const paint = new PaintLayer(paintMaterial, '');
  const decal = new PaintLayer(paintMaterial, '2');
  const metals = new WeakMap<ShaderMaterial, Partial<MetalMaterialParams>>();
  const signals = new WeakMap<ShaderMaterial, Signal>();
  let environment = 'no-environment';

  const applyPaint = (layer: PaintLayer, record: PaintChange) => {
    record.specular = BLACK;
    renameOldKeys(record);
    record.environment ??= controller.currentEnvironmentName;
    record.paintName ??= controller.getCurrentPaintName();
    environment = record.environment;
    layer.apply(record);
    const closest = controller.getClosestStandardCarPaint({ ...layer.read(environment), ...record });
    layer.name(closest?.name ?? 'Custom Color', closest !== undefined);
    controller._view3dChanged = true;
  };

  Object.assign(controller, {
    onCarPaintMaterialChangedSignal: new Signal(),
    onDecalCarPaintMaterialChangedSignal: new Signal(),
    onLicensePlateMaterialChangedSignal: new Signal(),
    carPaintSwatchColor: new Color(0xff00ff),
    standardCarPaintColors: standardColors,

    changeCarPaintMaterial(record) {
      if (!isRecord(record)) return;
      applyPaint(paint, record);
      (paintMaterial().uniforms.specular!.value as Color).set(BLACK);
      controller.onCarPaintMaterialChangedSignal.dispatch();
      controller.updateCarPaintForEnvironment();
    },
    changeDecalCarPaintMaterial(record) {
      if (!isRecord(record)) return;
      applyPaint(decal, record);
      controller.onDecalCarPaintMaterialChangedSignal.dispatch();
    },
    getCarPaintMaterialParams: () => paint.read(environment),
    getDecalCarPaintMaterialParams: () => decal.read(environment),

    changeMaterial(material, record) {
      if (!isRecord(record)) return;
      const change = record as Partial<MetalMaterialParams>;
      change.specular = BLACK;
      const stored = { ...FIRST_METAL, ...metals.get(material), ...change };
      metals.set(material, stored);
      const { chromify, diffuse, topCoatFilterColor } = stored;
      const { uniforms } = material;
      const filter = uniforms.topCoatFilterColor!.value as Color;
      (uniforms.diffuse?.value as Color | undefined)
        ?.set(diffuse)
        .multiplyScalar(chromify ? 2 : (stored.cubemapDiffuseReflectivity ?? 1));
      filter.set(topCoatFilterColor).multiplyScalar(chromify ? 1 : stored.topCoatReflectivity);
      if (chromify) tintLikeChrome(filter, diffuse);
      for (const key of ['topCoatNoiseScale', 'topCoatNoiseStrength'] as const)
        if (change[key] !== undefined) uniforms[key]!.value = change[key];
      const cubeMap = cubeMapNames.find((name) => name === stored.topCoatEnvMap) ?? DEFAULT_CUBE_MAP;
      uniforms.topCoatEnvMap!.value = controller.environment.cubeMaps[cubeMap];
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
          if (!controller.isMaterialStandard(record)) part.customData = record;
          controller.onPartChangedSignal.dispatch(part.category, -1);
        },
      });
      controller.createMaterialLibraryApi(name);
    },

    changeLicensePlateMaterial({ diffuse, diffuse2 }) {
      const { uniforms } = controller.carMaterials.materials.licensePlateMaterial;
      if (diffuse) (uniforms.diffuse!.value as Color).set(diffuse);
      if (diffuse2) controller.licensePlate.setTextColor(new Color(diffuse2));
      controller._view3dChanged = true;
      controller.onLicensePlateMaterialChangedSignal.dispatch();
    },

    updateCarPaintColorSwatch() {
      const { diffuse, metalBaseColor, metalBaseReflectivity, cubemapDiffuseMetalBaseMix } =
        paintMaterial().uniforms;
      if (!cubemapDiffuseMetalBaseMix) return;
      const mix = cubemapDiffuseMetalBaseMix.value as number;
      const swatch = controller.carPaintSwatchColor;
      const even = diffuse!.value as Color;
      const metal = metalBaseColor!.value as Color;
      const share = (metalBaseReflectivity!.value as number) * (1 - mix);
      swatch.setRGB(
        even.r * mix + metal.r * share,
        even.g * mix + metal.g * share,
        even.b * mix + metal.b * share,
      );
    },

    getApparentCarColorHex() {
      const { diffuse, metalBaseColor, cubemapDiffuseMetalBaseMix } = paintMaterial().uniforms;
      const seen = new Color().lerpColors(
        diffuse!.value as Color,
        metalBaseColor!.value as Color,
        cubemapDiffuseMetalBaseMix?.value ?? 0,
      );
      // Chrome doubles its colours: what exceeds a channel must not run into the next.
      const channel = (value: number) => Math.min(255, Math.max(0, Math.trunc(value * 255)));
      return (channel(seen.r) << 16) | (channel(seen.g) << 8) | channel(seen.b);
    },
  } satisfies Partial<ViewsAndUI>);

  controller.onCarPaintMaterialChangedSignal.add(() => controller.updateCarPaintColorSwatch());
}
