import { usePlainTexels } from '@talvino/engine';
import { withPatience } from '@talvino/time';
import {
  type MagnificationTextureFilter,
  type Mapping,
  type MinificationTextureFilter,
  type Texture,
  TextureLoader,
  type Wrapping,
} from 'three';

export interface TextureOptions {
  mapping?: Mapping;
  /** For shrinking and for enlarging, or one for both. */
  filter?: MagnificationTextureFilter | [MinificationTextureFilter, MagnificationTextureFilter];
  /** Horizontal and vertical, or one for both. */
  wrap?: Wrapping | [Wrapping, Wrapping];
  generateMipmaps?: boolean;
  flipY?: boolean;
}

export type TextureCallback = (error?: Error, texture?: Texture) => void;

const pair = <A, B>(value: A | [A, B]): [A, A | B] => (Array.isArray(value) ? value : [value, value]);

/** Starts to load a picture; the texture is there at once, and its picture when `callback` says so. */
export function threeLoadTexture(
  url: string,
  optionsOrCallback: TextureOptions | TextureCallback = {},
  callback: TextureCallback = () => {},
): Texture {
  const hasOptions = typeof optionsOrCallback !== 'function';
  const options = hasOptions ? optionsOrCallback : {};
  const done = withPatience(url, hasOptions ? callback : optionsOrCallback);
  const texture = new TextureLoader().load(
    url,
    (loaded) => done(undefined, loaded),
    undefined,
    () => done(new Error(`error loading ${url}`)),
  );
  const { mapping, filter, wrap, generateMipmaps, flipY } = options;
  if (mapping !== undefined) texture.mapping = mapping;
  if (filter !== undefined)
    [texture.minFilter, texture.magFilter] = pair(filter) as [
      MinificationTextureFilter,
      MagnificationTextureFilter,
    ];
  if (wrap !== undefined) [texture.wrapS, texture.wrapT] = pair(wrap);
  if (typeof generateMipmaps === 'boolean') texture.generateMipmaps = generateMipmaps;
  if (typeof flipY === 'boolean') texture.flipY = flipY;
  return usePlainTexels(texture);
}
