/*
 * Runs `showSharedScene` against a hand-made renderer whose car lookup fails, and checks the
 * fallback: the error text is alerted, the default car is shown and the street view still opens.
 */
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { expect, test, vi } from 'vitest';
import { showSharedScene } from './sharedScene';

test('a link whose car is gone says so, and shows the place with the standard car', () => {
  const alert = vi.fn();
  const changeCar = vi.fn();
  const showStreetViewByLocation = vi.fn();
  const standard = { model: 'duxel' };
  const renderer = {
    controller: {
      alert,
      dataProvider: {
        getDefaultCar: () => standard,
        // Calls back at once with an error and no car, so the scene is complete before the
        // expectations run.
        loadCarById: (_id: string, done: (error: string) => void) => done('gone'),
      },
    },
    changeCar,
    showPreloader: (start: (setProgress: () => void) => void) => start(() => {}),
    showStreetViewByLocation,
  } as unknown as TalvinoCustomizerRenderer;
  showSharedScene(renderer, { carId: '1', location: [48, 2], params: {} });
  expect(alert.mock.calls).toEqual([['gone']]);
  expect(changeCar.mock.calls[0]).toEqual([standard, true]);
  expect(showStreetViewByLocation).toHaveBeenCalledOnce();
});
