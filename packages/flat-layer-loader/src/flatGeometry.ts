/*
 * Describes the binary format of flat layers to the loader, and turns its named arrays into a
 * geometry.
 */
import { bufferElementCountLegend, readGeometry } from '@talvino/binary-geometry';
import { setAttribute } from '@talvino/engine';
import type { FormatHelper } from '@talvino/scene-loader';
import { BufferAttribute, BufferGeometry } from 'three';

/** Shapes may carry attributes that no shader knows: these are kept without a size. */
function readFlatGeometry(data: ArrayBuffer): BufferGeometry {
  const geometry = new BufferGeometry();
  // An array named `index` becomes the element index.
  for (const [name, array] of readGeometry(data))
    setAttribute(geometry, name, new BufferAttribute(array, bufferElementCountLegend[name] ?? 0));
  return geometry;
}

export const customBinary: FormatHelper<ArrayBuffer> = {
  contentType: 'application/octet-stream',
  fileExt: 'b3d.dflr',
  responseType: 'arraybuffer',
  // The bytes pass through untouched; decoding waits for `buildGeometry`, whose failures the
  // loader catches.
  parse: (body) => body as ArrayBuffer,
  buildGeometry: readFlatGeometry,
};
