/*
 * Steps a test clock through label changes and sets values by hand, to pin down when texts swap
 * and which way a sliding label moves.
 */
import { beforeEach, expect, test } from 'vitest';
import { useTestFonts } from '../../testing/font';
import { useTestTime } from '../../testing/time';
import { AnimatedTextFade, AnimatedTextFadeSlideRight } from './AnimatedTextFade';

const { pass } = useTestTime();
beforeEach(() => useTestFonts());

test('a new text fades in when the old one is gone, and of several the last one wins', () => {
  const label = new AnimatedTextFade({ text: 'A', opacity: 0.8 });
  label.show();
  const log: string[] = [];
  const change = (text: string) => label.changeText(text, false, () => log.push(`${text}: ${label.text}`));
  change('A');
  change('B');
  pass(200);
  change('A');
  change('');
  // The first change asks for the text already there and ends early, without a callback. The
  // others still wait for the 0.3 s fade-out.
  expect([label.text, ...log]).toEqual(['A']);
  pass(110);
  expect(log).toEqual(['B: TEXT', 'A: TEXT', ': TEXT']);
  pass(410);
  expect(label.opacity).toBe(0.8);

  change('B');
  change('TEXT');
  pass(800);
  expect([label.text, label.opacity]).toEqual(['TEXT', 0.8]);
});

test('comes in from the right and leaves to the left', () => {
  const label = new AnimatedTextFadeSlideRight({ text: 'A', size: 10, pivot: { x: 0, y: 0 } });
  const places = [0.0001, 1, 0].map((value) => {
    label.setAnimationValue(value);
    return Math.round(label.mesh.position.x);
  });
  // Rising from 0 gives +30; falling from 1 to 0 turns the sign.
  expect(places).toEqual([30, 0, -30]);
});
