import { type Html, html, webAddress } from '../pages/html';
import type { Member } from '../social/SocialNetwork';

/** What left the app. */
export interface Entry {
  network: Network;
  text: string;
  url?: string;
  picture?: string;
  /** Who posted it, where the network knows, and their own words. */
  author?: Member;
  message?: string;
  time: Date;
}

/** The networks that answer for the real ones, by the names that requests use. */
export const networks = {
  facebook: { name: 'Vennar', mark: 'vennar' },
  twitter: { name: 'Linelet', mark: 'linelet' },
  tumblr: { name: 'Scrivel', mark: 'scrivel' },
  pinterest: { name: 'Corkle', mark: 'corkle' },
  email: { name: 'Mail', mark: 'letters' },
} as const;
export type Network = keyof typeof networks;

const KEPT = 100;
/** The newest first; they live as long as the server. */
export const outbox: Entry[] = [];

export function post(entry: Omit<Entry, 'time'>): void {
  outbox.unshift({ ...entry, time: new Date() });
  outbox.length = Math.min(outbox.length, KEPT);
}

export function listEntries(): Html {
  if (!outbox.length) return html`<p>Nothing has been shared yet.</p>`;
  return html`<ol class="entries">${outbox.map(showEntry)}</ol>`;
}

function showEntry({ network, text, url, picture, time }: Entry): Html {
  const { name, mark } = networks[network];
  return html`<li class="card entry">
    <img src="/stand-ins/marks/${mark}.svg" alt="">
    <div>
      <h2>${name} <time class="small">${time.toLocaleTimeString('en-GB')}</time></h2>
      <p>${text}</p>
      ${url && html`<p class="small"><a href="${webAddress(url)}">${url.replace(/^https?:\/\//, '')}</a></p>`}
    </div>
    ${picture && html`<img class="picture" src="${webAddress(picture)}" alt="">`}
  </li>`;
}
