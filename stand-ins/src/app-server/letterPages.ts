/*
 * Serves the pages on which a developer reads the letters that the app server has queued in
 * memory. The routes take the shared letters array, newest first, and show either the mailbox
 * around one letter or that letter's bare content. The mailbox does not contain the content
 * itself: its frame asks for it with a second request, which looks the letter up again by number.
 * Nothing here changes the array.
 */
import { HttpError } from '../http/HttpError';
import { type Picture, Router } from '../http/Router';
import { type Html, html, webAddress } from '../pages/html';
import { bar, page } from '../pages/page';
import { letters, type SentLetter } from './letters';

/**
 * The links and the frame are built from this path while the routes below are relative, so the
 * router has to be mounted here for them to meet.
 */
const HOME = '/letters/';

/**
 * Hours and minutes in the server's time zone, such as 09:05.
 */
const showTime = (time: Date) => time.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' });

/**
 * Numbers go on rising while the array keeps 100 letters: once letter 101 is sent, letter 1 is
 * gone and its address gives a 404.
 */
function findLetter(number: string | undefined): SentLetter {
  // Comparing as text makes "7" match letter 7, while "07", "7.0" and undefined match none.
  const letter = letters.find((one) => String(one.number) === number);
  if (!letter) throw new HttpError(404, 'There is no such letter.');
  return letter;
}

function showEntry({ number, to, subject, time }: SentLetter, open: SentLetter): Html {
  return html`<li><a href="${HOME}${number}" ${number === open.number && html`aria-current="true"`}>
    <span class="soft">to ${to}</span><time class="small soft">${showTime(time)}</time><strong>${subject}</strong>
  </a></li>`;
}

/** The list beside one letter. A phone has room for one of them: the letter, when it was asked for. */
function mailbox(open: SentLetter | undefined, isAskedFor: boolean) {
  // A function rather than a value, because its markup reads fields of a letter and there may be
  // none. Only the route without a number can arrive with undefined; findLetter throws before
  // that.
  const list = (shown: SentLetter) => html`<main class="mailbox ${isAskedFor && 'open'}">
    <section class="list">
      <h1>Letters</h1>
      <ol class="card">${letters.map((letter) => showEntry(letter, shown))}</ol>
    </section>
    <article class="card letter">
      <header>
        <a class="back" href="${HOME}">All letters</a>
        <h1>${shown.subject}</h1>
        <p class="soft">to ${shown.to}, ${showTime(shown.time)}</p>
      </header>
      <iframe src="${HOME}${shown.number}/content" title="${shown.subject}" sandbox="allow-top-navigation-by-user-activation allow-popups"></iframe>
    </article>
  </main>`;
  return page({
    title: 'Letters',
    mark: 'letters',
    look: 'tool',
    body: html`${bar('Letters', 'letters', HOME)}
      ${open ? list(open) : html`<main><h1>Letters</h1><p>None has been written yet.</p></main>`}`,
    note: html`What the app server would have mailed. Nothing leaves this machine.`,
  });
}

/** A letter as it would be mailed: programs that show mail know neither style sheets nor grids. */
function writeContent({ subject, title, text, picture, button, note }: SentLetter): { file: Picture } {
  // Styles stand in each element and the layout is made of tables. The button's target="_top"
  // takes the reader out of the mailbox's frame, which its sandbox allows only after a click.
  const content = html`<!doctype html>
<html lang="en">
<head>
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <meta name="color-scheme" content="light">
  <title>${subject}</title>
</head>
<body style="margin: 0; background: #ededed; color: #1b1d1f; font: 17px/1.55 Barlow, 'Helvetica Neue', Arial, sans-serif">
  <div role="main"><table role="presentation" width="100%" cellpadding="0" cellspacing="0"><tr><td align="center" style="padding: 24px 12px">
    <table role="presentation" width="100%" cellpadding="0" cellspacing="0" style="max-width: 560px; background: #ffffff">
      <tr><td style="padding: 20px 28px; border-bottom: 3px solid #d84315; font-size: 18px; font-weight: bold; letter-spacing: 2px">TALVINO</td></tr>
      ${picture && html`<tr><td><img src="${webAddress(picture.address)}" width="560" alt="${picture.description}" style="display: block; width: 100%; height: auto"></td></tr>`}
      <tr><td style="padding: 28px">
        <h1 style="margin: 0 0 14px; font-size: 26px; line-height: 1.2">${title}</h1>
        <p style="margin: 0 0 22px">${text}</p>
        <a href="${webAddress(button.address)}" target="_top" style="display: inline-block; padding: 13px 26px; background: #c93a0f; color: #ffffff; font-weight: bold; text-decoration: none">${button.text}</a>
      </td></tr>
      <tr><td style="padding: 18px 28px; border-top: 1px solid #dedede; color: #5b6165; font-size: 14px">${note}</td></tr>
    </table>
  </td></tr></table></div>
</body>
</html>
`;
  // Buffer.from writes UTF-8 by default, which has to agree with the charset in the type.
  return { file: { type: 'text/html; charset=utf-8', bytes: Buffer.from(content.text) } };
}

/** What the app server would have mailed. */
export const letterRoutes = new Router({
  'GET /': () => mailbox(letters[0], false),
  'GET /{number}': ({ params }) => mailbox(findLetter(params[0]), true),
  'GET /{number}/content': ({ params }) => writeContent(findLetter(params[0])),
});
