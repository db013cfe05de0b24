import { time } from '@talvino/time';
import { replaceable } from '../../util/replaceable';

const LATE = 1000;

/** Members that answer from made-up data until the model replaces them. */
export const temporary = <T extends Parameters<typeof replaceable>[0]>(members: T): T =>
  replaceable(members, (name) => `TEMPORARY DATA PROVIDER ${name}; replace if necessary.`);

/** Answers as something that asks a server would: never within the call. */
export function answerLate<Answer extends unknown[]>(
  callback: (...answer: Answer) => void,
  ...answer: Answer
): void {
  time.setTimeout(() => callback(...answer), LATE);
}
