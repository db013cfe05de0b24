import {
  Color,
  ColorManagement,
  LinearSRGBColorSpace,
  NoColorSpace,
  type Texture,
  type WebGLRenderer,
} from 'three';

/**
 * Colours are plain numbers here: what a shader is given is what the screen shows. Runs once, when this package
 * is first imported, because the first colour must already be made so.
 */
ColorManagement.enabled = false;

const channel = (value: number) => value.toFixed(3);

declare module 'three' {
  interface Color {
    toString(): string;
  }
}

/** Hashes and logs write colours as text. */
Color.prototype.toString = function (this: Color) {
  return `[r:${channel(this.r)}, g:${channel(this.g)}, b:${channel(this.b)}]`;
};

export function usePlainOutput(renderer: WebGLRenderer): void {
  renderer.outputColorSpace = LinearSRGBColorSpace;
}

/** For textures whose loader marks them otherwise: their texels reach the shader as they are in the file. */
export function usePlainTexels<T extends Texture>(texture: T): T {
  texture.colorSpace = NoColorSpace;
  return texture;
}

/** A colour itself, or a new one made from a number or a text. */
export function colorWrap(value: Color | number | string): Color {
  return value instanceof Color ? value : new Color(value);
}
