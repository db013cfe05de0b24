import { createMp3Encoder, createOggEncoder } from 'wasm-media-encoders';
import type { Samples } from './signal';

/** Of the frames of an MP3 stream, by their number. */
const KILOBITS = [0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320];
const FRAME = 1152;
const DELAY = 576;
const BLOCK = 1 << 16;
/** Streams of one sound are told apart by it; a fixed one gives the same bytes each time. */
const SERIAL_NUMBER = 1;

interface Encoder {
  encode(channels: Float32Array[]): Uint8Array;
  finalize(): Uint8Array;
}

function encodeAll(encoder: Encoder, channels: Samples[]): Buffer {
  const parts: Buffer[] = [];
  for (let i = 0; i < channels[0]!.length; i += BLOCK) {
    const block = channels.map((channel) => Float32Array.from(channel.subarray(i, i + BLOCK)));
    // The encoder writes its next answer over the last.
    parts.push(Buffer.from(encoder.encode(block)));
  }
  parts.push(Buffer.from(encoder.finalize()));
  return Buffer.concat(parts);
}

export async function encodeOgg(
  channels: Samples[],
  sampleRate: number,
  vbrQuality: number,
): Promise<Buffer> {
  const encoder = await createOggEncoder();
  encoder.configure({
    sampleRate,
    channels: channels.length as 1 | 2,
    vbrQuality,
    oggSerialNo: SERIAL_NUMBER,
  });
  return encodeAll(encoder, channels);
}

export async function encodeMp3(
  channels: Samples[],
  sampleRate: number,
  vbrQuality: number,
): Promise<Buffer> {
  const encoder = await createMp3Encoder();
  encoder.configure({
    sampleRate,
    outputSampleRate: sampleRate as 44100,
    channels: channels.length as 1 | 2,
    vbrQuality: vbrQuality as 4,
  });
  const stream = encodeAll(encoder, channels);
  return Buffer.concat([createLengthFrame(stream, channels[0]!.length, channels.length, sampleRate), stream]);
}

/** A file of one channel that every player reads, however old. */
export function encodeWav(samples: Samples, sampleRate: number): Buffer {
  const head = Buffer.alloc(44);
  const size = 2 * samples.length;
  head.write('RIFF');
  head.writeUInt32LE(size + 36, 4);
  head.write('WAVEfmt ', 8);
  head.writeUInt32LE(16, 16);
  // Plain samples, in one channel.
  head.writeUInt16LE(1, 20);
  head.writeUInt16LE(1, 22);
  head.writeUInt32LE(sampleRate, 24);
  head.writeUInt32LE(2 * sampleRate, 28);
  head.writeUInt16LE(2, 32);
  head.writeUInt16LE(16, 34);
  head.write('data', 36);
  head.writeUInt32LE(size, 40);
  const body = Int16Array.from(samples, (value) => Math.round(32767 * Math.max(-1, Math.min(1, value))));
  return Buffer.concat([head, Buffer.from(body.buffer)]);
}

/**
 * Tells the stream's true length. Without it decoders add silence in front and behind: cuts shift, and loops gape.
 */
function createLengthFrame(stream: Buffer, samples: number, channels: number, rate: number): Buffer {
  let frames = 0;
  for (let at = 0; at + 4 <= stream.length; frames++) {
    if (stream[at] !== 0xff) throw new Error(`The MP3 stream breaks off at byte ${at}.`);
    const kilobits = KILOBITS[stream[at + 2]! >> 4]!;
    at += Math.floor((144_000 * kilobits) / rate) + ((stream[at + 2]! >> 1) & 1);
  }
  const size = Math.floor((144_000 * 64) / rate);
  const frame = Buffer.alloc(size);
  const padding = frames * FRAME - samples - DELAY;
  frame.set([0xff, 0xfb, (5 << 4) | (stream[2]! & 0x0c), stream[3]!]);
  let at = channels === 1 ? 21 : 36;
  at += frame.write('Xing', at, 'latin1');
  for (const value of [15, frames, stream.length + size]) at = frame.writeUInt32BE(value, at);
  for (let i = 0; i < 100; i++) frame[at++] = Math.floor(i * 2.56);
  at = frame.writeUInt32BE(50, at);
  frame.write('LAME3.100', at, 'latin1');
  frame[at + 9] = 4;
  frame.writeUIntBE(DELAY * 4096 + padding, at + 21, 3);
  return frame;
}
