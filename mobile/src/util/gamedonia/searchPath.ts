/** The path of a search, with only those wishes that there are. */
export function searchPath(path: string, query: string, limit = 0, sort = '', skip = 0): string {
  const wishes = Object.entries({ limit: Math.max(limit, 0), sort, skip: Math.max(skip, 0) })
    .filter(([, value]) => value)
    .map(([name, value]) => `&${name}=${encodeURIComponent(value)}`);
  return `${path}?query=${encodeURIComponent(query)}${wishes.join('')}`;
}
