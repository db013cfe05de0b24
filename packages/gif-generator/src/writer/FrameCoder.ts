import { CLEAR, END, FIRST, LIMIT } from './codes';
import { Dictionary } from './Dictionary';
import { NearColors } from './NearColors';

const FIRST_BITS = 9;
/** A block tells its length in its first byte. */
const MOST_IN_BLOCK = 255;

/** Compresses frames: strings of colours that have occurred before become one code. */
export class FrameCoder {
  private readonly dictionary = new Dictionary();
  private readonly nearColors: NearColors;
  private readonly codes: Uint16Array;
  private count = 0;

  constructor(width: number, height: number) {
    this.nearColors = new NearColors(width, this.dictionary);
    // At most one for a pixel, and one more whenever the dictionary is full.
    this.codes = new Uint16Array(Math.ceil(width * height * 1.001) + 4);
  }

  /** Returns how many bytes `write` needs at most. */
  encode(indexes: Uint8Array, palette: Uint8Array): number {
    const { dictionary, nearColors, codes } = this;
    nearColors.begin(indexes, palette);
    dictionary.clear();
    let count = 0;
    codes[count++] = CLEAR;
    let code = indexes[0]!;
    for (let at = 1; at < indexes.length; at++) {
      const index = indexes[at]!;
      const longer = dictionary.find(code, index) || nearColors.find(code, at);
      if (longer) {
        code = longer;
        continue;
      }
      codes[count++] = code;
      if (dictionary.isFull) {
        codes[count++] = CLEAR;
        dictionary.clear();
      } else dictionary.add(code, index);
      code = index;
    }
    codes[count++] = code;
    codes[count++] = END;
    this.count = count;
    return 2 * count + 4;
  }

  /** Writes the codes in blocks, and returns where they end. Codes grow from 9 to 12 bits as the dictionary does. */
  write(bytes: Uint8Array, start: number): number {
    const { codes, count } = this;
    let blockStart = start;
    let at = start + 1;
    let held = 0;
    let heldBits = 0;
    let size = FIRST_BITS;
    let next = FIRST;
    for (let n = 0; n < count; n++) {
      const code = codes[n]!;
      held |= code << heldBits;
      heldBits += size;
      // The last byte is filled up.
      if (n === count - 1) heldBits += 7;
      while (heldBits >= 8) {
        bytes[at++] = held;
        held >>>= 8;
        heldBits -= 8;
        if (at - blockStart > MOST_IN_BLOCK) {
          bytes[blockStart] = MOST_IN_BLOCK;
          blockStart = at++;
        }
      }
      if (code === CLEAR) {
        size = FIRST_BITS;
        next = FIRST;
      } else if (next < LIMIT) {
        if (next === 1 << size) size++;
        next++;
      }
    }
    const isOpen = at - blockStart > 1;
    bytes[blockStart] = at - blockStart - 1;
    // An empty block ends the picture.
    if (isOpen) bytes[at++] = 0;
    return at;
  }
}
