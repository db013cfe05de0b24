/*
 * Makes random secrets and checks passwords against salted scrypt hashes, stored as salt and key
 * with a dot between them.
 */
import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const deriveKey = promisify<string, Buffer, number, Buffer>(scrypt);
const KEY_BYTES = 32;

export const newSecret = () => randomBytes(24).toString('base64url');

/** What the store keeps of a secret: reading the store opens nothing. */
export const fingerprint = (secret: string) => createHash('sha256').update(secret).digest('base64url');

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await deriveKey(password, salt, KEY_BYTES);
  return `${salt.toString('base64url')}.${key.toString('base64url')}`;
}

export async function isPassword(password: string, hash: string): Promise<boolean> {
  // An empty hash, as invited users have, gives an empty key, so no password matches it.
  const [salt = '', key = ''] = hash.split('.').map((part) => Buffer.from(part, 'base64url'));
  const derived = await deriveKey(password, salt as Buffer, KEY_BYTES);
  // The lengths are compared first because timingSafeEqual throws when they differ.
  return key.length === derived.length && timingSafeEqual(derived, key as Buffer);
}

export function isSameText(a: string, b: string): boolean {
  const [left, right] = [Buffer.from(a), Buffer.from(b)];
  return left.length === right.length && timingSafeEqual(left, right);
}
