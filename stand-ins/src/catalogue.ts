import { readFile } from 'node:fs/promises';
import type { Assets } from './assets';

const FILE = 'assets/data/all-data.json';

/** What the pages outside the app read of the catalogue. */
export interface Catalogue {
  categories: { slug: string; name: string }[];
  parts: { _id: string; slug: string; name: string }[];
  vehicles: { slug: string; name: string }[];
}

export async function readCatalogue(assets: Assets): Promise<Catalogue> {
  await assets.whenReady(FILE);
  return JSON.parse(await readFile(`${assets.folder}/${FILE}`, 'utf8'));
}
