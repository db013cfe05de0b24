/** Reads a list from outside record by record: a broken one costs only itself. */
export function readEach<Record, Result>(records: Record[], read: (record: Record) => Result): Result[] {
  const results: Result[] = [];
  for (const record of records) {
    try {
      results.push(read(record));
    } catch (error) {
      console.error('A broken record is left out.', error);
    }
  }
  return results;
}
