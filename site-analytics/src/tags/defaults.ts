/*
 * Lists the variables, events and general fields that tags carry, each with the text it holds when
 * a tag says nothing. Compact number lists go through `named` to become keys, and `fill` gives
 * each key its text or an empty one. `createTagTable` copies these groups into the table, and
 * reads them to find what a tag without variables must empty.
 */
import { deployment } from '@talvino/deployment/services';

/** Numbers and ranges of them, as in "1 3-25 30", become names. */
const named = (kind: string, numbers: string): string[] =>
  numbers.split(' ').flatMap((range) => {
    // A single number is a range of one, as `last` falls back to `first`: "1" gives prop1 alone,
    // while "3-25" gives 23 names from prop3 to prop25.
    const [first = 0, last = first] = range.split('-').map(Number);
    return Array.from({ length: last - first + 1 }, (_, i) => `${kind}${first + i}`);
  });

/**
 * The names decide what exists: a text whose key is not among them is dropped silently, so a new
 * default needs its number in the list, too.
 */
const fill = (names: string[], texts: Record<string, string> = {}): Record<string, string> =>
  Object.fromEntries(names.map((name) => [name, texts[name] ?? '']));

/** What a traffic variable and the conversion variable of the same number hold unless a tag says otherwise. */
const shared = {
  4: '{eng|esp}',
  11: '<value of previous page load>',
  12: '<MY>',
  14: 'vosk-us',
  15: deployment.analytics.vehicleSite.domain,
  16: 'vosk talvino',
  42: '<see plan - login>',
  45: 'registered: talvino customizer',
  54: 'ui:rad:{pc|app}',
};
/**
 * The "auto" entries come last and would replace a shared text of the same number.
 */
const withShared = (kind: string, leftToLibrary: number[]) => ({
  ...Object.fromEntries(Object.entries(shared).map(([number, text]) => [`${kind}${number}`, text])),
  ...Object.fromEntries(leftToLibrary.map((number) => [`${kind}${number}`, 'auto'])),
});

const AD_NETWORK = 'VOSK DART/Double Click';

/** Every variable that a tag carries beside its own. */
export const defaults = {
  sPropDefaults: fill(
    named('prop', '1 3-25 30 31 33-35 39 42 44 45 48-50 54-57'),
    withShared('prop', [8, 13, 17, 19, 30, 31, 33, 35]),
  ),
  eVarDefaults: fill(
    named('eVar', '1-4 6-8 10-25 27-33 35 42 44 45 48-50 54-58 61-63 65 66'),
    withShared('eVar', [7, 8, 13, 29, 31]),
  ),
  eventDefaults: fill(named('event', '1-6 8-10 12-21 26 27 41-44 47 56-62'), { event17: 'auto' }),
  generalDefaults: fill([
    'pev2',
    'pageName',
    'Event7',
    'EVENTS - Cross Domain: s_ZIP:',
    'EVENTS - Cross Domain: s_State:',
    ...['https', 'src', 'type', '1st call: cat', '2nd Call: cat', '3rd Call: cat'].map(
      (field) => `${AD_NETWORK}: ${field}`,
    ),
    ...named(`${AD_NETWORK}: u`, '1-6'),
    'AdLens: brand: brand',
    'AdLens: site: site',
    'AdLens: 1st call: cat',
    'AdLens: 2nd Call: cat',
    'AdLens: :',
  ]),
};
