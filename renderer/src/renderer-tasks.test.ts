/*
 * Checks that start-up gets to its end when every font file and font page fails, and that text can
 * still be measured and given a page texture afterwards.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { Texture } from 'three';
import { expect, test, vi } from 'vitest';
import type { ViewsAndUI } from './controllers/ViewsAndUI';
import { rendererTasks } from './renderer-tasks';
import { fontCache } from './util/font-cache';
import { spriteCache } from './util/sprite-cache';
import type { TextureCallback } from './util/three-load-texture';

vi.mock('./util/three-load-texture', () => ({
  // Reports the failure before it returns, yet still hands out a texture, which is what loadPage
  // puts into the sprite cache.
  threeLoadTexture(url: string, _options: object, done: TextureCallback) {
    done(new Error(url));
    return new Texture();
  },
}));

test('texts can be made though neither fonts nor their pages could be had', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.stubGlobal('window', { devicePixelRatio: 2 });
  const controller = {
    paths: { assets: '/' },
    renderEverything() {},
    // Answers with an error and no fonts, which sends loadFonts down its incomplete branch.
    loadFonts: (_file: object, done: (error: Error) => void) => done(new Error('500')),
  } as unknown as ViewsAndUI;
  const shares: number[] = [];
  const done = vi.fn();
  const clock = new ManualTime();
  useTimeSource(clock);
  rendererTasks({ controller, progress: (share) => shares.push(share) }).assets(done);
  clock.advance(10_000);
  expect(done).toHaveBeenCalledOnce();
  // Two font files and two pages make four tasks, so the shares run 0.25, 0.5, 0.75, 1 although
  // each one failed.
  expect(shares.at(-1)).toBe(1);
  fontCache.setAssetUrlBase('/');
  const { font, scale } = fontCache.choose({ weight: 'bold', size: 16 });
  // Even without loaded fonts, the chosen one must scale to a line as high as the size asked for.
  expect(font.common.lineHeight * scale).toBe(16);
  expect(spriteCache.get(fontCache.pageOf(font))).toBeDefined();
  useTimeSource();
  vi.unstubAllGlobals();
});
