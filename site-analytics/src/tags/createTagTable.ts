/*
 * Turns the short tag records into the table that the app reads. For each tag, `variablesOf` works
 * out traffic variables, conversion variables and events, and `createTagTable` adds the full name
 * and the adverts. The texts then pass through `refer`, which stores them in one shared list and
 * hands back their numbers. The tags go first and the defaults after them, so both point into the
 * same list.
 */
import { defaults } from './defaults';
import { type TagSource, tags } from './tags';

type Texts = Record<string, string>;

const prefixed = (kind: string, texts: Record<number, string> = {}): Texts =>
  Object.fromEntries(Object.entries(texts).map(([number, text]) => [`${kind}${number}`, text]));

/** The keys that have a default, emptied: the tag then goes without them. */
const emptied = (texts: Texts): Texts =>
  Object.fromEntries(
    Object.entries(texts)
      .filter(([, text]) => text)
      .map(([key]) => [key, '']),
  );

function variablesOf({ kind, props, both = {}, events = [], withoutIdentifiers }: TagSource, page: string) {
  const { sPropDefaults, eVarDefaults, eventDefaults } = defaults;
  // Such a tag sends none of its own variables. Defaults that hold a text are overridden with an
  // empty one: of the events, that leaves just event17, whose default is "auto".
  if (kind === 'none')
    return {
      sProps: emptied(sPropDefaults),
      eVars: emptied(eVarDefaults),
      events: emptied(eventDefaults),
    };
  // A tag's own 11 wins over the page name because it is spread later: "model" puts "zq:
  // experience: model" there.
  const shared = kind === 'page' ? { 11: page, ...both } : both;
  return {
    sProps: { ...prefixed('prop', props), ...prefixed('prop', shared) },
    eVars: { ...prefixed('eVar', shared), ...(withoutIdentifiers && { eVar31: '' }) },
    events: {
      ...Object.fromEntries(events.map((number) => [`event${number}`, 'x'])),
      ...(withoutIdentifiers && { event17: '' }),
    },
  };
}

/** The table that the app reads: each text stands in it once, and everything else refers to the texts by number. */
export function createTagTable() {
  const stringCache: string[] = [];
  // The number is the text's place in the list, so the first text becomes "%%0" and a repeated one
  // gets its old number back. Entries must not be moved or removed once referred to.
  const refer = (text: string): string => {
    if (!stringCache.includes(text)) stringCache.push(text);
    return `%%${stringCache.indexOf(text)}`;
  };
  const referAll = (texts: Texts): Texts =>
    Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, refer(text)]));

  const entries = tags.map((source) => {
    const { name, kind, isUnspaced, adverts = {}, once } = source;
    const colon = isUnspaced ? ':' : ': ';
    const page = ['zq', 'experience', 'customizer', name].join(colon);
    const fullName = `${page}${colon}vosk talvino`;
    // Groups without a single key are left out of the record.
    const variables = Object.entries(variablesOf(source, page)).filter(
      ([, texts]) => Object.keys(texts).length,
    );
    const record = {
      ...(kind === 'link' && { pev2: refer(fullName) }),
      ...(kind === 'page' && { pageName: refer(fullName) }),
      ...Object.fromEntries(variables.map(([group, texts]) => [group, referAll(texts)])),
      ...referAll(adverts),
      ...(once && { once }),
    };
    return [fullName, record] as const;
  });
  return {
    stringCache,
    defaults: Object.fromEntries(Object.entries(defaults).map(([name, texts]) => [name, referAll(texts)])),
    tags: Object.fromEntries(entries),
  };
}
