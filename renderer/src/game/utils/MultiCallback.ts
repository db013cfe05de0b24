import { MultiCallback as Join } from '../../util/MultiCallback';

let lastId = 0;

/** The app's own join, but one that throws when it is misused: in a race, silence would hide a fault. */
export class MultiCallback extends Join {
  /** Tells joins and their completions apart in the console. */
  readonly id = ++lastId;

  protected override complain(text: string): void {
    throw new Error(text);
  }

  protected override makeCompletion(): () => void {
    return Object.assign(super.makeCompletion(), { id: ++lastId });
  }
}
