/*
 * Shows ManagedImage with different boxes and meshes, and one sprite drawn through different
 * factories and materials. No picture or sprite is made until an example's function is called with
 * the kit's tools.
 */
import { Vector3 } from 'three';
import { Dot2 } from '../../meshes/Dot2';
import { ManagedImage, type ManagedImageOptions } from '../../meshes/ManagedImage';
import { RollingQuadSprite } from '../../meshes/RollingQuadSprite';
import { BasicSpriteUnpremultiplyMaterial, BasicUVShadedMaterial } from '../../shaders/sprite-materials';
import type { KitPageContent, KitTools } from '../KitPage';

/**
 * Takes the options now and the tools later, so the rows can be written down before there is a
 * controller.
 */
const picture =
  (options: ManagedImageOptions, file = 'mobile/background.jpg') =>
  ({ controller, renderRegion }: KitTools) => {
    const { assets, defaultCarImage } = controller.paths;
    // The options come last and may replace renderRegion or fallbackImage. The fallback is there
    // for examples such as the one that asks for no-such-picture.jpg.
    const image = new ManagedImage({ renderRegion, fallbackImage: defaultCarImage, ...options });
    // Nothing is put between the two parts, so a slash has to come from assets itself.
    image.prepareAndShowImage(assets + file);
    return image;
  };

/**
 * Three sprites get this same vector as their pivot, so it has to stay at (0, 0, 0).
 */
const middle = new Vector3();
const SPRITE = 'customizer-share.png';

export const pictures: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'MANAGED IMAGE',
      share: 1.6,
      examples: {
        'covers its box': picture({ width: 90, height: 90 }),
        'cut to its box': picture({ width: 90, height: 90, fitUvs: true }),
        round: picture({ ImageMeshClass: Dot2, imageMeshParams: { radius: 40 } }),
        'does not load': picture({ width: 90, height: 60, fitUvs: true }, 'no-such-picture.jpg'),
      },
    },
    {
      title: 'SPRITES',
      examples: {
        createSprite: ({ controller }) => controller.createSprite(SPRITE, { pivot: middle, color: 0xd84315 }),
        createSpriteFading: ({ controller }) => controller.createSpriteFading(SPRITE, { color: 0xd84315 }),
        // Texture and colour go into the material here, not into the sprite's options, so the map
        // has to be fetched by hand.
        Unpremultiply: ({ controller }) =>
          controller.createSprite(SPRITE, {
            pivot: middle,
            material: new BasicSpriteUnpremultiplyMaterial({
              map: controller.getSpriteTexture(SPRITE),
              color: 0xd84315,
            }),
          }),
        UVShaded: ({ controller }) =>
          controller.createSprite(SPRITE, {
            pivot: middle,
            material: new BasicUVShadedMaterial({
              map: controller.getSpriteTexture(SPRITE),
              color: 0xd84315,
              color2: 0x2e80c9,
              transparent: true,
            }),
          }),
        RollingQuadSprite: ({ controller }) =>
          new RollingQuadSprite({ spriteData: controller.getSpriteData(SPRITE), color: 0xd84315 }),
      },
    },
  ],
};
