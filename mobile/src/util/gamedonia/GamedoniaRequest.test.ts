/*
 * Checks the signing and encoding of requests against fixed expected values, and the escaping of
 * search words in both the query and the address.
 */
import { expect, test } from 'vitest';
import { GamedoniaQueryGenerator } from './GamedoniaQueryGenerator';
import { Transport } from './GamedoniaRequest';
import { searchPath } from './searchPath';

const date = 'Tue, 05 Mar 2024 07:08:09 GMT';

test('signatures are those that other implementations of the same digests give', () => {
  const request = new Transport({
    gameSecret: '0123456789abcdef0123456789abcdef',
    devNormal: 'dev',
    prodNormal: 'prod',
  });
  const body = JSON.stringify({ nameFirst: 'Zoë' });
  expect(request.sign('PUT', body, 'application/json', date, '/v1/account/update')).toBe(
    'eba678548e6c309dccd97ebe140496ce3bab2756',
  );
  // All three give one signature, so everything from the first `?` on is left unsigned, even with
  // a second `?` in it.
  for (const query of ['', '?query=%7B%7D', '?query=a?b']) {
    expect(request.signGetOrDelete('GET', date, `/v1/account/search${query}`)).toBe(
      '8119b73d1b5c4fee56c7efb3667321125dfc865d',
    );
  }
  // The ë must be encoded as its two UTF-8 bytes.
  expect(request.encodeBase64('email|zoë@example.org|pw')).toBe('ZW1haWx8em/Dq0BleGFtcGxlLm9yZ3xwdw==');
});

test('what a user looks for cannot change the question', () => {
  // Two spaces separate words like one, so no empty alternative arises that would match every
  // name.
  const { $or } = JSON.parse(GamedoniaQueryGenerator({ searchTerm: 'a.b  "}c(' }));
  expect($or[0]['profile.nameFirst'].$regex).toBe('a\\.b|"\\}c\\(');
  expect(searchPath('/s', '{"a":"&b"}', 0, '', 0)).toBe('/s?query=%7B%22a%22%3A%22%26b%22%7D');
  expect(searchPath('/s', '{}', 5, '{"a":1}', 2)).toBe(
    '/s?query=%7B%7D&limit=5&sort=%7B%22a%22%3A1%7D&skip=2',
  );
});
