/*
 * Turns packed fonts into bytes. Each font becomes a row of typed blocks, all little-endian, and
 * the fonts are then joined behind a shared header. Pictures are not written, only where they lie
 * on the page, so each letter with a picture needs its `place` by now.
 */
import { basename } from 'node:path';
import type { Kerning } from './Face';
import type { Letter } from './letters';
import type { Place } from './pack';

export interface PackedFont {
  face: string;
  size: number;
  lineHeight: number;
  /** From the top of a line to its baseline. */
  base: number;
  /** Moves all letters sideways. */
  shift: number;
  /** Empty texels around each picture. */
  rim: number;
  page: string;
  pageSize: { width: number; height: number };
  letters: (Letter & { place?: Place })[];
  kernings: Kerning[];
}

const BLOCK = { info: 1, common: 2, pages: 3, letters: 4, kernings: 5 };
const SMOOTH_AND_UNICODE = 3;
const ALL_CHANNELS = 15;
/** Alpha holds the letter, and the colours are one throughout. */
const CHANNELS = [0, 4, 4, 4];

function block(type: number, ...content: Uint8Array[]): Buffer {
  const header = Buffer.alloc(5);
  const body = Buffer.concat(content);
  header[0] = type;
  // The length counts the body alone, without these five bytes.
  header.writeInt32LE(body.length, 1);
  return Buffer.concat([header, body]);
}

/**
 * The zero byte ends the text. Latin1 keeps only the low byte of a character, so names must stay
 * below U+0100.
 */
const text = (value: string) => Buffer.from(`${value}\0`, 'latin1');

function encodeInfo({ size, rim, face }: PackedFont): Buffer {
  const info = Buffer.alloc(14);
  info.writeInt16LE(size, 0);
  info[2] = SMOOTH_AND_UNICODE;
  info.writeUInt16LE(100, 4);
  info[6] = 1;
  // The same rim on all four sides, in bytes 7 to 10.
  info.fill(rim, 7, 11);
  return block(BLOCK.info, info, text(face));
}

function encodeCommon({ lineHeight, base, pageSize }: PackedFont): Buffer {
  const common = Buffer.alloc(15);
  // Five values fill bytes 0 to 9, the last being the number of pages; byte 10 stays 0 and the
  // channels follow from 11.
  [lineHeight, base, pageSize.width, pageSize.height, 1].forEach((value, i) => {
    common.writeUInt16LE(value, 2 * i);
  });
  common.set(CHANNELS, 11);
  return block(BLOCK.common, common);
}

function encodeLetter({ code, advance, picture, place }: PackedFont['letters'][number], font: PackedFont) {
  // Every record takes 20 bytes, so the block's length also tells how many letters there are.
  const record = Buffer.alloc(20);
  record.writeUInt32LE(code);
  record.writeInt16LE(advance, 16);
  record[19] = ALL_CHANNELS;
  // Without a picture or a place these fields stay 0, and the letter only moves the pen.
  if (picture && place) {
    record.writeUInt16LE(place[0], 4);
    record.writeUInt16LE(place[1], 6);
    record.writeUInt16LE(picture.width, 8);
    record.writeUInt16LE(picture.height, 10);
    record.writeInt16LE(picture.x + font.shift, 12);
    // The picture's y counts from the baseline, the record's from the top of the line: with a base
    // of 12, a y of -9 becomes 3.
    record.writeInt16LE(picture.y + font.base, 14);
  }
  return record;
}

function encodeKerning([left, right, distance]: Kerning): Buffer {
  const record = Buffer.alloc(10);
  record.writeUInt32LE(left, 0);
  record.writeUInt32LE(right, 4);
  record.writeInt16LE(distance, 8);
  return record;
}

/** A binary font description, version 3. */
function encodeFont(font: PackedFont): Buffer {
  return Buffer.concat([
    Buffer.from('BMF\x03', 'latin1'),
    encodeInfo(font),
    encodeCommon(font),
    block(BLOCK.pages, text(basename(font.page))),
    block(BLOCK.letters, ...font.letters.map((letter) => encodeLetter(letter, font))),
    block(BLOCK.kernings, ...font.kernings.map(encodeKerning)),
  ]);
}

/** Many fonts in one file, each behind its length. */
export function encodeFonts(fonts: PackedFont[]): Buffer {
  const header = Buffer.from('PBMF\x01\0\0', 'latin1');
  // Replaces the two zero bytes at the end of the header; more than 32767 fonts would throw.
  header.writeInt16LE(fonts.length, 5);
  const parts = fonts.map(encodeFont).flatMap((font) => {
    const length = Buffer.alloc(4);
    length.writeInt32LE(font.length);
    return [length, font];
  });
  return Buffer.concat([header, ...parts]);
}
