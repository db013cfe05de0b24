/*
 * Runs `CarOperations` on bare objects that hold just the methods each case needs, and watches
 * what reaches the controller. Covered are the fallbacks when a paint lookup throws, the car
 * record staying unchanged by decal defaults, and the choice during a race between rigging the
 * present car and changing to another.
 */
import { expect, test, vi } from 'vitest';
import type { CarRecord } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { CarOperations } from './CarOperations';

test('a car is shown whole when the paints could not be had', () => {
  const finishes: unknown[] = [];
  const controller = {
    createMaterialApi() {},
    getMaterialParamsByName(name: string) {
      throw new Error(`no ${name}`);
    },
    changeCarPaintMaterial: (record: unknown) => finishes.push(record),
    changeWheelsMaterial: (record: unknown) => finishes.push(record),
  };
  const renderer = { controller, isLoadedPart: () => true, categoriesWithoutMeshes: [] };
  CarOperations(renderer as unknown as TalvinoCustomizerRenderer);
  const colors = { category: 'colors', slug: 'red', resetByName: true, customData: { diffuse: '#ff0000' } };
  // Empty wheel data leads to the default finish, whose lookup fails too, so `undefined` is what
  // the wheels get.
  const parts = { current: { colors, wheels: { category: 'wheels', customData: '' } } };
  vi.spyOn(console, 'error').mockImplementation(() => {});
  (renderer as unknown as TalvinoCustomizerRenderer).showCar({ name: 'Mine', parts } as unknown as CarRecord);
  expect(finishes).toEqual([{ diffuse: '#ff0000' }, undefined]);
  expect(controller).toHaveProperty('readyForHotSpots', true);
});

test('a car that is shown stays as it was saved, though its decals take nothing from the car before', () => {
  const customData = { diffuse: 0xdedede };
  // Writes into what it is given, as a check that it gets a copy and not the record's own data.
  const changeDecalCarPaintMaterial = vi.fn((record: object) => Object.assign(record, { paintName: 'red' }));
  const renderer = {
    controller: { changeDecalCarPaintMaterial },
    categoriesWithoutMeshes: ['decal-colors'],
  } as unknown as TalvinoCustomizerRenderer;
  CarOperations(renderer);
  const parts = { current: { 'decal-colors': { category: 'decal-colors', customData } } };
  renderer.showCar({ name: 'Mine', parts } as unknown as CarRecord);
  expect(customData).toEqual({ diffuse: 0xdedede });
  expect(changeDecalCarPaintMaterial.mock.lastCall![0]).toMatchObject({ ...customData, chromify: false });
});

test('between two races another car is taken, also when only its paint differs', () => {
  // Returning true means that the change has been taken over, so `changeCar` does nothing more
  // itself.
  const changeJoinedCar = vi.fn(() => true);
  const gameplayModel = { rigCarIfNeeded: (done: () => void) => done() };
  const renderer = {
    currentCar: { id: 1 },
    requireController: () => ({ game: { gameplayModel } }),
    createCarSnapshotManifest: () => [],
    wouldPartsMessUpGameRiggedCar: () => false,
    deferUntilCarQualityDecreasedAndUnrigged: changeJoinedCar,
  } as unknown as TalvinoCustomizerRenderer;
  CarOperations(renderer);
  // The same id with parts that fit the rig needs no change, only `rigCarIfNeeded`.
  renderer.changeCar({ id: 1 } as CarRecord);
  expect(changeJoinedCar).not.toHaveBeenCalled();
  renderer.changeCar({ id: 2 } as CarRecord);
  expect(changeJoinedCar).toHaveBeenCalledOnce();
});
