/*
 * Checks how written numbers become ones to dial, and that texts without digits give none.
 */
import { expect, test } from 'vitest';
import { parseNumber } from './PhoneNumber';

test.each([
  ['(541) 555-0134', '+15415550134'],
  ['1-800-555-0177', '+18005550177'],
  ['', undefined],
  ['on request', undefined],
])('%j is called as %s', (text, number) => {
  expect(parseNumber(text)).toBe(number);
});
