/*
 * Lays out a mesh's arrays as records, one behind another, and deflates the result unless told not
 * to. The size is summed first, so one buffer is enough, and the two put helpers share a cursor
 * that moves through it. The order of the calls in the loop is the file format.
 */
import { deflateSync } from 'fflate';
import { type ElementArray, elementTypes } from './elementTypes';

/** A mesh's numbers by attribute name, in the order in which they are written. */
export type GeometryRecord = Record<string, ElementArray>;

/** Writes what the reader reads. */
export function writeGeometry(attributes: GeometryRecord, deflate = true): Uint8Array {
  const encoder = new TextEncoder();
  const records = Object.entries(attributes).map(([name, array]) => ({ name: encoder.encode(name), array }));
  // The 12 bytes are three numbers of 4: name length, type code and data length. Names count in
  // encoded bytes, not characters.
  const size = records.reduce((sum, { name, array }) => sum + 12 + name.length + array.byteLength, 0);
  const bytes = new Uint8Array(size);
  const view = new DataView(bytes.buffer);
  let cursor = 0;
  const putNumber = (value: number) => {
    view.setUint32(cursor, value, true);
    cursor += 4;
  };
  const putBytes = (block: Uint8Array) => {
    bytes.set(block, cursor);
    cursor += block.length;
  };
  for (const { name, array } of records) {
    putNumber(name.length);
    putBytes(name);
    putNumber(elementTypes.getCode(array));
    putNumber(array.byteLength);
    // The array may be a view of part of a larger buffer; offset and length keep its neighbours
    // out.
    putBytes(new Uint8Array(array.buffer, array.byteOffset, array.byteLength));
  }
  return deflate ? deflateSync(bytes, { level: 9 }) : bytes;
}
