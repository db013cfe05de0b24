/*
 * Serves as the renderer's social client: login and its state are passed on to social, while a
 * request for friends is answered at once with an empty list.
 */
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { RankingRequest, SocialClient } from '@talvino/renderer/game/types';
import { social } from './social';

/** The user's friends at the social network. */
export class FacebookController implements SocialClient {
  constructor(_controller: ViewsAndUI) {}

  isLoggedIn(): boolean {
    return social.isLoggedIn();
  }

  login(done: (error?: string) => void = () => {}): void {
    social.login(done);
  }

  requestFriends({ callback }: RankingRequest): void {
    callback([]);
  }
}
