import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';
import { pathInside } from '../http/files';

const folder = fileURLToPath(new URL('../../pages', import.meta.url));
const { resolve } = createRequire(import.meta.url);
const FONT =
  /^fonts\/((barlow|barlow-condensed|figtree|bricolage-grotesque|newsreader)-latin-(\w+)-normal\.woff2)$/;

/** The file below the stand-ins' own address: style, marks and pictures, and letters from their packages. */
export function findPageFile(path: string): string | undefined {
  const [, file, family, weight] = FONT.exec(path) ?? [];
  if (!file) return pathInside(folder, path);
  return resolve(`@fontsource${weight === 'wght' ? '-variable' : ''}/${family}/files/${file}`);
}
