import { tweenerRaf } from './tween-clocks';

type Callback = () => void;

/** 1 tells of misuse in the console, 2 throws. */
const DEBUG_LEVEL: number = 0;

/**
 * Joins several completions into one callback. Without a callback it hands out nothing: the changes that get that
 * are then made at once.
 */
export class MultiCallback {
  readonly reserved: (Callback | undefined)[] = [];
  readonly awaiting: Callback[] = [];
  callbacksMade = 0;
  satisfied = false;
  private readonly timer = {};

  /** After `timeout` seconds, whatever was handed out and has not called back counts as done. */
  constructor(
    private callback?: Callback,
    timeout?: number,
  ) {
    if (callback && timeout) this.wait(timeout);
  }

  /** Second by second: while the app is away nothing can finish, and all that time passes in one frame. */
  private wait(seconds: number): void {
    const onComplete = () => (seconds > 1 ? this.wait(seconds - 1) : this.giveUpWaiting());
    tweenerRaf.to(this.timer, Math.min(1, seconds), { onComplete });
  }

  readonly reserve = (): void => {
    this.reserved.push(this.callback && this.makeCompletion());
  };

  reserveMany(count: number): void {
    for (let i = 0; i < count; i++) this.reserve();
  }

  readonly another = (): Callback | undefined => {
    if (this.satisfied) this.complain('Already satisfied');
    if (!this.reserved.length) this.reserve();
    const completion = this.reserved.shift();
    if (completion) this.awaiting.push(completion);
    return completion;
  };

  protected complain(text: string): void {
    if (DEBUG_LEVEL === 1) console.warn(text);
    if (DEBUG_LEVEL === 2) throw new Error(text);
  }

  protected makeCompletion(): Callback {
    let hasFired = false;
    const completion = () => {
      const at = this.awaiting.indexOf(completion);
      if (at === -1) {
        const early = hasFired ? 'Already fired' : 'Do not callback same callback multiple times';
        this.complain(this.satisfied ? 'Already satisfied' : early);
        return;
      }
      hasFired = true;
      this.awaiting.splice(at, 1);
      this.callbacksMade++;
      if (!this.awaiting.length && !this.reserved.length) this.satisfy();
    };
    return completion;
  }

  private satisfy(): void {
    const { callback } = this;
    tweenerRaf.killTweensOf(this.timer);
    this.satisfied = true;
    this.callback = undefined;
    callback?.();
  }

  private giveUpWaiting(): void {
    if (!this.awaiting.length) return;
    console.warn('Multicallback timed out. Attempting to callback anyways.');
    for (const completion of [...this.awaiting]) completion();
  }
}
