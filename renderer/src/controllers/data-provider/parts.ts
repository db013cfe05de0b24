/*
 * Answers questions about parts and categories, mostly with fixed values, so that the rest of the
 * program has something to run on. Some members do read live state: the car's object tree, the
 * parts chosen for the current car, and the decal list. The commit and save members only write to
 * the console. Stepping through decals asks `controller.dataProvider` for the current index, so a
 * replaced `getPartIndexInCategory` decides where it starts.
 */
import type { CarCatalogue, CarPart } from '../../car-types';
import type { ViewsAndUI } from '../ViewsAndUI';
import { categoryNames, decals } from './catalogue';
import { temporary } from './placeholder';

/**
 * Texts for the part types by key; `getLocalizedPartType` returns undefined for a type not listed
 * here.
 */
const PART_TYPES: Record<string, string> = {
  vosk: 'Vosk Factory Option',
  concept: 'Concept Part',
  aftermarket: 'Aftermarket Part',
};

/** Parts, their categories, and what the current car has of them. `customizer/src/data-providers.ts` replaces most of these. */
export function partMembers(controller: ViewsAndUI) {
  // Reads the car on each call, so paths are resolved against the car that is present then.
  const nodeOf = (partPath: string) => {
    const { car } = controller;
    return car.getObjectByName(partPath);
  };

  return {
    getLocalizedCategoryName: (slug: string): string => slug,
    getLocalizedPartType: (type: string): string | undefined => PART_TYPES[type],

    ...temporary({
      /** The list itself: navigation adds to it. */
      getCuratedCategoryNames: (): string[] => categoryNames,
      getCuratedPartsByCategory: (category: string): CarPart[] => [{ category }, { category }],
      getCuratedPartNamesByCategory: (_category: string): (string | undefined)[] => ['temp', 'temp'],
      getPartCountInCategory: (_category: string): number => 1,
      getPartIndexInCategory: (_category: string, _part?: CarPart): number => 0,
      getRelativePart: (_category: string, _step: number): CarPart | undefined => undefined,
      getRelativeDecal(step: number): CarPart | undefined {
        const { length } = decals;
        const index = controller.dataProvider.getPartIndexInCategory('decals');
        // Adding the length lets the step go backwards past the start: with 5 decals, index 0 and
        // step -1 give (0 - 1 + 5) % 5 = 4. This holds for steps down to minus the length.
        const decal = decals[(index + step + length) % length];
        // With an empty list the index is NaN, so there is no decal and undefined is returned.
        return decal && { category: 'decals', ...decal };
      },
      getPartById: (_id: string): CarPart | undefined => ({ category: '' }),
      getPartByMeshId: (_meshId: string): CarPart | undefined => undefined,
      getAssociatedParts: (_parts: CarPart | CarPart[]): CarPart[] => [],
      preprocessParts(parts: CarPart | CarPart[]): CarPart[] {
        console.log('pretending to preprocess parts...');
        // Accepts one part or a list and returns a new array either way; the parts in it are the
        // same objects.
        return [parts].flat();
      },
      commitParts(_parts: CarPart | CarPart[]): void {
        console.log('pretending to commit parts...');
      },
      commitDecal(_part: CarPart): void {
        console.log('pretending to commit decal...');
      },
      commitLicensePlateCustomData(_data: object): void {
        console.log('pretending to commit licensePlateCustomData...');
      },
      getCurrentPart: (category: string): CarPart | undefined => ({ category }),
      getCurrentCustomData: (_category: string): object | string => '',
    }),
    getCurrentCarPartsList: (): CarPart[] =>
      categoryNames.map((category) => ({ category, name: 'PartName', type: 'Custom' })),
    getCarDataSource(): CarCatalogue | undefined {
      console.error(
        'This is a standin. Override it with a method that provides the official catalogue of part and category data.',
      );
      return undefined;
    },
    getVehicleIdByModelName: (_slug: string): string => '0',

    ...temporary({
      getPartChildren(partPath: string) {
        // -1 means that the path leads to no object, while an object without children gives an
        // empty array.
        return nodeOf(partPath)?.children ?? -1;
      },
      getVisiblePart(partPath: string): string | undefined {
        // Takes the first visible direct child and does not look deeper. For path 'a/b' with
        // visible child 'c' the answer is 'a/b/c'; with no such object or no visible child it is
        // undefined.
        const part = nodeOf(partPath)?.children.find(({ visible }) => visible);
        return part && `${partPath}/${part.name}`;
      },
    }),
    /** Whether the car has another part there than its edition brings. */
    isPartCustomized(category: string): boolean {
      const parts = controller.Renderer.currentCar?.parts;
      // Not every set of parts has `defaults`, hence the check before the cast.
      const defaults = parts && 'defaults' in parts ? (parts.defaults as Record<string, CarPart>) : undefined;
      const slug = parts?.current?.[category]?.slug;
      // A category without a current part is not customized. One that has a part but no default
      // is, because its slug then differs from undefined.
      return slug !== undefined && slug !== defaults?.[category]?.slug;
    },

    /** For a data-editing tool on the developer's machine. */
    savePartAssociationsToDb(_part: CarPart, callback: () => void): void {
      console.log('Pretending to save part associations to mongo db');
      // Runs before this member returns, so the caller must have its own state ready beforehand.
      callback();
    },
    saveDbToLocalFile(callback: () => void): void {
      console.log('Pretending to save all-data from DB to HD');
      callback();
    },
  };
}
