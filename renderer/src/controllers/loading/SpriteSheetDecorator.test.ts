/*
 * Checks the sprite methods that SpriteSheetDecorator puts on a bare controller. The size table
 * and the texture loader are mocked, so the sizes are known and no picture is fetched.
 */
import { Texture } from 'three';
import { expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { SpriteSheetDecorator } from './SpriteSheetDecorator';

vi.mock('../../../assets/data/sizes.json', () => ({ default: { 'a.png': [64, 48], 'b.png': [10, 10] } }));
// Makes a new texture at each call, so the `toBe` below holds only if the decorator keeps the
// first one.
vi.mock('../../util/three-load-texture', () => ({
  threeLoadTexture: vi.fn((name: string) => Object.assign(new Texture(), { name })),
}));

test('sprites have half the size of their pictures, which are loaded once and can be exchanged', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const controller = { paths: { sprites: 'sprites/' } } as ViewsAndUI;
  SpriteSheetDecorator(controller);
  const still = controller.createSprite('a.png');
  const fading = controller.createSpriteFading('a.png', { sizeMultiplier: 2 });
  // 64 by 48 pixels give 32 by 24 units; the multiplier 2 brings the fading one to 64 by 48.
  expect([still.width, still.height, fading.width, fading.height]).toEqual([32, 24, 64, 48]);
  for (const sprite of [still, fading] as { material: { map?: Texture } }[]) {
    expect(sprite.material.map).toBe(controller.getSpriteTexture('a.png'));
    controller.morphSprite(sprite, 'b.png');
    expect(sprite.material.map?.name).toBe('sprites/b.png');
  }
  expect(warn).not.toHaveBeenCalled();
  // Counts as 32 by 32 pixels, then is halved like the rest.
  expect(controller.getSpriteData('unlisted.png')).toMatchObject({ width: 16, height: 16 });
  expect(warn).toHaveBeenCalledWith('Could not find size of unlisted.png in sizes.json');
});
