/*
 * Checks in WebGL that a picture taken in 8 × 8 tiles matches the same view taken as a single
 * tile. Both captures share one renderer, scene and aim, run until their PNG is ready and are
 * decoded into RGBA bytes for comparison. The sheet's colour gradient shows whether the picture is
 * upright.
 */
import { usePlainOutput } from '@talvino/engine';
import {
  type Camera,
  Mesh,
  PerspectiveCamera,
  PlaneGeometry,
  Scene,
  ShaderMaterial,
  WebGLRenderer,
} from 'three';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { TilingCapture } from './index';

const size = { width: 32, height: 16 };
const renderer = new WebGLRenderer({ premultipliedAlpha: false });
usePlainOutput(renderer);
// Vitest runs a function returned by beforeAll as a cleanup, and a spy is a function, hence the
// void.
beforeAll(() => void vi.spyOn(console, 'log').mockReturnValue());
afterAll(() => {
  vi.restoreAllMocks();
  renderer.dispose();
});

/** Redder to the right and greener upwards; it leaves a margin of the view free. */
const sheet = new Mesh(
  new PlaneGeometry(1.6, 0.8),
  new ShaderMaterial({
    vertexShader:
      'varying vec2 at; void main() { at = uv; gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0); }',
    fragmentShader: 'varying vec2 at; void main() { gl_FragColor = vec4(at, 0.0, 1.0); }',
  }),
);
const scene = new Scene().add(sheet);

/** The camera sees a sheet of 2 × 1, turned a little, through a window beside its line of sight. */
function aim(camera: Camera): void {
  // At a distance of 0.5 the full view is 2 × 1. An offset of -1 in 4 moves the window 0.5 to the
  // left, which makes up for the eye's x of 0.5.
  const eye = new PerspectiveCamera(90, 2, 0.1, 10);
  eye.position.set(0.5, 0, 0.5);
  eye.setViewOffset(4, 2, -1, 0, 4, 2);
  eye.rotation.z = 0.1;
  eye.updateMatrixWorld();
  camera.copy(eye, false);
}

async function capture(tileSize: typeof size): Promise<Uint8ClampedArray> {
  let address = '';
  // For 8 × 8 tiles, column 0 is enlarged 4 times and shifted by 2 * (2 - 0 - 0.5) = 3, so
  // -1..-0.5 of the view fills -1..1.
  const tiles = new TilingCapture({
    renderer,
    scene,
    aim,
    size,
    tileSize,
    tileOffset: { x: tileSize.width / 2, y: tileSize.height / 2 },
    clearColor: 0x0000ff,
    onComplete() {
      // Must come before dispose, which sets the canvas width to 0 and so empties it.
      address = tiles.getImageData({ format: 'png' });
      tiles.dispose();
    },
  });
  while (!address) tiles.onEnterFrame();
  const picture = await createImageBitmap(await (await fetch(address)).blob());
  const context = new OffscreenCanvas(size.width, size.height).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  return context.getImageData(0, 0, size.width, size.height).data;
}

test('tiles meet without a seam, the right way up, and leave the renderer as it was', async () => {
  renderer.setClearColor(0x123456, 0.5);
  const whole = await capture(size);
  const tiled = await capture({ width: 8, height: 8 });
  // On the sheet's edge a sample may fall to either side.
  const different = tiled.filter((value, i) => Math.abs(value - whole[i]!) > 1);
  // Of 32 * 16 * 4 = 2048 values, at most 20 may differ.
  expect(different.length).toBeLessThan(tiled.length / 100);

  const at = (x: number, y: number) => [...tiled.slice(4 * (y * size.width + x)).slice(0, 3)];
  expect(at(0, 0)).toEqual([0, 0, 255]);
  const [upperLeft, lowerRight] = [at(8, 4), at(24, 12)];
  expect(upperLeft[0]).toBeLessThan(lowerRight[0]!);
  expect(upperLeft[1]).toBeGreaterThan(lowerRight[1]!);
  expect([renderer.getClearAlpha(), renderer.getRenderTarget()]).toEqual([0.5, null]);
});

// 32 % 12 leaves 8, so the constructor throws, and the async function turns that into a rejection.
test('tiles that do not fill the picture are refused', async () => {
  await expect(() => capture({ width: 12, height: 4 })).rejects.toThrow(
    'capture size must be perfectly divisible by tile size.',
  );
});
