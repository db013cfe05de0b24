/*
 * Puts a made-up font into the font cache and its page into the sprite cache, so that text can be
 * laid out without loading files.
 */
import type { BitmapFont, GlyphRecord } from '@talvino/bmfont';
import { DataTexture } from 'three';
import { fontCache } from './font-cache';
import { spriteCache } from './sprite-cache';

/** A font for tests: ASCII letters, all 10 units wide and 10 high in lines of 20, drawn as full blocks. */
export function useTestFont(): void {
  const glyphs = new Map<number, GlyphRecord>();
  for (let id = 32; id < 127; id++) {
    // A space has no block to draw but still advances by 10.
    const width = id === 32 ? 0 : 10;
    glyphs.set(id, { id, x: 0, y: 0, width, height: 10, xoffset: 0, yoffset: 5, xadvance: 10, page: 0 });
  }
  const font: BitmapFont = {
    info: { face: 'Test Semibold', size: 10, rim: 0 },
    common: { lineHeight: 20, base: 15, scaleW: 16, scaleH: 16, pages: 1 },
    pages: [],
    glyphs,
    kernings: new Map(),
  };
  fontCache.fonts = [font];
  // Must come before `pageOf`, which reads the page addresses set here.
  fontCache.setAssetUrlBase('test:');
  const page = fontCache.pageOf(font);
  if (spriteCache.has(page)) return;
  // One white, opaque texel serves as the whole page.
  const texture = new DataTexture(new Uint8Array(4).fill(255), 1, 1);
  texture.needsUpdate = true;
  spriteCache.set(page, texture);
}
