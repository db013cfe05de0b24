import type { LoginStatus } from '@talvino/host/socialPlugin';

/** What the social network's script for web pages brings. */
export interface WebSdk {
  init(options: { appId: string; xfbml: boolean; version: string }): void;
  getLoginStatus(answer: (status: LoginStatus) => void): void;
  /** A login that was cancelled answers, too, but without a user. */
  login(answer: (status: LoginStatus) => void, options: { scope: string }): void;
  api(query: string, answer: (answer?: object) => void): void;
  logout(answer: () => void): void;
  /** Lets the user post to their own page. */
  ui(post: { method: 'feed'; name: string; link: string; picture: string; caption: string }): void;
}

declare global {
  var socialNetwork: WebSdk | undefined;
}
