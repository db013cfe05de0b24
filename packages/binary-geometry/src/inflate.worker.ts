import { inflateSync } from 'fflate';

/** Answers each file with its inflated bytes, or with what is wrong with it. */
addEventListener('message', ({ data }: MessageEvent<ArrayBuffer>) => {
  try {
    const bytes = inflateSync(new Uint8Array(data));
    postMessage(bytes, { transfer: [bytes.buffer] });
  } catch (error) {
    postMessage(error);
  }
});
