import { HttpError } from '../http/HttpError';
import type { Picture } from '../http/Router';
import type { Store } from './database';

/** What the kinds of picture that the app sends begin with, and what ends them; cameras write more behind that. */
const SIGNATURES: Record<string, [start: Buffer, end: Buffer]> = {
  'image/jpeg': [Buffer.from([0xff, 0xd8, 0xff]), Buffer.from([0xff, 0xd9])],
  'image/png': [Buffer.from('\x89PNG', 'latin1'), Buffer.from('IEND')],
  'image/gif': [Buffer.from('GIF8'), Buffer.from(';')],
};

export const SIZE_NAMES = { small: '200x108', medium: '600x325', large: '1200x600' };
export type PictureKind = 'car' | 'capture';

/** Reads a picture out of Base64 text, with or without a data address around it. */
export function decodePicture(text: unknown, allowed: string[]): Picture {
  if (typeof text !== 'string' || !text) throw new HttpError(400, 'The picture is missing.');
  const bytes = Buffer.from(text.slice(text.indexOf(',') + 1), 'base64');
  return { type: requirePictureType(bytes, allowed), bytes };
}

export function requirePictureType(bytes: Buffer, allowed: string[]): string {
  const type = allowed.find((name) => {
    const [start, end] = SIGNATURES[name]!;
    return bytes.indexOf(start) === 0 && bytes.includes(end, start.length);
  });
  if (!type) throw new HttpError(400, `This is no picture of the kind ${allowed.join(' or ')}.`);
  return type;
}

/** The picture store: everything below the cloud root that is not made with the assets. */
export class Pictures {
  constructor(private readonly store: Store) {}

  save(path: string, { type, bytes }: Picture): void {
    this.store
      .prepare('INSERT OR REPLACE INTO pictures (path, type, bytes) VALUES (?, ?, ?)')
      .run(path, type, bytes);
  }

  /** Shows a picture of the asset tree under all size names of a car that has no render of its own. */
  linkAsset(carId: number, asset: string): void {
    const link = this.store.prepare("INSERT INTO pictures (path, type, asset) VALUES (?, 'image/jpeg', ?)");
    for (const size of Object.values(SIZE_NAMES)) link.run(`car/${carId}_${size}.jpg`, asset);
  }

  find(path: string): Picture | undefined {
    return this.store
      .prepare<[string], Picture>('SELECT type, bytes FROM pictures WHERE path = ? AND bytes IS NOT NULL')
      .get(path);
  }

  /** The picture of the asset tree that is shown instead; each edition has one there. */
  findAsset(path: string): string | undefined {
    if (path.startsWith('defaults/')) return path.replace('defaults/', 'mobile/');
    return this.store
      .prepare<[string], { asset: string }>('SELECT asset FROM pictures WHERE path = ? AND bytes IS NULL')
      .get(path)?.asset;
  }

  /** Keeps one picture under all its size names; the app scales what it shows. Returns the file names. */
  saveAllSizes(kind: PictureKind, carId: number, version: number, picture: Picture): Record<string, string> {
    const filenames: Record<string, string> = {};
    for (const [name, size] of Object.entries(SIZE_NAMES)) {
      filenames[name] = `${carId}_${size}_${version}.jpg`;
      this.save(`${kind}/${filenames[name]}`, picture);
      this.save(`${kind}/${carId}_${size}.jpg`, picture);
    }
    return filenames;
  }

  removeAllOf(carId: number): void {
    for (const kind of ['car', 'capture']) {
      this.store.prepare("DELETE FROM pictures WHERE path LIKE ? ESCAPE '!'").run(`${kind}/${carId}!_%`);
    }
  }
}
