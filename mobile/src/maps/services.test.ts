/*
 * Checks that getServices keeps its loaded services but forgets a load that brought none.
 */
import { expect, test, vi } from 'vitest';
import { loadScript } from '../util/loadScript';
import { getServices } from './services';

vi.mock('../util/loadScript', () => ({ loadScript: vi.fn(() => Promise.resolve()) }));

test('a script that could not be had is asked for again, and one that came is not', async () => {
  // The first mock resolves without setting mapServices, as if the script had not come.
  expect((await getServices()).geocoder).toBeUndefined();
  vi.mocked(loadScript).mockImplementation(async () => {
    globalThis.mapServices = {
      Geocoder: class {
        geocode() {}
      },
    };
  });
  expect((await getServices()).geocoder).toBeDefined();
  await getServices();
  // Three requests, two loads: the third reuses what the second brought.
  expect(loadScript).toHaveBeenCalledTimes(2);
});
