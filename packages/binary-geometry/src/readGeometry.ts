import { inflateSync } from 'fflate';
import { type ElementArray, elementTypes } from './elementTypes';

let debugLevel = 0;

/** From 2 on, each record of a file is logged. */
export function setDebugLevel(level: number): void {
  debugLevel = level;
}

/** Every file is inflated here, and its blocks are copied out; the room grows to the largest file. */
let room = new Uint8Array(2 ** 20);

function inflateFile(packed: Uint8Array): Uint8Array {
  if (!packed.length) throw new Error('geometry file is empty');
  try {
    const bytes = inflateSync(packed, { out: room });
    if (bytes.length < room.length) return bytes;
  } catch (error) {
    // Whatever else goes wrong lies in the file.
    if (!(error instanceof RangeError)) throw error;
  }
  room = new Uint8Array(room.length * 2);
  return inflateFile(packed);
}

/** Reads records one after another to the end of the data; a later one of the same name replaces the earlier. */
export function readGeometry(data: ArrayBuffer | Uint8Array, inflate = true): Map<string, ElementArray> {
  const packed = data instanceof Uint8Array ? data : new Uint8Array(data);
  const bytes = inflate ? inflateFile(packed) : packed;
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const decoder = new TextDecoder();
  const attributes = new Map<string, ElementArray>();
  let cursor = 0;
  const take = (length: number) => {
    if (cursor + length > bytes.length) throw new Error('geometry file ends inside a record');
    const start = cursor;
    cursor += length;
    return start;
  };
  const takeNumber = () => view.getUint32(take(4), true);
  while (cursor < bytes.length) {
    const nameLength = takeNumber();
    const nameStart = take(nameLength);
    const name = decoder.decode(bytes.subarray(nameStart, nameStart + nameLength));
    const typeCode = takeNumber();
    const byteLength = takeNumber();
    const start = take(byteLength);
    const ElementType = elementTypes.getConstructor(typeCode);
    if (!ElementType) throw new Error(`attribute ${name} has the unknown element type ${typeCode}`);
    if (byteLength % ElementType.BYTES_PER_ELEMENT)
      throw new Error(`attribute ${name} holds a broken element`);
    if (debugLevel >= 2) {
      console.group(name);
      console.log(elementTypes.getName(typeCode), 'bytes', byteLength);
      console.groupEnd();
    }
    // A buffer of its own: elements need to be aligned, and the inflated file can go.
    const block = new Uint8Array(byteLength);
    block.set(bytes.subarray(start, start + byteLength));
    attributes.set(name, new ElementType(block.buffer));
  }
  return attributes;
}
