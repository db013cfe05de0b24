/*
 * Stores a texture's pixels as compressed text in four entries per key and rebuilds a DataTexture
 * from them when the shared memory cache no longer has it. The list in StoredKeys tells clear
 * which entries to remove.
 */
import { storage } from '@talvino/host/storage';
import { compressToUTF16, decompressFromUTF16 } from 'lz-string';
import { DataTexture, LinearFilter, RepeatWrapping } from 'three';
import { StoredKeys } from './StoredKeys';
import { type TextureCache, textureCache } from './textureCache';

const stored = new StoredKeys('textureCacheStrings');
/** What belongs to a picture, the picture itself last: without it the others count for nothing. */
const ENTRIES = ['_width', '_height', '_size', '_data'] as const;

const forget = (key: string) => {
  for (const entry of ENTRIES) storage.removeItem(key + entry);
  stored.remove(key);
};

const encode = (pixels: Uint8Array) => {
  // btoa accepts only characters up to 255, so each byte becomes one character: 255, 0, 0 turns
  // into "/wAA" before compression. Decoding takes the same steps backwards.
  let text = '';
  for (const value of pixels) text += String.fromCharCode(value);
  return compressToUTF16(btoa(text));
};
const decode = (data: string) =>
  Uint8Array.from(atob(decompressFromUTF16(data)), (character) => character.charCodeAt(0));

/** Keeps the pixels themselves as compressed text, so that they outlive the app. */
export const textureCacheLocalStorageStrings: TextureCache = {
  // Looks at the stored picture alone: a texture that is only in memory does not count.
  hasTexture: (key) => Boolean(storage.getItem(`${key}_data`)),

  setTexture(key, texture, pixels, width, height) {
    if (!width || !height || !pixels) throw new Error('You must provide texture dimensions.');
    if (textureCacheLocalStorageStrings.hasTexture(key)) {
      throw new Error('Already exists. Fix your implementation to check if exists.');
    }
    const data = encode(pixels);
    // Must keep the order of ENTRIES, as the loop pairs them by index. The third value is the
    // length of the compressed text, not the number of pixels.
    const values = [width, height, data.length, data];
    for (const [i, entry] of ENTRIES.entries()) storage.setItem(key + entry, String(values[i]));
    stored.add(key);
    console.log(`texture cache ${key} size ${data.length}`);
    if (!textureCache.hasTexture(key)) textureCache.setTexture(key, texture);
  },

  getTexture(key, callback) {
    if (textureCache.hasTexture(key)) {
      textureCache.getTexture(key, callback);
      return;
    }
    const data = storage.getItem(`${key}_data`);
    if (!data) {
      callback(null);
      return;
    }
    const width = Number(storage.getItem(`${key}_width`));
    const height = Number(storage.getItem(`${key}_height`));
    // A missing entry reads as null, which Number turns into 0, so it ends up here as well.
    if (!width || !height) throw new Error('Stored texture did not have dimensions. Invalid.');
    const texture = new DataTexture(decode(data), width, height);
    // Wrapping and filters are not stored. A DataTexture starts out clamped and unfiltered, and
    // its pixels reach the GPU only once needsUpdate is set.
    texture.wrapS = RepeatWrapping;
    texture.wrapT = RepeatWrapping;
    texture.minFilter = LinearFilter;
    texture.magFilter = LinearFilter;
    texture.needsUpdate = true;
    textureCache.setTexture(key, texture);
    callback(texture);
  },

  releaseTexture: (texture) => textureCache.releaseTexture(texture),
  clear() {
    textureCache.clear();
    for (const key of stored.keys) forget(key);
  },
};
