import table from '../../../assets/data/analytics.json';

/** Points at a text of the table's cache: "%%" and its number. */
export type References = Record<string, string>;

export interface TagRecord {
  pev2?: string;
  pageName?: string;
  sProps?: References;
  eVars?: References;
  events?: References;
  /** Only the first one of a run counts. */
  once?: true;
}

const PREFIX = 'zq:experience:customizer:';
const SUFFIX = ':vosk talvino';

export const normalizeName = (name: string): string =>
  name
    .split(':')
    .map((piece) => piece.trim())
    .join(':');

/** What tells a tag's full name from all others. */
export const shortenName = (fullName: string): string =>
  normalizeName(fullName).slice(PREFIX.length, -SUFFIX.length);

const full = Object.entries(table.tags as Record<string, TagRecord>);

export const { defaults, stringCache } = table;
/** Every tag by its full and by its short name. */
export const tags: ReadonlyMap<string, TagRecord> = new Map([
  ...full,
  ...full.map(([name, record]) => [shortenName(name), record] as const),
]);
