/*
 * Adds the methods that load, show, change and reset a whole car to the renderer. `changeCar`
 * picks the path: in a race a car that fits is only rigged, otherwise a transition is given
 * `isLoadedCar`'s answer, `loadCar` and `showCar`, which applies the parts' paint and makes their
 * meshes visible. If no surroundings have begun, those come first and the change starts over.
 * `loadCar` and `showCar` both assign the current car, and `isLoadedCar` compares against it, so
 * the order of these steps matters.
 */
import { time } from '@talvino/time';
import type { CarPart, CarRecord, CurrentCar } from '../car-types';
import { DEFAULT_WHEEL_FINISH, isEmptyCustomData } from '../controllers/paint/paint-records';
import { FIRST_ENVIRONMENT } from '../environments/names';
import { modelInfos } from '../modelInfos';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { getUrlParameter, hasUrlParameter } from '../util/url-parameters';
import { type Done, runChange, type TransitionOptions } from './transition';

type Progress = (share: number) => void;

declare module '../Renderer' {
  interface TalvinoCustomizerRenderer {
    isLoadedCar(car: CarRecord): boolean;
    loadCar(car: CarRecord, progress?: Progress, done?: Done): void;
    showCar(car: CarRecord): void;
    changeCar(car: CarRecord, withPreloader?: boolean, done?: Done, covered?: Done, quick?: boolean): void;
    resetCar(done: Done): void;
    /** Tells the screens about the engine of an edition. */
    describeEdition(model: string): void;
  }
}

const DEFAULT_PLATE = {
  text: 'TALVINO',
  textColor: 0,
  plateColor: 0xffffff,
  textColorMatchesCar: 0,
  plateColorMatchesCar: 0,
};

/** What a car's record leaves out of its decals' paint: else they would keep the look of the car before. */
const DEFAULT_DECAL_PAINT = {
  chromify: false,
  cubemapDiffuseMetalBaseMix: 0.08,
  topCoatFilterColor: '#ffffff',
  topCoatNoiseStrength: 0.02,
  topCoatNoiseScale: 800,
  metalBaseNoiseStrength: 0.2,
  metalBaseNoiseScale: 800,
};

/** A car that is shown before it has loaded is tried again, this often (in milliseconds) and this many times. */
const SHOW_RETRY = 50;
/**
 * Together at least 2 seconds of waiting, besides the loads themselves.
 */
const MAX_SHOW_RETRIES = 40;

function isEmptyData(data: CarPart['customData']): boolean {
  if (data && typeof data !== 'object') console.warn('Warning. Incoming non-object or non-string material');
  return isEmptyCustomData(data);
}

/** Loads and shows whole cars. */
export function CarOperations(renderer: TalvinoCustomizerRenderer): void {
  // Everyone waiting for the reset under way; empty when none runs.
  let resetCallbacks: Done[] = [];

  /** Without its paint a car is shown all the same. */
  const findPaint = (name = ''): object | undefined => {
    try {
      return renderer.controller.getMaterialParamsByName(name);
    } catch (error) {
      console.error(error);
      return undefined;
    }
  };

  // Keyed by category. A category that is not listed has no finish to apply, and just its mesh is
  // shown.
  const applyPart: Record<string, (part: CarPart, parts: Record<string, CarPart>) => void> = {
    colors(part) {
      // Own paint counts unless a reset by name is asked for. Otherwise the slug is looked up, and
      // a failed lookup falls back to the record's data.
      const hasOwn = !part.resetByName && !isEmptyData(part.customData);
      const paint = hasOwn ? part.customData : (findPaint(part.slug) ?? part.customData);
      // The record keeps the paint that was found, so showing it again needs no second reset.
      if (part.resetByName) Object.assign(part, { resetByName: false, customData: paint });
      renderer.controller.changeCarPaintMaterial(paint);
    },
    decals: ({ customData }) => renderer.controller.decals.apply(customData),
    // The car's own record must not look changed by what completes it.
    'decal-colors': ({ customData }) =>
      renderer.controller.changeDecalCarPaintMaterial({
        ...DEFAULT_DECAL_PAINT,
        ...(typeof customData === 'object' && customData),
      }),
    // Serves both wheel categories and looks at both whichever called it, `wheels` first, so their
    // order in the record does not change the finish.
    wheels: (_part, parts) => {
      const { controller } = renderer;
      controller.createMaterialApi('wheels');
      const own = [parts.wheels, parts['wheels-custom-material']].find(
        (part) => part && !isEmptyData(part.customData),
      );
      controller.changeWheelsMaterial(own?.customData ?? findPaint(DEFAULT_WHEEL_FINISH));
    },
    'license-plates': ({ customData }) =>
      renderer.controller.licensePlate.setParams(
        typeof customData === 'object' && !isEmptyData(customData) ? customData : DEFAULT_PLATE,
      ),
  };
  applyPart['wheels-custom-material'] = applyPart.wheels!;

  const assignCurrentCar = (car: CarRecord) => {
    // With the model attached, assigning loads the record into the model's own car.
    renderer.currentCar = car as CurrentCar;
  };

  const showCar = (car: CarRecord, retries = 0) => {
    // Assigned before the check, since `isLoadedCar` refuses a car whose id is not the current
    // one.
    assignCurrentCar(car);
    if (!renderer.isLoadedCar(car)) {
      if (retries >= MAX_SHOW_RETRIES) {
        console.error(`The car ${car.name} could not be loaded whole.`);
        return;
      }
      // The callback tries again even if the load brought too little; the count ends this after 40
      // loads.
      renderer.loadCar(car, undefined, () => time.setTimeout(() => showCar(car, retries + 1), SHOW_RETRY));
      return;
    }
    const parts = car.parts?.current ?? {};
    for (const [category, part] of Object.entries(parts)) {
      applyPart[category]?.(part, parts);
      if (part.meshId) renderer.showPart(part, true);
    }
    renderer.controller.readyForHotSpots = true;
  };

  // `restart` goes through `changeCar` from the top, so that race and quality are judged anew once
  // the surroundings are in.
  const changeOrdinaryCar = (car: CarRecord, options: TransitionOptions, restart: Done) => {
    const { environment } = renderer.controller;
    // Where they could not be had, the car stands in the void until they come.
    if (!environment.hasBegun) {
      renderer.changeEnvironment(getUrlParameter('environment') ?? FIRST_ENVIRONMENT, true, () => {
        restart();
        // When the car was there already, `changeCar` has shown no curtain and left the block unused.
        renderer.controller.releaseLoadBlock(carBlock);
      });
      // The curtain of the surroundings stays closed until the car has come, too.
      const carBlock = renderer.controller.reserveLoadBlock();
      return;
    }
    renderer.describeEdition(car.model);
    renderer.forgetPassedOverParts();
    runChange(
      renderer,
      {
        isLoaded: renderer.isLoadedCar(car),
        load: (progress, loaded) => renderer.loadCar(car, progress, loaded),
        show: () => renderer.showCar(car),
      },
      options,
    );
  };

  Object.assign(renderer, {
    isLoadedCar(car) {
      const current = renderer.currentCar;
      // A current car without an id rules out nobody; the parts then decide, and a car without
      // parts counts as loaded.
      if (current?.id && current.id !== car.id) return false;
      return Object.entries(car.parts?.current ?? {}).every(([category, part]) => {
        if (renderer.categoriesWithoutMeshes.includes(category)) return true;
        if (category === 'decals') return renderer.controller.decals.isLoaded(part.customData);
        return renderer.isLoadedPart(part);
      });
    },

    loadCar(car, progress, done) {
      const manifest = renderer.createCarSnapshotManifest(car) ?? [];
      // A true result ends the method here: the callbacks were handed over with the manifest.
      if (renderer.carefullyLowerCarQuality(manifest, progress, done)) return;
      assignCurrentCar(car);
      const parts = car.parts?.current ?? {};
      if (hasUrlParameter('logCar')) console.log(JSON.stringify(parts));
      const { decals } = renderer.controller;
      const missing = Object.values(parts).filter((part) => part.meshId && !renderer.isLoadedPart(part));
      const loadMissing = () => renderer.loadParts(missing, progress, done, true);
      const decal = parts.decals?.customData;
      // Decals come before the missing parts, so `done` waits for both; `progress` covers the
      // parts alone.
      if (!parts.decals || decals.isLoaded(decal)) loadMissing();
      else decals.load(decal, loadMissing);
    },

    showCar,

    changeCar(car, withPreloader, done, covered, quick) {
      // `finish` can be reached through the deferral as well as through the change; the flag lets
      // `done` run once.
      let isDone = false;
      const finish = () => {
        if (isDone) return;
        isDone = true;
        done?.();
      };
      const restart = () => renderer.changeCar(car, withPreloader, done, covered, quick);
      const change = (then: Done, whenCovered?: Done) =>
        changeOrdinaryCar(car, { withPreloader, quick, done: then, covered: whenCovered }, restart);

      const race = renderer.requireController().game.gameplayModel;
      if (!race) {
        if (renderer.deferUntilCarQualityIncreasedAndUnrigged(change, [finish])) return;
        change(finish);
        return;
      }
      // After a change during a race the car must be rigged before anyone goes on. If the car
      // stays, no transition runs, so `covered` has to be called from here.
      const rig = () =>
        race.rigCarIfNeeded(() => {
          covered?.();
          finish();
        });
      const parts = renderer.createCarSnapshotManifest(car) ?? [];
      // Another car may have the same parts, and differ in its paint alone.
      const isSameCar = car.id === renderer.currentCar?.id;
      if (isSameCar && !renderer.wouldPartsMessUpGameRiggedCar(parts)) rig();
      else if (!renderer.deferUntilCarQualityDecreasedAndUnrigged(change, [rig, covered])) {
        change(rig, covered);
      }
    },

    resetCar(done) {
      resetCallbacks.push(done);
      // A reset is running already; its end will call this one too.
      if (resetCallbacks.length > 1) {
        console.log('IGNORING REDUNDANT CAR RESET.');
        return;
      }
      const finish = () => {
        // Emptied before the calls, so a callback that asks for another reset starts a new one
        // instead of being ignored.
        const waiting = resetCallbacks;
        resetCallbacks = [];
        for (const callback of waiting) callback();
      };
      const car = renderer.currentCar;
      if (car?.parts?.current) renderer.changeCar(car, true, finish);
      else finish();
    },

    describeEdition(model) {
      const { userData } = renderer.controller;
      // An unknown model is described as the first in the list.
      const edition = modelInfos.find(({ slug }) => slug === model) ?? modelInfos[0]!;
      userData.changeCarEngineDescription(edition.engineInfo);
      userData.changeCarEngineDescription2(edition.engineInfo2);
    },
  } satisfies Partial<TalvinoCustomizerRenderer>);
}
