/*
 * Checks the geometry format by writing records and reading them back, and by feeding the reader
 * broken bytes made by hand. Most cases about single records turn compression off on both sides,
 * so that the bytes can be cut, joined or spelled out.
 */
import { deflateSync } from 'fflate';
import { expect, test } from 'vitest';
import { readGeometry, writeGeometry } from './index';

const position = new Float32Array([0, 0, 0, 1, 0, 0, 0, 1, 0]);

test('what was written is read, whatever its alignment', () => {
  // The normals start at byte 43 of the unpacked file: 23 for the whole index record, then 20
  // before the data. A Float32Array cannot begin there, so the reader has to copy.
  const records = { index: new Uint16Array([0, 1, 2]), position, normal: new Float32Array(9).fill(1) };
  expect(Object.fromEntries(readGeometry(writeGeometry(records)))).toEqual(records);
});

test('large files are read whole, however well they are packed', () => {
  const large = new Float32Array(600_000).fill(1);
  // Level 0 stores without compressing. Both files unpack to 2,400,020 bytes, more than the
  // reader's first room of 1,048,576.
  const stored = deflateSync(writeGeometry({ position: large }, false), { level: 0 });
  for (const file of [writeGeometry({ position: large }), stored]) {
    const read = readGeometry(file).get('position')!;
    expect([read.length, read.at(-1)]).toEqual([large.length, 1]);
  }
});

test('a file may hold nothing; of two records of one name the later one counts', () => {
  expect(readGeometry(writeGeometry({})).size).toBe(0);
  expect(() => readGeometry(new Uint8Array())).toThrow('empty');
  const later = position.map((x) => x * 2);
  // Records simply follow one another, so two unpacked files joined make one valid file.
  const twice = [...writeGeometry({ position }, false), ...writeGeometry({ position: later }, false)];
  expect(readGeometry(new Uint8Array(twice), false).get('position')).toEqual(later);
});

// The second file announces 2 bytes of type 7, whose elements take 4. The third has no data at all
// and fails on its code alone.
test.each([
  ['a file that ends too early', writeGeometry({ position }, false).slice(0, -3), 'ends inside a record'],
  ['half an element', new Uint8Array([1, 0, 0, 0, 97, 7, 0, 0, 0, 2, 0, 0, 0, 1, 1]), 'broken element'],
  ['an unknown type', new Uint8Array([1, 0, 0, 0, 97, 99, 0, 0, 0, 0, 0, 0, 0]), 'unknown element type 99'],
])('%s is refused', (_, bytes, message) => {
  expect(() => readGeometry(bytes, false)).toThrow(message);
});
