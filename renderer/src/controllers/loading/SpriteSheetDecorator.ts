/*
 * Adds sprite methods to the controller, fed by one cache from a name to its size and texture. The
 * first request for a name looks up its size in pixels, halves it and starts loading the picture;
 * later requests get the same record. Quads, fading sprites and meshes that change their sprite
 * all draw on that cache, so a change made to a texture shows on each of them.
 */
import type { Color, Texture } from 'three';
import sizes from '../../../assets/data/sizes.json';
import { type PivotedQuad, type QuadOptions, quadSprite, type SpriteData } from '../../ui/2d/quad';
import { Sprite } from '../../ui/meshes/Sprite';
import { threeLoadTexture } from '../../util/three-load-texture';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** A sprite's size on screen and its picture, loaded once for all who show it. */
    getSpriteData(name: string): SpriteData;
    getSpriteTexture(name: string): Texture;
    createSprite(name: string, options?: QuadOptions): PivotedQuad;
    createSpriteFading(name: string, options?: { sizeMultiplier?: number; color?: Color | number }): Sprite;
    /** Lets a mesh show another sprite. */
    morphSprite(mesh: { material: { map?: Texture | null } }, name: string): void;
  }
}

/**
 * In pixels of the picture, as in the table: on screen this comes to 16 by 16.
 */
const UNKNOWN_SIZE = [32, 32] as const;

export function SpriteSheetDecorator(controller: ViewsAndUI): void {
  const known = new Map<string, SpriteData>();
  // A Map finds listed names only, not what plain objects inherit, such as 'constructor'.
  const sizeTable = new Map(Object.entries(sizes));

  const load = (name: string): SpriteData => {
    const size = sizeTable.get(name);
    if (!size) console.warn(`Could not find size of ${name} in sizes.json`);
    const [width, height] = (size ?? UNKNOWN_SIZE) as readonly [number, number];
    // Those who show it do not hear that it has come.
    const { renderEverything } = controller;
    const address = controller.paths.sprites + name;
    const texture = threeLoadTexture(address, { isLasting: true }, renderEverything);
    // The pictures are made for screens with two pixels to the unit.
    return { width: width / 2, height: height / 2, texture };
  };

  controller.getSpriteData = (name) => {
    const data = known.get(name) ?? load(name);
    // Unlisted names are stored too, so the warning comes once per name.
    known.set(name, data);
    return data;
  };
  controller.getSpriteTexture = (name) => controller.getSpriteData(name).texture;
  controller.createSprite = (name, options) => quadSprite(controller.getSpriteData(name), options);
  controller.createSpriteFading = (name, { sizeMultiplier = 1, color } = {}) => {
    const { width, height, texture } = controller.getSpriteData(name);
    return new Sprite({
      width: width * sizeMultiplier,
      height: height * sizeMultiplier,
      map: texture,
      color,
    });
  };
  controller.morphSprite = (mesh, name) => {
    // Only the picture changes: the mesh keeps the size it was made with, even if the new sprite's
    // differs.
    mesh.material.map = controller.getSpriteTexture(name);
  };
}
