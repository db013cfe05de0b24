import { expect, test } from 'vitest';
import { CustomBinaryGeometryReader, writeGeometry } from './index';

const position = new Float32Array([0, 0, 0, 1, 0, 0, 0, 1, 0]);

test('what was written is read, whatever its alignment', () => {
  const index = new Uint16Array([0, 1, 2]);
  const normal = new Float32Array(9).fill(1);
  const geometry = CustomBinaryGeometryReader(writeGeometry({ index, position, normal }), true);
  expect(geometry.index!.array).toEqual(index);
  expect(geometry.attributes.position!.array).toEqual(position);
  expect(geometry.attributes.position!.itemSize).toBe(3);
  expect(geometry.attributes.normal!.array).toEqual(normal);
});

test('a file of no records is an empty geometry; of two records the later one counts', () => {
  expect(CustomBinaryGeometryReader(new Uint8Array()).attributes).toEqual({});
  const twice = [
    ...writeGeometry({ position }, false),
    ...writeGeometry({ position: position.map((x) => x * 2) }, false),
  ];
  const geometry = CustomBinaryGeometryReader(new Uint8Array(twice));
  expect(geometry.attributes.position!.getX(1)).toBe(2);
});

test.each([
  ['a name that nobody knows', writeGeometry({ tangent: position }, false), 'attribute tangent not listed'],
  ['a file that ends too early', writeGeometry({ position }, false).slice(0, -3), 'ends inside a record'],
  ['half an element', new Uint8Array([1, 0, 0, 0, 97, 7, 0, 0, 0, 2, 0, 0, 0, 1, 1]), 'broken element'],
  ['an unknown type', new Uint8Array([1, 0, 0, 0, 97, 99, 0, 0, 0, 0, 0, 0, 0]), 'unknown element type 99'],
])('%s is refused', (_, bytes, message) => {
  expect(() => CustomBinaryGeometryReader(bytes)).toThrow(message);
});
