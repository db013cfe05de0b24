/*
 * Looks up paints and finishes by name, finds the one nearest to a record, and keeps the body's
 * finish in step with the surroundings. The library maps a name to its records by surroundings; it
 * is empty until it is set or loaded, and lookups by name throw until then. Comparisons by colour,
 * finish and metal share one search with different weights. Painting itself goes back through the
 * controller, whose `changeCarPaintMaterial` calls `updateCarPaintForEnvironment` in turn;
 * `isUpdating` ends that circle.
 */
import type { ShaderMaterial } from 'three';
import { askAgainLater } from '../../util/askAgainLater';
import { loadJson } from '../../util/loadJson';
import { capitalizeFirstLetter } from '../../util/text-case';
import { hasUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';
import {
  type ClosestPaint,
  findClosestMaterial,
  type PaintLibrary,
  STANDARD_SCORE,
  weights,
} from './closest-paint';
import type { MetalName } from './MetalPaintDecorator';
import { type CarPaintMaterialParams, DEFAULT_WHEEL_FINISH, isEmptyCustomData } from './paint-records';

/**
 * Names the members that `createMaterialLibraryApi` adds at run time, one for each metal; they
 * exist only after that call.
 */
type ByNameApi = {
  [Name in MetalName as `change${Capitalize<Name>}MaterialByName`]: (name: string) => void;
};

declare module '../ViewsAndUI' {
  interface ViewsAndUI extends ByNameApi {
    carPaintLibraryPath: string;
    /** A paint or finish, as it is to look in the current surroundings. */
    getMaterialParamsByName(name: string): object;
    changeCarPaintMaterialByName(name: string): void;
    changeDecalCarPaintMaterialByName(name: string): void;
    changeMaterialByName(material: ShaderMaterial, name: string): void;
    createMaterialLibraryApi(name: string): void;
    findClosestMaterial(record: object, fields: Record<string, number>): ClosestPaint | undefined;
    getClosestStandardCarPaint(record: object): ClosestPaint | undefined;
    isCarPaintStandard(record: object): boolean;
    isMaterialStandard(record: object): boolean;
    getCurrentPaintName(): string;
    /** Gives the paint the finish that it has in the current surroundings; its colours stay. */
    updateCarPaintForEnvironment(): void;
    setCarPaintLibrary(library: PaintLibrary): void;
    getCarPaintLibrary(): PaintLibrary;
  }
}

const ALIASES: Record<string, string> = {
  'garnet-red-metallic-tinted-clear-coat': 'garnet-red-tinted-metallic',
};
/** Every paint has a finish for these surroundings. */
const COMMON = 'tarmac';

/** Knows the paints by name, and which of them a colour is nearest to. */
export function CarPaintLibraryDecorator(controller: ViewsAndUI): void {
  let library: PaintLibrary = {};
  let isUpdating = false;

  const isStandard = (closest?: ClosestPaint) => closest !== undefined && closest.score < STANDARD_SCORE;

  Object.assign(controller, {
    carPaintLibraryPath: `${controller.paths.assets}data/paints.json`,
    setCarPaintLibrary(next) {
      library = next;
    },
    getCarPaintLibrary: () => library,

    getMaterialParamsByName(name) {
      const key = Object.hasOwn(library, name) ? name : (ALIASES[name] ?? 'not-found');
      // Own keys only: `constructor` is inherited by the alias table and the library alike, and
      // has to be refused like other unknown names.
      const variants = Object.hasOwn(library, key) ? library[key]! : undefined;
      if (!variants) throw new Error(`There is no paint named ${name} in the library.`);
      const { currentEnvironmentName: environment } = controller;
      // A missing finish is filled with a copy of the common one and kept in the library, so later
      // calls return the same object. The copy keeps the `environment` field of its source.
      variants[environment] ??= { ...variants[COMMON] };
      return variants[environment];
    },
    changeCarPaintMaterialByName: (name) =>
      controller.changeCarPaintMaterial(controller.getMaterialParamsByName(name)),
    changeDecalCarPaintMaterialByName: (name) =>
      controller.changeDecalCarPaintMaterial(controller.getMaterialParamsByName(name)),
    changeMaterialByName: (material, name) =>
      controller.changeMaterial(material, controller.getMaterialParamsByName(name)),

    createMaterialLibraryApi(name) {
      const material = controller.carMaterials.getMaterial(name);
      const member = `change${capitalizeFirstLetter(name)}MaterialByName`;
      // A second call for the same name does nothing, nor does a name without a material.
      if (!material || member in controller) return;
      Object.assign(controller, {
        [member](paintName: string) {
          controller.changeMaterialByName(material, paintName);
          const part = controller.dataProvider.getCurrentPart(`${name}-custom-material`);
          if (!part) return;
          // The part gets its record before the signal, so that listeners read the new finish.
          // Without such a part only the material changes.
          part.customData = controller.getMaterialParamsByName(paintName);
          controller.onPartChangedSignal.dispatch(part.category, -1);
        },
      });
      controller.createMaterialApi(name);
    },

    findClosestMaterial: (record, fields) => findClosestMaterial(library, record, fields),
    getClosestStandardCarPaint(record) {
      const closest = findClosestMaterial(library, record, weights.color);
      return isStandard(closest) ? closest : undefined;
    },
    isCarPaintStandard: (record) => controller.getClosestStandardCarPaint(record) !== undefined,
    isMaterialStandard: (record) => isStandard(findClosestMaterial(library, record, weights.metal)),
    getCurrentPaintName() {
      const current = controller.getCarPaintMaterialParams();
      // The record's own name goes first, then that of the nearest finish; with an empty library
      // and no name it is 'no-name'.
      return current.paintName || findClosestMaterial(library, current, weights.finish)?.name || 'no-name';
    },

    // Finds the paint whose finish is nearest and applies its record for the current place. A
    // place that the paint does not know, or one with `rezezi` in its name, takes the common
    // record. So a green paint with the tarmac finish of `red` gets the night finish of `red` when
    // night comes.
    updateCarPaintForEnvironment() {
      const place = controller.currentEnvironmentName;
      if (!place || isUpdating || hasUrlParameter('editPaint')) return;
      const current = controller.getCarPaintMaterialParams();
      const closest = findClosestMaterial(library, current, weights.finish);
      const variants = closest && library[closest.name];
      const variant = variants?.[place.includes('rezezi') ? COMMON : place] ?? variants?.[COMMON];
      if (!variant) return;
      // Colours and chrome are taken out, so those of the user stay. The rest is a new object, so
      // completing it on the way leaves the library's record alone.
      const { diffuse, metalBaseColor, chromify, ...finish } = variant as CarPaintMaterialParams;
      const isThere =
        finish.environment === current.environment &&
        finish.metalBaseReflectivity === current.metalBaseReflectivity;
      if (isThere) return;
      // The change asks for this once more when it is done.
      isUpdating = true;
      try {
        controller.changeCarPaintMaterial(finish);
      } finally {
        // Cleared even when the change throws; otherwise the paint would no longer follow the
        // surroundings.
        isUpdating = false;
      }
    },
  } satisfies Partial<ViewsAndUI>);

  /** Wheels that bring no finish of their own show the usual one. Their record stays: lists only try them on. */
  controller.onPartChangedSignal.add((category) => {
    const part = controller.dataProvider.getCurrentPart(category);
    const material = controller.carMaterials?.getMaterial(`${category}Material`);
    if (!part || !material || !isEmptyCustomData(part.customData)) return;
    const own = controller.dataProvider.getCurrentPart(`${category}-custom-material`)?.customData;
    // Checked first because `getMaterialParamsByName` throws for a missing name, as it would
    // before the library has come.
    const hasUsual = category === 'wheels' && Object.hasOwn(library, DEFAULT_WHEEL_FINISH);
    const usual = hasUsual ? controller.getMaterialParamsByName(DEFAULT_WHEEL_FINISH) : undefined;
    // The user's own choice goes before the usual finish; with neither, the material stays as it
    // is.
    const record = isEmptyCustomData(own) ? usual : own;
    if (!record) return;
    controller.createMaterialApi(category);
    controller.changeMaterial(material, record);
  });

  // After a failure the same function is handed on to be tried again, and it reads the path anew
  // each time.
  const load = () => {
    loadJson<PaintLibrary>(controller.carPaintLibraryPath, (error, loaded) => {
      if (error) {
        console.error('car paint library is missing or broken.', error.message);
        askAgainLater(load);
        return;
      }
      library = loaded!;
      // A car that stands already was shown without its paint.
      const { Renderer, readyForHotSpots } = controller;
      if (readyForHotSpots && Renderer.currentCar) Renderer.changeCar(Renderer.currentCar);
    });
  };
  load();
}
