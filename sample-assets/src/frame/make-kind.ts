/*
 * Makes a single kind inside a worker thread, chosen by the module and name in the worker data.
 * Each file is checked against the kind's promises, put whole into its tree and only then reported
 * to the parent, so a reported file can be read at once.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parentPort, workerData } from 'node:worker_threads';
import type { AssetKind } from '../AssetKind';
import { isPromised, pathInTrees, treesFolder, writeWhole } from './folders';

const { module, name }: { module: string; name: string } = workerData;
const exported: Record<string, AssetKind | AssetKind[]> = await import(module);
const kind = Object.values(exported)
  .flat()
  .find((candidate) => candidate?.name === name);
if (!kind) throw new Error(`${module} exports no kind of the name ${name}`);

const promises = kind.files();
await kind.make(
  (file, content) => {
    if (!isPromised(file, promises)) throw new Error(`${file} was written, but never promised`);
    writeWhole(join(treesFolder, pathInTrees(kind, file)), content);
    parentPort!.postMessage(file);
  },
  { read: (file) => readFileSync(join(treesFolder, 'assets', file)) },
);
