/*
 * Runs both lasting texture caches through the same round trip: store a picture, empty the shared
 * memory cache, load the picture back and compare it on screen with the original. It ends by
 * checking that emptying a cache leaves foreign entries in localStorage alone.
 */
import { DataTexture, DoubleSide, Mesh, MeshBasicMaterial, PlaneGeometry, type Texture } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { TestScreen } from '../../testing/screen';
import { textureCache } from './textureCache';
import { textureCacheLocalPngs } from './textureCacheLocalPngs';
import { textureCacheLocalStorageStrings } from './textureCacheLocalStorageStrings';

const caches = { textureCacheLocalPngs, textureCacheLocalStorageStrings };
const screen = new TestScreen();
const red = [255, 0, 0, 255];
const green = [0, 255, 0, 255];
/** One pixel wide, from the bottom up. */
const pixels = Uint8Array.from([red, red, green, green].flat());

function look(map: Texture): number[][] {
  // The two points lie in the lower and the upper half, so a picture that came back upside down
  // would swap red and green.
  screen.draw(new Mesh(new PlaneGeometry(40, 40), new MeshBasicMaterial({ map, side: DoubleSide })));
  return [screen.pixel(0, -10), screen.pixel(0, 10)];
}

beforeEach(() => localStorage.clear());

test.each(Object.entries(caches))('%s finds its pictures again in the next run', async (_name, cache) => {
  // The slashes and dots would lead astray if the key were used as a file name unchanged.
  const key = 'car_Ann/../Lee_1';
  localStorage.setItem('csrftoken', 'kept');
  const original = new DataTexture(pixels, 1, 4);
  original.needsUpdate = true;
  cache.setTexture(key, original, pixels, 1, 4);
  // The next run begins with an empty memory.
  textureCache.clear();
  expect(cache.hasTexture(key)).toBe(true);
  const texture = await new Promise<Texture | null>((resolve) => cache.getTexture(key, resolve));
  expect(look(texture!)).toEqual(look(original));
  cache.clear();
  expect(cache.hasTexture(key)).toBe(false);
  expect(localStorage.getItem('csrftoken')).toBe('kept');
});
