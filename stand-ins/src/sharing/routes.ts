/*
 * Takes what the app shares and puts it into the outbox, by two ways. The outbox's own router
 * accepts a finished entry by POST and lists the entries on GET. The networks' share pages go
 * through composer, which turns a description of one network into a pair of handlers: show fills a
 * form from the request's query, and publish joins that query with the form that comes back and
 * posts the result. The app server is needed just for previews, which look up the shared car
 * behind a link.
 */
import type { AppServer } from '../app-server/AppServer';
import { readFields, readForm, textField } from '../http/body';
import { HttpError } from '../http/HttpError';
import { type Request, Router } from '../http/Router';
import { type Html, html, webAddress } from '../pages/html';
import { type LinkPreview, nameSite, showLink } from '../pages/link';
import { bar, page } from '../pages/page';
import { listEntries, type Network, networks, post } from './outbox';
import { previewSharedCar } from './sharedCar';

/**
 * Counted in characters. A share page cuts longer text down to this length, while the outbox hands
 * the limit to textField.
 */
const MAX_TEXT = 5000;

/** What was shared, with what the phone's share sheet sends. */
export const outboxRoutes = new Router({
  'GET /': () =>
    page({
      title: 'Outbox',
      mark: 'outbox',
      look: 'tool',
      body: html`${bar('Outbox', 'outbox', '/outbox/')}
        <main>
          <h1>Everything shared</h1>
          <p>What left the app through the share sheet or a share page, newest first.</p>
          ${listEntries()}
        </main>`,
      note: html`Nothing leaves this machine.`,
    }),
  'POST /': async ({ incoming }) => {
    const fields = await readFields(incoming);
    const network = textField(fields, 'network');
    // Own keys only, so an inherited name such as "toString" is refused too. The cast below rests
    // on this check: showEntry looks the network up without testing it, so one unknown key in the
    // outbox would spoil the list.
    if (!Object.hasOwn(networks, network)) throw new HttpError(400, 'There is no such network.');
    post({
      network: network as Network,
      text: textField(fields, 'text', MAX_TEXT),
      url: textField(fields, 'url', MAX_TEXT),
      picture: textField(fields, 'picture', MAX_TEXT),
    });
    return { status: 'success' };
  },
});

/**
 * What differs from one network to the next. Picture and preview are optional: a pin brings its
 * picture in the query, the other two take theirs from the car behind the link.
 */
interface Composer {
  network: Network;
  kind: string;
  /** What one does to a text there. */
  verb: string;
  title: string;
  action: string;
  /** Of the request's query, or of the form that came back. */
  fields(values: URLSearchParams): Html;
  /**
   * Must read the same key that fields gives its text area, or the user's changes are lost.
   */
  text(values: URLSearchParams): string;
  picture?(values: URLSearchParams): string | null;
  /** Networks that look at a link tell what is behind it. */
  preview?(url: string | null): LinkPreview | undefined;
}

const textArea = (name: string, text: string | null) =>
  html`<label class="field">Text <textarea name="${name}" rows="4" autofocus>${text}</textarea></label>`;
const linkTo = (url: string | null) =>
  html`<p class="small soft">Leads to <a href="${webAddress(url)}">${nameSite(url) ?? url}</a></p>`;

/** A network's page for a new post: what is published there lands in the outbox. */
function composer({ network, kind, verb, title, action, fields, text, picture, preview }: Composer) {
  const { name, mark } = networks[network];
  const note = html`A stand-in for the ${kind}. What you ${verb} lands in the <a href="/outbox/">outbox</a>.`;
  const showTarget = (url: string | null) => {
    // Without a preview function, or when the link leads to no shared car that can be found, the
    // plain link is shown instead.
    const found = preview?.(url);
    return found ? showLink({ url, ...found }) : linkTo(url);
  };
  const show = (values: URLSearchParams) =>
    page({
      title: `${title} – ${name}`,
      mark,
      look: `composer dialog ${mark}`,
      body: html`${bar(name, mark)}
        <main>
          <h1>${title}</h1>
          <form class="card" method="post">
            ${fields(values)} ${showTarget(values.get('url'))}
            <div class="actions"><button class="button">${action}</button></div>
          </form>
        </main>`,
      note,
    });
  const publish = async ({ incoming, query }: Request) => {
    // Only what the user may change comes with the form.
    const form = await readForm(incoming);
    // Joining keeps both values of a key that occurs twice, and get returns the first, which is
    // the query's. The loop below therefore sets each form value again: with description=old in
    // the query and description=mine in the form, get would give "old" before it and gives "mine"
    // after. Keys that the form lacks, such as url, keep the query's value.
    const values = new URLSearchParams([...query, ...form]);
    for (const [key, value] of form) values.set(key, value);
    // A picture named by the request goes before the one of the linked car. Where neither exists
    // the field stays undefined, as does a missing url, since an entry knows no null.
    post({
      network,
      text: text(values).slice(0, MAX_TEXT),
      url: values.get('url') ?? undefined,
      picture: picture?.(values) ?? preview?.(values.get('url'))?.picture,
    });
    return page({
      title: name,
      mark,
      look: `composer dialog ${mark}`,
      body: html`${bar(name, mark)}<main><h1>Published</h1></main>`,
      note,
    });
  };
  return { show: ({ query }: Request) => show(query), publish };
}

/** The networks' share pages, each below its network's own path. */
export function shareRoutes(app: AppServer): Record<string, Router> {
  // Looks the car up anew for each request, so showing and publishing the same link can differ if
  // the car has changed in between.
  const preview = (url: string | null) => previewSharedCar(app, url);
  const line = composer({
    network: 'twitter',
    kind: 'micro-blog',
    verb: 'publish',
    title: 'New line',
    action: 'Publish',
    fields: (values) => textArea('text', values.get('text')),
    text: (values) => values.get('text') ?? '',
    preview,
  });
  const entry = composer({
    network: 'tumblr',
    kind: 'blog',
    verb: 'publish',
    title: 'New entry',
    action: 'Publish',
    // The title field appears only if the query has a name. The text area is called caption if the
    // query has one, even an empty one, and description otherwise; text below prefers them in the
    // same order.
    fields: (values) =>
      html`${values.has('name') && html`<label class="field">Title <input class="title" name="name" value="${values.get('name')}"></label>`}
    ${textArea(values.has('caption') ? 'caption' : 'description', values.get('caption') ?? values.get('description'))}`,
    text: (values) => values.get('caption') ?? values.get('description') ?? '',
    preview,
  });
  const pin = composer({
    network: 'pinterest',
    kind: 'pin-board',
    verb: 'pin',
    title: 'New pin',
    action: 'Pin it',
    fields: (values) =>
      html`<div class="pin"><img src="${webAddress(values.get('media'))}" width="220" height="220" alt="The picture to pin"></div>
    ${textArea('description', values.get('description'))}`,
    // The form has no field for the picture, so this comes from the query that is still in the
    // address.
    picture: (values) => values.get('media'),
    text: (values) => values.get('description') ?? '',
  });

  // Each key is the first part of the path, which serve cuts off before the router sees the rest.
  // The forms name no action and so post to the address they were shown at, query included: every
  // GET needs a POST with the same path.
  return {
    '/linelet': new Router({ 'GET /share': line.show, 'POST /share': line.publish }),
    '/scrivel': new Router({
      'GET /share/link': entry.show,
      'POST /share/link': entry.publish,
      'GET /widgets/share/tool': entry.show,
      'POST /widgets/share/tool': entry.publish,
    }),
    '/corkle': new Router({
      'GET /pin/create/bookmarklet/': pin.show,
      'POST /pin/create/bookmarklet/': pin.publish,
    }),
  };
}
