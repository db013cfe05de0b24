/** Reads a record that the server keeps as text, at times wrapped in text more than once. Broken text counts as none. */
export function readText(value: unknown): object | undefined {
  let result = value;
  while (typeof result === 'string' && result) {
    try {
      result = JSON.parse(result);
    } catch (error) {
      console.error('A stored record cannot be read.', error);
      return undefined;
    }
  }
  return typeof result === 'object' && result !== null ? result : undefined;
}
