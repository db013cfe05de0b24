/*
 * Checks SlotButton under a controlled clock and with a test font. Each test builds a button
 * through make, which also puts its hit area in a tester, then sets animation values directly or
 * lets time pass. They cover resetting, letters after a roll, the changed flag, competing texts,
 * and when touches and faces begin.
 */
import { createPixelCamera } from '@talvino/engine';
import { type Material, Texture } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../testing/font';
import { useTestTime } from '../../testing/time';
import { type QuadOptions, quadSprite } from '../2d/quad';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { SlotButton, type SlotButtonOptions } from './SlotButton';

const { pass } = useTestTime();
beforeEach(() => useTestFonts(makeTestFont('Test Light')));

const texture = new Texture();
/**
 * Holds just the members these tests need, hence the cast; every sprite shares one empty texture.
 */
const controller = {
  mobile: false,
  getSpriteTexture: () => texture,
  createSprite: (_name: string, options?: QuadOptions) =>
    quadSprite({ width: 10, height: 10, texture }, options),
} as unknown as ViewsAndUI;

/** In the care of a tester, as on every screen. */
function make(options: Partial<SlotButtonOptions> = {}): {
  button: SlotButton;
  tester: InteractiveRegionButtonHitTester2;
} {
  const button = new SlotButton({ controller, text: 'A', ...options });
  const tester = new InteractiveRegionButtonHitTester2(
    new InteractiveRenderRegion(100, 100),
    createPixelCamera(100, 100),
  );
  tester.add(button.hitArea);
  return { button, tester };
}

test.each([
  ['hidden', 0, false],
  ['hidden and held', 0, true],
  ['shown and held', 1, true],
])('a %s button that is reset stands at rest at once', (_how, value, isHeld) => {
  const { button } = make();
  button.setAnimationValue(value);
  if (isHeld) button.overrideActivity(true);
  pass(1000);
  // No time passes after this call, so a roll that was merely started back would fail the test.
  button.reset();
  expect([button.rollValue.value, button.reel.rotation.x]).toEqual([0, 0]);
});

test('a button that was rolled while it went has its letters when it comes back at once', () => {
  // With equal colours the letters of both faces may share one material, so an update of one face
  // can show on the other.
  const { button } = make({ colorText: 0xff0000, colorText2: 0xff0000 });
  button.setAnimationValue(1);
  button.rollValue.setValue(1);
  // At this point the first face is hidden and misses the update; it gets 0.2 only when the roll
  // returns to 0.
  button.setAnimationValue(0.2);
  button.rollValue.setValue(0);
  button.setAnimationValue(0);
  button.setAnimationValue(1);
  expect((button.face1.labelText.material as Material).opacity).toBe(1);
});

test('what a button does at leisure is drawn', () => {
  const { button } = make();
  button.setAnimationValue(1);
  button.changed();
  for (const change of ['disable', 'enable', 'check'] as const) {
    button[change](() => {});
    pass(600);
    // The flag must be up although the button's own animation value has not moved: the faces raise
    // it.
    expect([change, button.changed()]).toEqual([change, true]);
    pass(600);
    // Clears what the second wait has raised, so the next reading must be false.
    button.changed();
    expect([change, button.changed()]).toEqual([change, false]);
  }
  expect(button.face1.checkmark?.visible).toBe(true);
});

test('of two texts the later one stays, and both callers hear of it', () => {
  const { button } = make();
  button.setAnimationValue(1);
  const heard = vi.fn();
  button.setText('B', false, () => heard('B', button.getText()));
  pass(100);
  button.setText('C', false, () => heard('C', button.getText()));
  // This text is already the wanted one, so the call ends at once and its callback is not used.
  button.setText('C', false, () => heard('again'));
  pass(3000);
  // The first caller hears of C as well, because the swap reads the latest text when it runs and
  // not the one it was called with.
  expect(heard.mock.calls).toEqual([
    ['B', 'C'],
    ['C', 'C'],
  ]);
  expect(button.animationValue.value).toBe(1);
});

test('a button takes no touches while it is hidden, and its first face waits for its window twice', () => {
  // The window runs from 0.5 to 1 and is applied by the button and again by its face. A value of
  // 0.7 is 0.4 for the button, still before the face's window; 0.8 becomes 0.6 and then 0.2, so
  // the face appears.
  const { button, tester } = make({ timeRemapDelay: 0.5, timeRemapDuration: 0.5 });
  const look = (value: number) => {
    button.setAnimationValue(value);
    return [tester.hitAreas.length, button.face1.visible];
  };
  expect([0.5, 0.7, 0.8, 0].map(look)).toEqual([
    [0, false],
    [1, false],
    [1, true],
    [0, false],
  ]);
});
