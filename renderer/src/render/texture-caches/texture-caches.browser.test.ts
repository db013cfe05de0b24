import { DataTexture } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { textureCache } from './textureCache';
import { textureCacheLocalPngs } from './textureCacheLocalPngs';
import { textureCacheLocalStorageStrings } from './textureCacheLocalStorageStrings';

const caches = { textureCacheLocalPngs, textureCacheLocalStorageStrings };
const pixels = Uint8Array.from([255, 0, 0, 255, 0, 255, 0, 255]);

beforeEach(() => localStorage.clear());

test.each(Object.entries(caches))('%s finds its pictures again in the next run', async (_name, cache) => {
  const key = 'car_Ann/../Lee_1';
  localStorage.setItem('csrftoken', 'kept');
  cache.setTexture(key, new DataTexture(pixels, 2, 1), pixels, 2, 1);
  // The next run begins with an empty memory.
  textureCache.clear();
  expect(cache.hasTexture(key)).toBe(true);
  const texture = await new Promise((resolve) => cache.getTexture(key, resolve));
  expect(texture).toMatchObject({ image: { width: 2, height: 1 } });
  cache.clear();
  expect(cache.hasTexture(key)).toBe(false);
  expect(localStorage.getItem('csrftoken')).toBe('kept');
});
