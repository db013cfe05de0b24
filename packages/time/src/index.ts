/** Where the app takes its time from: everything that waits, ticks or draws asks here. */
export interface TimeSource {
  /** Milliseconds since 1970, never running backwards. */
  now(): number;
  /** Calls back once, at the next display frame. */
  requestFrame(callback: () => void): number;
  cancelFrame(handle: number): void;
  setTimeout(callback: () => void, milliseconds: number): number;
  clearTimeout(handle: number): void;
  setInterval(callback: () => void, milliseconds: number): number;
  clearInterval(handle: number): void;
}

const platform: TimeSource = {
  now: () => performance.timeOrigin + performance.now(),
  requestFrame: (callback) => requestAnimationFrame(callback),
  cancelFrame: (handle) => cancelAnimationFrame(handle),
  setTimeout: (callback, milliseconds) => globalThis.setTimeout(callback, milliseconds) as unknown as number,
  clearTimeout: (handle) => globalThis.clearTimeout(handle),
  setInterval: (callback, milliseconds) =>
    globalThis.setInterval(callback, milliseconds) as unknown as number,
  clearInterval: (handle) => globalThis.clearInterval(handle),
};

let source = platform;

/** Always ask through this object: a test may put another source behind it at any moment. */
export const time: TimeSource = {
  now: () => source.now(),
  requestFrame: (callback) => source.requestFrame(callback),
  cancelFrame: (handle) => source.cancelFrame(handle),
  setTimeout: (callback, milliseconds) => source.setTimeout(callback, milliseconds),
  clearTimeout: (handle) => source.clearTimeout(handle),
  setInterval: (callback, milliseconds) => source.setInterval(callback, milliseconds),
  clearInterval: (handle) => source.clearInterval(handle),
};

/** Without an argument the platform's time comes back. */
export function useTimeSource(next: TimeSource = platform): void {
  source = next;
}

export { ManualTime } from './ManualTime';
export { PATIENCE, withPatience } from './withPatience';
