/*
 * Runs the analytics controller against the real tag table and catches its tags in an array
 * instead of sending them. A fresh controller per test resets previousPage and a replaced getter,
 * but the data that fills the placeholders is one module-level object, so what a test writes there
 * stays for the tests after it. Expecting 'logged out' or an empty download text therefore rests
 * on no earlier test having written those fields.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AnalyticsController, type AnalyticsTag } from './AnalyticsController';
import { analyticsMapping } from './analyticsMapping';
import { shortenName, tags } from './tagTable';

let analytics: AnalyticsController;
let sent: AnalyticsTag[];

beforeEach(() => {
  analytics = new AnalyticsController();
  sent = [];
  analytics.analyticsCall = (tag) => sent.push(tag);
});

test('whatever the table and the aliases name can be reported, but for one tag that lacks its getter', () => {
  // The table's keys are all full names and then all short ones, so the one failing tag shows up
  // twice. A get() that throws counts as a failure, just like an empty result.
  const failures = [...tags.keys(), ...analyticsMapping.keys()].filter((name) => {
    try {
      return !analytics.get(name);
    } catch {
      return true;
    }
  });
  expect(failures).toEqual(['zq: experience: customizer: share: vosk talvino', 'share']);
});

test('a link carries its own variables, the defaults, and nothing that is empty or left to the library', () => {
  vi.stubGlobal('navigator', { language: 'es-MX' });
  // Given to replace() as a plain string, "$&" would be swapped for the matched placeholder; it
  // has to arrive unchanged in prop49 and eVar49.
  analytics.data.customizer.saveType = 'from $& scratch';
  analytics.report('saveSuccessFromScratch');
  vi.unstubAllGlobals();
  const shared = (kind: string) => ({
    [`${kind}48`]: 'finish customization',
    [`${kind}49`]: 'from $& scratch',
    [`${kind}4`]: 'esp',
    [`${kind}11`]: 'zq:experience:customizer:',
    [`${kind}12`]: '2015',
    [`${kind}14`]: 'vosk-us',
    [`${kind}15`]: expect.any(String),
    [`${kind}16`]: 'vosk talvino',
    [`${kind}42`]: 'logged out',
    [`${kind}45`]: 'registered: talvino customizer',
    [`${kind}54`]: 'ui:rad:pc',
  });
  expect(sent).toEqual([
    {
      pev2: 'zq: experience: customizer: save: vosk talvino',
      sProps: { prop5: 'customizer: save car', ...shared('prop') },
      eVars: shared('eVar'),
      events: { event43: 'x' },
      'VOSK DART/Double Click: https': 'vosk talvino',
      'VOSK DART/Double Click: u1': 'vosktalvino',
      'VOSK DART/Double Click: u6': '0',
      'AdLens: brand: brand': 'vosk',
      'AdLens: site: site': 't1',
      'AdLens: 1st call: cat': 'tccomp',
      once: true,
    },
  ]);
});

test('a tag without a name sends only the variables that are sent empty', () => {
  analytics.report('garage');
  expect(sent).toEqual([
    {
      sProps: { prop5: '', prop48: '', prop49: '' },
      eVars: { eVar48: '', eVar49: '' },
      events: {},
    },
  ]);
});

test('placeholders take what is known at the moment of the report', () => {
  const { data } = analytics;
  const prop5 = (name: string) => analytics.get(name).sProps.prop5;
  Object.assign(data.game.upgrades, { category: 'brakes', part: 'Stage 2' });
  analytics.report('gamePartSummary');
  const page = 'zq:experience:customizer:challenge:upgrade:brakes:details:Stage 2';
  expect(sent[0]).toMatchObject({ pageName: `${page}:vosk talvino`, eVars: { eVar11: page } });
  // This report has to leave previousPage alone, which report() does for a tag that counts once or
  // has no pageName: the login tag below still names the upgrade page.
  analytics.report('changeEnvironment3');
  expect(analytics.get('login').sProps.prop11).toBe(page);

  expect(prop5('download')).toBe('customizer: download ');
  data.download = 'gif';
  expect(prop5('download')).toBe('customizer: download gif');
  data.community.customizable = false;
  expect(prop5('carDetails')).toBe('customizer: community: not customizable');
  Object.assign(data.streetview, { action: 'share' });
  data.share.socialNetwork = 'email';
  expect(prop5('streetViewShareButton')).toBe('customizer: street view: share:email');
  // Getters are looked up on the instance at each get(), so an assigned one takes effect at once.
  analytics.getAnalyticsChallengeType = () => 'facebook';
  expect(prop5('challenge:post challenge:start')).toBe('facebook');
});

test('names are trimmed for a report only, and unknown ones are refused', () => {
  analytics.report(' colors ');
  // "<category>" is part of the tag's short name and is matched literally; only the text of pev2
  // has it filled in.
  analytics.report('challenge: upgrade: <category>: content: action');
  expect(sent.map(({ pev2 }) => shortenName(pev2!))).toEqual([
    'customize:configure',
    expect.stringMatching(/^challenge:upgrade:.*:content:action$/),
  ]);
  expect([' colors ', 'colors', 'constructor'].map((name) => analytics.has(name))).toEqual([
    false,
    true,
    false,
  ]);
  // report() trims the pieces first, so this is looked up as 'zq:experience:customizer:home:vosk
  // talvino', which is no key.
  expect(() => analytics.report('zq: experience: customizer: home: vosk talvino')).toThrow(
    'Error creating analytics tag.',
  );
  expect(() => analytics.report(undefined as never)).toThrow('Analytics - Alias is not a string');
});
