/*
 * Runs the geometry queue against a real WebGL renderer, with a controller that has just the
 * renderer and the two frame signals. The signals are dispatched by hand in pairs, one pair for
 * each frame, and a log shows in which frame a callback ran.
 */
import { Signal } from '@talvino/signal';
import {
  BoxGeometry,
  type BufferGeometry,
  Mesh,
  MeshNormalMaterial,
  OrthographicCamera,
  Scene,
  WebGLRenderer,
} from 'three';
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { GeometryGpuPreparerDecorator } from './GeometryGpuPreparerDecorator';

test('geometries go to the GPU one a frame, the latest first, and can be drawn without their data', () => {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  const onEnterFrameSignal = new Signal();
  const onExitFrameSignal = new Signal();
  const controller = { view: { renderer }, onEnterFrameSignal, onExitFrameSignal } as unknown as ViewsAndUI;
  GeometryGpuPreparerDecorator(controller);

  const log: string[] = [];
  // Far outside of anything that a camera would see.
  const make = () => new BoxGeometry().translate(5000, 0, 0);
  const [first, kept, last] = [make(), make(), make()];
  // With this flag the geometry is neither drawn nor stripped, but its callback still runs in its
  // turn.
  kept.userData.preventCleanUp = true;
  controller.geometryGpuPrepare(first, () => log.push('first'));
  controller.geometryGpuPrepare(first, () => log.push('first again'));
  controller.geometryGpuPrepare(kept, () => log.push('kept'));
  controller.geometryGpuPrepare(last, () => log.push('last'));
  for (let i = 1; i <= 4; i++) {
    onEnterFrameSignal.dispatch();
    onExitFrameSignal.dispatch();
    log.push(`frame ${i}`);
  }
  expect(log).toEqual(['last', 'frame 1', 'kept', 'frame 2', 'first', 'first again', 'frame 3', 'frame 4']);

  const normals = ({ attributes }: BufferGeometry) => attributes.normal!.array;
  // 6 sides with 4 corners of 3 numbers make 72: the length outlives the data, the values do not.
  expect([normals(first).length, normals(first)[0]]).toEqual([72, undefined]);
  expect([normals(kept)[0], first.attributes.position!.array[0]]).toEqual([1, 5000.5]);

  // The view spans x from 4999.9 to 5000.1, well inside the box's side from 4999.5 to 5000.5, so
  // that side fills the canvas.
  const camera = new OrthographicCamera(4999.9, 5000.1, 0.1, -0.1, -5, 5);
  renderer.render(new Scene().add(new Mesh(first, new MeshNormalMaterial())), camera);
  const gl = renderer.getContext();
  const pixel = new Uint8Array(4);
  gl.readPixels(1, 1, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
  // The side that faces the viewer.
  expect([...pixel]).toEqual([128, 128, 255, 255]);
  renderer.dispose();
});
