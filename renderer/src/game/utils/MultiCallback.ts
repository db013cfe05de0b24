type Callback = () => void;
/** One of the completions that a join waits for. */
type Completion = Callback & { id: number; fired: boolean };

let lastId = 0;

/**
 * Joins several completions into one callback. Unlike the app's own join it waits for ever, and takes nothing twice:
 * in a race that would hide a fault.
 */
export class MultiCallback {
  readonly id = ++lastId;
  readonly reserved: (Completion | undefined)[] = [];
  readonly awaiting: Completion[] = [];
  callbacksMade = 0;
  satisfied = false;

  constructor(private callback?: Callback) {}

  readonly reserve = (): void => {
    this.reserved.push(this.callback && this.makeCompletion());
  };

  reserveMany(count: number): void {
    for (let i = 0; i < count; i++) this.reserve();
  }

  /** Without a callback there is none to hand out: the change that gets that is made at once. */
  readonly another = (): Callback | undefined => {
    if (this.satisfied) throw new Error('Already satisfied');
    if (!this.reserved.length) this.reserve();
    const completion = this.reserved.shift();
    if (completion) this.awaiting.push(completion);
    return completion;
  };

  private makeCompletion(): Completion {
    const complete = () => {
      if (this.satisfied) throw new Error('Already satisfied');
      if (completion.fired) throw new Error('Already fired');
      const at = this.awaiting.indexOf(completion);
      if (at === -1) throw new Error('Do not callback same callback multiple times');
      this.awaiting.splice(at, 1);
      this.callbacksMade++;
      completion.fired = true;
      if (!this.awaiting.length && !this.reserved.length) this.satisfy();
    };
    const completion: Completion = Object.assign(complete, { id: ++lastId, fired: false });
    return completion;
  }

  private satisfy(): void {
    const { callback } = this;
    this.satisfied = true;
    this.callback = undefined;
    callback?.();
  }
}
