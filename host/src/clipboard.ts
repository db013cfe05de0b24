export function writeClipboard(text: string, done: (error?: Error) => void): void {
  const copying = navigator.clipboard?.writeText(text) ?? Promise.reject(new Error('There is no clipboard.'));
  copying.then(() => done(), done);
}
