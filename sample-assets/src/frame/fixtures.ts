/*
 * Four small kinds for the tests: one keeps its promise, one writes nothing, one writes a file too
 * many and one builds on another's file. Each promises `test/<name>.txt`, whatever its `make`
 * writes.
 */
import type { AssetKind } from '../AssetKind';

const createKind = (name: string, written: string[], more: Partial<AssetKind> = {}): AssetKind => ({
  name: `test-${name}`,
  stage: 'first',
  module: import.meta.url,
  files: () => [`test/${name}.txt`],
  make: (write) => {
    for (const file of written) write(file, name);
  },
  ...more,
});

export const honest = createKind('honest', ['test/honest.txt']);
export const forgetful = createKind('forgetful', []);
export const greedy = createKind('greedy', ['test/greedy.txt', 'test/other.txt']);
export const reader = createKind('reader', [], {
  needs: [honest],
  make: (write, { read }) => write('test/reader.txt', `${read('test/honest.txt')} reader`),
});
