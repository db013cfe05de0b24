/*
 * Builds the social network's pages: the dialogs for logging in and posting, the farewell that
 * closes them, and the feed. The functions only produce pages; the forms name no action, so they
 * post back to the address that showed them. A dialog ends with farewell, whose script sends
 * "done" or "cancelled" to the window that opened it, or to the parent if it sits in a frame. The
 * feed keeps no posts of its own but reads them from the shared outbox.
 */
import { type Html, html } from '../pages/html';
import { showLink } from '../pages/link';
import { bar, page } from '../pages/page';
import { type Entry, networks, outbox } from '../sharing/outbox';
import { type Member, members } from './SocialNetwork';

const { name: NAME, mark: MARK } = networks.facebook;
/**
 * Ends in a slash because portrait appends its path directly.
 */
export const HOME = '/social/';

/**
 * Only the feed's bar gets the address of the home page; a dialog's bar goes without.
 */
const socialPage = (title: string, kind: 'dialog' | 'feed', body: Html, note: Html) =>
  page({
    title,
    mark: MARK,
    look: `social ${kind}`,
    body: html`${bar(NAME, MARK, kind === 'feed' ? HOME : undefined)}<main>${body}</main>`,
    note: html`A stand-in for the social network. ${note}`,
  });

export const portrait = (person: Member) => `${HOME}graph/${person.socialId}/picture`;
/**
 * The detail is the small line beside the name: the audience while a post is being written, its
 * time once it is in the feed.
 */
const showAuthor = (person: Member, detail: Html) => html`<div class="by">
  <img class="portrait" src="${portrait(person)}" alt=""><span>${person.firstName} ${person.lastName}<small>${detail}</small></span>
</div>`;

/** Asks who is there. */
export function logInPage(plays: (person: Member) => boolean) {
  // The first member is checked from the start, so the form has a person even if the visitor
  // chooses nobody.
  const choice = (person: Member, i: number) => html`<label class="card">
    <input type="radio" name="person" value="${person.socialId}" ${i === 0 && 'checked'}>
    <img class="portrait" src="${portrait(person)}" alt="">
    <span>${person.firstName} ${person.lastName}<small>${plays(person) ? 'has a game account' : 'new to the game'}</small></span>
  </label>`;
  // Both buttons submit the form, and the chosen person goes along with "cancel" too. Whoever
  // handles it has to look at answer before logging anyone in.
  return socialPage(
    `Log in – ${NAME}`,
    'dialog',
    html`<h1>Log in to Talvino Customizer</h1>
      <form class="flow" method="post">
        <fieldset>
          <legend class="soft">Who is there?</legend>
          <div class="people">${members.map(choice)}</div>
        </fieldset>
        <section class="card asked">
          <h2 class="small">Talvino Customizer will see</h2>
          <ul>
            <li>your name and picture</li>
            <li>your email address</li>
            <li>which of your friends play, too</li>
          </ul>
        </section>
        <div class="actions">
          <button class="button" name="answer" value="login">Log in</button>
          <button class="button plain" name="answer" value="cancel">Not now</button>
        </div>
      </form>`,
    html`“Not now” lets you see how the app takes a refusal.`,
  );
}

/** What the app wants to post, and room for the user's own words. */
export const postPage = (author: Member, link: Parameters<typeof showLink>[0]) =>
  socialPage(
    `New post – ${NAME}`,
    'dialog',
    html`<h1>New post</h1>
      <form class="card post" method="post">
        ${showAuthor(author, html`to all friends`)}
        <label class="field"><span class="hidden">Your words</span><textarea name="message" rows="2" placeholder="Say something about it" autofocus></textarea></label>
        ${showLink(link)}
        <div class="actions">
          <button class="button" name="answer" value="post">Post</button>
          <button class="button plain" name="answer" value="cancel">Cancel</button>
        </div>
      </form>`,
    html`Posts stay on this machine.`,
  );

/** Ends a dialog: tells the page that opened it how it went. */
export const farewell = (answer: 'done' | 'cancelled') =>
  socialPage(
    NAME,
    'dialog',
    html`<h1>${answer === 'done' ? 'Done' : 'Maybe another time'}</h1>
      <script>(window.opener ?? parent).postMessage('${answer}', location.origin);</script>`,
    html`<a href="${HOME}">All posts</a>`,
  );

const tellTime = (time: Date): string => {
  const day = time.toLocaleDateString('en-US', { month: 'short', day: 'numeric' });
  // Compares calendar days in the server's time zone, not a span of 24 hours: at 00:10, a post
  // from 23:50 already carries its date. The results look like "Today, 3:05 PM" and "Mar 4, 3:05
  // PM".
  const isToday = time.toDateString() === new Date().toDateString();
  return `${isToday ? 'Today' : day}, ${time.toLocaleTimeString('en-US', { timeStyle: 'short' })}`;
};

/**
 * Author and message may be missing, since entries that come through the outbox's own POST have
 * neither. The text the app sent serves as the title of the link.
 */
const showPost = ({
  author,
  message,
  time,
  url,
  picture,
  text,
}: Entry) => html`<li><article class="card post">
  ${author && showAuthor(author, html`<time datetime="${time.toISOString()}">${tellTime(time)}</time>`)}
  ${message && html`<p>${message}</p>`}
  ${showLink({ url, picture, title: text })}
</article></li>`;

/** Everything that was posted, also through the phone's share sheet. */
export function feedPage() {
  // Filters by the key that requests use, not by the name shown to visitors. The order stays
  // newest first, as in the outbox. Its limit of 100 entries counts all networks together, so
  // shares elsewhere can push older posts out of this feed.
  const posts = outbox.filter(({ network }) => network === 'facebook');
  return socialPage(
    NAME,
    'feed',
    posts.length
      ? html`<h1 class="hidden">Posts</h1><ol>${posts.map(showPost)}</ol>`
      : html`<h1>No posts yet</h1><p>Take your car to the street view, and share it.</p>`,
    html`It shows what the app posted from this machine.`,
  );
}
