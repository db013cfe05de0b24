import type { Texture } from 'three';

/** Keeps textures by a key, so that no picture is made twice. */
export interface TextureCache {
  hasTexture(key: string): boolean;
  getTexture(key: string, callback: (texture: Texture | null) => void): void;
  /** Pixels (in rows from the bottom up, as the GPU reads them) and size are for caches that outlive the app. */
  setTexture(key: string, texture: Texture, pixels?: Uint8Array, width?: number, height?: number): void;
  releaseTexture(texture: Texture): void;
  clear(): void;
}

const textures = new Map<string, Texture>();

/** Lives as long as the app. The textures stay their makers' to dispose of. */
export const textureCache: TextureCache = {
  hasTexture: (key) => textures.has(key),
  getTexture(key, callback) {
    const texture = textures.get(key);
    if (texture) console.log('retreiving active texture', key);
    callback(texture ?? null);
  },
  setTexture(key, texture) {
    if (textures.has(key)) {
      throw new Error('Already exists. Change your implementation to check if the texture exists first.');
    }
    textures.set(key, texture);
  },
  releaseTexture(texture) {
    for (const [key, held] of textures) if (held === texture) textures.delete(key);
  },
  clear: () => textures.clear(),
};
