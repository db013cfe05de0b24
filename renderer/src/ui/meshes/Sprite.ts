import { BOTH_SIDES, colorWrap, makeMaterial } from '@talvino/engine';
import {
  type Color,
  DataTexture,
  type Material,
  MeshBasicMaterial,
  ShaderMaterial,
  type Texture,
} from 'three';
import type { VisibilitySettings } from '../controllers/visibility';
import { BasicSpriteUnpremultiplyMaterial } from '../shaders/sprite-materials';
import { AnimatedQuadFade, type AnimatedQuadOptions } from './AnimatedQuad';

export interface SpriteOptions extends Omit<AnimatedQuadOptions, 'color'> {
  map?: Texture;
  color?: Color | number;
  material?: Material;
}

/** A fading picture, turned so that it stands upright where y grows downwards. */
export class Sprite extends AnimatedQuadFade {
  constructor(options: SpriteOptions, own?: VisibilitySettings) {
    const { width = 100, height = 100, map, color, opacity = 1 } = options;
    const material = options.material ?? new BasicSpriteUnpremultiplyMaterial({ map, opacity });
    // The very colour that is given: when its owner changes it, the sprite follows.
    if (color !== undefined && material instanceof ShaderMaterial)
      material.uniforms.color!.value = colorWrap(color);
    super({ ...options, width, height, opacity, material }, own);
    this.rotation.x = Math.PI;
  }
}

const noPicture = () => {
  const texture = new DataTexture(new Uint8Array(4), 1, 1);
  texture.needsUpdate = true;
  return texture;
};

/** Shows a designer's picture over the app, which its material's `map` is set to. */
export class ImageLayer extends AnimatedQuadFade {
  constructor(options: AnimatedQuadOptions = {}) {
    const { opacity = 0.5 } = options;
    const surface = { ...BOTH_SIDES, map: noPicture(), transparent: true, opacity };
    super({ material: makeMaterial(MeshBasicMaterial, surface), ...options });
  }
}
