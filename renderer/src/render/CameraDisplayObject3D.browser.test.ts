/*
 * Draws coloured quads through the display into an 8 x 8 target and reads pixels back. The display
 * first renders its scenes into its own texture, and a pixel camera then draws the display itself,
 * so both passes must work for a colour to arrive.
 */
import { createPixelCamera, renderTo } from '@talvino/engine';
import {
  Mesh,
  MeshBasicMaterial,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { expect, test } from 'vitest';
import { CameraDisplayObject3D } from './CameraDisplayObject3D';

const SIZE = 8;

function makeScene(color: number, width: number): Scene {
  const quad = new Mesh(new PlaneGeometry(), new MeshBasicMaterial({ color }));
  quad.scale.x = width;
  return new Scene().add(quad);
}

test('scenes are shown one over the other, and nothing of the picture before', () => {
  const renderer = new WebGLRenderer();
  const display = new CameraDisplayObject3D({
    renderer,
    camera: new OrthographicCamera(-0.5, 0.5, 0.5, -0.5, -1, 1),
    width: SIZE,
    height: SIZE,
  });
  display.position.set(SIZE / 2, SIZE / 2, 0);
  const target = new WebGLRenderTarget(SIZE, SIZE);
  const layer = new Scene().add(display);
  const row = () => {
    display.update();
    renderTo(renderer, layer, createPixelCamera(SIZE, SIZE), target, true);
    const bytes = new Uint8Array(SIZE * 4);
    renderer.readRenderTargetPixels(target, 0, SIZE / 2, SIZE, 1, bytes);
    // Pixels 0, 2 and 4 of the middle row, each as three digits for red, green and blue: '010' is
    // green.
    return [0, 2, 4].map((x) =>
      [...bytes.slice(x * 4, x * 4 + 3)].map((value) => Number(value > 0)).join(''),
    );
  };

  // As layers over others leave it.
  renderer.autoClearColor = false;
  // Green is half as wide, so it covers pixels 2 to 5 and leaves red at pixel 0.
  display.setScene([makeScene(0xff0000, 1), makeScene(0x00ff00, 0.5)]);
  expect(row()).toEqual(['100', '010', '010']);
  display.setScene(makeScene(0x0000ff, 0.25));
  // Blue covers just pixels 3 and 4; red or green elsewhere would mean that the old picture was
  // not cleared.
  expect(row()).toEqual(['000', '000', '001']);
  expect(renderer.autoClear).toBe(true);
  display.destroy();
  expect(layer.children).toEqual([]);
  renderer.dispose();
});
