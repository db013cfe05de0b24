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
  const end = (error: Error | null, bytes?: Uint8Array) => {
    idle.push(worker);
    next();
    done(error, bytes);
  };
  worker.onmessage = ({ data }: MessageEvent<Uint8Array | Error>) =>
    data instanceof Error ? end(data) : end(null, data);
  worker.onerror = ({ message }) => end(new Error(message || 'cannot inflate'));
  worker.postMessage(packed);
}

/** Inflates files beside the main thread, in the order in which they are asked for. */
export function inflateAside(packed: ArrayBuffer, done: Done): void {
  waiting.push({ packed, done });
  next();
}
