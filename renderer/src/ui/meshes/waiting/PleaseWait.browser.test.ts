/*
 * Checks how the waiting widgets block the buttons and how the arc of `PleaseWait` turns. The
 * tests move the clock by hand, ten milliseconds a frame, so timings can be checked closely.
 * `supressed` is static and shared by the tests, hence they bring their widgets back to hidden
 * before they end.
 */
import { createPixelCamera } from '@talvino/engine';
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { useTestTime } from '../../../testing/time';
import { InteractiveRegionButtonHitTester2 } from '../../controllers/InteractiveRegionButtonHitTester2';
import { NoConnectionIcon } from './NoConnectionIcon';
import { PleaseWait } from './PleaseWait';

const clock = useTestTime();

const renderRegion = new InteractiveRenderRegion(200, 100);
const controller = {
  renderRegionFull: renderRegion,
  fullOverlay2d: { camera: createPixelCamera(200, 100) },
} as ViewsAndUI;

test.each([
  ['PleaseWait', 1.5, () => new PleaseWait({ controller, renderRegion })],
  ['PleaseWait without a veil', 1.5, () => new PleaseWait({ controller, renderRegion, curtain: false })],
  ['NoConnectionIcon', 1, () => new NoConnectionIcon({ controller, renderRegion })],
])('%s blocks all buttons until it has gone, and then rests', (_name, seconds, make) => {
  const widget = make();
  widget.setSize(200, 100);
  const frames = (count: number) => {
    for (let i = 0; i < count; i++) {
      clock.frame(1, 10);
      widget.onEnterFrame();
    }
    return [widget.animationValue.value, InteractiveRegionButtonHitTester2.supressed];
  };
  expect(frames(5)).toEqual([0, false]);
  widget.show(() => {});
  expect(frames(5)[1]).toBe(true);
  // Coming in lasts `seconds`, and a frame is 10 ms, so 150 frames for 1.5 s reach the full value.
  expect(frames(seconds * 100)).toEqual([1, true]);
  widget.hide(() => {});
  // Going takes 0.5 s: after 450 ms the buttons are still blocked, after 550 ms they are free.
  expect(frames(45)[1]).toBe(true);
  expect(frames(10)).toEqual([0, false]);
  // This call takes up the change left by going; after one more frame there must be no new one.
  widget.changed();
  frames(1);
  expect([widget.visible, widget.changed()]).toEqual([false, false]);
});

test('a connection that comes back lets no touches through while the app waits for a server', () => {
  const wait = new PleaseWait({ controller, renderRegion });
  const sign = new NoConnectionIcon({ controller, renderRegion });
  const isBlocked = () => InteractiveRegionButtonHitTester2.supressed;
  for (const widget of [wait, sign]) widget.show();
  sign.hide();
  expect(isBlocked()).toBe(true);
  sign.show();
  wait.hide();
  expect(isBlocked()).toBe(false);
  sign.hide();
});

test('buttons that are made while the app waits cannot be pressed either', () => {
  const wait = new PleaseWait({ controller, renderRegion });
  wait.show();
  new InteractiveRegionButtonHitTester2(renderRegion, controller.fullOverlay2d.camera);
  wait.onEnterFrame();
  expect(InteractiveRegionButtonHitTester2.supressed).toBe(true);
  wait.hide();
});

test('the arc of PleaseWait turns faster while it comes and goes', () => {
  const widget = new PleaseWait({ controller, renderRegion });
  const turnAt = (value: number) => {
    widget.setAnimationValue(value);
    const before = widget.ring.angle;
    widget.changed();
    widget.onEnterFrame();
    // One frame adds 0.1 + 0.5 * (1 - value): 0.35 at 0.5 and 0.1 at 1, while at 0 the hidden arc
    // stands still. Rounding drops floating-point noise.
    return [Math.round((widget.ring.angle - before) * 1000) / 1000, widget.changed()];
  };
  expect([0, 0.5, 1].map(turnAt)).toEqual([
    [0, false],
    [0.35, true],
    [0.1, true],
  ]);
  widget.setAnimationValue(0);
});
