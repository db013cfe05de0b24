const fallback = new Map<string, string>();

/** Runs a storage call; a browser that keeps nothing for this page (private windows) throws on every one. */
function attempt<T>(call: () => T, otherwise: () => T): T {
  try {
    return call();
  } catch {
    return otherwise();
  }
}

/** Texts that outlive the app, or at least this run of it. */
export const storage = {
  getItem: (key: string): string | null =>
    attempt(
      () => localStorage.getItem(key) ?? fallback.get(key) ?? null,
      () => fallback.get(key) ?? null,
    ),
  setItem(key: string, text: string): void {
    attempt(
      () => localStorage.setItem(key, text),
      () => void fallback.set(key, text),
    );
  },
  removeItem(key: string): void {
    fallback.delete(key);
    attempt(
      () => localStorage.removeItem(key),
      () => {},
    );
  },
};
