/*
 * Passes the calls of the screens straight on to the one shared `facebook` object, so every
 * instance sees the same login. It keeps no state and does not use the controller it is given.
 */
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { RankingRequest, SocialClient } from '@talvino/renderer/game/types';
import { facebook } from './facebook';

/** How the screens reach the social network. */
export class FacebookController implements SocialClient {
  constructor(_controller: ViewsAndUI) {}

  requestFriends(request: RankingRequest): void {
    facebook.requestFriends(request);
  }

  isLoggedIn(): boolean {
    return facebook.isLoggedIn();
  }

  login(done?: (error?: string) => void): void {
    facebook.login(done);
  }

  leave(): void {
    facebook.leave();
  }
}
