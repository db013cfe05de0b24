/*
 * Checks the arithmetic and the addresses of the tiles without any network: the functions under
 * test only compute, so the hosts can be invented. Tile counts and positions follow from picture
 * sizes cut into squares of 512 pixels.
 */
import { expect, test } from 'vitest';
import { getPanoramaTiles, getUrl, getZoomLevel } from './index';

const hosts = { tiles: 'tiles.example', photos: 'photos.example' };

// A fraction of a zoom is dropped: 2.7 counts as 2, whose 1664 by 832 pixels need 4 columns and 2
// rows, the last tile starting at 3 * 512 and 1 * 512. Without a zoom the result is that of zoom
// 1.
test.each([
  [0, 1, [0, 0]],
  [2.7, 8, [1536, 512]],
  [3, 28, [3072, 1536]],
  [undefined, 2, [512, 0]],
])('zoom %s has %d tiles, the last one at %j', (zoom, count, position) => {
  const { images } = getPanoramaTiles('a', { hosts, zoom });
  expect(images).toHaveLength(count);
  expect(images.at(-1)?.position).toEqual(position);
});

test('a panorama of another size has as many tiles as cover it', () => {
  // At zoom 2 the width is 1664 * 16384 / 13312 = 2048, which is exactly 4 tiles.
  const tiles = { worldSize: { width: 16384, height: 8192 } };
  expect(getPanoramaTiles('a', { hosts, zoom: 2, tiles })).toMatchObject({
    width: 2048,
    height: 1024,
    columns: 4,
    rows: 2,
  });
});

// NaN is neither below 0 nor above 5, so it needs a case of its own.
test.each([-1, 6, Number.NaN])('there is no zoom %d', (zoom) => {
  expect(() => getPanoramaTiles('a', { hosts, zoom })).toThrow('out of range');
});

test('a tile is asked for by column and row, and an id cannot change the query', () => {
  expect(getUrl('a_b-1&zoom=5', { hosts, x: 2, y: 1, zoom: 3 })).toBe(
    '//tiles.example/cbk?cb_client=maps_sv.tactile&authuser=0&hl=en&panoid=a_b-1%26zoom%3D5&output=tile&x=2&y=1&zoom=3&nbt&fover=2',
  );
  const addresses = ['https', 'https:', 'https://'].map((protocol) => getUrl('a', { hosts, protocol }));
  expect(new Set(addresses).size).toBe(1);
  expect(addresses[0]).toMatch('https://tiles.example/cbk');
});

test("a user's panorama is one picture of the wanted size, from below the photos' own address", () => {
  // Half of 1001 is 500.5, and the height drops the fraction.
  const { images, ...data } = getPanoramaTiles('F:-abc', { hosts, width: 1001 });
  expect(data).toMatchObject({ photosphere: true, width: 1001, height: 500 });
  expect(images.map(({ url }) => url)).toEqual(['//photos.example/-abc/w1001-h500-n-k-no/']);
  expect(getUrl('f:-/../x?y', { hosts })).toBe('//photos.example/-/x%3Fy/w2048-h1024-n-k-no/');
});

// 416 is the narrowest picture and still fits its own width; 400 fits none.
test.each([
  [4096, 3],
  [416, 0],
  [400, -1],
])('a limit of %d allows zoom %d', (limit, zoom) => {
  expect(getZoomLevel(limit)).toBe(zoom);
});
