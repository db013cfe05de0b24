/*
 * Builds sticker skies with a real WebGL renderer while picture loading is mocked, then checks
 * what stays in the renderer's memory counts and how bad settings are reported. `build` wraps the
 * callback in a promise and keeps the exit-frame signal going, since the sky is only rendered when
 * that signal comes.
 */
import { Signal } from '@talvino/signal';
import { type Texture, TextureLoader, WebGLRenderer } from 'three';
import { expect, test, vi } from 'vitest';
import { buildStickerEnvironment, type StickerSettings } from './buildStickerEnvironment';

const renderer = new WebGLRenderer();
const controller = { onExitFrameSignal: new Signal() };
const PICTURES = 2;

vi.mock('../util/three-load-texture', () => ({
  threeLoadTexture(address: string, done: (error?: Error, texture?: Texture) => void) {
    // Numbers 1 and 2 load and 3 fails, so each build finds two pictures.
    if (Number(/(\d+)\.png/.exec(address)?.[1]) > PICTURES) {
      done(new Error('missing'));
      return;
    }
    const canvas = document.createElement('canvas');
    canvas.getContext('2d')!.fillRect(0, 0, canvas.width, canvas.height);
    new TextureLoader().load(canvas.toDataURL(), (texture) => done(undefined, texture));
  },
}));

const build = (settings: StickerSettings) =>
  new Promise<{ error?: Error; panorama?: Texture }>((resolve) => {
    buildStickerEnvironment({
      ...settings,
      controller,
      renderer,
      width: 64,
      height: 32,
      onComplete: (error, panorama) => resolve({ error, panorama }),
    });
    // The pictures arrive asynchronously, so a single dispatch could come before anyone listens;
    // one per animation frame cannot be missed.
    const frame = () => {
      controller.onExitFrameSignal.dispatch();
      requestAnimationFrame(frame);
    };
    frame();
  });

test('all that a sky took is free again when its picture goes', async () => {
  const { memory } = renderer.info;
  // `memory` is updated in place by the renderer, so the earlier counts must be copied.
  const before = { ...memory };
  const { panorama } = await build({ total: 5, bgColor: [0xff0000, 0x0000ff] });
  // Shared quads stay: that of the stickers, and that of the panorama.
  expect(memory).toEqual({ textures: before.textures + 1, geometries: before.geometries + 2 });
  panorama!.dispose();
  expect(memory.textures).toBe(before.textures);
});

test.each<[string, StickerSettings]>([
  ['You must specify 2 values for "angle", not 3', { angle: [1, 2, 3] }],
  ['Importance must be between 1 and 200.', { importance: [1, 201] }],
])('wrong settings are told to who waits: %s', async (message, settings) => {
  expect((await build(settings)).error?.message).toBe(message);
});
