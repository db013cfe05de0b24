import table from '@talvino/renderer/assets/data/analytics.json';
import { expect, test } from 'vitest';
import { createTagTable } from './createTagTable';
import { tags } from './tags';

test('the app reads the table that the tags describe', () => {
  expect(table, 'Run: npx tsx site-analytics/src/tags/write.ts').toEqual(createTagTable());
});

test('the table is whole: no name twice, no text without use, and as many of each kind as agreed', () => {
  const count = (isSo: (tag: (typeof tags)[number]) => unknown) => tags.filter(isSo).length;
  expect(Object.keys(table.tags)).toHaveLength(tags.length);
  expect([
    table.stringCache.length,
    count(({ kind }) => kind === 'link'),
    count(({ kind }) => kind === 'page'),
    count(({ kind }) => kind === 'none'),
    count(({ once }) => once),
  ]).toEqual([153, 25, 35, 5, 14]);
  const references = new Set(JSON.stringify([table.defaults, table.tags]).match(/%%\d+/g));
  expect(references.size).toBe(table.stringCache.length);
});
