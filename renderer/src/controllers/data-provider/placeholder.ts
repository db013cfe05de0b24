import { time } from '@talvino/time';

const LATE = 1000;

/** Says that a member still answers from made-up data. */
export function warnTemporary(member: string): void {
  console.warn(`TEMPORARY DATA PROVIDER ${member}; replace if necessary.`);
}

/** Answers as something that asks a server would: never within the call. */
export function answerLate<Answer extends unknown[]>(
  callback: (...answer: Answer) => void,
  ...answer: Answer
): void {
  time.setTimeout(() => callback(...answer), LATE);
}
