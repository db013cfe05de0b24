/*
 * Tests how a managed image deals with pictures that arrive late, out of order or not at all, and
 * how it fits them into a box. The loader is replaced by one that holds back its callbacks, so a
 * test decides when an address arrives or fails. Where fades matter, a test lets time pass before
 * it reads what is on show, which callbacks ran and which textures were disposed of.
 */
import { Texture } from 'three';
import { expect, test, vi } from 'vitest';
import { useTestTime } from '../../testing/time';
import type { TextureCallback, TextureOptions } from '../../util/three-load-texture';
import { ManagedImage, type ManagedImageOptions } from './ManagedImage';

/** Pictures on their way; a test lets them arrive, in its own order. */
const loads = vi.hoisted(() => ({ waiting: new Map<string, (size?: [number, number]) => void>() }));
// The mock is lifted above the imports, so loads has to come from vi.hoisted to exist by then.
vi.mock('../../util/three-load-texture', () => ({
  threeLoadTexture: (url: string, _options: TextureOptions, callback: TextureCallback) => {
    const texture = Object.assign(new Texture(), { name: url });
    // Asking for an address again overwrites its entry, so arrive and fail answer the latest
    // request.
    loads.waiting.set(url, (size) => {
      if (!size) return callback(new Error(url));
      texture.image = { width: size[0], height: size[1] };
      callback(undefined, texture);
    });
    return texture;
  },
}));
const arrive = (url: string, width = 100, height = 100) => loads.waiting.get(url)!([width, height]);
const fail = (url: string) => loads.waiting.get(url)!();

const { pass } = useTestTime();

function makeImage(options?: ManagedImageOptions) {
  const image = new ManagedImage(options);
  // The mesh gets the lesser of this value and the mask, so 1 leaves the fading to the mask.
  image.setAnimationValue(1);
  const log: string[] = [];
  const ask = (url: string) => image.prepareAndShowImage(url, () => log.push(url));
  const shown = () =>
    image.imageMesh.parent === image && image.maskValue.value === 1 ? image.imageMaterial!.map!.name : '';
  return { image, ask, log, shown };
}

test('of several pictures the newest stays, in whatever order they come', () => {
  const { ask, log, shown } = makeImage();
  ask('old');
  ask('new');
  arrive('new');
  pass(450);
  // This request's number is out of date by now, so its callback runs but the newer picture stays.
  arrive('old');
  pass(800);
  expect([shown(), ...log]).toEqual(['new', 'new', 'old']);
});

test('the fallback stands in for a picture that fails, and nothing for a fallback that fails', () => {
  const { image, ask, log, shown } = makeImage({ fallbackImage: 'fallback' });
  ask('broken');
  fail('broken');
  arrive('fallback');
  pass(800);
  expect([shown(), ...log]).toEqual(['fallback', 'broken']);
  ask('worse');
  fail('worse');
  // A fallback that fails ends the chain without a callback, which is why 'worse' is missing from
  // the log.
  fail('fallback');
  pass(800);
  expect([shown(), ...log]).toEqual(['fallback', 'broken']);
  image.showImage('unknown');
  expect(shown()).toBe('fallback');
});

test('a picture that is asked for while the last one leaves is shown, and only the last one is let go', () => {
  const { image, ask, shown } = makeImage();
  ask('first');
  arrive('first');
  pass(450);
  const gone = new Set<string>();
  const watch = (url: string) =>
    image.texturesByUrl.get(url)!.addEventListener('dispose', () => gone.add(url));
  watch('first');
  image.retire(() => {});
  pass(100);
  // Comes after retire has listed the textures to dispose of, so this one is not among them.
  ask('second');
  watch('second');
  arrive('second');
  pass(800);
  expect([shown(), ...gone]).toEqual(['second', 'first']);
  image.retire();
  expect([shown(), ...gone]).toEqual(['', 'first', 'second']);
});

test('a picture that is loaded again takes the place of its former self', () => {
  const { image, ask, shown } = makeImage();
  ask('same');
  arrive('same');
  pass(450);
  const onDispose = vi.fn();
  image.texturesByUrl.get('same')!.addEventListener('dispose', onDispose);
  ask('same');
  // The second load made a new texture; showing it disposes of the former one.
  arrive('same');
  pass(800);
  expect([shown(), onDispose.mock.calls.length]).toEqual(['same', 1]);
});

// The box's ratio divided by the picture's ratio of 2 decides. A box of 40 by 40 gives 0.5, so the
// width becomes 40 / 0.5 = 80, or the crop keeps u from 0.25 to 0.75; 80 by 20 gives 2 and crops v
// instead.
test.each<[string, ManagedImageOptions, size: number[], crop: number[]]>([
  ['its own size', {}, [100, 50], [0, 1, 0, 1]],
  ['past a square box', { width: 40, height: 40 }, [80, 40], [0, 1, 0, 1]],
  ['cut to a square box', { width: 40, height: 40, fitUvs: true }, [40, 40], [0.25, 0.75, 0, 1]],
  ['cut to a wide box', { width: 80, height: 20, fitUvs: true }, [80, 20], [0, 1, 0.25, 0.75]],
])('a picture twice as wide as high is shown in %s', (_how, options, size, crop) => {
  const { image, ask } = makeImage(options);
  ask('wide');
  arrive('wide', 100, 50);
  const { scale } = image.imageMesh;
  // The layout scales y by the negative height.
  expect([scale.x, -scale.y]).toEqual(size);
  const { uv } = (image.imageMesh as unknown as { geometry: { attributes: { uv: { array: Float32Array } } } })
    .geometry.attributes;
  const along = (axis: number) => [...uv.array].filter((_, i) => i % 2 === axis);
  expect([
    Math.min(...along(0)),
    Math.max(...along(0)),
    Math.min(...along(1)),
    Math.max(...along(1)),
  ]).toEqual(crop);
});
