/** A moment that the app reports, as people write it down. `createTagTable` fills in what follows from this. */
export interface TagSource {
  /** Stands between "zq: experience: customizer:" and ": vosk talvino". */
  name: string;
  /** Newer names have no blanks after their colons. */
  isUnspaced?: true;
  /**
   * Decides where the full name goes: into pev2 for a link, into pageName and variable 11 for a
   * page, nowhere for "none". With "none", `createTagTable` also ignores props, both and events,
   * but still takes over adverts and once.
   */
  kind: 'link' | 'page' | 'none';
  /** Traffic variables. */
  props?: Record<number, string>;
  /** Texts that a traffic variable and the conversion variable of the same number share. */
  both?: Record<number, string>;
  /**
   * Bare numbers: 43 becomes the key event43 with the text "x".
   */
  events?: number[];
  /**
   * Keys are whole field names and go into the record without a prefix, so they must be spelled as
   * in `generalDefaults`.
   */
  adverts?: Record<string, string>;
  /** Only the first one of a run counts. */
  once?: true;
  /** Leaves these out, also where the library would fill them. */
  withoutIdentifiers?: true;
}

/**
 * Has to match the constant of the same name in defaults.ts, or the fields set here would no
 * longer meet their defaults.
 */
const AD_NETWORK = 'VOSK DART/Double Click';
/**
 * Yields a record with one entry, which can serve as a tag's whole adverts or be spread into a
 * larger set.
 */
const atAdNetwork = (https: string) => ({ [`${AD_NETWORK}: https`]: https });
/**
 * Without a second argument the https entry is missing and its default stays in force:
 * `advertise('downld')` gives five entries, `advertise('tcexp', CAR)` six.
 */
const advertise = (category: string, https?: string) => ({
  ...(https && atAdNetwork(https)),
  [`${AD_NETWORK}: u1`]: 'vosktalvino',
  [`${AD_NETWORK}: u6`]: '0',
  'AdLens: brand: brand': 'vosk',
  'AdLens: site: site': 't1',
  'AdLens: 1st call: cat': category,
});

/**
 * Fills the https field of tags that concern the car in general. Share tags pass "<nameplate>"
 * there instead.
 */
const CAR = 'vosk talvino';
/**
 * Several tags use this same object, so it must not be changed in place. Spreading it is shallow:
 * a tag that adds its own `both` replaces the whole record and has to spread `experience.both` as
 * well, as "model" does to keep 48 and 49 beside its 11.
 */
const experience = { both: { 48: 'experience', 49: 'talvino customizer' }, events: [43] };

/**
 * What a tag may add for itself. Name, kind and spacing are excluded because the helpers below set
 * them, and details spread over those would otherwise be able to replace them.
 */
type Details = Omit<TagSource, 'name' | 'kind' | 'isUnspaced'>;
/**
 * Works in two steps: the first call fixes kind and spacing, the second takes a name and details
 * and returns the record. Without the second argument of the first call, `isUnspaced` stays
 * undefined and the full name gets ": " between its parts.
 */
const tag =
  (kind: TagSource['kind'], isUnspaced?: true) =>
  (name: string, details: Details = {}): TagSource => ({ name, kind, isUnspaced, ...details });
/** Most links are told apart by the fifth variable, too. */
const link = (name: string, prop5: string, details: Details = {}) =>
  tag('link')(name, { ...details, props: { 5: prop5 } });
/**
 * "home" becomes "zq: experience: customizer: home: vosk talvino".
 */
const page = tag('page');
/**
 * For moments that are listed by name but carry no variables of their own.
 */
const nameless = tag('none');
/**
 * The same as `page` without blanks: "gif:4:phrase" becomes
 * "zq:experience:customizer:gif:4:phrase:vosk talvino". Colons inside the name are kept as
 * written, so they have to follow the same style by hand.
 */
const newPage = tag('page', true);
const newNameless = tag('none', true);
/**
 * Puts "challenge:" before the name and empties eVar31 and event17, which would otherwise fall
 * back to "auto". Race tags of another kind, like the link for buying a part, cannot use it and
 * set `withoutIdentifiers` themselves.
 */
const racePage = (name: string, details: Details = {}) =>
  newPage(`challenge:${name}`, { withoutIdentifiers: true, ...details });

/**
 * Names must differ, since they become keys of the table. The order matters as well: texts are
 * numbered as they are first met, so a tag put in the middle shifts later references, and the JSON
 * file has to be written again after any change here. Parts in braces or angle brackets, such as
 * "{email|facebook|leaderboard}", are copied into the table as plain text.
 */
export const tags: TagSource[] = [
  link('register', 'customizer: register'),
  link('register complete', 'customizer: register complete', {
    both: { 48: 'event: register', 49: 'talvino customizer' },
    events: [14, 43],
  }),
  link('login', 'customizer: login'),
  link('login complete', 'customizer: login complete:{email|twitter|facebook|google}', {
    both: { 48: 'event: login', 49: 'talvino customizer' },
    events: [47],
  }),
  link('logout', 'customizer: logout'),
  link('reset password: 0', 'customizer: reset password', { adverts: atAdNetwork(CAR) }),
  link('reset password: 1: email sent', 'customizer: reset password: email sent', {
    adverts: atAdNetwork(CAR),
  }),
  link('reset password: 2: new password', 'customizer: reset password: new password', {
    adverts: atAdNetwork(CAR),
  }),
  link('reset password: 3: complete', 'customizer: reset password: complete', { adverts: atAdNetwork(CAR) }),

  link('share: start', 'customizer: {capture|experience|gif}: share: start', {
    adverts: advertise('tcshare', '<nameplate>'),
  }),
  link('share', 'customizer: {capture|experience|gif}: share: <see plan>', {
    adverts: advertise('tcshare', '<nameplate>'),
  }),
  link('download', 'customizer: download {capture|pdf|gif |rezezi}', {
    events: [15],
    adverts: advertise('downld'),
    once: true,
  }),

  page('home', { ...experience, adverts: advertise('tcexp', CAR) }),
  link('dashboard', 'customizer: dashboard', { once: true }),
  page('model', {
    both: { ...experience.both, 11: 'zq: experience: model' },
    events: [43],
    adverts: advertise('tcst', CAR),
  }),
  page('customize', {
    both: { 48: 'start customization', 49: '{from scratch|from existing}' },
    events: [43],
  }),
  link('customize: configure', 'customizer: configure: <add part | colorize>', { once: true }),
  link('customize: configure:scroll', 'customizer: configure:scroll'),
  link('customize: zoom', 'customizer: customize: zoom', { once: true }),
  link('customize: rev engine', 'customizer: rev engine', { once: true }),
  link('save', 'customizer: save car', {
    both: { 48: 'finish customization', 49: '{from scratch|from existing}' },
    events: [43],
    adverts: advertise('tccomp', CAR),
    once: true,
  }),
  page('capture', experience),
  link('capture: rotate', 'customizer: capture: rotate', { once: true }),
  link('capture: zoom', 'customizer: capture: zoom', { once: true }),
  page('summary', { props: { 5: 'customizer: summary' } }),
  link('summary: change dealer', 'customizer: summary: change dealer', { once: true }),
  page('environments', { ...experience, adverts: atAdNetwork(CAR), once: true }),
  page('all parts', { ...experience, adverts: atAdNetwork(CAR), once: true }),
  page('extras', { ...experience, adverts: atAdNetwork(CAR), once: true }),

  page('community', { props: { 5: 'customizer: community: {all cars|customizable cars}' } }),
  page('community: search results'),
  page('community: details', { props: { 5: 'customizer: community: {customizable|not customizable}' } }),
  link('community: details: rotate', 'customizer: community: details: rotate', { once: true }),
  link('community: details: zoom', 'customizer: community: details: zoom', { once: true }),
  nameless('community: user profile'),
  nameless('garage'),

  link(
    'street view: content: action',
    'customizer: street view: {current location|select location|rotate|capture|share:{<social network>|email}|download}',
  ),
  nameless('street view: street'),

  newPage('gif:1:background'),
  newPage('gif:2:opening angle'),
  newPage('gif:3:close up'),
  newPage('gif:4:phrase'),
  newPage('gif:4a:phrase creator'),
  newPage('gif:5:complete'),
  newNameless('gif:content:action'),

  newPage('rezezi:1:angle'),
  newPage('rezezi:2:background'),
  newPage('rezezi:3:choose phrase'),
  newPage('rezezi:4:custom phrase'),
  newPage('rezezi:5:complete'),

  racePage('terms'),
  racePage('splash'),
  racePage('home'),
  racePage('badges'),
  racePage('record'),
  racePage('upgrade'),
  racePage('upgrade:<category>'),
  racePage('upgrade:<category>:details:<part name>'),
  {
    name: 'challenge:upgrade:<category>:content:action',
    isUnspaced: true,
    kind: 'link',
    props: { 5: 'content:challenge:buy and install:<part name>' },
    withoutIdentifiers: true,
  },
  racePage('select car'),
  racePage('start race'),
  racePage('finish race'),
  racePage('post challenge:place bet'),
  racePage('post challenge:start', { props: { 5: '{email|facebook|leaderboard}' } }),
  newNameless('challenge:post challenge:complete'),
];
