import { ManualTime } from '@talvino/time';

/**
 * Runs in a page before all else: its time stands still until the test moves `pageTime`, however slow the machine is.
 * `hasErrands` tells whether a worker still has to answer.
 */
export const STOP_TIME = `
  // Compilers may name functions with this helper of theirs.
  globalThis.__name ??= (value) => value;
  globalThis.pageTime = parent.pageTime ?? new (${ManualTime})(Date.now());
  performance.now = () => pageTime.now() - performance.timeOrigin;
  requestAnimationFrame = pageTime.requestFrame;
  cancelAnimationFrame = pageTime.cancelFrame;
  for (const name of ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval']) window[name] = pageTime[name];

  const workers = [];
  globalThis.hasErrands = () => workers.some(({ errands }) => errands > 0);
  globalThis.Worker = class extends Worker {
    errands = 0;
    constructor(...address) {
      super(...address);
      workers.push(this);
      this.addEventListener('message', () => this.errands--);
      this.addEventListener('error', () => (this.errands = 0));
    }
    postMessage(...message) {
      this.errands++;
      super.postMessage(...message);
    }
  };
`;
