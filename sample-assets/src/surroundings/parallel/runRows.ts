import { availableParallelism } from 'node:os';
import { Worker } from 'node:worker_threads';

/** Work that falls into rows, which several threads share. Its module exports nothing else that names a module. */
export interface RowTask<Input> {
  /** `import.meta.url` */
  module: string;
  /** Runs once in each thread. Arrays of the input lie in memory that all threads see. */
  prepare(input: Input): DoRow | Promise<DoRow>;
}
export type DoRow = (row: number) => void;

/** What a helper thread is told. */
export interface Order {
  module: string;
  input: unknown;
  rows: number;
  /** Rows that a thread takes at a time. */
  step: number;
  /** The first row that nobody has taken yet. */
  next: Int32Array;
}

const ROWS_AT_A_TIME = 4;
/** Other kinds of assets are being made at the same time. */
const helperCount = Math.max(2, Math.ceil(availableParallelism() / 2));
let helpers: Worker[] | undefined;

const runIn = (helper: Worker, order: Order) =>
  new Promise<void>((resolve, reject) => {
    helper.ref();
    const end = () => {
      helper.removeListener('message', end);
      helper.removeListener('error', reject);
      helper.unref();
      resolve();
    };
    helper.on('message', end);
    helper.on('error', reject);
    helper.postMessage(order);
  });

/** Does all rows of a task. One task runs at a time. */
export async function runRows<Input>({ module }: RowTask<Input>, input: Input, rows: number): Promise<void> {
  helpers ??= Array.from({ length: helperCount }, () => new Worker(new URL('./helper.mjs', import.meta.url)));
  const next = new Int32Array(new SharedArrayBuffer(4));
  await Promise.all(
    helpers.map((helper) => runIn(helper, { module, input, rows, step: ROWS_AT_A_TIME, next })),
  );
}

export const sharedFloats = (count: number): Float32Array =>
  new Float32Array(new SharedArrayBuffer(count * 4));
export const sharedBytes = (count: number): Uint8ClampedArray =>
  new Uint8ClampedArray(new SharedArrayBuffer(count));
