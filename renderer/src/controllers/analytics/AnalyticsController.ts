import { analyticsMapping } from './analyticsMapping';
import {
  defaults,
  normalizeName,
  type References,
  shortenName,
  stringCache,
  type TagRecord,
  tags,
} from './tagTable';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    analytics: AnalyticsController;
  }
}

type Texts = Record<string, string>;

/** What is told about one moment. */
export interface AnalyticsTag {
  /** The name of a link … */
  pev2?: string;
  /** … or of a page. */
  pageName?: string;
  sProps: Texts;
  eVars: Texts;
  events: Texts;
  once?: true;
  /** For the advertisers. */
  [field: `${string}: ${string}`]: string;
}

/** What the reports of this moment are about: sections and forms write it before they report. */
const data = {
  userLogin: { logInPlatform: 'logged out', loginType: 'logged out' },
  customizer: { saveType: '', changeType: '' },
  share: { type: '', socialNetwork: '' },
  download: '',
  community: { customizable: true, section: '' },
  streetview: { action: '' },
  game: { challenge: { type: '' }, upgrades: { category: '', part: '' } },
};
export type AnalyticsData = typeof data;

/** Placeholders in the tags' texts, and who fills them. */
const getters = {
  'email|twitter|facebook|google': 'getAnalyticsLoginType',
  'capture|experience|gif': 'getAnalyticsShareType',
  'capture|pdf|gif': 'getAnalyticsDownloadType',
  'capture|pdf|gif |rezezi': 'getAnalyticsDownloadType',
  'from scratch|from existing': 'getAnalyticsSaveType',
  'add part | colorize': 'getAnalyticsChangesType',
  'all cars|customizable cars': 'getAnalyticsCommunitySection',
  'customizable|not customizable': 'getAnalyticsCustomizationStatusType',
  'current location|select location|rotate|capture|share:{<social network>|email}|download':
    'getAnalyticsStreewViewData',
  category: 'getAnalyticsCategory',
  'part name': 'getAnalyticsPartName',
  'email|facebook|leaderboard': 'getAnalyticsChallengeType',
  'eng|esp': 'getAnalyticsLanguage',
  'value of previous page load': 'getAnalyticsPreviousPageLoad',
  MY: 'getAnalyticsModelYear',
  'see plan - login': 'getAnalyticsLogin',
  'pc|app': 'getAnalyticsPlatform',
  nameplate: 'getAnalyticsNamePlate',
} as const satisfies Record<string, keyof AnalyticsController>;

const isGetterName = (name: string): name is keyof typeof getters => Object.hasOwn(getters, name);

/** "<name>", or "{name}" up to the last brace, as such a name may hold braces itself. */
const PLACEHOLDER = /<([^<>]*)>|\{(.*)\}/g;
/** Left to the measuring library. */
const AUTO = 'auto';
/** These are sent even when they are empty. */
const ALWAYS_SENT = new Set(['prop5', 'prop48', 'prop49', 'eVar48', 'eVar49']);

/** The tag's own fields come first, and win. */
const withDefaults = (own: References = {}, others: References): References => ({
  ...own,
  ...others,
  ...own,
});

/** Everything that the app reports goes through here: from the name of a moment to all that is told about it. */
export class AnalyticsController {
  readonly data: AnalyticsData = data;
  /** Short name of the page that the user saw last. */
  previousPage = '';
  /** Takes the tags away. */
  analyticsCall?: (tag: AnalyticsTag) => void;

  getAnalyticsLoginType = () => data.userLogin.loginType;
  getAnalyticsShareType = () => data.share.type;
  getAnalyticsDownloadType = () => data.download;
  getAnalyticsSaveType = () => data.customizer.saveType;
  getAnalyticsChangesType = () => data.customizer.changeType;
  getAnalyticsCommunitySection = () => data.community.section;
  getAnalyticsCustomizationStatusType = () =>
    data.community.customizable ? 'customizable' : 'not customizable';
  getAnalyticsSocialNetwork = () => data.share.socialNetwork;
  getAnalyticsStreewViewData = () => {
    const { action } = data.streetview;
    return action === 'share' ? `share:${this.getAnalyticsSocialNetwork()}` : action;
  };
  getAnalyticsCategory = () => data.game.upgrades.category;
  getAnalyticsPartName = () => data.game.upgrades.part;
  getAnalyticsChallengeType = () => data.game.challenge.type;
  getAnalyticsLanguage = () => (globalThis.navigator?.language.includes('es') ? 'esp' : 'eng');
  getAnalyticsPreviousPageLoad = () => `zq:experience:customizer:${this.previousPage}`;
  getAnalyticsModelYear = () => '2015';
  getAnalyticsLogin = () => data.userLogin.logInPlatform;
  getAnalyticsPlatform = () => 'pc';
  getAnalyticsNamePlate = () => 'nameplate unavailable';

  /** Tells what has just happened, by the name of a tag or by an alias. */
  report = (alias: string): void => {
    if (typeof alias !== 'string') throw new Error('Analytics - Alias is not a string');
    const tag = this.get(normalizeName(alias));
    // What counts once is also reported where it is no page: surroundings change with many screens.
    if (tag.pageName && !tag.once) this.previousPage = shortenName(tag.pageName);
    if (this.analyticsCall) this.analyticsCall(tag);
    else
      console.error(
        'You did not assign Desktop analytics or Mobile analytics function to this controller in the respective renderer-behaviours',
      );
  };

  /** Whether there is something to report under this name. */
  has(alias: string): boolean {
    return this.getRawTag(alias) !== undefined;
  }

  /** The tag as it would be reported now. */
  get(alias: string): AnalyticsTag {
    const record = this.getRawTag(alias);
    if (!record) throw new Error('Error creating analytics tag.');
    const { sProps, eVars, events, once, ...fields } = record;
    const { sPropDefaults, eVarDefaults, eventDefaults, generalDefaults } = defaults;
    return {
      ...this.resolve(withDefaults(fields, generalDefaults)),
      sProps: this.resolve(withDefaults(sProps, sPropDefaults)),
      eVars: this.resolve(withDefaults(eVars, eVarDefaults)),
      events: this.resolve(withDefaults(events, eventDefaults)),
      ...(once && { once }),
    };
  }

  /** A copy of what the table says. */
  getRawTag(key: string): TagRecord | undefined {
    return structuredClone(tags.get(key) ?? tags.get(analyticsMapping.get(key) ?? ''));
  }

  getAnalyticsDataMethod(placeholder: string): () => string {
    if (!isGetterName(placeholder)) throw new Error('Analytics method does not exist.');
    return this[getters[placeholder]];
  }

  /** Replaces references by their texts, and leaves out what has none. */
  private resolve(references: References): Texts {
    const texts: Texts = {};
    for (const [key, reference] of Object.entries(references)) {
      const text = stringCache[Number(reference.slice(2))]!;
      if (text === AUTO || (text === '' && !ALWAYS_SENT.has(key))) continue;
      // By a function: in a plain text, signs such as "$&" would have a meaning.
      texts[key] = text.replace(PLACEHOLDER, (_match, inAngles?: string, inBraces?: string) =>
        this.getAnalyticsDataMethod(inAngles ?? inBraces ?? '').call(this),
      );
    }
    return texts;
  }
}
