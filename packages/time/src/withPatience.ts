import { time } from './index';

/** A server that has not answered by then, in milliseconds, is taken not to answer at all. */
export const PATIENCE = 30_000;

type Callback<Result> = (error?: Error, result?: Result) => void;

/** Calls back without a file when no answer comes in time; one that comes later is not heard any more. */
export function withPatience<Result>(
  url: string,
  callback: Callback<Result>,
  patience = PATIENCE,
): Callback<Result> {
  let isOver = false;
  const end: Callback<Result> = (error, result) => {
    if (isOver) return;
    isOver = true;
    time.clearTimeout(timer);
    callback(error, result);
  };
  const timer = time.setTimeout(() => end(new Error(`no answer for ${url}`)), patience);
  return end;
}
