/*
 * Reads one to nine digits from a query; signs, fractions and an empty value are refused with 400.
 */
import { HttpError } from './HttpError';

/** A number of the address's query. */
export function wholeNumber(query: URLSearchParams, key: string, otherwise: number): number {
  const text = query.get(key) ?? String(otherwise);
  if (!/^\d{1,9}$/.test(text)) throw new HttpError(400, `"${key}" must be a whole number.`);
  return Number(text);
}
