/*
 * Builds the start page: a card that opens the app, with the account to log in with if one is
 * given, and below it lists of links. The links are a fixed table of sections and tiles, turned
 * into HTML in the order written here. Those that need something to show share one sample car and
 * one sample picture.
 */
import type { Account } from '../app-server/seed';
import { networks } from '../sharing/outbox';
import { type Html, html } from './html';
import { page } from './page';

interface Tile {
  name: string;
  mark: string;
  text: string;
  address: string;
}

/**
 * Stands unencoded in the shop's address below, so a picture with `&` or `#` in its name would
 * need encoding there.
 */
const PICTURE = '/cloud/car/Pinterest_1.jpg';
const SAMPLE_CAR = '/share.html?id=100';
/**
 * Put into a template it becomes an encoded query, starting with `text=My+Talvino`. The sharing
 * pages below each get all five fields, whichever of them they read.
 */
const sample = new URLSearchParams({
  text: 'My Talvino',
  name: 'My Talvino',
  description: 'Where dream cars belong.',
  media: PICTURE,
  url: SAMPLE_CAR,
});

/**
 * The keys are the headings, shown in this order. A key that looks like a whole number would move
 * to the front, as objects list those first. Where a network is spread in, `text` and `address`
 * come after it and win over fields of the same name.
 */
const sections: Record<string, Tile[]> = {
  'What the app sent': [
    {
      name: 'Analytics',
      mark: 'analytics',
      text: 'Watch hits arrive as you use the app',
      address: '/analytics/',
    },
    { name: 'Letters', mark: 'letters', text: 'Passwords, challenges, car sheets', address: '/letters/' },
    { name: 'Outbox', mark: 'outbox', text: 'Everything shared, with its pictures', address: '/outbox/' },
  ],
  'What it opens': [
    {
      name: 'Rezezi',
      mark: 'rezezi',
      text: 'Prints the car on things',
      address: `/merchandise/api/create/at-100?t_image0_iid=${PICTURE}`,
    },
    { ...networks.facebook, text: 'Social network', address: '/social/' },
    { ...networks.twitter, text: 'Micro-blog', address: `/linelet/share?${sample}` },
    { ...networks.tumblr, text: 'Blog', address: `/scrivel/share/link?${sample}` },
    { ...networks.pinterest, text: 'Pin-board', address: `/corkle/pin/create/bookmarklet/?${sample}` },
    {
      name: 'Shared link',
      mark: 'talvino',
      text: 'What people without the app see',
      address: SAMPLE_CAR,
    },
  ],
  'To look at while building': [
    { name: 'Kit', mark: 'kit', text: 'Every widget by itself', address: '/kit.html' },
    { name: 'Car sheet', mark: 'talvino', text: 'A sample car on one printed page', address: '/pdf/100' },
    { name: 'Screens', mark: 'kit', text: 'Every menu, page and view', address: '/screens.html' },
  ],
};

/**
 * `mark` is the name of an SVG file among the marks, without its ending.
 */
const showTile = ({ name, mark, text, address }: Tile) => html`<li><a class="card" href="${address}">
  <img src="/stand-ins/marks/${mark}.svg" alt=""><span><strong>${name}</strong><small>${text}</small></span>
</a></li>`;

/**
 * Both values are escaped by `html`, so a password with `<` or `&` in it is shown as it must be
 * typed.
 */
const showAccount = ({ email, password }: Account): Html => html`<dl>
  <dt>Account</dt><dd><code>${email}</code></dd>
  <dt>Password</dt><dd><code>${password}</code></dd>
</dl>`;

/** Leads to everything that stands for the world outside the app. */
export const startPage = (account?: Account) =>
  page({
    title: 'Talvino Customizer: stand-ins',
    mark: 'app',
    look: 'start',
    body: html`<main>
      <section class="card opening">
        <img src="/stand-ins/pictures/app.jpg" width="1000" height="562" alt="">
        <div>
          <h1>Talvino Customizer</h1>
          <p>The app on this machine, and everything that it finds outside.</p>
          ${account && showAccount(account)}
          <a class="button" href="/">Open the app</a>
        </div>
      </section>
      ${Object.entries(sections).map(([title, tiles]) => html`<h2>${title}</h2><ul class="tiles">${tiles.map(showTile)}</ul>`)}
    </main>`,
  });
