/*
 * Lets a user replace a forgotten password through a link in a letter. A request stores the
 * fingerprint of a new secret and puts the secret itself into the link. Opening the link without a
 * password shows the form; sending it with one checks the same secret again, then changes the
 * password, removes the user's requests and ends their sessions in one transaction.
 */
import type { Answer } from '../http/Router';
import { type Html, html } from '../pages/html';
import { bar, page } from '../pages/page';
import type { AppServer } from './AppServer';
import { sendLetter } from './letters';
import { fingerprint, hashPassword, newSecret } from './secrets';

/**
 * In milliseconds, to be added to Date.now(). The letter and the refusal both say an hour in
 * words, so they have to change along with it.
 */
const LIFETIME = 60 * 60 * 1000;
/** As the app's own forms want it. */
const SHORTEST = 8;
/**
 * Both bounds are allowed: 8 and 30 characters pass, 7 and 31 bring the form back.
 */
const LONGEST = 30;

const accountPage = (title: string, content: Html): Answer =>
  page({
    title,
    mark: 'talvino',
    look: 'talvino account',
    // The address is a secret until the link is used.
    head: html`<meta name="referrer" content="no-referrer">`,
    body: html`${bar('Talvino', 'talvino')}<main><h1>${title}</h1>${content}</main>`,
    note: html`The page behind the link in the letter.`,
  });

/** The answer tells nothing of the account. */
export function requestPasswordReset({ store, users }: AppServer, email: string, port?: number): void {
  const user = users.findByEmail(email);
  if (!user) return;
  const secret = newSecret();
  store
    .prepare('INSERT INTO password_resets (secret, user_id, expires) VALUES (?, ?, ?)')
    .run(fingerprint(secret), user.id, Date.now() + LIFETIME);
  sendLetter({
    to: user.email,
    subject: 'Choose a new password',
    title: 'Choose a new password',
    text: `Hello ${user.first_name}, somebody asked for a new password for your Talvino Customizer account. The link works once, for an hour.`,
    // Never the name by which the server was asked: a forged request could lead the link elsewhere.
    button: { text: 'New password', address: `http://127.0.0.1:${port}/reset-password/${secret}` },
    note: 'Was it not you? Then ignore this letter. Your password stays as it is.',
  });
}

/** The page that the letter leads to; its link works once. */
export async function resetPasswordPage(app: AppServer, secret: string, password?: string): Promise<Answer> {
  const request = app.store
    .prepare<[string, number], { user_id: number }>(
      'SELECT user_id FROM password_resets WHERE secret = ? AND expires > ?',
    )
    .get(fingerprint(secret), Date.now());
  // Made beforehand because two places answer with it: an unknown or expired secret, and a link
  // used up during the hashing below.
  const refusal = accountPage(
    'This link no longer works',
    html`<p>It has been used, or it is older than an hour. Ask for a new one in the app: Log in, then Forgot Password?</p>`,
  );
  if (!request) return refusal;
  // Showing the form, or refusing a password for its length, leaves the request in the store, so
  // the link still works for the next try.
  if (password === undefined || password.length < SHORTEST || password.length > LONGEST) {
    return accountPage(
      'Choose a new password',
      html`<form method="post">
        ${password !== undefined && html`<p role="alert">Your password must have ${SHORTEST} to ${LONGEST} characters.</p>`}
        <label class="field">New password, ${SHORTEST} to ${LONGEST} characters
          <input type="password" name="password" autocomplete="new-password" required autofocus
            pattern=".{${SHORTEST},${LONGEST}}" title="${SHORTEST} to ${LONGEST} characters">
        </label>
        <button class="button">Save</button>
      </form>`,
    );
  }
  // Hashing is asynchronous and the transaction's callback is not, so the hash has to be ready
  // before it starts.
  const hash = await hashPassword(password);
  return app.store.transaction(() => {
    // Removes all requests of this user, so older letters stop working too. Of two submissions
    // that both passed the first check, the later one finds no row left and is refused.
    const { changes } = app.store
      .prepare('DELETE FROM password_resets WHERE user_id = ?')
      .run(request.user_id);
    if (!changes) return refusal;
    app.users.change(request.user_id, { password: hash });
    app.sessions.closeAllOf(request.user_id);
    return accountPage(
      'Your password is changed',
      html`<p>Log in with it in the app. All your other devices have been logged out.</p>`,
    );
  })();
}
