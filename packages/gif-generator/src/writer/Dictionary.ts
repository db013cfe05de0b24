import { FIRST, LIMIT } from './codes';

const SLOTS = 1 << 14;
const CODE_BITS = 12;
const ROUND_BITS = 20;
const ROUNDS = 1 << 11;

/** The strings of colours that have a code, each known as a shorter one's code and the colour that follows. */
export class Dictionary {
  /** Each code's continuations as a list, which ends with 0, and the colours that they end with. */
  readonly firstLonger = new Uint16Array(LIMIT);
  readonly nextLonger = new Uint16Array(LIMIT);
  readonly lastIndex = new Uint8Array(LIMIT);

  /** A hash table. Its keys hold the round, too: what is left of earlier ones counts as empty. */
  private readonly keys = new Int32Array(SLOTS);
  private readonly codes = new Uint16Array(SLOTS);
  private round = 0;
  private slot = 0;
  private next = FIRST;

  get isFull(): boolean {
    return this.next === LIMIT;
  }

  clear(): void {
    this.firstLonger.fill(0);
    this.next = FIRST;
    this.round++;
    if (this.round < ROUNDS) return;
    this.keys.fill(0);
    this.round = 1;
  }

  /** The code of a string and one more colour, or 0. */
  find(code: number, index: number): number {
    const { keys, round } = this;
    const key = this.keyOf(code, index);
    let slot = ((code * 31) ^ (index << 6)) & (SLOTS - 1);
    while (keys[slot] !== key && keys[slot]! >> ROUND_BITS === round) slot = (slot + 1) & (SLOTS - 1);
    this.slot = slot;
    return keys[slot] === key ? this.codes[slot]! : 0;
  }

  /** Only for what was looked for last, and not found. */
  add(code: number, index: number): void {
    const { next, slot } = this;
    this.keys[slot] = this.keyOf(code, index);
    this.codes[slot] = next;
    this.lastIndex[next] = index;
    this.nextLonger[next] = this.firstLonger[code]!;
    this.firstLonger[code] = next;
    this.next++;
  }

  private keyOf(code: number, index: number): number {
    return (this.round << ROUND_BITS) | (index << CODE_BITS) | code;
  }
}
