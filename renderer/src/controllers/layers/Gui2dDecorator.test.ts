/*
 * Checks one rule of the gui layer with stubbed neighbours: a view that was asked for still counts
 * as shown while a list keeps it off the screen.
 */
import { Signal } from '@talvino/signal';
import { expect, test, vi } from 'vitest';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestTime } from '../../testing/time';
import type { ViewsAndUI } from '../ViewsAndUI';
import { Gui2dDecorator } from './Gui2dDecorator';

vi.mock('../../ui/2d/views', async () => {
  const { AnimatedObject3D } = await import('../../ui/meshes/AnimatedObject3D');
  return { guiClasses: { customizer: AnimatedObject3D } };
});
// The decorator reads these sizes for its first camera, so the stub has to stand before it is
// called.
vi.stubGlobal('window', { innerWidth: 667, innerHeight: 375 });
const clock = useTestTime();

test('a view that a list holds back counts as shown, since it comes when the list has gone', () => {
  let isListShown = false;
  const layer = { isShowing: () => true };
  const controller = {
    mobile: true,
    renderRegionRight: new InteractiveRenderRegion(667, 375),
    onEnterFrameSignal: new Signal(),
    preloaderVisible: () => false,
    rightPageOverlay: layer,
    grid: { isShowing: () => !isListShown },
    setGui2dRenderPass() {},
  } as unknown as ViewsAndUI;
  Gui2dDecorator(controller);
  const { gui2d } = controller;
  // The signal comes first: it lets the decorator notice the changed state, and the frames after
  // it let the transition run out.
  const pass = () => {
    controller.onEnterFrameSignal.dispatch();
    clock.frame(120);
  };
  gui2d.showByName('customizer', () => {});
  pass();
  isListShown = true;
  pass();
  // Nothing is on the screen, yet `isShowing(null)` is false because 'customizer' is still wanted.
  expect([gui2d.currentGui, gui2d.isShowing(null), gui2d.isShowing('customizer')]).toEqual([
    null,
    false,
    true,
  ]);
});
