import type { CarCatalogue, CarPart } from '../../car-types';
import type { ViewsAndUI } from '../ViewsAndUI';
import { categoryNames, decals } from './catalogue';
import { warnTemporary } from './placeholder';

const PART_TYPES: Record<string, string> = {
  vosk: 'Vosk Factory Option',
  concept: 'Concept Part',
  aftermarket: 'Aftermarket Part',
};

/** Parts, their categories, and what the current car has of them. `customizer/src/data-providers.ts` replaces most of these. */
export function partMembers(controller: ViewsAndUI) {
  const nodeOf = (partPath: string) => {
    const { car } = controller;
    return car.getObjectByName(partPath);
  };

  return {
    /** The list itself: navigation adds to it. */
    getCuratedCategoryNames(): string[] {
      warnTemporary('getCuratedCategoryNames');
      return categoryNames;
    },
    getLocalizedCategoryName: (slug: string): string => slug,
    getLocalizedPartType: (type: string): string | undefined => PART_TYPES[type],
    getCuratedPartsByCategory(category: string): CarPart[] {
      warnTemporary('getCuratedPartsByCategory');
      return [{ category }, { category }];
    },
    getCuratedPartNamesByCategory(_category: string): (string | undefined)[] {
      warnTemporary('getCuratedPartNamesByCategory');
      return ['temp', 'temp'];
    },
    getPartCountInCategory(_category: string): number {
      warnTemporary('getPartCountInCategory');
      return 1;
    },
    getPartIndexInCategory(_category: string, _part?: CarPart): number {
      warnTemporary('getPartIndexInCategory');
      return 0;
    },
    getRelativePart(_category: string, _step: number): CarPart | undefined {
      warnTemporary('getRelativePart');
      return undefined;
    },
    getRelativeDecal(step: number): CarPart | undefined {
      warnTemporary('getRelativeDecal');
      const { length } = decals;
      const index = controller.dataProvider.getPartIndexInCategory('decals');
      const decal = decals[(index + step + length) % length];
      return decal && { category: 'decals', ...decal };
    },
    getPartById(_id: string): CarPart | undefined {
      warnTemporary('getPartById');
      return { category: '' };
    },
    getPartByMeshId(_meshId: string): CarPart | undefined {
      warnTemporary('getPartByMeshId');
      return undefined;
    },
    getAssociatedParts(_parts: CarPart | CarPart[]): CarPart[] {
      warnTemporary('getAssociatedParts');
      return [];
    },
    preprocessParts(parts: CarPart | CarPart[]): CarPart[] {
      warnTemporary('preprocessParts');
      console.log('pretending to preprocess parts...');
      return [parts].flat();
    },
    commitParts(_parts: CarPart | CarPart[]): void {
      warnTemporary('commitParts');
      console.log('pretending to commit parts...');
    },
    commitDecal(_part: CarPart): void {
      warnTemporary('commitDecal');
      console.log('pretending to commit decal...');
    },
    commitLicensePlateCustomData(_data: object): void {
      warnTemporary('commitLicensePlateCustomData');
      console.log('pretending to commit licensePlateCustomData...');
    },
    getCurrentPart(category: string): CarPart | undefined {
      warnTemporary('getCurrentPart');
      return { category };
    },
    getCurrentCustomData(_category: string): object | string {
      warnTemporary('getCurrentCustomData');
      return '';
    },
    getCurrentCarPartsList: (): CarPart[] =>
      categoryNames.map((category) => ({ category, name: 'PartName', type: 'Custom' })),
    getCarDataSource(): CarCatalogue | undefined {
      console.error(
        'This is a standin. Override it with a method that provides the official catalogue of part and category data.',
      );
      return undefined;
    },
    getVehicleIdByModelName: (_slug: string): string => '0',

    getPartChildren(partPath: string) {
      warnTemporary('getPartChildren');
      return nodeOf(partPath)?.children ?? -1;
    },
    getVisiblePart(partPath: string): string | undefined {
      warnTemporary('getVisiblePart');
      const part = nodeOf(partPath)?.children.find(({ visible }) => visible);
      return part && `${partPath}/${part.name}`;
    },
    /** Whether the car has another part there than its edition brings. */
    isPartCustomized(category: string): boolean {
      const parts = controller.Renderer.currentCar?.parts;
      const defaults = parts && 'defaults' in parts ? (parts.defaults as Record<string, CarPart>) : undefined;
      const slug = parts?.current?.[category]?.slug;
      return slug !== undefined && slug !== defaults?.[category]?.slug;
    },

    /** For a data-editing tool on the developer's machine. */
    savePartAssociationsToDb(_part: CarPart, callback: () => void): void {
      console.log('Pretending to save part associations to mongo db');
      callback();
    },
    saveDbToLocalFile(callback: () => void): void {
      console.log('Pretending to save all-data from DB to HD');
      callback();
    },
  };
}
