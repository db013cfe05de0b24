/*
 * Runs the generator on the fixture kinds, which write into the same cache folders as the real
 * assets. `forget` therefore clears their files and notes after each test. The log is silenced but
 * still spied on, because the reason for a failure is told there, while `finished` gives only
 * names.
 */
import { readFileSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { fingerprint } from './frame/fingerprint';
import { forgetful, greedy, honest, reader } from './frame/fixtures';
import { notesFolder, treesFolder } from './frame/folders';
import { startGenerator } from './generator';
import { kinds } from './kinds';

const fixtures = [forgetful, greedy, honest, reader];
const log = vi.spyOn(console, 'log').mockImplementation(() => {});
const forget = () => {
  rmSync(join(treesFolder, 'assets/test'), { recursive: true, force: true });
  for (const { name } of fixtures) rmSync(join(notesFolder, `${name}.json`), { force: true });
};
afterEach(forget);
afterAll(() => log.mockRestore());

test('files are waited for, in the order in which kinds need each other', async () => {
  // Though listed first, the reader has to wait until `honest` is over, because its text is built
  // from that file.
  const { folder, whenReady, finished } = startGenerator([reader, honest]);
  expect(await whenReady('assets/test/reader.txt')).toBe(true);
  expect(readFileSync(join(folder, 'assets/test/reader.txt'), 'utf8')).toBe('honest reader');
  expect(await whenReady('assets/test/nobody.txt')).toBe(false);
  expect(await finished).toEqual([]);
});

test('only what is missing is made again', async () => {
  await startGenerator([honest, reader]).finished;
  const file = (name: string) => join(treesFolder, 'assets/test', name);
  // A file that is made again replaces the old one and gets a new time, so an equal time shows
  // that it was left alone.
  const before = statSync(file('honest.txt')).mtimeMs;
  rmSync(file('reader.txt'));
  await startGenerator([honest, reader]).finished;
  expect(statSync(file('honest.txt')).mtimeMs).toBe(before);
  expect(statSync(file('reader.txt')).size).toBeGreaterThan(0);
});

test('a new record of a table makes only those kinds again that read it', () => {
  // The table named here is the module of the fixtures itself, so its text stays out of the hash
  // and the two calls differ in nothing but the records.
  const fingerprintOf = (records: unknown) =>
    fingerprint({ ...honest, reads: { tables: ['frame/fixtures.ts'], records } });
  expect(fingerprintOf(['old'])).not.toBe(fingerprintOf(['old', 'new']));
  // A picture of one car waits for the wheels of that car.
  const { needs = [] } = kinds.find(({ name }) => name === 'pictures-car-select-duxel')!;
  expect(needs.filter(({ name }) => name.startsWith('car-wheels-'))).toHaveLength(1);
});

test.each([
  [forgetful, 'promised, but not written: test/forgetful.txt'],
  [greedy, 'test/other.txt was written, but never promised'],
])('a kind that breaks its promises fails', async (kind, message) => {
  const { finished, whenReady } = startGenerator([kind]);
  expect(await finished).toEqual([kind.name]);
  expect(log).toHaveBeenLastCalledWith(expect.stringContaining(message));
  // Both cases give false, by different ways: the forgetful kind promised the file and ended
  // without it, while no job of the greedy kind promises that path.
  expect(await whenReady('assets/test/forgetful.txt')).toBe(false);
});
