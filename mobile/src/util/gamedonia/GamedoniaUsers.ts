/*
 * Turns account operations at the race's backend into requests through GamedoniaRequest. Logins of
 * either kind end in loginWithStringToken, which stores the session token it is given; later calls
 * read that token from sessionToken at the moment they are made. Outcomes come back through the
 * callbacks, not as return values.
 */
import type { GamedoniaUser } from '@talvino/renderer/controllers/data-provider/game';
import type { RequestCallbacks } from '@talvino/renderer/game/types';
import { GamedoniaRequest } from './GamedoniaRequest';
import type { GamedoniaProfile } from './profile';
import { searchPath } from './searchPath';
import { sessionToken } from './sessionToken';

export interface NewAccount {
  credentials: { type: ['mail']; email: string; password: string };
  profile: GamedoniaProfile;
}

type Finished = RequestCallbacks<void>;

/**
 * Number of the latest login. Each attempt keeps its own number: if logins 1 and 2 overlap, the
 * answer to 1 finds 2 here and is reported as error(0, '').
 */
let logins = 0;

/** Accounts of players at the race's backend. */
export const GamedoniaUsers = {
  createUser(account: NewAccount, callbacks: RequestCallbacks): void {
    // This may still be empty before the first request; Transport then fills in the key once it
    // has fetched the keys.
    const apiKey = GamedoniaRequest.getApiKey();
    GamedoniaRequest.post('/v1/account/create', apiKey, account, null, sessionToken.read(), callbacks);
  },

  loginWithStringToken(loginToken: string, { success, error }: Finished): void {
    const login = ++logins;
    const authorization = GamedoniaRequest.encodeBase64(loginToken);
    GamedoniaRequest.post<{ session_token: string }>(
      '/v1/account/login',
      GamedoniaRequest.getApiKey(),
      null,
      authorization,
      null,
      {
        success(answer) {
          // An earlier login that is answered late must not take the session of the later one.
          if (login !== logins) {
            error(0, '');
            return;
          }
          // Stored before success runs, because the caller may go straight on to getMe, which
          // reads the token from there.
          sessionToken.write(answer.session_token);
          success();
        },
        error,
      },
    );
  },

  loginUserWithEmail(email: string, password: string, callbacks: Finished): void {
    GamedoniaUsers.loginWithStringToken(`email|${email}|${password}`, callbacks);
  },

  loginUserWithSessionToken(callbacks: Finished): void {
    GamedoniaUsers.loginWithStringToken(`session_token|${sessionToken.read()}`, callbacks);
  },

  /** Ends the given session; meanwhile the next user may have one. */
  logoutUser({ success, error }: Finished, token = sessionToken.read()): void {
    const body = { 'X-Gamedonia-SessionToken': token };
    GamedoniaRequest.post('/v1/account/logout', GamedoniaRequest.getApiKey(), body, null, token, {
      success() {
        // A login may have replaced the token while this was on its way. After an error the stored
        // token stays.
        if (sessionToken.read() === token) sessionToken.clear();
        success();
      },
      error,
    });
  },

  getMe(callbacks: RequestCallbacks<{ profile: GamedoniaProfile }>): void {
    GamedoniaRequest.get('/v1/account/me', GamedoniaRequest.getApiKey(), sessionToken.read(), callbacks);
  },

  /** Writes the profile of the session's user. */
  update(profile: GamedoniaProfile, callbacks: RequestCallbacks): void {
    const apiKey = GamedoniaRequest.getApiKey();
    GamedoniaRequest.put('/v1/account/update', apiKey, profile, null, sessionToken.read(), callbacks);
  },

  search(
    query: string,
    limit: number,
    sort: string,
    skip: number,
    callbacks: RequestCallbacks<GamedoniaUser[]>,
  ): void {
    // The query goes into the path, but the signature of a GET covers just the part before the
    // question mark.
    const path = searchPath('/v1/account/search', query, limit, sort, skip);
    GamedoniaRequest.get(path, GamedoniaRequest.getApiKey(), sessionToken.read(), callbacks);
  },
};
