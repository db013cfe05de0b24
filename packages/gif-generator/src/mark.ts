import { time } from '@talvino/time';

let last = time.now();

/** Says in the console which step begins, and how long the one before it took. */
export function mark(step: string): void {
  const now = time.now();
  console.log(`DURATION: ${(now - last) / 1000}s`);
  console.log(`MARK: ${step}`);
  last = now;
}
