import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { RankingRequest } from './GamedoniaController';

declare module '@talvino/renderer/controllers/ViewsAndUI' {
  interface ViewsAndUI {
    /** Not before the start-up curtain has covered the screen. */
    facebookCtl?: FacebookController;
  }
}

/** The user's friends at the social network. */
export class FacebookController {
  constructor(_controller: ViewsAndUI) {}

  requestFriends({ callback }: RankingRequest): void {
    callback([]);
  }
}
