/*
 * Keeps loaded textures by url so that widgets can share them. A load puts its texture in only
 * when the picture has come; until then `get` throws, so callers wait for the callback or ask
 * `has` first. The cache also frees what it holds, through `dispose`.
 */
import type { Texture } from 'three';
import { type TextureCallback, type TextureOptions, threeLoadTexture } from './three-load-texture';

/** Pictures that many widgets show, by their address. */
class SpriteCache {
  private readonly textures = new Map<string, Texture>();

  get(url: string): Texture {
    const texture = this.textures.get(url);
    if (!texture) throw new Error(`The texture ${url} has not yet been loaded!`);
    return texture;
  }

  has(url: string): boolean {
    return this.textures.has(url);
  }

  set(url: string, texture: Texture): void {
    if (this.textures.has(url)) console.warn(`WARNING: Overriding existing cache texture: ${url}`);
    this.textures.set(url, texture);
  }

  each(visit: (entry: { url: string; texture: Texture }) => void, receiver?: unknown): void {
    for (const [url, texture] of this.textures) visit.call(receiver, { url, texture });
  }

  dispose(url: string): void {
    // An unknown url is passed over; after this, `get` throws until the url is set again.
    this.textures.get(url)?.dispose();
    this.textures.delete(url);
  }

  /** The options may be left out. */
  load(url: string, options?: TextureOptions | TextureCallback, callback?: TextureCallback): void {
    if (typeof options === 'function') {
      this.load(url, {}, options);
      return;
    }
    threeLoadTexture(url, options ?? {}, (error, texture) => {
      // Stored before the callback runs, so that it can already `get` the texture; a failed load
      // stores nothing.
      if (texture) this.set(url, texture);
      callback?.(error, texture);
    });
  }
}

export const spriteCache = new SpriteCache();
