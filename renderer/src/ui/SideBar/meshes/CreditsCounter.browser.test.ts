/*
 * Checks which text a counter ends with and what it shows while one amount replaces another. A
 * fake source hands out the first amount when the counter subscribes and keeps the listener, so
 * that change can send more.
 */
import { beforeEach, expect, test } from 'vitest';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { makeTestFont, useTestFonts } from '../../../testing/font';
import { useTestTime } from '../../../testing/time';
import { CreditsCounter } from './CreditsCounter';

const { pass } = useTestTime();
beforeEach(() => useTestFonts(makeTestFont('Test Light')));

function counterOf(amount: number, counterType?: 'cost') {
  let tell = (_amount: number) => {};
  const counter = new CreditsCounter({
    controller: {} as ViewsAndUI,
    counterType,
    // Called when the counter's opening animation is over, hence the pass(2000) before anything is
    // read.
    listenToMethod: (listener) => {
      tell = listener;
      listener(amount);
    },
  });
  counter.setAnimationValue(1);
  pass(2000);
  const { labelCreditsCounter: label } = counter;
  return { counter, change: (to: number) => tell(to), state: () => [label.getText(), label.opacity] };
}

test.each([
  [0, undefined, '0'],
  [1500, undefined, '1,500'],
  [1500, 'cost', '1,500'],
  [0, 'cost', 'PURCHASED'],
] as const)('an amount of %i (%s) reads %s', (amount, type, text) => {
  expect(counterOf(amount, type).state()).toEqual([text, 1]);
});

test('the old amount goes before the new one comes, and of several the last one stays', () => {
  const { change, state } = counterOf(100);
  change(200);
  // The old amount takes 0.3 s to go, so after 200 ms it is still there, partly faded. The 300
  // arrives while 200 is waiting and replaces it.
  pass(200);
  expect(state()).toEqual(['100', expect.any(Number)]);
  change(300);
  pass(1000);
  expect(state()).toEqual(['300', 1]);
});
