/*
 * Keeps textures in the shared memory cache and, when their pixels are given, also as PNG files
 * whose paths are stored under the texture's key. A lookup tries memory first, then the stored
 * path; a file that fails to load is forgotten, so that the picture can be made anew.
 */
import { pictureFiles } from '@talvino/host/pictureFiles';
import { storage } from '@talvino/host/storage';
import { md5Hex } from '../../util/hashes';
import { threeLoadTexture } from '../../util/three-load-texture';
import { StoredKeys } from './StoredKeys';
import { type TextureCache, textureCache } from './textureCache';

const stored = new StoredKeys('textureCachePngs');

function draw(pixels: Uint8Array, width: number, height: number): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d')!;
  const image = context.createImageData(width, height);
  const rowLength = width * 4;
  // A file begins with the upper row.
  for (let row = 0; row < height; row++) {
    // With a height of 4, the canvas's row 0 is taken from row 3 of the pixels, and its row 3 from
    // row 0.
    const from = (height - 1 - row) * rowLength;
    image.data.set(pixels.subarray(from, from + rowLength), row * rowLength);
  }
  context.putImageData(image, 0, 0);
  return canvas;
}

const forget = (key: string) => {
  storage.removeItem(key);
  stored.remove(key);
};

/** Keeps pictures as files of the phone. */
export const textureCacheLocalPngs: TextureCache = {
  hasTexture: (key) => textureCache.hasTexture(key) || storage.getItem(key) !== null,

  setTexture(key, texture, pixels, width = 0, height = 0) {
    if (pixels) {
      // Keys hold a car's name, which may be anything; a file's name may not.
      const path = pictureFiles.save(draw(pixels, width, height), `${md5Hex(key)}.png`);
      // Without a path nothing is noted, and the texture lasts only as long as the memory cache
      // holds it.
      if (path) {
        storage.setItem(key, path);
        stored.add(key);
      }
    }
    // The memory cache throws on a key it already has, so the texture held there stays.
    if (!textureCache.hasTexture(key)) textureCache.setTexture(key, texture);
  },

  getTexture(key, callback) {
    if (textureCache.hasTexture(key)) {
      textureCache.getTexture(key, callback);
      return;
    }
    const path = storage.getItem(key);
    if (!path) {
      callback(null);
      return;
    }
    // The callback uses texture, so it must not run before threeLoadTexture has returned. Until
    // then the texture is already in memory, and a second request gets it even while it is
    // loading.
    const texture = threeLoadTexture(path, (error) => {
      if (error) {
        console.warn(error.message);
        textureCache.releaseTexture(texture);
        forget(key);
      }
      callback(error ? null : texture);
    });
    textureCache.setTexture(key, texture);
  },

  releaseTexture: (texture) => textureCache.releaseTexture(texture),
  clear() {
    textureCache.clear();
    // Each read of keys parses a new array, so forgetting entries does not disturb the loop.
    for (const key of stored.keys) forget(key);
  },
};
