type Texts = Record<string, string>;

/** A report on its way to the page that measures. */
export interface AnalyticsMessage {
  /** The name of a link … */
  pev2?: string;
  /** … or of a page. */
  pageName?: string;
  sProps?: Texts;
  eVars?: Texts;
  /** Each name with a comma behind it. */
  events?: string;
  /** Only the first one of a run counts. */
  once?: true;
  /** Digest of the device's advertising identifier. */
  idfa?: string | null;
  /** For the advertisers. */
  [field: `${string}: ${string}`]: string;
}
