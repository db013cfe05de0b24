/*
 * Checks the two places where the model builds strings from loose input: the query for a list of
 * cars, and the texts of notifications.
 */
import { expect, test } from 'vitest';
import { notificationCopy } from './notificationCopy';
import { type ListOptions, QueryGenerator } from './QueryGenerator';

// Pages count from 0, and the offset is the page times its size: page 2 of 20 starts at 40. A
// pageLimit takes the place of limit there, so page 3 of 10 starts at 30 although limit is 100.
test.each<[options: ListOptions, query: string]>([
  [{ limit: 40, sort: 'latest' }, '?order_by=-dateAdded&limit=40&offset=0'],
  [{ sort: 'popular', filter: 'copyable', page: 2 }, '?order_by=-copied&copyable=true&limit=20&offset=40'],
  [{ filter: 17, limit: 100, pageLimit: 10, page: 3 }, '?user=17&limit=100&offset=30'],
  [{ sort: 'most popular' }, '?order_by=-copied&limit=20&offset=0'],
  [{ sort: 'most shared' }, '?order_by=-shares&limit=20&offset=0'],
  [{ search: 'a & b' }, '?query=a%20%26%20b&limit=20&offset=0'],
])('%j asks for %s', (options, query) => expect(QueryGenerator(options)).toBe(query));

test('a notification’s texts take its data as it is', () => {
  // Both values would change if they were read as a pattern or filled in again.
  const data = { userName: '$&', carName: '[userName]' };
  expect(notificationCopy.getMessageShort('carCopied', data)).toBe(
    '<span>$&</span> downloaded your <span>[userName]</span>',
  );
});

test.each([
  ['dealershipMatchMany', { carName: 'x' }, 'You must provide totalCars in the data.'],
  ['dealershipMatchMany', {}, 'You must provide carName in the data.'],
  ['toString', {}, 'Unsupported type.'],
])('%s with %j cannot be put into words', (type, data, message) => {
  // With no data at all, carName is the one named, because it comes last in the text.
  expect(() => notificationCopy.getMessage(type, data)).toThrow(message);
});
