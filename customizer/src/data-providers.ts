/*
 * Supplies the renderer's data provider with parts, categories, environments and the current car.
 * Lists come from CarData through getDataFromModel or partsOf, while choices are written through
 * commitParts, which also reports them. Most reads of worn parts go through the variable `car`,
 * which overrideCurrentCar can point at another car, but some members name CurrentCar directly. A
 * choice in the scene runs through preprocessParts: back to the snapshot, then the choice with its
 * associated parts, then the list of what has to be loaded.
 */
import { deployment } from '@talvino/deployment/services';
import type { CarPart, CarRecord } from '@talvino/renderer/car-types';
import { FIRST_ENVIRONMENT } from '@talvino/renderer/environments/names';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { overrideOnlyIfExists } from '@talvino/renderer/util/overrideOnlyIfExists';
import { hasUrlParameter } from '@talvino/renderer/util/url-parameters';
import { findAssociatedParts } from './associated-parts';
import { CarData } from './model/CarData';
import { CurrentCar } from './model/CurrentCar';
import type { Part } from './model/Part';
import type { Parts } from './model/Parts';
import { FIRST_EDITION } from './model/Vehicle';
import { httpPostAsync } from './util/httpPostAsync';

/** The car whose parts the members read and write. */
export interface WorkingCar extends CarRecord {
  /**
   * Narrows the parts of a CarRecord to the class whose `set` and `current` the members below rely
   * on.
   */
  parts: Parts;
}

/**
 * Adds the two members to the renderer's own type; without it the plain assignments in
 * installDataProviders would not compile.
 */
declare module '@talvino/renderer/controllers/data-provider/DataProvider' {
  interface DataProvider {
    getDataFromModel: typeof getDataFromModel;
    /** From here on the members read and write this car. */
    overrideCurrentCar(car: WorkingCar): void;
  }
}

/**
 * Functions and not values, so that CarData is read when a list is asked for and not when this
 * module loads.
 */
const kinds = {
  partCategories: () => Object.values(CarData.categories),
  environments: () => CarData.environments,
  models: () => Object.values(CarData.vehicles),
  decals: () => CarData.decals,
};
/**
 * Derived from the table above: a new kind needs an entry there and gets its result type by
 * itself.
 */
type Kinds = { [K in keyof typeof kinds]: ReturnType<(typeof kinds)[K]> };

/** What the lists show of one kind of the catalogue's entries. */
export function getDataFromModel<K extends keyof Kinds>(kind: K): Kinds[K] {
  const entries = kinds[kind]() as (Kinds[K][number] & { hidden?: boolean; name: string })[];
  const showsAll = hasUrlParameter('showAllCategories');
  // `filter` makes a new array, so sorting it leaves the order of the catalogue's own lists
  // untouched.
  return entries
    .filter(({ hidden }) => showsAll || !hidden)
    .sort((a, b) => a.name.localeCompare(b.name)) as Kinds[K];
}

let isInstalled = false;

/** Answers the renderer's questions about parts and the current car from the catalogue and the model. */
export function installDataProviders(
  renderer: TalvinoCustomizerRenderer,
  workingCar: WorkingCar = CurrentCar,
): void {
  if (isInstalled) return;
  isInstalled = true;
  const { controller } = renderer;
  const { dataProvider } = controller;
  // The members close over this variable and not over its value, so after overrideCurrentCar they
  // work on the other car without being installed again.
  let car = workingCar;
  const current = (category: string): CarPart | undefined => car.parts.current[category];

  const partsOf = (category: string): Part[] => {
    const edition = CarData.vehicles[CurrentCar.model]?.id ?? '';
    return (CarData.parts[category] ?? []).filter((part) => part.compatibleVehicles.includes(edition));
  };

  const commitParts = (parts: CarPart | CarPart[]) => {
    // Takes one part or a list. Each part is set first and then reported on its own, so three
    // parts make three reports.
    for (const part of [parts].flat()) {
      car.parts.set(part);
      renderer.analytics.data.customizer.changeType = 'add part';
      renderer.analytics.report('customize:configure');
    }
  };

  dataProvider.getDataFromModel = getDataFromModel;
  dataProvider.overrideCurrentCar = (other) => {
    car = other;
  };
  overrideOnlyIfExists(dataProvider, {
    getAssociatedParts: (parts) => findAssociatedParts([parts].flat(), car),

    /** Takes over a choice; the result is what the scene still has to load. */
    preprocessParts(parts) {
      const given = [parts ?? []].flat();
      // A shallow copy, because `changed` compares the entries by identity with those worn before
      // the snapshot came back.
      const before = { ...CurrentCar.parts.current };
      const changed = () =>
        Object.entries(CurrentCar.parts.current)
          .filter(([category, part]) => before[category] !== part)
          .map(([, part]) => part);
      // What was only tried on goes back first.
      dataProvider.loadCarSnapshot();
      // Example: wheels B were tried on over wheels A of the snapshot, and a spoiler is chosen.
      // After the snapshot is back, `changed` yields A, which is committed here; the spoiler and
      // its companions follow. The final call then yields A together with the spoiler, as both
      // differ from `before`.
      dataProvider.commitParts(changed());
      dataProvider.commitParts(dataProvider.getAssociatedParts(given));
      // A part without a mesh is passed on even when it was worn already, in the form the car now
      // holds, or as given if its category is empty.
      const withoutMesh = given
        .filter(({ meshId }) => !meshId)
        .map((part) => CurrentCar.parts.current[part.category] ?? part);
      // The set drops a part that is both changed and without a mesh.
      return [...new Set([...changed(), ...withoutMesh])];
    },

    getLocalizedCategoryName: (slug) => (CarData.categories[slug]?.name ?? slug).toUpperCase(),
    getCuratedPartsByCategory: partsOf,
    // The alternate mirrors have no names of their own here and borrow those of the mirrors.
    getCuratedPartNamesByCategory: (category) =>
      partsOf(category === 'mirrors-alternate' ? 'mirrors' : category).map(
        ({ content, name }) => content?.title ?? name,
      ),
    // -1 tells an unknown category from a known one in which no part fits the model, which gives
    // 0.
    getPartCountInCategory: (category) => (CarData.parts[category] ? partsOf(category).length : -1),
    getPartIndexInCategory(category) {
      const part = current(category);
      if (!part) {
        console.log('NOPARTS, ERROR');
        return -1;
      }
      return partsOf(category).findLastIndex(({ _id }) => _id === part._id);
    },
    getRelativePart(category, step) {
      const parts = partsOf(category);
      const index = dataProvider.getPartIndexInCategory(category);
      // Adding the length keeps the sum from going below zero when stepping back: with 5 parts,
      // index 0 and step -1 give (0 - 1 + 5) % 5 = 4, the last part. An empty list gives NaN as
      // the index and so undefined.
      return parts[(index + step + parts.length) % parts.length];
    },
    getRelativeDecal: (step) => dataProvider.getRelativePart('decals', step),
    getPartById: (id) => CarData.partsByID[id],
    getPartByMeshId: (meshId) => CarData.getPartByMeshId(meshId),
    commitParts,
    commitDecal: (part) => car.parts.set(part),
    commitLicensePlateCustomData(data) {
      const plate = current('license-plates');
      // The clone keeps later changes to the caller's object away from the plate. A car without a
      // plate ignores the data.
      if (plate) plate.customData = structuredClone(data);
    },
    getCurrentPart: current,
    getCurrentCustomData: (category) => current(category)?.customData ?? '',
    getCurrentCarPartsList: () =>
      Object.values(CurrentCar.parts.current).filter(({ category }) => {
        // The worn part says "hoods" where the catalogue's key is "hood". Parts of unknown or
        // hidden categories are left out.
        const known = CarData.categories[category === 'hoods' ? 'hood' : category];
        return known && !known.hidden;
      }),

    getEnvironmentNames: () => getDataFromModel('environments').map(({ name }) => name),
    getCustomEnvironmentName: () => car.environment.slug || FIRST_ENVIRONMENT,
    getDefaultCar() {
      if (!car.model) CurrentCar.newCar(FIRST_EDITION);
      return car;
    },
    getVehicleIdByModelName: (slug) => CarData.vehicles[slug]?.id ?? '',
    getCarDataSource: () => CarData,

    saveCurrentCar: (callback) =>
      // On the page where the car gets its name, the login may have been lost.
      controller.needs.check('loggedIn', 'save your car', (error) => {
        // An error from the check goes to the same callback that would get the result of saving.
        if (error) callback(error);
        else CurrentCar.save(callback);
      }),
    saveRenderOfCurrentCar(custom, callback) {
      CurrentCar.saveRender(
        {
          callback(error) {
            if (!error) controller.alert('Your car has been correctly saved to the server.');
            // The caller gets a text and not an error object; a falsy error is passed on
            // unchanged.
            callback(error && (error.message || String(error)));
          },
          imageCallback: (_error, { canvas }) => controller.userData.changeCanvasForImageDownload(canvas),
        },
        custom,
      );
    },

    // For the parts editor on the developer's machine.
    savePartAssociationsToDb(part, callback) {
      const data = { id: part._id, associatedParts: (part as Part).associatedParts };
      httpPostAsync(`${deployment.dataServer}/part/updateAssociations`, data, (error) => {
        if (!error) callback();
      });
    },
    saveDbToLocalFile(callback) {
      httpPostAsync(`${deployment.dataServer}/saveAllData`, {}, (error) => {
        if (!error) callback();
      });
    },
  });
}
