/** Which cars of a list, and how many at a time. */
export interface ListOptions {
  sort?: string;
  search?: string;
  /** "copyable", or the id of the user whose cars are meant. */
  filter?: string | number;
  limit?: number;
  page?: number;
  /** Size of the pages that `page` counts, where it is not the limit. */
  pageLimit?: number;
}

const LIMIT = 20;
/** The community's menu has words of its own for two of them. */
const ORDERS = new Map([
  ['alphabetical', 'name'],
  ['latest', '-dateAdded'],
  ['popular', '-copied'],
  ['most popular', '-copied'],
  ['shares', '-shares'],
  ['most shared', '-shares'],
]);

export function QueryGenerator(options: ListOptions = {}): string {
  const { sort = '', search, filter, page = 0 } = options;
  const limit = options.limit || LIMIT;
  const order = ORDERS.get(sort);
  const terms = [
    order && `order_by=${order}`,
    search && `query=${encodeURIComponent(search)}`,
    filter && (filter === 'copyable' ? 'copyable=true' : `user=${encodeURIComponent(filter)}`),
    `limit=${limit}`,
    `offset=${page * (options.pageLimit || limit)}`,
  ];
  return `?${terms.filter(Boolean).join('&')}`;
}
