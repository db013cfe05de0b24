import { decode } from './cookies';

/**
 * The values of one key or of several, which commas part, in an address. Upper and lower case are the same, and of a key
 * that stands there more than once the first value counts that is not empty.
 */
export function readQuery(address: string, keys: string, separator = ''): string {
  const [beforeHash = ''] = address.split('#');
  const start = beforeHash.indexOf('?');
  if (start < 0) return '';
  const pairs = beforeHash
    .slice(start + 1)
    .split('&')
    .map((pair) => {
      const [, key = '', value = 'True'] = /^([^=]*)(?:=(.*))?$/s.exec(pair.replaceAll('+', ' ')) ?? [];
      return { key: decode(key).toLowerCase(), value: decode(value) };
    });
  return keys
    .toLowerCase()
    .split(',')
    .map((wanted) => pairs.find(({ key, value }) => key === wanted && value)?.value)
    .filter(Boolean)
    .join(separator);
}
