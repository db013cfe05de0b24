/*
 * Renders small painted pictures through the post-processing and compares the pixels on the canvas
 * with computed values. The tests share one renderer, and `readScreen` copies whatever its canvas
 * holds at that moment, so it must be called after the render in question and before the next.
 * Painting and reading both count rows from the top, which lets a test use the same coordinates on
 * either side.
 */
import { usePlainOutput } from '@talvino/engine';
import {
  DataTexture,
  LinearFilter,
  Mesh,
  MeshBasicMaterial,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  WebGLRenderer,
} from 'three';
import { afterAll, expect, test } from 'vitest';
import { PostProcessedRenderTarget, type PostProcessOptions } from './PostProcessedRenderTarget';

type Paint = (x: number, y: number) => number[];

const SIZE = 64;
const MIDDLE = SIZE / 2;
/**
 * Without a preserved buffer the browser may empty the canvas once it has been shown, and reading
 * would give blanks.
 */
const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
usePlainOutput(renderer);
// Keeps the canvas at exactly 64 x 64 pixels on any screen, as `readScreen` assumes.
renderer.setPixelRatio(1);
renderer.setSize(SIZE, SIZE);
afterAll(() => renderer.dispose());

/** Like a picture that was loaded: its first row is the upper one. */
function paintTexture(size: number, paint: Paint): DataTexture {
  const bytes = new Uint8Array(size * size * 4);
  for (let y = 0; y < size; y++) {
    // WebGL puts the first row of the data at the bottom, so row 0 of the painting goes into the
    // last one: for a size of 64 it starts at byte 63 * 64 * 4 = 16128.
    for (let x = 0; x < size; x++) bytes.set([...paint(x, y), 255], ((size - 1 - y) * size + x) * 4);
  }
  const texture = new DataTexture(bytes, size, size);
  texture.needsUpdate = true;
  return texture;
}

/**
 * A texture without pixels, for tests that expect the scene's colours unchanged by any table.
 */
const none = new DataTexture();
const white = [255, 255, 255];
const black = [0, 0, 0];

/** A target whose scene is the painted picture. */
function makeTarget(paint: Paint, options: Partial<PostProcessOptions> = {}, main = none, corners = none) {
  const material = new MeshBasicMaterial({ map: paintTexture(SIZE, paint) });
  const target = new PostProcessedRenderTarget({
    scene: new Scene().add(new Mesh(new PlaneGeometry(2, 2), material)),
    camera: new OrthographicCamera(-1, 1, 1, -1, -1, 1),
    renderer,
    width: SIZE,
    height: SIZE,
    antialias: false,
    ...options,
  });
  target.setToneMaps(main, corners);
  return target;
}

/** What the screen shows, from the upper left corner. */
function readScreen(): (x: number, y: number) => number[] {
  const gl = renderer.getContext();
  const bytes = new Uint8Array(SIZE * SIZE * 4);
  gl.readPixels(0, 0, SIZE, SIZE, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
  // `readPixels` starts at the lower left corner, so the row is turned round here.
  return (x, y) => [...bytes.slice(((SIZE - 1 - y) * SIZE + x) * 4).slice(0, 4)];
}

test('colours change by the one table in the middle, and by the other in the corners', () => {
  // Each colour's red becomes blue, its green red, and its blue green.
  const turned = paintTexture(512, (x, y) => {
    // The table is 8 x 8 tiles of 64 x 64 pixels: the tile gives blue, x within it red, and y
    // green. Pixel (70, 130) lies in tile column 1 of row 2, so blue is 17, red 6 and green 2;
    // stored in the turned order, that is [8, 69, 24].
    const blue = Math.floor(y / 64) * 8 + Math.floor(x / 64);
    return [y % 64, blue, x % 64].map((level) => Math.round((level / 63) * 255));
  });
  const gray = paintTexture(512, () => [80, 80, 80]);
  for (const [red, green, blue] of [
    [255, 0, 0],
    [0, 255, 0],
    [20, 130, 201],
  ] as const) {
    const options = { vignetteEnabled: true, vignettePower: 0.5 };
    makeTarget(() => [red, green, blue], options, turned, gray).render();
    const pixel = readScreen();
    const shown = pixel(MIDDLE, MIDDLE);
    for (const [i, expected] of [green, blue, red, 255].entries()) {
      // Neighbouring levels of the table are 255 / 63, about 4, apart, so rounding to the nearest
      // one can be off by 2.
      expect(Math.abs(shown[i]! - expected)).toBeLessThanOrEqual(2);
    }
    // The corner must come from the gray table alone, whatever the scene's colour.
    expect(pixel(0, 0)).toEqual([80, 80, 80, 255]);
  }
});

test.each([1, -1, 0.1])('an edge of slope %d gets nearer to a perfectly smooth one', (slope) => {
  const isInside = (x: number, y: number) => y - MIDDLE < (x - MIDDLE) * slope;
  // The share of a pixel that lies inside the edge, estimated from 8 x 8 evenly spaced points;
  // this is the ideal gray value.
  const coverage = (x: number, y: number) => {
    let inside = 0;
    for (let i = 0; i < 64; i++) {
      if (isInside(x + ((i % 8) + 0.5) / 8, y + (Math.floor(i / 8) + 0.5) / 8)) inside++;
    }
    return inside / 64;
  };
  const [jagged, smooth] = [false, true].map((antialias) => {
    const options = { antialias, minFilter: LinearFilter, magFilter: LinearFilter } as const;
    // Tests just the centre of each pixel, which makes the hard steps that are to be smoothed.
    makeTarget((x, y) => (isInside(x + 0.5, y + 0.5) ? white : black), options).render();
    const pixel = readScreen();
    let error = 0;
    // Leaves out a border of 8 pixels, so that effects at the rim of the picture do not count.
    for (let y = 8; y < SIZE - 8; y++) {
      for (let x = 8; x < SIZE - 8; x++) error += Math.abs(pixel(x, y)[0]! / 255 - coverage(x, y));
    }
    return error;
  });
  expect(smooth).toBeLessThan(jagged!);
});

test('the last picture can be shown again, upside down or darker, without drawing the scene', () => {
  const target = makeTarget((_x, y) => (y < MIDDLE ? white : black));
  target.render();
  expect([readScreen()(5, 5)[0], readScreen()(5, 60)[0]]).toEqual([255, 0]);
  // An empty scene: if the scene were drawn again, the white half would be gone.
  target.setScene(new Scene());
  target.setFlipY(true);
  target.setBrightness(0.2);
  target.blitLastFrame();
  // Flipped, the upper part shows the black half, and the lower one shows white at 255 * 0.2 = 51.
  expect([readScreen()(5, 5)[0], readScreen()(5, 60)[0]]).toEqual([0, 51]);
});

test('blurring hardly shows in the middle, and does at the edge', () => {
  // Stripes one pixel wide, so neighbours differ by 255 until blurring mixes them.
  makeTarget((x) => (x % 2 ? white : black), { blur: true }).render();
  const pixel = readScreen();
  const contrast = (x: number, y: number) => Math.abs(pixel(x, y)[0]! - pixel(x + 1, y)[0]!);
  expect(contrast(MIDDLE, MIDDLE)).toBeGreaterThan(200);
  expect(contrast(2, 2)).toBeLessThan(170);
});

test('without a table yet the scene itself is shown, and no size is too small or too large', () => {
  const { scene, camera } = makeTarget(() => [10, 20, 30]);
  // Only the scene and camera are borrowed from the first target; this one never gets tone maps.
  const target = new PostProcessedRenderTarget({ scene, camera, renderer, width: 2, height: 1e6 });
  // The width of 2 is raised to 4, and the height is cut to the largest texture that the graphics
  // card takes.
  expect([target.width, target.height]).toEqual([4, renderer.capabilities.maxTextureSize]);
  target.render();
  expect(readScreen()(3, 3)).toEqual([10, 20, 30, 255]);
  target.dispose();
});
