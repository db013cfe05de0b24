import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { makeTestFont, useTestFonts } from '../../util/test-font';
import { startTweenClocks } from '../../util/tween-clocks';
import { createKitController } from './createKitController';
import { openKitPage } from './openKitPage';
import { kitPages } from './pages/index';

const SECOND = 60;
const clock = new ManualTime();
let controller: ViewsAndUI;
let drawCalls = 0;

beforeAll(() => {
  const weights = 'semibold light regular bold extralight extralightitalic vellisscript condensed';
  useTestFonts(makeTestFont(`Test ${weights}`));
  useTimeSource(clock);
  startTweenClocks();
  controller = createKitController(false);
  const gl = controller.view.renderer.getContext();
  for (const name of ['drawElements', 'drawArrays'] as const) {
    const draw = gl[name] as (...parameters: number[]) => void;
    Object.assign(gl, {
      [name](...parameters: number[]) {
        drawCalls++;
        draw.apply(gl, parameters);
      },
    });
  }
});
afterAll(() => useTimeSource());

const countIn = (frames: number) => {
  drawCalls = 0;
  clock.frame(frames);
  return drawCalls;
};

/** The race's lights never stand still. */
const { 'race dashboard': _flickering, ...resting } = kitPages;

test.each(Object.entries(resting))(
  'the page "%s" is drawn while it moves, and never at rest',
  (_, content) => {
    const shown = openKitPage(controller, content);
    for (const widget of shown) widget.show(() => {});
    expect(countIn(SECOND)).toBeGreaterThan(SECOND);
    clock.frame(5 * SECOND);
    expect(countIn(SECOND)).toBe(0);
    for (const widget of shown) {
      widget.setAnimationValue(0);
      widget.removeFromParent();
    }
  },
);
