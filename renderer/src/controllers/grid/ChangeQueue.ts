import { time } from '@talvino/time';

type Done = () => void;
type Change = (done: Done) => void;

/** Between two changes, in milliseconds. */
const PAUSE = 100;

/** Runs changes of the screen one after the other, each from its beginning to its end. */
export class ChangeQueue {
  private readonly waiting: Change[] = [];
  private isBusy = false;

  get hasWaiting(): boolean {
    return this.waiting.length > 0;
  }

  add(change: Change): void {
    this.waiting.push(change);
    if (!this.isBusy) this.startNext();
  }

  private readonly startNext = (): void => {
    this.isBusy = true;
    this.waiting.shift()?.(this.finish);
  };

  private readonly finish = (): void => {
    if (this.waiting.length) time.setTimeout(this.startNext, PAUSE);
    else this.isBusy = false;
  };
}
