/*
 * Runs a PauseController on a manual clock, where frames and time move only as a test says, so
 * that a still app can be told from a running one. The setup brings the controller to an active,
 * tracked race that is not paused. One log keeps menu openings and pause callbacks in their order,
 * and the fake menu holds back its end until a test calls onMenuHidden.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { tweenerPhysics } from '../../util/tween-clocks';
import { PauseController } from './PauseController';

let clock: ManualTime;
let pause: PauseController;
let log: (string | boolean)[];
/** The menu's slide out is over. */
let onMenuHidden: () => void;
const page = Object.assign(new EventTarget(), { visibilityState: 'visible' });

beforeEach(() => {
  vi.stubGlobal('document', page);
  clock = new ManualTime();
  useTimeSource(clock);
  log = [];
  const controller = {
    preloaderVisible: () => false,
    guiPauseMenu: {
      showPauseMenu: () => log.push('menu'),
      hide: (done: () => void) => {
        onMenuHidden = done;
      },
    },
  } as unknown as ViewsAndUI;
  pause = new PauseController(controller, (isPaused) => log.push(isPaused));
  expect(pause.isPaused()).toBe(true);
  // Ten steps of 100 ms reach the first check at 1000 ms; it ends the initial pause and calls
  // hide, which sets onMenuHidden.
  drive(1);
  onMenuHidden();
  pause.active = true;
  pause.startTracking();
  log = [];
});
afterEach(() => {
  pause.dispose();
  useTimeSource();
  vi.unstubAllGlobals();
});

function drive(seconds: number): void {
  for (let i = 0; i < 10 * seconds; i++) {
    pause.onEnterFrame();
    clock.advance(100);
  }
}

test('a race is paused by its player, and goes on when the menu has gone', () => {
  drive(3);
  expect(log).toEqual([]);
  pause.toggleDesire();
  expect([log, tweenerPhysics.paused]).toEqual([[true, 'menu'], true]);
  pause.toggleDesire(false);
  expect(tweenerPhysics.paused).toBe(true);
  onMenuHidden();
  expect([log, tweenerPhysics.paused]).toEqual([[true, 'menu', false], false]);
});

test('a pause that begins while the menu leaves is not undone by it', () => {
  pause.setDesire(true);
  pause.setDesire(false);
  pause.setDesire(true);
  onMenuHidden();
  expect([pause.isPaused(), tweenerPhysics.paused]).toEqual([true, true]);
});

test.each([
  ['draws no frames', () => clock.advance(2000)],
  [
    'is left',
    () => {
      page.visibilityState = 'hidden';
      page.dispatchEvent(new Event('visibilitychange'));
      page.visibilityState = 'visible';
    },
  ],
])('an app that %s pauses its race, and only a race', (_, leave) => {
  pause.active = false;
  leave();
  expect(pause.isPaused()).toBe(false);
  // Leaving has set desiredPause even without an active race; a check clears it here, before
  // active turns true.
  drive(2);
  pause.active = true;
  leave();
  expect(pause.isPaused()).toBe(true);
  // New frames end only backgroundPause; desiredPause stays true while the race is active.
  drive(3);
  expect(pause.isPaused()).toBe(true);
});

test('a race that has just begun is not taken for a still one', () => {
  pause.stopTracking();
  clock.advance(1990);
  pause.startTracking();
  // This crosses a check with the frame count still at 10. startTracking has put the last verified
  // count back to -1, so 10 is not taken for stillness.
  clock.advance(20);
  expect(pause.isPaused()).toBe(false);
});

test('clocks do not stay paused when the track is left', () => {
  pause.setDesire(true);
  pause.dispose();
  expect(tweenerPhysics.paused).toBe(false);
});
