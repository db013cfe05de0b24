import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { AssetKind } from '../AssetKind';

/**
 * Type imports are passed over, as they leave nothing at run time.
 */
const IMPORTS = /^(?:import|export)\s+(?!type\b)(?:[^'";]*?\sfrom\s+)?'([^']+)'/gm;
const lockFile = fileURLToPath(new URL('../../../package-lock.json', import.meta.url));
const versions: Record<string, { version?: string }> = JSON.parse(readFileSync(lockFile, 'utf8')).packages;

function resolveImport(name: string, file: string): string {
  if (!name.startsWith('.')) return createRequire(file).resolve(name);
  const path = join(dirname(file), name);
  // Only a path with an extension can match, so a folder is not taken for a module: `./detail` is
  // tried as `detail.ts`, then as `detail/index.ts`.
  const found = [path, `${path}.ts`, `${path}/index.ts`].find(
    (candidate) => /\.\w+$/.test(candidate) && existsSync(candidate),
  );
  if (!found) throw new Error(`${file} imports ${name}, which is not there`);
  return found;
}

/** Own modules by path, and packages by name and version. */
function collectSources(file: string, sources: Map<string, string>): void {
  if (sources.has(file)) return;
  const text = readFileSync(file, 'utf8');
  // Entered before the imports are followed, so that modules which import each other end the
  // recursion.
  sources.set(file, text);
  if (!file.endsWith('.ts')) return;
  for (const [, name = ''] of text.matchAll(IMPORTS)) {
    if (name.startsWith('.') || name.startsWith('@talvino/'))
      collectSources(resolveImport(name, file), sources);
    else sources.set(name, versions[`node_modules/${name.match(/^(@[^/]+\/)?[^/]+/)![0]}`]?.version ?? '');
  }
}

/** Changes when the kind would be made differently: with its sources, and those of the kinds that it needs. */
export function fingerprint({ module, needs = [], reads }: AssetKind): string {
  const sources = new Map<string, string>();
  collectSources(fileURLToPath(module), sources);
  const hash = createHash('sha256');
  // The text of a table stays out, since its records are hashed below in its place.
  for (const [file, text] of sources)
    if (!reads?.tables.some((table) => file.endsWith(table))) hash.update(text).update('\0');
  if (reads) hash.update(JSON.stringify(reads.records));
  for (const other of needs) if (!other.isList) hash.update(fingerprint(other));
  return hash.digest('hex').slice(0, 16);
}
