/*
 * Counts WebGL draw calls to check that a page draws while its widgets appear and stops drawing
 * once they rest. The pages share one controller, so a test has to remove its widgets before the
 * next one counts.
 */
import { beforeAll, expect, test } from 'vitest';
import { openKitPage } from './openKitPage';
import { kitPages } from './pages/index';
import { startTestKit } from './startTestKit';

const SECOND = 60;
const { controller, frames } = startTestKit({ isTouch: false });
let drawCalls = 0;

beforeAll(() => {
  const gl = controller.view.renderer.getContext();
  for (const name of ['drawElements', 'drawArrays'] as const) {
    const draw = gl[name] as (...parameters: number[]) => void;
    Object.assign(gl, {
      [name](...parameters: number[]) {
        drawCalls++;
        // WebGL methods throw when called without their context as `this`.
        draw.apply(gl, parameters);
      },
    });
  }
});

const countIn = (count: number) => {
  drawCalls = 0;
  frames(count);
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
    // Lets 300 frames pass so that the opening animations end before zero is expected.
    frames(5 * SECOND);
    expect(countIn(SECOND)).toBe(0);
    for (const widget of shown) {
      widget.setAnimationValue(0);
      widget.removeFromParent();
    }
  },
);
