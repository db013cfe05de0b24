/*
 * Tests the street view in a real browser, with a true WebGL renderer and a stand-alone controller
 * made afresh for each test. Image loading is redirected to painted tiles whose colour tells their
 * column and row, so pixels read back prove where each piece went. Touches are dispatched on the
 * region's signals and pass through CarDragger to the car. Disposing after each test matters,
 * because renderer and signals are shared by the whole file.
 */
import { usePlainOutput } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import {
  Mesh,
  MeshBasicMaterial,
  Object3D,
  OrthographicCamera,
  PerspectiveCamera,
  PlaneGeometry,
  type Texture,
  WebGLRenderer,
} from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { type PanoramaDescriptor, StreetViewDecorator } from './StreetViewDecorator';

const NEW_YORK: PanoramaDescriptor = { id: 'new-york', location: [40.768492, -73.985151] };
const renderer = new WebGLRenderer();
// Twice as wide as high, like the panorama, and the size that `colorAt` reckons with.
renderer.setSize(64, 32);
usePlainOutput(renderer);
/**
 * One set of signals serves every controller here, so a dragger that was not stopped would answer
 * the touches of the next test.
 */
const region = {
  onPointerClipSpaceDownSignal: new Signal<[x: number, y: number, id: number]>(),
  onPointerClipSpaceDragSignal: new Signal<[x: number, y: number, id: number]>(),
  onPointerClipSpaceUpSignal: new Signal<[x: number, y: number, id: number]>(),
};

/** Of what a tile shows its column makes red, and its row green. */
function serveTiles(): void {
  const canvas = Object.assign(document.createElement('canvas'), { width: 512, height: 512 });
  const context = canvas.getContext('2d')!;
  // The native setter is fetched before the spy covers it; the painted tile is loaded through it.
  const { set } = Object.getOwnPropertyDescriptor(HTMLImageElement.prototype, 'src')!;
  vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation(function (
    this: HTMLImageElement,
    url,
  ) {
    const { searchParams: tile } = new URL(url, location.href);
    // Column 3 gives a red of 180 and row 1 a green of 200.
    context.fillStyle = `rgb(${Number(tile.get('x')) * 60} ${Number(tile.get('y')) * 200} 0)`;
    context.fillRect(0, 0, 512, 512);
    set!.call(this, canvas.toDataURL());
  });
}

function createController() {
  const car = { root: new Object3D(), hideByName: vi.fn() };
  // As the camera looks at first: at the car, a little downwards.
  const camera = new PerspectiveCamera(55, 1);
  camera.rotation.order = 'YXZ';
  // A quarter turn about the upright axis looks along negative x, where the car stands at about
  // -3.97.
  camera.rotation.set(-0.11, Math.PI / 2, 0);
  camera.position.y = 1.5;
  const view = { u: 0, v: 0 };
  const controller = {
    mobile: true,
    view: { renderer },
    paths: { panoramaHosts: { tiles: 'tiles.example', photos: 'photos.example' } },
    renderRegionRight: region,
    CameraPanModes: { RAIL: 0, PANOSPHERE: 1 },
    setCameraPanMode: vi.fn(),
    useCameraData: vi.fn((data: object) => Object.assign(view, data)),
    changeInteractivity: vi.fn(),
    changeFocus: vi.fn(),
    environment: { setSphereTexture: vi.fn<(texture: Texture) => void>() },
    navigation: { go: vi.fn() },
    workingViewData: view,
    car,
    camera,
  };
  StreetViewDecorator(controller as unknown as ViewsAndUI);
  return controller as typeof controller & Pick<ViewsAndUI, 'streetView'>;
}

let controller: ReturnType<typeof createController>;
beforeEach(() => {
  serveTiles();
  controller = createController();
});
afterEach(() => {
  controller.streetView.dispose();
  vi.restoreAllMocks();
});

const load = (descriptor = NEW_YORK) =>
  new Promise<void>((resolve) => controller.streetView.load(descriptor, resolve));

const touch = (...points: [x: number, y: number][]) => {
  const [begin, end] = [points[0]!, points.at(-1)!];
  // The first point presses, the later ones drag, and the last also lifts the finger; a single
  // point does both without a drag.
  region.onPointerClipSpaceDownSignal.dispatch(...begin, 0);
  for (const point of points.slice(1)) region.onPointerClipSpaceDragSignal.dispatch(...point, 0);
  region.onPointerClipSpaceUpSignal.dispatch(...end, 0);
};

test('the pieces of a panorama lie where they belong', async () => {
  await load();
  const map = controller.environment.setSphereTexture.mock.lastCall![0];
  const quad = new Mesh(new PlaneGeometry(2, 2), new MeshBasicMaterial({ map }));
  // The quad fills the whole view, so a place on the screen is the same share of the picture.
  renderer.render(quad, new OrthographicCamera(-1, 1, 1, -1, -1, 1));
  const gl = renderer.getContext();
  const pixel = new Uint8Array(4);
  const colorAt = (x: number, y: number) => {
    // The given y counts from the top while `readPixels` counts from the bottom: 0.1 becomes row
    // 28 of 32.
    gl.readPixels(Math.floor(x * 64), Math.floor((1 - y) * 32), 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
    return [...pixel.subarray(0, 2)];
  };
  // The colours belong to a picture of four columns and two rows: 0.97 lies in column 3, 3 * 60 =
  // 180, and 0.4 with 0.9 in column 1 of row 1.
  expect([colorAt(0.1, 0.1), colorAt(0.97, 0.1), colorAt(0.4, 0.9)]).toEqual([
    [0, 0],
    [180, 0],
    [60, 200],
  ]);
});

test('a link carries the place, the car and the view', async () => {
  await load();
  expect(controller.streetView.getShareQuery({ id: 768 })).toBe(
    'id=768&location=40.768492%2C-73.985151&position=-3.97164%2C0%2C0.00299&rotationY=0&workingViewData=0.24878%2C0.53559',
  );
  // 'north' is no number and '1,2' lacks a z, so both leave the street placement standing, while
  // the 'x' counts as 0.
  await load({ ...NEW_YORK, params: { rotationY: 'north', position: '1,2', workingViewData: '0.5,x' } });
  expect(controller.streetView.getParameters()).toMatchObject({
    rotationY: 0,
    position: '-3.97164,0,0.00299',
    workingViewData: '0.5,0',
  });
  // The angle is rounded to five digits, and a fourth coordinate is ignored.
  await load({ ...NEW_YORK, params: { rotationY: '1.500001', position: '1,0,-2,9' } });
  expect(controller.streetView.getParameters()).toMatchObject({ rotationY: 1.5, position: '1,0,-2' });
});

test('a short touch of the car opens its slider, a longer one moves it, at most 10 units away', async () => {
  await load();
  const { position } = controller.car.root;
  const { go } = controller.navigation;
  // A travel of 0.04 stays below the 0.05 that parts a tap from a drag.
  touch([0, 0.3], [0.04, 0.3]);
  expect(go).toHaveBeenCalledExactlyOnceWith('streetViewRotationSlider', expect.anything());
  expect(position.x).toBe(-3.97164);

  // At -0.19 the ray falls just below the horizon and would meet the ground more than a hundred
  // units away, so the reach has to cut it to 10.
  touch([0, 0.3], [0, 0.2], [0, -0.19]);
  expect(position.length()).toBeCloseTo(10);
  expect(position.x).toBeLessThan(-9.9);

  // Nothing stands at the edge of the picture, and what the finger draws there is the view.
  touch([-0.9, 0.9], [0, 0.3]);
  // A press beside the car does not grab it, so neither the drag nor the release touches it.
  expect(position.x).toBeLessThan(-9.9);
  expect(go).toHaveBeenCalledTimes(1);
});

test('who leaves before the place has come is not held back, and finds no trace of it later', async () => {
  const done = vi.fn();
  const stitcher = controller.streetView.load(NEW_YORK, done);
  // The first piece proves that loading is under way, so the disposal really interrupts it.
  await new Promise<void>((resolve) => stitcher.onProgressSignal.add(() => resolve()));
  controller.streetView.dispose();
  expect(done).toHaveBeenCalledOnce();
  // Leaves time for a late completion, which would switch to PANOSPHERE and scale the car, to
  // betray itself.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(controller.setCameraPanMode.mock.calls).toEqual([[controller.CameraPanModes.RAIL]]);
  expect(controller.car.root.scale.x).toBe(1);
  touch([0, 0.3], [0, 0.3]);
  // A running dragger changes the interactivity at each press, so silence shows that it was never
  // started.
  expect(controller.changeInteractivity).not.toHaveBeenCalled();
});
