import { FrameCoder } from './FrameCoder';

/** Enough for what stands before a frame's codes: delay, place and colours. */
const FRAME_HEAD = 1024;

const text = (letters: string) => [...letters].map((letter) => letter.charCodeAt(0));
const short = (value: number) => [value & 255, value >> 8];

/** Writes films that repeat for ever, each frame with 256 colours of its own. */
export class GifWriter {
  private bytes: Uint8Array<ArrayBuffer>;
  private length = 0;
  private readonly coder: FrameCoder;
  private readonly colors = new Uint8Array(3 * 256);
  /** Of the frames so far, in hundredths of a second: as asked for, and as written. */
  private duration = 0;
  private writtenDuration = 0;

  /** The film may grow beyond `expectedBytes`. */
  constructor(
    private readonly width: number,
    private readonly height: number,
    expectedBytes: number,
  ) {
    this.bytes = new Uint8Array(expectedBytes + FRAME_HEAD);
    this.coder = new FrameCoder(width, height);
    this.put(...text('GIF89a'), ...short(width), ...short(height), 0, 0, 0);
    this.put(0x21, 0xff, 11, ...text('NETSCAPE2.0'), 3, 1, ...short(0), 0);
  }

  /** Colours are 0xRRGGBB. The delay, in hundredths of a second, need not be whole. */
  addFrame(indexes: Uint8Array, palette: Uint32Array, delay: number): void {
    this.unpackColors(palette);
    this.reserve(FRAME_HEAD + this.coder.encode(indexes, this.colors));
    this.put(0x21, 0xf9, 4, 0, ...short(this.takeWholeDelay(delay)), 0, 0);
    this.put(0x2c, ...short(0), ...short(0), ...short(this.width), ...short(this.height), 0x87);
    this.bytes.set(this.colors, this.length);
    this.length += this.colors.length;
    this.put(8);
    this.length = this.coder.write(this.bytes, this.length);
  }

  finish(): Uint8Array<ArrayBuffer> {
    this.reserve(1);
    this.put(0x3b);
    return this.bytes.subarray(0, this.length);
  }

  private unpackColors(palette: Uint32Array): void {
    for (let i = 0, k = 0; i < palette.length; i++) {
      const color = palette[i]!;
      this.colors[k++] = color >> 16;
      this.colors[k++] = color >> 8;
      this.colors[k++] = color;
    }
  }

  /** The file holds whole hundredths. Moments are rounded, not lengths, so that the film keeps its speed. */
  private takeWholeDelay(delay: number): number {
    this.duration += delay;
    const whole = Math.round(this.duration) - this.writtenDuration;
    this.writtenDuration += whole;
    return whole;
  }

  private reserve(count: number): void {
    const needed = this.length + count;
    if (needed <= this.bytes.length) return;
    const bytes = new Uint8Array(Math.max(needed, 2 * this.bytes.length));
    bytes.set(this.bytes.subarray(0, this.length));
    this.bytes = bytes;
  }

  private put(...values: number[]): void {
    for (const value of values) this.bytes[this.length++] = value;
  }
}
