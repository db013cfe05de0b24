type Done = (error: Error | null, bytes?: Uint8Array) => void;

interface Job {
  packed: ArrayBuffer;
  done: Done;
}

/** A phone has cores to spare while the car loads, but not many. */
const WORKERS = 2;
const idle: Worker[] = [];
const waiting: Job[] = [];
let started = 0;

function start(): Worker {
  started++;
  return new Worker(new URL('./inflate.worker.ts', import.meta.url), { type: 'module' });
}

function next(): void {
  if (!waiting.length) return;
  const worker = idle.pop() ?? (started < WORKERS ? start() : undefined);
  if (!worker) return;
  const { packed, done } = waiting.shift()!;
  worker.onmessage = ({ data }: MessageEvent<Uint8Array | Error>) => {
    idle.push(worker);
    next();
    if (data instanceof Error) done(data);
    else done(null, data);
  };
  worker.onerror = ({ message }) => {
    // One whose script has not come would never answer the next file either.
    worker.terminate();
    started--;
    next();
    done(new Error(message || 'cannot inflate'));
  };
  worker.postMessage(packed);
}

/** Inflates files beside the main thread, in the order in which they are asked for. */
export function inflateAside(packed: ArrayBuffer, done: Done): void {
  waiting.push({ packed, done });
  next();
}
