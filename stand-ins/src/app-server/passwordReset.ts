import type { Answer } from '../http/Router';
import type { AppServer } from './AppServer';
import { sendLetter } from './letters';
import { fingerprint, hashPassword, newSecret } from './secrets';

const LIFETIME = 60 * 60 * 1000;

const page = (content: string): Answer => ({
  file: {
    type: 'text/html; charset=utf-8',
    bytes: Buffer.from(`<!doctype html><html lang="en"><meta charset="utf-8"><title>Your password</title>
      <meta name="referrer" content="no-referrer"><style>body { font: 18px system-ui; margin: 3em }</style>${content}</html>`),
  },
});

/** Whoever asks learns nothing of the account. */
export function requestPasswordReset({ store, users }: AppServer, email: string, port?: number): void {
  const user = users.findByEmail(email);
  if (!user) return;
  const secret = newSecret();
  store
    .prepare('INSERT INTO password_resets (secret, user_id, expires) VALUES (?, ?, ?)')
    .run(fingerprint(secret), user.id, Date.now() + LIFETIME);
  // Never the name by which the server was asked: whoever asks could lead the link elsewhere.
  sendLetter(user.email, `choose a new password at http://127.0.0.1:${port}/reset-password/${secret}`);
}

/** The page that the letter leads to; its link works once. */
export async function resetPasswordPage(app: AppServer, secret: string, password?: string): Promise<Answer> {
  const request = app.store
    .prepare<[string, number], { user_id: number }>(
      'SELECT user_id FROM password_resets WHERE secret = ? AND expires > ?',
    )
    .get(fingerprint(secret), Date.now());
  const refusal = page('<p>This link has been used or is too old.</p>');
  if (!request) return refusal;
  if (!password) {
    return page(
      '<form method="post"><label>New password <input type="password" name="password" required></label> <button>Save</button></form>',
    );
  }
  const hash = await hashPassword(password);
  return app.store.transaction(() => {
    const { changes } = app.store
      .prepare('DELETE FROM password_resets WHERE user_id = ?')
      .run(request.user_id);
    if (!changes) return refusal;
    app.users.change(request.user_id, { password: hash });
    app.sessions.closeAllOf(request.user_id);
    return page('<p>Your password has been changed.</p>');
  })();
}
