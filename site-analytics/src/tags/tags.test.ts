/*
 * Compares the JSON file that the app loads with a table built afresh from the tags, and checks
 * that its names and references add up.
 */
import table from '@talvino/renderer/assets/data/analytics.json';
import { expect, test } from 'vitest';
import { createTagTable } from './createTagTable';
import { tags } from './tags';

test('the app reads the table that the tags describe', () => {
  expect(table, 'Run: npx tsx site-analytics/src/tags/write.ts').toEqual(createTagTable());
});

test('the table is whole: no name twice, no text without use', () => {
  // Tags are keyed by full name, so a repeated name would leave fewer keys than tags.
  expect(Object.keys(table.tags)).toHaveLength(tags.length);
  const references = new Set(JSON.stringify([table.defaults, table.tags]).match(/%%\d+/g));
  expect(references.size).toBe(table.stringCache.length);
});
