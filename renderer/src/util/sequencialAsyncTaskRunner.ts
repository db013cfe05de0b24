export type AsyncTask<E> = (next: (error?: E) => void) => void;

/** Runs tasks one after the other; the first error, or the end, is reported. The list is used up. */
export function sequencialAsyncTaskRunner<E>(tasks: AsyncTask<E>[], done: (error?: E) => void): void {
  const task = tasks.shift();
  if (!task) {
    done();
    return;
  }
  task((error) => {
    if (error) done(error);
    else sequencialAsyncTaskRunner(tasks, done);
  });
}
