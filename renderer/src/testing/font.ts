import type { BitmapFont, GlyphRecord } from '@talvino/bmfont';
import { CanvasTexture } from 'three';
import { fontCache } from '../util/font-cache';
import { spriteCache } from '../util/sprite-cache';

/**
 * A font for tests in the browser: ASCII letters, all as wide and as high as the font's size, in lines of twice
 * that. Each is drawn as a mark in its upper left quarter.
 */
export function makeTestFont(face = 'Test Semibold', size = 10): BitmapFont {
  const glyphs = new Map<number, GlyphRecord>();
  for (let id = 32; id < 127; id++) {
    const width = id === 32 ? 0 : size;
    glyphs.set(id, {
      id,
      x: 0,
      y: 0,
      width,
      height: size,
      xoffset: 0,
      yoffset: size / 2,
      xadvance: size,
      page: 0,
    });
  }
  return {
    info: { face, size, rim: 0 },
    common: { lineHeight: 2 * size, base: 1.5 * size, scaleW: size, scaleH: size, pages: 1 },
    pages: [],
    glyphs,
    kernings: new Map(),
  };
}

export function useTestFonts(...fonts: BitmapFont[]): void {
  fontCache.fonts = fonts.length ? fonts : [makeTestFont()];
  fontCache.setAssetUrlBase('test:');
  const { normal, script, sdf } = fontCache.images;
  for (const page of [...normal, ...script, ...sdf]) {
    if (spriteCache.has(page)) continue;
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = 16;
    const context = canvas.getContext('2d')!;
    context.fillStyle = 'white';
    context.fillRect(0, 0, 8, 8);
    spriteCache.set(page, new CanvasTexture(canvas));
  }
}
