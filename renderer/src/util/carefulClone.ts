type PlainRecord = Record<string, unknown>;

const MAX_RECORDS = 4;
const TOO_MUCH =
  "Cloning too much. Check for overcloning or increase the _errorLimit. If there are objects that are instances of class, consider putting a toString method on the Class that doesn't return [object Object].";

const isPlainRecord = (value: unknown): value is PlainRecord =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** A copy of a plain record and those in it; instances of classes and what is marked `dontClone` are shared. */
export function carefulClone<T extends object>(source: T): T {
  let count = 0;
  const copy = (value: unknown): unknown => {
    if (!isPlainRecord(value) || value.dontClone) return value;
    count++;
    if (count > MAX_RECORDS) throw new Error(TOO_MUCH);
    return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, copy(field)]));
  };
  return (isPlainRecord(source) ? copy(source) : {}) as T;
}
