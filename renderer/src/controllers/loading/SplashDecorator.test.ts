/*
 * Tests the splash layer with pictures that arrive or fail on command. The mocked loader stores
 * each callback by address, `arrive` and `fail` call it, and the test clock moves fades and time
 * limits on. `steps` lists the addresses whose `whenShown` was called.
 */
import {
  type BufferGeometry,
  type Mesh,
  type MeshBasicMaterial,
  type PerspectiveCamera,
  Texture,
} from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestTime } from '../../testing/time';
import { askAgainNow } from '../../util/askAgainLater';
import type { TextureCallback } from '../../util/three-load-texture';
import type { ViewsAndUI } from '../ViewsAndUI';
import { SplashDecorator } from './SplashDecorator';

/** Pictures on their way, by address. */
const open = vi.hoisted(() => new Map<string, TextureCallback>());
vi.mock('../../util/three-load-texture', () => ({
  threeLoadTexture(url: string, callback: TextureCallback) {
    open.set(url, callback);
    // The layer keeps this returned texture, named after its address, so a test can tell which
    // picture is on the quad.
    const picture = new Texture();
    picture.name = url;
    return picture;
  },
}));

const clock = useTestTime();
let controller: ViewsAndUI;
let steps: string[];

const arrive = (url: string) => {
  const picture = new Texture({ width: 200, height: 100 });
  picture.name = url;
  open.get(url)!(undefined, picture);
  // Twenty frames of 50 ms are one second, enough for the fade of 0.25 seconds.
  clock.frame(20, 50);
};
const fail = (url: string) => open.get(url)!(new Error(url));
const show = (url: string) => controller.splash.showImage(url, undefined, () => steps.push(url));

beforeEach(() => {
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  // The layer's camera reads the window's size when it is constructed.
  vi.stubGlobal('window', { innerWidth: 300, innerHeight: 200 });
  open.clear();
  steps = [];
  controller = {
    camera: {} as PerspectiveCamera,
    paths: { defaultCarImageHiRes: 'stock' },
    renderRegionRightFramedSquare: new InteractiveRenderRegion(300, 200),
    postProcessedRenderTarget: { setCamera() {}, setScene: vi.fn(), copyLastFrame: () => new Texture() },
    readView3dChanged: () => false,
  } as unknown as ViewsAndUI;
  SplashDecorator(controller);
});
afterEach(() => vi.unstubAllGlobals());

test('whoever waits for a picture goes on, though neither it nor the stock picture can be had', () => {
  show('a');
  fail('a');
  // The failure of 'a' has made the layer ask for the stock picture under the same key.
  fail('stock');
  clock.frame(20, 50);
  expect(steps).toEqual(['a']);
});

test('a picture that comes after its section was left is not put up in the next one', () => {
  show('a');
  controller.splash.retire();
  show('b');
  arrive('b');
  arrive('a');
  clock.frame(60, 50);
  // 'a' still calls back, though its quad is gone; the keys show that no stock picture was
  // requested.
  expect([steps, [...open.keys()]]).toEqual([
    ['b', 'a'],
    ['a', 'b'],
  ]);
});

test('a picture that could not be had is stood in for until the connection is back', () => {
  const pictureShown = () => {
    const scene = vi.mocked(controller.postProcessedRenderTarget!.setScene).mock.lastCall![0];
    const [quad] = scene.children as Mesh<BufferGeometry, MeshBasicMaterial>[];
    return quad!.material.map!.name;
  };
  controller.splash.prepareImage('a');
  fail('a');
  arrive('stock');
  // Forgets the old requests, so that the later `arrive('a')` can only answer a new one.
  open.clear();
  askAgainNow();
  // The section shows it only when its curtain has closed.
  controller.splash.useImage('a');
  expect(pictureShown()).toBe('stock');
  arrive('a');
  expect(pictureShown()).toBe('a');
});

test('a server that stays silent holds up the screen once, not for each picture', () => {
  show('a');
  // Nothing answers: 'a' uses up the full patience, then the stock picture gets 2 seconds.
  clock.frame(33, 1000);
  expect(steps).toEqual(['a']);
  show('b');
  // 'b' and its stock picture now have 2 seconds each, so 4 of these 5 seconds go to waiting.
  clock.frame(5, 1000);
  expect(steps).toEqual(['a', 'b']);
});
