import { mkdirSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { AssetKind } from '../AssetKind';

const inCache = (folder: string) => fileURLToPath(new URL(`../../../.cache/${folder}`, import.meta.url));

/** Holds the trees that the app reads, `assets` and `assets2`. */
export const treesFolder = inCache('assets');
/** Tells what was made from which sources. */
export const notesFolder = inCache('made');

/** A kind's file as the server names it: with its tree in front. */
export const pathInTrees = ({ tree }: AssetKind, file: string): string => `${tree ?? 'assets'}/${file}`;

export const isPromised = (file: string, promises: string[]): boolean =>
  promises.some((promise) => file === promise || (promise.endsWith('/') && file.startsWith(promise)));

/** Whether a kind makes the file at a path in the trees. */
export const makesPath = (kind: AssetKind, path: string): boolean =>
  isPromised(
    path,
    kind.files().map((file) => pathInTrees(kind, file)),
  );

/** Nobody ever reads half a file, even while another process makes the same one. */
export function writeWhole(file: string, content: Uint8Array | string): void {
  const draft = `${file}.${process.pid}.part`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(draft, content);
  renameSync(draft, file);
}
