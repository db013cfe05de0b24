import { isEmailAddress, readFields, requiredText } from '../http/body';
import { HttpError } from '../http/HttpError';
import { Redirect, type Routes } from '../http/Router';
import type { AppServer } from './AppServer';
import { sendLetter } from './letters';
import { newSecret } from './secrets';
import { requireLogin } from './sessions';

const REDIRECT_PATH = '/api/v1/my_user/redirect_challenge_email/';

/** What the app server does for the race: it lets its users into the backend there, and mails challenges. */
export function challengeRoutes({ users, sessions, gamePasswords }: AppServer): Routes {
  return {
    'GET /api/v1/my_user/game_password/': ({ incoming }) => ({
      password: gamePasswords.of(users.get(requireLogin(sessions.find(incoming)))),
    }),

    'POST /api/v1/my_user/send_challenge_email/': async ({ incoming }) => {
      const sender = users.get(sessions.requireUser(incoming));
      const fields = await readFields(incoming);
      // The letter's link leads here, wherever else the request would like it to.
      const url = requiredText(fields, 'url', 1000);
      if (
        !URL.canParse(url, 'http://localhost') ||
        new URL(url, 'http://localhost').pathname !== REDIRECT_PATH
      )
        throw new HttpError(400, 'A challenge leads to the app only.');
      const email = requiredText(fields, 'email');
      // The app shows any status but "success" to the user.
      if (!isEmailAddress(email)) return { status: 'Please enter a valid email address.' };
      const opponent = users.findByEmail(email) ?? users.invite(email);
      if (opponent.id === sender.id) return { status: 'You cannot challenge yourself.' };
      const name = `${sender.first_name} ${sender.last_name}`.trim();
      const challengeId = newSecret();
      sendLetter({
        to: opponent.email,
        subject: requiredText(fields, 'subject'),
        title: requiredText(fields, 'message'),
        text: `${name} has raced the drag strip and wants to know if you are faster.`,
        picture: {
          address: '/stand-ins/pictures/race.jpg',
          description: 'A sports car at speed on a race track at dusk',
        },
        button: { text: 'Accept the challenge', address: `${REDIRECT_PATH}?challengeId=${challengeId}` },
        note: 'The button opens the Talvino Customizer on your phone.',
      });
      const { id: opponent_id, first_name, last_name } = opponent;
      return { status: 'success', opponent_id, first_name, last_name, challengeId };
    },

    /** The browser takes links of the app's own scheme this way. */
    [`GET ${REDIRECT_PATH}`]: ({ query }) => {
      const id = encodeURIComponent(query.get('challengeId') ?? '');
      return new Redirect(`/#link=${encodeURIComponent(`talvino://challenge?challengeId=${id}`)}`);
    },
  };
}
