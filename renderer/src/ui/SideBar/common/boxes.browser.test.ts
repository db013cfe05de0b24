/*
 * Tests the toggle switch and the labelled boxes in a browser, with a clock that the tests move
 * frame by frame. The first test watches a switch's knob while it is turned back in mid-travel;
 * the second sends pointer signals through a menu to a check box and a switch. The hit tester's
 * mode is static, so it is set before each test and put back after it.
 */
import { createPixelCamera } from '@talvino/engine';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../../testing/font';
import { useTestTime } from '../../../testing/time';
import { InteractiveRegionButtonHitTester2 } from '../../controllers/InteractiveRegionButtonHitTester2';
import { LabelledToggleSwitch } from '../ColorPicker/LabelledToggleSwitch';
import { ToggleSwitch } from '../ColorPicker/ToggleSwitch';
import { MenuBase } from '../MenuBase';
import type { MenuItem } from '../types';
import { LabelledCheckBox } from './LabelledCheckBox';

const SIZE = 200;
const { modes } = InteractiveRegionButtonHitTester2;
const renderRegion = new InteractiveRenderRegion(SIZE, SIZE);
const clock = useTestTime();

beforeEach(() => {
  useTestFonts(makeTestFont('Test light semibold'));
  InteractiveRegionButtonHitTester2.mode = modes.TOUCH;
});
afterEach(() => {
  InteractiveRegionButtonHitTester2.mode = modes.MOUSE;
});

test('a switch that is turned back half way returns from there', () => {
  const toggle = new ToggleSwitch({ renderRegion });
  const onChange = vi.fn();
  toggle.onValueChangedSignal.add(onChange);
  const knobAfter = (frames: number) => {
    clock.frame(frames);
    return toggle.indicator.position.x;
  };
  toggle.setValue(true);
  const middle = knobAfter(3);
  toggle.toggleValue();
  // The value is already off here, so this call must not report a change: the listener hears 1 and
  // 0, and no second 0.
  toggle.setValue(false);
  expect(middle).toBeGreaterThan(-0.5);
  expect(middle).toBeLessThan(0.5);
  // One frame after the turn the knob has moved on from where it was, instead of jumping to an
  // end.
  expect(knobAfter(1)).toBeLessThan(middle);
  expect(knobAfter(4)).toBe(-0.5);
  expect(onChange.mock.calls).toEqual([[1], [0]]);
});

// The last entry is the pixel column to tap, which falls on the control itself: 185 of 200 for the
// box, 70 for the switch.
test.each([
  ['box', () => new LabelledCheckBox({ labelText: 'LABEL' }), 185],
  [
    'switch',
    () => new LabelledToggleSwitch({ renderRegion, labelText: 'LABEL', switchWidth: 55, switchHeight: 23 }),
    70,
  ],
] as const)('a tap on a %s turns it, unless it is hidden', (_name, make, x) => {
  const camera = createPixelCamera(SIZE, SIZE);
  const menu = new MenuBase({
    controller: { mobile: true } as ViewsAndUI,
    renderRegion,
    camera,
    margin: { x: 10, y: 10 },
    initY: 0,
  });
  const item = make();
  const onChange = vi.fn();
  item.onValueChangedSignal.add(onChange);
  menu.add(item as MenuItem);
  menu.onResize(SIZE, SIZE);
  menu.setAnimationValue(1);
  const tap = () => {
    // Lets running animations pass and brings layout and world matrices up to date, so that the
    // tap meets the item where it now stands.
    clock.frame(60);
    menu.onEnterFrame();
    menu.updateMatrixWorld();
    // Turns pixels into clip space from -1 to 1 without flipping y: offset 0 gives -1. Across,
    // column 185 gives 0.85.
    const y = ((item.marginTop + item.subHeight / 2) / SIZE) * 2 - 1;
    for (const event of ['Down', 'Up'] as const)
      renderRegion[`onPointerClipSpace${event}Signal`].dispatch((x / SIZE) * 2 - 1, y, 0);
  };
  tap();
  item.hide(() => {});
  tap();
  item.show(() => {});
  tap();
  // Three taps but two changes: the middle one falls on the hidden item and must leave the value
  // at 1.
  expect(onChange.mock.calls).toEqual([[1], [0]]);
  menu.setAnimationValue(0);
});
