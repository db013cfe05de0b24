/** Logs in through the social network. */
export const social = {
  init(): void {},
  /** Finds a login of an earlier run. */
  checkLogin(): void {},
  isLoggedIn: (): boolean => false,
  login(done: (error?: string) => void): void {
    done('Facebook is not connected.');
  },
  logout(): void {},
  /** Lets the user post to their own page. */
  facebookFeedDialog(
    _picture: string,
    _link: string,
    _caption: string,
    done: (error?: string) => void,
  ): void {
    done('FacebookConnectPlugin not detected.');
  },
};
