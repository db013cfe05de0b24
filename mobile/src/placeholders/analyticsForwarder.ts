/** Hands the app's reports to the hidden page, which knows the analytics vendor. */
export const analyticsForwarder = {
  enabled: false,
  start(): void {},
  send(_tag: object, done?: () => void): void {
    done?.();
  },
};
