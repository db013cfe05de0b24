/*
 * Writes what createCatalogue returns as JSON to data/all-data.json, the same path that files
 * announces.
 */
import type { AssetKind } from '../AssetKind';
import { createCatalogue } from './catalogue';

export const catalogue: AssetKind = {
  name: 'catalogue',
  stage: 'first',
  module: import.meta.url,
  files: () => ['data/all-data.json'],
  make: (write) => write('data/all-data.json', JSON.stringify(createCatalogue())),
};
