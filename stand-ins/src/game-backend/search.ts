import { runInNewContext } from 'node:vm';
import { type Fields, isRecord, parseFields } from '../http/body';
import { HttpError } from '../http/HttpError';
import { wholeNumber } from '../http/query';

/** Milliseconds; no honest search comes near, but there are patterns that take for ever. */
const PATIENCE = 50;
/** On a busy machine the search itself may have been kept waiting: then the next try is quick. */
const TRIES = 3;

/** Answers a search: `query` says what is wanted, `sort`, `skip` and `limit` which part of it comes. */
export function search<T extends object>(records: T[], wishes: URLSearchParams): T[] {
  const query = parseFields(wishes.get('query') ?? '');
  const [order] = Object.entries(parseFields(wishes.get('sort') ?? ''));
  const skip = wholeNumber(wishes, 'skip', 0);
  const limit = wholeNumber(wishes, 'limit', 0) || Number.POSITIVE_INFINITY;
  const found = withPatience(() => records.filter((record) => matches(record, query)));
  if (order) {
    const [path, direction] = order;
    found.sort((a, b) => compare(read(a, path), read(b, path)) * Number(direction));
  }
  return found.slice(skip, skip + limit);
}

/** Everybody else waits meanwhile, so a search that takes too long is broken off, wherever it is. */
function withPatience<T>(work: () => T): T {
  for (let i = 0; i < TRIES; i++) {
    try {
      return runInNewContext('work()', { work }, { timeout: PATIENCE });
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'ERR_SCRIPT_EXECUTION_TIMEOUT') throw error;
    }
  }
  throw new HttpError(400, 'The search takes too long.');
}

function matches(record: object, query: Fields): boolean {
  return Object.entries(query).every(([key, wanted]) => {
    if (key === '$or') return asQueries(wanted).some((part) => matches(record, part));
    if (key === '$and') return asQueries(wanted).every((part) => matches(record, part));
    return fits(read(record, key), wanted);
  });
}

/** A condition is a value to be found, or a record of operators. */
function fits(value: unknown, condition: unknown): boolean {
  if (!isRecord(condition)) return (value ?? null) === condition;
  const { $in, $regex, $options = '', ...others } = condition;
  const [unknown] = Object.keys(others);
  if (unknown) throw new HttpError(400, `Searches know no "${unknown}".`);
  if ($in !== undefined && !asList($in).includes(value ?? null)) return false;
  return $regex === undefined || (typeof value === 'string' && asPattern($regex, $options).test(value));
}

/** What a dotted path leads to. */
function read(record: unknown, path: string): unknown {
  return path
    .split('.')
    .reduce((value, key) => (isRecord(value) && Object.hasOwn(value, key) ? value[key] : undefined), record);
}

/** What is missing comes first. */
function compare(a: unknown, b: unknown): number {
  if (typeof a === 'number' && typeof b === 'number') return a - b;
  const [left, right] = [String(a ?? ''), String(b ?? '')];
  return left === right ? 0 : left < right ? -1 : 1;
}

function asList(value: unknown): unknown[] {
  if (!Array.isArray(value)) throw new HttpError(400, 'The search needs a list there.');
  return value;
}

function asQueries(value: unknown): Fields[] {
  const list = asList(value);
  if (!list.every(isRecord)) throw new HttpError(400, 'The search needs a list of conditions there.');
  return list;
}

function asPattern(pattern: unknown, options: unknown): RegExp {
  try {
    return new RegExp(String(pattern), String(options));
  } catch {
    throw new HttpError(400, 'The search has a pattern that cannot be read.');
  }
}
