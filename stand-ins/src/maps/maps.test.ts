/*
 * Tests the map routes over HTTP against a started test server: place predictions, the panorama
 * near a point, and the pictures cut for tiles and photos. The pictures come from one half black,
 * half white image written before the tests, so two sampled pixels tell which part of it an answer
 * shows.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { TestServer } from '../testing/TestServer';

const server = await TestServer.start();
afterAll(() => server.remove());
const root = `${server.root}/maps`;

// `writeFileSync` makes no folders, so the directory has to come first.
beforeAll(() => {
  const { folder } = server;
  mkdirSync(join(folder, 'assets/streetView'), { recursive: true });
  // Left of the middle it is black, right of it white.
  const canvas = createCanvas(64, 32);
  const context = canvas.getContext('2d');
  // The left half stays unpainted: JPEG has no transparency, and the empty pixels come out black.
  context.fillStyle = 'white';
  context.fillRect(32, 0, 32, 32);
  for (const name of ['tokyo', 'city-bridge'])
    writeFileSync(join(folder, `assets/streetView/${name}.jpg`), canvas.toBuffer('image/jpeg'));
});

const ask = async (path: string) => (await fetch(root + path)).json();

// Letter case does not matter, but the order of the ids does, as `toEqual` compares lists place by
// place. The middle of a word, as in "okyo", finds nothing.
test.each([
  ['furka', ['alpine-pass']],
  ['WATERLOO', ['waterloo-be', 'waterloo-ca', 'waterloo-us', 'waterloo-au', 'waterloo-gb', 'waterloo-sl']],
  ['Paris, Île', ['paris']],
  ['okyo', []],
  ['', []],
])('"%s" finds %j', async (input, ids) => {
  const { result } = await ask(`/predictions?input=${encodeURIComponent(input)}`);
  expect(result.map(({ place_id }: { place_id: string }) => place_id)).toEqual(ids);
});

test.each([
  ['at a place', 'lat=35.7140387&lng=139.7966635', 'tokyo'],
  ['far from all', 'lat=47&lng=11', 'snow-village'],
  ['where nothing can be seen', 'lat=42.4928&lng=-92.3426', undefined],
])('%s the panorama is %3$s', async (_where, query, pano) => {
  const { result } = await ask(`/panorama?${query}&radius=50`);
  // The third case expects no result at all, hence the optional access.
  expect(result?.location.pano).toBe(pano);
});

const readPicture = async (path: string) => {
  const response = await fetch(root + path);
  // A refusal comes back as its bare status, so one table can hold pictures and failures.
  if (!response.ok) return response.status;
  const image = await loadImage(Buffer.from(await response.arrayBuffer()));
  const context = createCanvas(image.width, image.height).getContext('2d');
  context.drawImage(image, 0, 0);
  // JPEG blurs its colours a little, so anything above half brightness counts as white.
  const isWhite = (x: number) => context.getImageData(x, 9, 1, 1).data[0]! > 128;
  return [image.width, image.height, isWhite(9), isWhite(image.width - 9)];
};

// In the second tile the left end is black and the right end white, so the middle of the panorama
// lies within it. The photo keeps the source's two-to-one shape, 300 by 150, and shows both
// halves.
test.each([
  ['/tiles/cbk?panoid=tokyo&zoom=2&x=0&y=0', [512, 512, false, false]],
  ['/tiles/cbk?panoid=tokyo&zoom=2&x=1&y=1', [512, 512, false, true]],
  ['/tiles/cbk?panoid=tokyo&zoom=2&x=4&y=0', 404],
  ['/tiles/cbk?panoid=..%2Fpictures&zoom=0&x=0&y=0', 404],
  ['/photos/-city-bridge/w300-h150-n-k-no/', [300, 150, false, true]],
  ['/photos/-city-bridge/w99999-h9-n-k-no/', 400],
])('%s is %j', async (path, expected) => {
  expect(await readPicture(path)).toEqual(expected);
});
