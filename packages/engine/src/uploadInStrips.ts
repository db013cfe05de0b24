import { time } from '@talvino/time';
import { Box2, Texture, Vector2, type WebGLRenderer } from 'three';

const ROWS = 256;

/** Brings a large picture to the GPU, a strip with each frame: all at once holds the main thread up for many frames. */
export function uploadInStrips(renderer: WebGLRenderer, texture: Texture, done: () => void): void {
  const { generateMipmaps, image } = texture;
  const { width, height } = image as { width: number; height: number };
  const picture = new Texture(texture.image);
  // Only takes the memory.
  texture.source.dataReady = false;
  renderer.initTexture(texture);
  texture.source.dataReady = true;
  const strip = new Box2(new Vector2(), new Vector2(width, 0));
  const next = () => {
    strip.min.y = strip.max.y;
    strip.max.y = Math.min(height, strip.min.y + ROWS);
    const isLast = strip.max.y === height;
    texture.generateMipmaps = generateMipmaps && isLast;
    renderer.copyTextureToTexture(picture, texture, strip, strip.min);
    if (isLast) done();
    else time.requestFrame(next);
  };
  time.requestFrame(next);
}
