import { colorWrap } from '@talvino/engine';
import { type Color, type Material, ShaderMaterial, type Texture } from 'three';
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
    // The very colour that is given: whoever changes it tints the sprite anew.
    if (color !== undefined && material instanceof ShaderMaterial)
      material.uniforms.color!.value = colorWrap(color);
    super({ ...options, width, height, opacity, material }, own);
    this.rotation.x = Math.PI;
  }
}

/** Shows a designer's picture over the app. */
export class ImageLayer extends AnimatedQuadFade {}
