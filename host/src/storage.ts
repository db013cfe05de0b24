/** What the browser did not write down (private windows refuse it), for this run of the app; null is a text taken out. */
const unwritten = new Map<string, string | null>();

function write(key: string, text: string | null): void {
  try {
    if (text === null) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
    unwritten.delete(key);
  } catch {
    unwritten.set(key, text);
  }
}

/** Texts that outlive the app, or at least this run of it. */
export const storage = {
  getItem(key: string): string | null {
    const text = unwritten.get(key);
    if (text !== undefined) return text;
    try {
      return localStorage.getItem(key);
    } catch {
      return null;
    }
  },
  setItem: (key: string, text: string): void => write(key, text),
  removeItem: (key: string): void => write(key, null),
};
