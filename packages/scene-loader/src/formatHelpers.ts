import { inflateAside } from '@talvino/binary-geometry';
import { type BufferGeometry, BufferGeometryLoader } from 'three';
import { CustomBinaryGeometryReader } from './CustomBinaryGeometryReader';

/** How files of one format are asked for, decoded and made into a geometry. */
export interface FormatHelper<Body = unknown> {
  contentType: string;
  fileExt: string;
  responseType?: XMLHttpRequestResponseType;
  parse(body: unknown): Body;
  buildGeometry(body: Body): BufferGeometry;
  /** Does beside the main thread what it can; `buildGeometry` then gets the result. */
  unpack?(body: Body, done: (error: Error | null, body?: Body) => void): void;
}

let modelLoader: BufferGeometryLoader | undefined;

export const json: FormatHelper<object> = {
  contentType: 'application/json',
  fileExt: 'json',
  parse: (body) => JSON.parse(body as string),
  buildGeometry(body) {
    modelLoader ??= new BufferGeometryLoader();
    return modelLoader.parse(body);
  },
};

export const customBinary: FormatHelper<ArrayBuffer | Uint8Array> = {
  contentType: 'application/octet-stream',
  fileExt: 'b3d.dflr',
  responseType: 'arraybuffer',
  parse: (body) => body as ArrayBuffer,
  buildGeometry: (body) => CustomBinaryGeometryReader(body, !(body instanceof Uint8Array)),
  // Tests in Node have no workers.
  unpack: typeof Worker === 'undefined' ? undefined : (body, done) => inflateAside(body as ArrayBuffer, done),
};
