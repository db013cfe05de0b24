import { HttpError } from './HttpError';

/** A number of the address's query. Without anything to take otherwise it must be there. */
export function anyNumber(query: URLSearchParams, key: string, otherwise = Number.NaN): number {
  const value = Number(query.get(key) || otherwise);
  if (!Number.isFinite(value)) throw new HttpError(400, `"${key}" must be a number.`);
  return value;
}

/** For counts and ids. */
export function wholeNumber(query: URLSearchParams, key: string, otherwise: number): number {
  const text = query.get(key) ?? String(otherwise);
  if (!/^\d{1,9}$/.test(text)) throw new HttpError(400, `"${key}" must be a whole number.`);
  return Number(text);
}
