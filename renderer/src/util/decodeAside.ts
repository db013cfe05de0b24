import { fetchFile } from './fetchFile';

type Done = (picture?: ImageBitmap) => void;

const waiting = new Map<number, Done>();
let worker: Worker | undefined;
let lastId = 0;

const end = (id: number, picture?: ImageBitmap) => {
  const done = waiting.get(id);
  waiting.delete(id);
  done?.(picture);
};

function start(): Worker {
  const started = new Worker(new URL('./decode.worker.ts', import.meta.url), { type: 'module' });
  started.onmessage = ({ data }: MessageEvent<{ id: number; picture?: ImageBitmap }>) =>
    end(data.id, data.picture);
  started.onerror = () => {
    worker = undefined;
    for (const id of [...waiting.keys()]) end(id);
  };
  return started;
}

/** Decodes a picture in a thread of its own: the browser turns pictures in the thread that asks for them. */
export function decodeAside(url: string, done: Done): void {
  const id = ++lastId;
  waiting.set(id, done);
  fetchFile(url)
    .then((response) => response.blob())
    .then((file) => {
      worker ??= start();
      worker.postMessage({ id, file });
    })
    .catch(() => end(id));
}
