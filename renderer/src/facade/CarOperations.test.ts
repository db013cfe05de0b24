import { expect, test } from 'vitest';
import type { CarRecord } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { CarOperations } from './CarOperations';

test('a car that is shown stays as it was saved, whatever its paint is completed with', () => {
  const customData = { diffuse: 0xdedede };
  const renderer = {
    controller: {
      changeDecalCarPaintMaterial: (record: object) => Object.assign(record, { paintName: 'red' }),
    },
    categoriesWithoutMeshes: ['decal-colors'],
  } as unknown as TalvinoCustomizerRenderer;
  CarOperations(renderer);
  const parts = { current: { 'decal-colors': { category: 'decal-colors', customData } } };
  renderer.showCar({ name: 'Mine', parts } as unknown as CarRecord);
  expect(customData).toEqual({ diffuse: 0xdedede });
});
