import { usePlainTexels } from '@talvino/engine';
import { withPatience } from '@talvino/time';
import {
  type MagnificationTextureFilter,
  type Mapping,
  type MinificationTextureFilter,
  Texture,
  TextureLoader,
  type Wrapping,
} from 'three';
import { askAgainLater, onLateFileSignal } from './askAgainLater';
import { decodeAside } from './decodeAside';

export interface TextureOptions {
  mapping?: Mapping;
  /** For shrinking and for enlarging, or one for both. */
  filter?: MagnificationTextureFilter | [MinificationTextureFilter, MagnificationTextureFilter];
  /** Horizontal and vertical, or one for both. */
  wrap?: Wrapping | [Wrapping, Wrapping];
  generateMipmaps?: boolean;
  flipY?: boolean;
  /** Decodes a large picture beside the main thread, which would stand still for a tenth of a second. */
  aside?: boolean;
  /** The texture stays in use: a picture that could not be had is asked for until it comes. */
  isLasting?: boolean;
}

export type TextureCallback = (error?: Error, texture?: Texture) => void;

/** As the engine's own loader, which decodes when the picture is drawn first. */
function loadAside(url: string, loaded: (texture: Texture) => void, failed: () => void): Texture {
  const texture = new Texture();
  // A decoded picture can only be turned while it is decoded.
  texture.flipY = false;
  decodeAside(url, (picture) => {
    if (!picture) {
      failed();
      return;
    }
    texture.image = picture;
    texture.needsUpdate = true;
    texture.addEventListener('dispose', () => picture.close());
    loaded(texture);
  });
  return texture;
}

const pair = <A, B>(value: A | [A, B]): [A, A | B] => (Array.isArray(value) ? value : [value, value]);

/** Starts to load a picture; the texture is there at once, and its picture when `callback` says so. */
export function threeLoadTexture(
  url: string,
  optionsOrCallback: TextureOptions | TextureCallback = {},
  callback: TextureCallback = () => {},
): Texture {
  const hasOptions = typeof optionsOrCallback !== 'function';
  const { isLasting, ...options } = hasOptions ? optionsOrCallback : {};
  const answer = hasOptions ? callback : optionsOrCallback;
  const askAgain = () => {
    threeLoadTexture(url, options, (error, late) => {
      if (error || !late) {
        askAgainLater(askAgain);
        return;
      }
      texture.image = late.image;
      texture.needsUpdate = true;
      onLateFileSignal.dispatch();
    });
  };
  const done = withPatience<Texture>(url, (error, picture) => {
    if (error && isLasting) askAgainLater(askAgain);
    answer(error, picture);
  });
  const loaded = (picture: Texture) => done(undefined, picture);
  const failed = () => done(new Error(`error loading ${url}`));
  const texture = options.aside
    ? loadAside(url, loaded, failed)
    : new TextureLoader().load(url, loaded, undefined, failed);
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
