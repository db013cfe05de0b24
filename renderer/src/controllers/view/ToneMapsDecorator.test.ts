/*
 * Tests how tone maps reach the post-processing targets when files come late, out of order or not
 * at all. The texture loader is replaced by one that only stores callbacks by path, so `answer`
 * decides when a file arrives or fails.
 */
import { Texture } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import type { TextureCallback } from '../../util/three-load-texture';
import type { ViewsAndUI } from '../ViewsAndUI';
import { ToneMapsDecorator } from './ToneMapsDecorator';

const requests = new Map<string, TextureCallback>();
vi.mock('../../util/three-load-texture', () => ({
  threeLoadTexture: (url: string, _options: object, callback: TextureCallback) => requests.set(url, callback),
}));

let controller: ViewsAndUI;
let shown: string[];
const done = vi.fn();

function makeTarget() {
  const tables: string[] = [];
  controller.toneMaps.registerPostProcessedRenderTarget({
    // Replaces both names in the same array, so `shown` always holds the latest pair.
    setToneMaps: (...maps: Texture[]) => tables.splice(0, 2, ...maps.map(({ name }) => name)),
  } as unknown as PostProcessedRenderTarget);
  return tables;
}

function answer(name: string, isThere = true) {
  // A file that was not asked for has no callback, so answering for it makes the test fail.
  const callback = requests.get(`/assets/tonemaps/${name}.png`);
  if (isThere) callback!(undefined, Object.assign(new Texture(), { name }));
  else callback!(new Error('none'));
}

beforeEach(() => {
  requests.clear();
  done.mockClear();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  controller = { paths: { assets: '/assets/' } } as ViewsAndUI;
  ToneMapsDecorator(controller);
  shown = makeTarget();
});

test('the last one asked for is in force, even if it is the first to come', () => {
  controller.toneMaps.load('day', undefined, done);
  controller.toneMaps.load('night', undefined, done);
  controller.toneMaps.load('night', undefined, done);
  answer('night');
  // The map alone does not end the loading: its `.vig` partner is still to come.
  expect(done).not.toHaveBeenCalled();
  answer('night.vig');
  answer('day');
  answer('day.vig');
  expect(shown).toEqual(['night', 'night.vig']);
  // A target registered late gets the maps in force at once.
  expect(makeTarget()).toEqual(shown);
  expect(done).toHaveBeenCalledTimes(3);
  // Already loaded, so `done` runs without another answer.
  controller.toneMaps.load('night', undefined, done);
  expect(done).toHaveBeenCalledTimes(4);
});

test('a missing one is replaced, and loading ends in any case', () => {
  controller.toneMaps.load('day', undefined, done);
  answer('day', false);
  answer('notFound');
  answer('notFound.vig', false);
  // Without its `.vig` partner the replacement map fills both places.
  expect(shown).toEqual(['notFound', 'notFound']);
  controller.toneMaps.load('night', undefined, done);
  answer('night', false);
  answer('notFound', false);
  expect(done).toHaveBeenCalledTimes(2);
});
