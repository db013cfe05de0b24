/*
 * Takes in what the app and its advertisers count and shows it on one page. Each counting route
 * reduces its request to a name and text variables and passes them to `collect`, which stores the
 * hit and writes it to the pages that watch `/live`. The page at the root renders the stored hits
 * on the server, while `/hits` gives the same list as data.
 */
import { type Fields, isRecord, readFields } from '../http/body';
import { HttpError } from '../http/HttpError';
import { type Request, Router } from '../http/Router';
import { html } from '../pages/html';
import { bar, page } from '../pages/page';
import { collect, hits, showHit, watch } from './collector';

/** The fields of a record that are texts. */
const textsOf = (value: unknown): Record<string, string> =>
  Object.fromEntries(
    Object.entries(isRecord(value) ? value : {}).filter(
      (entry): entry is [string, string] => typeof entry[1] === 'string',
    ),
  );

/**
 * The list may end with a comma: "event1,event2," gives two names, as empty parts are dropped. A
 * missing or different value gives no events.
 */
const splitEvents = ({ events }: Fields): string[] =>
  typeof events === 'string' ? events.split(',').filter(Boolean) : [];

/** An advertiser's page or picture, loaded only to be counted. */
const countActivity = ({ params: [fields = ''] }: Request) => {
  // The fields stand in the path, separated by semicolons: "src=100;cat=visit" becomes src "100"
  // and cat "visit". Anything after a second equals sign in a field is cut off.
  const variables = Object.fromEntries(fields.split(';').map((field) => field.split('=', 2)));
  collect({ kind: 'pixel', service: 'Ad network', name: variables.cat ?? '', variables });
  // An empty document is enough, as the hit is already counted by now.
  return { file: { type: 'text/html; charset=utf-8', bytes: new Uint8Array() } };
};

/**
 * The route fixes the name, and the whole query becomes the variables. It returns a handler, so
 * one function serves both kinds of address.
 */
const countSearchAd =
  (name: string) =>
  ({ query }: Request): undefined => {
    collect({ kind: 'pixel', service: 'Search ad', name, variables: Object.fromEntries(query) });
  };

/**
 * Value, label and whether the filter's box starts out ticked: signals are the ones that do not. A
 * value has to equal the hit's `kind`, which `showHit` writes into `data-kind`.
 */
const kinds = [
  ['page', 'Pages', true],
  ['link', 'Links', true],
  ['pixel', 'Pixels', true],
  ['signal', 'Signals', false],
] as const;

/** Everybody who would count what the user does: here all hits end on one page. */
export const analyticsRoutes = new Router({
  'GET /': () =>
    page({
      title: 'Analytics',
      mark: 'analytics',
      look: 'tool collector',
      head: html`<script type="module" src="/stand-ins/analytics.js"></script>`,
      body: html`${bar('Analytics', 'analytics', '/analytics/')}
        <main>
          <h1>Hits</h1>
          <form class="filter">
            <label class="field">Name or value <input type="search" name="words" autocomplete="off"></label>
            ${kinds.map(
              ([kind, label, isShown]) =>
                html`<label><input type="checkbox" name="kind" value="${kind}" ${isShown && 'checked'}> ${label}</label>`,
            )}
            <output class="count"></output>
          </form>
          <div class="card hits" data-source="/analytics/live">${hits.map(showHit)}</div>
        </main>`,
      note: html`Use the app in another window and watch. Nothing leaves this machine.`,
    }),
  'GET /live': ({ response }) => watch(response),

  'GET /hits': () => hits,
  'POST /hits': async ({ incoming }) => {
    const fields = await readFields(incoming);
    const { kind, name, variables, others } = fields;
    // Pixels and signals have routes of their own and are refused here. The name may be empty but
    // must be a text, and the check comes before `collect` so that a refused hit is neither stored
    // nor shown.
    if ((kind !== 'page' && kind !== 'link') || typeof name !== 'string')
      throw new HttpError(400, 'A hit is a page or a link with a name.');
    // Variables that are not texts are dropped without an error, and a missing record counts as an
    // empty one.
    collect({
      kind,
      name,
      events: splitEvents(fields),
      variables: textsOf(variables),
      others: textsOf(others),
    });
    // Without a result the sender gets status 204.
    return undefined;
  },
  'POST /signals': async ({ incoming }) => {
    // A signal has no inner record: the top-level texts of the body are its variables, and
    // `c_pageName` among them doubles as the name.
    const variables = textsOf(await readFields(incoming));
    collect({ kind: 'signal', service: 'Audience', name: variables.c_pageName ?? '', variables });
    return undefined;
  },

  'GET /activityi;{fields}': countActivity,
  'GET /activity;{fields}': countActivity,
  'GET /{user}/transaction': countSearchAd('transaction'),
  'GET /{user}/segment': countSearchAd('segment'),
  /** The author of a post is not known here. */
  'GET /author': () => undefined,
});
