/*
 * Runs a layer with two views on a test clock, to check when its cover counts as opaque and when
 * the callback of a showing comes.
 */
import { Signal } from '@talvino/signal';
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestTime } from '../../testing/time';
import { colors } from '../colors';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { Base2DViewController } from './Base2DViewController';

class Page extends AnimatedObject3D {
  bgColor = colors.white;
  bgOpacity = 1;
}
/**
 * It has no `bgOpacity`, so showing it sends the cover away.
 */
class Overlay extends AnimatedObject3D {}

const clock = useTestTime();

test('a page hides what lies behind it once it is fully in, an overlay never', () => {
  const controller = {
    onEnterFrameSignal: new Signal(),
    renderRegionRight: new InteractiveRenderRegion(300, 200),
  } as unknown as ViewsAndUI;
  const layer = new Base2DViewController(controller, { page: Page, overlay: Overlay });
  expect(layer.isVisible()).toBe(false);

  let isDone = false;
  layer.showPage(() => {
    isDone = true;
  });
  // Checked while the cover is still on its way, which takes 0.7 seconds.
  clock.frame(3, 100);
  expect([layer.isVisible(), layer.isOpaque(), isDone]).toEqual([true, false, false]);
  clock.frame(12, 100);
  expect([layer.isOpaque(), isDone, layer.cover.scale.x]).toEqual([true, true, 300]);

  layer.showOverlay();
  // No frame passes in between: the layer stops being opaque as soon as the cover starts to leave.
  expect([layer.isShowing('overlay'), layer.isOpaque()]).toEqual([true, false]);
  // The first call uses up the pending change, so the second finds none.
  layer.changed();
  expect(layer.changed()).toBe(false);
});
