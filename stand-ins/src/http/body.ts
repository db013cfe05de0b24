import type { IncomingMessage } from 'node:http';
import { HttpError } from './HttpError';

/** Enough for any record; only pictures are larger, and their routes say so. */
const RECORD_LIMIT = 256 * 1024;

export async function readBody(incoming: IncomingMessage, limit = RECORD_LIMIT): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  // The rest of a body that is too long is read and dropped, so that the caller gets the answer.
  for await (const chunk of incoming as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size <= limit) chunks.push(chunk);
    else chunks.length = 0;
  }
  if (size > limit) throw new HttpError(413, `The body is longer than ${limit} bytes.`);
  return Buffer.concat(chunks);
}

export type Fields = Record<string, unknown>;

export async function readFields(incoming: IncomingMessage, limit?: number): Promise<Fields> {
  return parseFields((await readBody(incoming, limit)).toString());
}

/** What a page's own form sends. */
export async function readForm(incoming: IncomingMessage): Promise<URLSearchParams> {
  return new URLSearchParams((await readBody(incoming)).toString());
}

/** No record of the app comes near; much deeper ones can be read, but not written any more. */
const MAX_DEPTH = 100;

const isDeeper = (value: unknown, depth: number): boolean =>
  typeof value === 'object' &&
  value !== null &&
  (!depth || Object.values(value).some((part) => isDeeper(part, depth - 1)));

/** An empty text counts as an empty record. */
export function parseFields(text: string): Fields {
  let value: unknown;
  try {
    value = JSON.parse(text || '{}');
  } catch {
    throw new HttpError(400, 'This is not JSON.');
  }
  if (!isRecord(value)) throw new HttpError(400, 'A JSON object is expected.');
  if (isDeeper(value, MAX_DEPTH)) throw new HttpError(400, 'The record is nested too deeply.');
  return value;
}

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const MAX_TEXT = 200;

/** A short text of the body; a missing one counts as empty. */
export function textField(fields: Fields, key: string, maxLength = MAX_TEXT): string {
  const value = fields[key] ?? '';
  if (typeof value !== 'string') throw new HttpError(400, `"${key}" must be a text.`);
  if (value.length > maxLength) throw new HttpError(400, `"${key}" is too long.`);
  return value.trim();
}

export function requiredText(fields: Fields, key: string, maxLength?: number): string {
  const text = textField(fields, key, maxLength);
  if (!text) throw new HttpError(400, `"${key}" is missing.`);
  return text;
}

export const isEmailAddress = (text: string): boolean => /^[^\s\p{Cc}]+@[^\s\p{Cc}]+$/u.test(text);

/** A record of the body as JSON text, which is how it is kept. */
export function recordText(fields: Fields, key: string): string {
  const value = fields[key];
  if (!isRecord(value)) throw new HttpError(400, `"${key}" must be a record.`);
  return JSON.stringify(value);
}

export function numberField(fields: Fields, key: string, otherwise: number): number {
  const value = fields[key] ?? otherwise;
  if (typeof value !== 'number' || !Number.isFinite(value))
    throw new HttpError(400, `"${key}" must be a number.`);
  return value;
}

export function flagField(fields: Fields, key: string, otherwise: boolean): boolean {
  const value = fields[key] ?? otherwise;
  if (typeof value !== 'boolean') throw new HttpError(400, `"${key}" must be true or false.`);
  return value;
}
