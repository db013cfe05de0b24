/*
 * Turns the named arrays that readGeometry yields into the attributes of one new BufferGeometry.
 */
import { bufferElementCountLegend, readGeometry } from '@talvino/binary-geometry';
import { setAttribute } from '@talvino/engine';
import { BufferAttribute, BufferGeometry } from 'three';

/** Makes a geometry of a file's bytes. */
export function CustomBinaryGeometryReader(data: ArrayBuffer | Uint8Array, inflate = false): BufferGeometry {
  const geometry = new BufferGeometry();
  for (const [name, array] of readGeometry(data, inflate)) {
    const size = bufferElementCountLegend[name];
    // The arrays are flat: without the number of values per vertex, a BufferAttribute could not
    // tell where one vertex ends.
    if (!size) throw new Error(`attribute ${name} not listed in bufferElementCountLegend! Please add it.`);
    setAttribute(geometry, name, new BufferAttribute(array, size));
  }
  return geometry;
}
