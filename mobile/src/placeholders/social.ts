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
};
