/*
 * Adds to the controller the functions that paint the body, the decals and the licence plate, and
 * that read paints back as records. Body and decals are two layers of one material; both go
 * through `applyPaint`, which completes the record, applies it and names the result after the
 * nearest standard paint. Each change marks the 3D view as changed and dispatches a signal. For
 * the body, the swatch follows that signal, and the finish is then fitted to the surroundings.
 */
import { Signal } from '@talvino/signal';
import { Color } from 'three';
import { standardColors } from '../../ui/SideBar/ColorPicker/standardColors';
import type { ViewsAndUI } from '../ViewsAndUI';
import { PaintLayer } from './PaintLayer';
import {
  BLACK,
  type CarPaintMaterialParams,
  isRecord,
  type PaintChange,
  renameOldKeys,
} from './paint-records';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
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
    changeLicensePlateMaterial(record: { diffuse?: string; diffuse2?: string }): void;
    updateCarPaintColorSwatch(): void;
    getApparentCarColorHex(): number;
  }
}

/** Paints the car and its decals by records. */
export function CarPaintDecorator(controller: ViewsAndUI): void {
  const paintMaterial = () => controller.carMaterials.carPaint;
  const paint = new PaintLayer(paintMaterial, '');
  const decal = new PaintLayer(paintMaterial, '2');
  let environment = 'no-environment';

  // Completes the given record in place, so a caller that needs it unchanged must pass a copy. A
  // missing `paintName` is filled from the paint before the change; `layer.name` then sets the
  // name that fits the new look.
  const applyPaint = (layer: PaintLayer, record: PaintChange) => {
    record.specular = BLACK;
    renameOldKeys(record);
    record.environment ??= controller.currentEnvironmentName;
    record.paintName ??= controller.getCurrentPaintName();
    environment = record.environment;
    layer.apply(record);
    // A change may hold just a few fields, such as `{ chromify: true }`. The layer supplies the
    // others, and the given ones win.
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
      // Listeners hear of the paint as given. If its finish does not suit the surroundings, the
      // next call paints again and they hear a second signal.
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

    // A colour that is left out stays as it was; the signal comes in either case.
    changeLicensePlateMaterial({ diffuse, diffuse2 }) {
      const { uniforms } = controller.carMaterials.licensePlateMaterial;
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
      // With a mix of 0.25 and a reflectivity of 0.95 the metal counts 0.95 × 0.75 = 0.7125; a
      // channel of 0.8 in both colours then gives 0.77.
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
      // Chrome doubles its colours: cut off, they would turn into white.
      const brightest = Math.max(1, seen.r, seen.g, seen.b);
      // Channels of 2, 1.004 and 0 are divided by 2 and give 0xff8000. The divisor is at least 1,
      // so darker paints are not brightened.
      const channel = (value: number) => Math.trunc((value / brightest) * 255);
      return (channel(seen.r) << 16) | (channel(seen.g) << 8) | channel(seen.b);
    },
  } satisfies Partial<ViewsAndUI>);

  controller.onCarPaintMaterialChangedSignal.add(() => controller.updateCarPaintColorSwatch());
}
