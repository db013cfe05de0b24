/*
 * Checks on a real canvas what the render decorators draw and, just as much, what they leave
 * undrawn. View, regions and passes are real, while the change flags of the side bar, the flat
 * interface and the car's scene are set by hand. The WebGL draw functions are wrapped to count
 * calls, a manual clock moves the frames on, and pixels are read back to see what stands on the
 * canvas. Each test starts from a picture that has come to rest.
 */
import { makeMaterial } from '@talvino/engine';
import { ManualTime, useTimeSource } from '@talvino/time';
import { DataTexture, Mesh, MeshBasicMaterial, PlaneGeometry, Scene } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RenderRegionDecorator } from '../../region/RenderRegionDecorator';
import { RenderPass } from '../../render/RenderPass';
import { onEnterFrameVisibleAndChangedMixin } from '../../util/onEnterFrameVisibleAndChangedMixin';
import type { ViewsAndUI } from '../ViewsAndUI';
import { EnterFrameDecorator } from './EnterFrameDecorator';
import { PostProcessDecorator } from './PostProcessDecorator';
import { RenderDecorator } from './RenderDecorator';
import { ThreeDecorator } from './ThreeDecorator';

const SIDE_BAR = 100;
const RED = [255, 0, 0];
const GREEN = [0, 255, 0];
const BLUE = [0, 0, 255];

let clock: ManualTime;
let controller: ViewsAndUI;
let gl: WebGL2RenderingContext;
/** Draw calls of all kinds, and drawings of the car's scene among them. */
let drawCalls: number;
let carDrawings: number;
let car: MeshBasicMaterial;
const sideBar = { hasChanged: false };
const gui2d = { hasChanged: false };
let button: Mesh;

/** Answers once for each change. */
const answering = (layer: { hasChanged: boolean }) => ({
  changed() {
    // Read first, then reset: one poll hears of the change and the next does not, or no later
    // frame could be still.
    const { hasChanged } = layer;
    layer.hasChanged = false;
    return hasChanged;
  },
});

/**
 * The plane is 2 units wide, so a scale of 20 reaches 20 units to either side of its centre.
 */
function makeRectangle(color: number, width: number, height: number): Mesh {
  const rectangle = new Mesh(new PlaneGeometry(2, 2), makeMaterial(MeshBasicMaterial, { color, side: 2 }));
  rectangle.scale.set(width, height, 1);
  return rectangle;
}

function pixel(x: number, y: number): number[] {
  const bytes = new Uint8Array(4);
  // WebGL counts rows from the bottom: on a canvas 600 high, y = 5 from the top is row 594.
  gl.readPixels(x, controller.view.domSize.y - 1 - y, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
  return [...bytes.slice(0, 3)];
}
const shown = () => ({ sideBar: pixel(10, 200), car: pixel(400, 200), button: pixel(SIDE_BAR + 5, 5) });

/** Shows frames, and tells what it took. */
function frame(count = 1) {
  // The counters restart with each call, so the answer sums up just the `count` frames shown here.
  drawCalls = 0;
  carDrawings = 0;
  clock.frame(count);
  return { isStill: drawCalls === 0, carDrawings };
}

beforeEach(() => {
  clock = new ManualTime();
  useTimeSource(clock);
  // Layers such as the grid need no controller here: without a pass they are not asked whether
  // they have changed.
  controller = {
    _view3dChanged: false,
    view3dChanged: answering({
      // An accessor pair, so that `answering` reads and clears the controller's own field, which
      // the tests set.
      get hasChanged() {
        return controller._view3dChanged;
      },
      set hasChanged(value) {
        controller._view3dChanged = value;
      },
    }).changed,
    sideBar: answering(sideBar),
    gui2d: answering(gui2d),
  } as unknown as ViewsAndUI;
  // The order counts: the view and scenes come first, the frame signals are taken from the view,
  // and post-processing needs a setter that RenderDecorator adds.
  ThreeDecorator(controller, { domMode: 'fullscreen' });
  RenderRegionDecorator(controller);
  EnterFrameDecorator(controller);
  RenderDecorator(controller);
  PostProcessDecorator(controller, { vignetteEnabled: false });
  controller.postProcessedRenderTarget!.setToneMaps(new DataTexture(), new DataTexture());

  gl = controller.view.renderer.getContext() as WebGL2RenderingContext;
  for (const name of ['drawArrays', 'drawElements'] as const) {
    // Bound before the spy takes its place; looking up `gl[name]` inside the spy would call the
    // spy again.
    const draw = gl[name].bind(gl) as (...args: number[]) => void;
    vi.spyOn(gl, name).mockImplementation((...args: number[]) => {
      drawCalls++;
      draw(...args);
    });
  }

  const { sceneCarAndEnvironment, renderRegionLeft, renderRegionRight, view } = controller;
  const body = makeRectangle(0xff0000, 1000, 1000);
  car = body.material as MeshBasicMaterial;
  sceneCarAndEnvironment.add(body);
  // Called when the scene itself is rendered, so showing the car's last picture again does not
  // count.
  sceneCarAndEnvironment.onBeforeRender = () => {
    carDrawings++;
  };
  view.camera.position.set(0, 0, 5);
  view.camera.lookAt(0, 0, 0);

  const barScene = new Scene().add(makeRectangle(0x0000ff, 1000, 1000));
  controller.setSideBarRenderPass(new RenderPass({ scene: barScene, region: renderRegionLeft }));
  const scene = onEnterFrameVisibleAndChangedMixin(new Scene());
  button = makeRectangle(0x00ff00, 20, 20);
  scene.add(button);
  // Without `clearColor: false` this pass would wipe out the car's picture beneath it.
  controller.setGui2dRenderPass(new RenderPass({ scene, region: renderRegionRight, clearColor: false }));
  controller.onSideBarWidthChangeUpdateRegions(SIDE_BAR);
  // Uses up the changes that the set-up has caused.
  frame(2);
});
afterEach(() => {
  controller.view.renderManager.stop();
  frame();
  controller.view.canvasContainer.remove();
  controller.view.renderer.dispose();
  useTimeSource();
});

const all = { sideBar: BLUE, car: RED, button: GREEN };

test('a frame in which nothing changed draws nothing, and the picture stays', () => {
  expect(shown()).toEqual(all);
  expect(frame(5).isStill).toBe(true);
  expect(shown()).toEqual(all);
});

test('a change above the car shows its last picture again, and the car is drawn only when it changed', () => {
  button.visible = false;
  gui2d.hasChanged = true;
  // Something is drawn, but not the car's scene: its kept picture is copied and the layers go over
  // it.
  expect(frame()).toEqual({ isStill: false, carDrawings: 0 });
  expect(shown()).toEqual({ ...all, button: RED });
  car.color.set(0xffff00);
  controller._view3dChanged = true;
  expect(frame().carDrawings).toBe(1);
  expect(shown().car).toEqual([255, 255, 0]);
});

test('a layer that goes leaves nothing of itself behind', () => {
  // No flag is set here: going from visible to hidden must count as a change by itself.
  button.visible = false;
  expect(frame(2)).toEqual({ isStill: false, carDrawings: 0 });
  expect(shown()).toEqual({ ...all, button: RED });
  expect(frame().isStill).toBe(true);
});

test('the car on hold keeps its picture, but not its old shape', () => {
  controller.holdCarRender = true;
  car.color.set(0xffff00);
  controller._view3dChanged = true;
  expect(frame().carDrawings).toBe(0);
  expect(shown().car).toEqual(RED);
  // A new shape asks for one fresh picture, which is drawn even on hold, since the old one no
  // longer fits.
  controller.setRenderRegionRightSquare('gif');
  expect(frame().carDrawings).toBe(1);
  expect(shown()).toEqual({ sideBar: BLUE, car: [255, 255, 0], button: GREEN });
  // This spot lies in the right region but beside the square, where the margin pass has cleared to
  // black.
  expect(pixel(SIDE_BAR + 5, 200)).toEqual([0, 0, 0]);
});

test('what happened to the car behind a page is seen when the page goes', () => {
  let isOpaque = true;
  controller.rightPageOverlay = { isOpaque: () => isOpaque } as ViewsAndUI['rightPageOverlay'];
  controller.view.camera.position.x = 5000;
  // The move is told while the page hides the car, so it has to be remembered until the car is
  // shown again.
  controller.cameraChanged = true;
  // The flat interface has just been hidden, but the page has no pass here, so nothing is left to
  // make a draw call.
  expect(frame().isStill).toBe(true);
  controller.cameraChanged = false;
  isOpaque = false;
  frame();
  // The red plane ends at x = 1000, far out of sight for a camera at 5000.
  expect(shown().car).toEqual([0, 0, 0]);
});

test('all is drawn again when a new size has emptied the canvas', () => {
  const { view } = controller;
  // The size changes while drawing is off, so the need to draw everything must outlast the skipped
  // frame.
  view.skipRender = true;
  view.setSize(view.domSize.x + 20, view.domSize.y, true);
  frame();
  view.skipRender = false;
  frame();
  expect(shown()).toEqual(all);
  expect(frame().isStill).toBe(true);
});

test('a captured picture shows all layers in its own size, and the screen is as before', async () => {
  const { view } = controller;
  const address = view.captureImageData({ width: 300, height: 200, format: 'jpg' });
  expect(address).toMatch(/^data:image\/jpeg;base64,/);
  const picture = new Image();
  picture.src = address;
  await picture.decode();
  expect([picture.width, picture.height]).toEqual([300, 200]);
  const context = new OffscreenCanvas(300, 200).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  const [red, , blue] = context.getImageData(200, 100, 1, 1).data;
  // JPEG shifts colours a little, so red only has to outweigh blue clearly.
  expect(red! - blue!).toBeGreaterThan(200);
  frame();
  expect(shown()).toEqual(all);
});

test('a custom task is drawn when it says so, and must be able to say so', () => {
  let hasChanged = true;
  const render = vi.fn();
  controller.addCustomRenderTaskFull({ render, visible: () => true, changed: () => hasChanged });
  frame();
  hasChanged = false;
  expect(frame().isStill).toBe(true);
  // Being visible is not enough: the second frame had no change, so the task was not run again.
  expect(render).toHaveBeenCalledOnce();
  const incomplete = { render } as unknown as Parameters<ViewsAndUI['addCustomRenderTaskLeft']>[0];
  expect(() => controller.addCustomRenderTaskLeft(incomplete)).toThrow('missing something');
});
