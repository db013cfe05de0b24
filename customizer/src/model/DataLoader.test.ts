/*
 * Runs loadCommunity on a faked answer with one whole record, one null and one without name or
 * user. The nameless car comes first because the alphabetical sort takes a missing name as empty
 * text, which precedes 'zebra'.
 */
import { expect, test, vi } from 'vitest';
import { answerFetch } from '../testing/answerFetch';
import { CommunityData } from './CommunityData';
import { DataLoader } from './DataLoader';

test('a community car without owner or name is listed, and a broken record costs only itself', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  answerFetch(() => ({
    objects: [{ id: 1, name: 'Zebra', user: { first_name: 'Ann' } }, null, { id: 2, name: null, user: null }],
  }));
  await new Promise<void>((resolve) =>
    DataLoader.loadCommunity({ sort: 'alphabetical' }, (error) => {
      expect(error).toBeUndefined();
      resolve();
    }),
  );
  expect(CommunityData.cars.map(({ name, userData }) => [name, userData.fname])).toEqual([
    ['', ''],
    ['Zebra', 'Ann'],
  ]);
});
