/**
 * Reads all geometry files of a folder, and the same meshes with the engine's own loader for binary glTF:
 *
 *     npx tsx packages/scene-loader/src/geometry.bench.ts FOLDER
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { bufferElementCountLegend, type ElementArray, readGeometry } from '@talvino/binary-geometry';
import { deflateSync, inflateSync } from 'fflate';
import { MeshoptDecoder, MeshoptEncoder } from 'meshoptimizer';
import { GLTFLoader } from 'three/examples/jsm/loaders/GLTFLoader.js';
import { CustomBinaryGeometryReader } from './CustomBinaryGeometryReader';

/**
 * Must be even: the median is read at index `ROUNDS / 2`, here the sixth of ten sorted times.
 */
const ROUNDS = 10;
const GLTF_NAMES: Record<string, string> = {
  position: 'POSITION',
  normal: 'NORMAL',
  uv: 'TEXCOORD_0',
  color: 'COLOR_0',
};
/**
 * Looked up by the number of components, so a size of 3 gives VEC3.
 */
const VECTORS = ['', 'SCALAR', 'VEC2', 'VEC3'];
const MESHOPT = 'EXT_meshopt_compression';
const FLOAT = 5126;
/**
 * Looked up by bytes per element: indices of two bytes get 5123.
 */
const INTEGERS: Record<number, number> = { 1: 5121, 2: 5123, 4: 5125 };

/** How much of a buffer view its packed form takes, and what it is made of. */
function packView(name: string, array: ElementArray, size: number) {
  // A view of just this array's bytes; its buffer may hold others.
  const source = new Uint8Array(array.buffer, array.byteOffset, array.byteLength);
  // Three floats make a stride of 12 bytes.
  const byteStride = size * array.BYTES_PER_ELEMENT;
  const count = array.length / size;
  const mode = name === 'index' ? 'TRIANGLES' : 'ATTRIBUTES';
  const bytes = MeshoptEncoder.encodeGltfBuffer(source, count, byteStride, mode);
  return { bytes, extension: { buffer: 0, byteLength: bytes.length, byteStride, count, mode } };
}

/** One mesh as a binary glTF file, its buffers packed by meshopt if wanted. */
function writeGltf(records: Map<string, ElementArray>, isPacked = false): Uint8Array {
  const bufferViews: object[] = [];
  const accessors: object[] = [];
  const blocks: Buffer[] = [];
  const attributes: Record<string, number> = {};
  let indices: number | undefined;
  let byteLength = 0;
  for (const [name, array] of records) {
    // Each record's name must be in the legend and, but for `index`, in GLTF_NAMES, as the lookups
    // are not checked.
    const size = bufferElementCountLegend[name]!;
    if (name === 'index') indices = accessors.length;
    else attributes[GLTF_NAMES[name]!] = accessors.length;
    accessors.push({
      bufferView: bufferViews.length,
      componentType: array instanceof Float32Array ? FLOAT : INTEGERS[array.BYTES_PER_ELEMENT],
      count: array.length / size,
      type: VECTORS[size],
      // The loader asks for the bounds of positions only, and takes these as they are.
      ...(name === 'position' && { min: [-9, -9, -9], max: [9, 9, 9] }),
    });
    const packed = isPacked ? packView(name, array, size) : undefined;
    const block = packed?.bytes ?? new Uint8Array(array.buffer, array.byteOffset, array.byteLength);
    // For a packed view the outer length stays that of the plain array, while the extension gives
    // the place and length of the packed bytes.
    bufferViews.push({
      buffer: 0,
      byteOffset: byteLength,
      byteLength: array.byteLength,
      ...(packed && { extensions: { [MESHOPT]: { ...packed.extension, byteOffset: byteLength } } }),
    });
    // Fills up to a multiple of four: a block of 10 bytes gets 2, one of 12 gets none. So the next
    // view starts aligned, as glTF wants it for floats.
    const padding = -block.length & 3;
    blocks.push(Buffer.from(block), Buffer.alloc(padding));
    byteLength += block.length + padding;
  }
  // A mesh without an index leaves `indices` undefined, and JSON drops the field.
  const json = JSON.stringify({
    asset: { version: '2.0' },
    ...(isPacked && { extensionsUsed: [MESHOPT], extensionsRequired: [MESHOPT] }),
    scene: 0,
    scenes: [{ nodes: [0] }],
    nodes: [{ mesh: 0 }],
    meshes: [{ primitives: [{ attributes, indices }] }],
    buffers: [{ byteLength }],
    bufferViews,
    accessors,
  });
  // The same filling for the text, with spaces, so that the JSON still parses.
  const text = Buffer.from(json.padEnd(json.length + (-json.length & 3)));
  // The 28 bytes are the seven words of `head` and `middle`: a text of 400 and buffers of 1000
  // bytes make 1428 in all.
  const head = new Uint32Array([0x46546c67, 2, 28 + text.length + byteLength, text.length, 0x4e4f534a]);
  const middle = new Uint32Array([byteLength, 0x004e4942]);
  // The copy gives the file a buffer of its own that starts with it, since `parseGltf` hands over
  // `file.buffer` whole.
  return new Uint8Array(
    Buffer.concat([Buffer.from(head.buffer), text, Buffer.from(middle.buffer), ...blocks]),
  );
}

async function measure(name: string, files: Uint8Array[], read: (file: Uint8Array) => unknown) {
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const start = performance.now();
    // One file after the other, since the inflated ones share `room`.
    for (const file of files) await read(file);
    times.push(performance.now() - start);
  }
  const megabytes = files.reduce((sum, file) => sum + file.length, 0) / 1e6;
  const median = times.sort((a, b) => a - b)[ROUNDS / 2]!;
  console.log(`${name.padEnd(24)}${median.toFixed(0).padStart(6)} ms ${megabytes.toFixed(1).padStart(6)} MB`);
}

const folder = process.argv[2];
if (!folder) throw new Error('name the folder of the geometry files');
// The loader looks for a browser's global object.
Object.assign(globalThis, { self: globalThis });
// Encoding works only once the WebAssembly module is set up.
await MeshoptEncoder.ready;
const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);
const parseGltf = (file: Uint8Array) => loader.parseAsync(file.buffer as ArrayBuffer, '');

const packed = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  .filter((name) => name.endsWith('.b3d.dflr'))
  .map((name) => new Uint8Array(readFileSync(join(folder, name))));
const gltf = packed.map((file) => writeGltf(readGeometry(file)));
const meshopt = packed.map((file) => writeGltf(readGeometry(file), true));
const packedGltf = gltf.map((file) => deflateSync(file, { level: 9 }));
/**
 * Inflated beforehand, so that `ours, unpacked` times the reading alone.
 */
const unpacked = packed.map((file) => inflateSync(file));
/** Every file is inflated here, as our own reader does it. */
const room = new Uint8Array(2 * Math.max(...gltf.map(({ length }) => length)));

// The flag says that the file is still deflated.
await measure('ours', packed, (file) => CustomBinaryGeometryReader(file, true));
// `room` is longer than the file in it; the length in the file's head tells the loader where to
// end.
await measure('glTF, packed alike', packedGltf, (file) => parseGltf(inflateSync(file, { out: room })));
await measure('glTF with meshopt', meshopt, parseGltf);
await measure('ours, unpacked', unpacked, (file) => CustomBinaryGeometryReader(file));
await measure('glTF, unpacked', gltf, parseGltf);
