/*
 * Works through a task's rows beside other threads and posts 'done' when none are left.
 */
import { parentPort } from 'node:worker_threads';
import { importNamed } from './importNamed';
import type { Order, RowTask } from './runRows';

parentPort!.on('message', async ({ module, input, rows, step, next }: Order) => {
  const task = await importNamed<RowTask<unknown>>(module);
  const doRow = await task.prepare(input);
  // Atomics.add returns the old value, so no two threads take the same block.
  for (let first = Atomics.add(next, 0, step); first < rows; first = Atomics.add(next, 0, step))
    for (let row = first; row < Math.min(rows, first + step); row++) doRow(row);
  parentPort!.postMessage('done');
});
