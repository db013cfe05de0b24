/*
 * Checks how views take turns on screen, with a test clock in place of real time. The small views
 * write their resets and resizes to a shared log that is emptied before each test, so the order of
 * calls can be compared as plain strings. A show without a callback swaps views at once; one with
 * a callback waits for the old view to hide, so the clock must run before the result is checked.
 */
import { Group } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { useTestTime } from '../../testing/time';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { GuiSwitcher } from '../meshes/GuiSwitcher';
import { GuiManager } from './GuiManager';
import type { WidgetOptions } from './visibility';

const clock = useTestTime();
let log: string[];
beforeEach(() => {
  log = [];
});

class View extends AnimatedObject3D {
  constructor(readonly options: WidgetOptions & { margin?: { x: number } } = {}) {
    super(options);
  }

  onResize(x: number): void {
    log.push(`${this.name} resized ${x}`);
  }

  reset(): void {
    log.push(`${this.name} reset`);
  }
}

/**
 * Method names capitalise the first letter of a key, so home gives showHome, while a view's name
 * and isShowing keep the key as written.
 */
const classes = { home: View, SignUp: class extends View {}, pauseMenu: class extends View {} };

function create() {
  const parent = new Group();
  const margin = { x: 20 };
  const manager = new GuiManager(parent, classes, [{ margin }]);
  const shown = () => parent.children.map(({ name }) => name);
  return { parent, margin, manager, shown };
}

/**
 * Runs long enough for a hide and the show after it to finish; the shorter runs below stop while
 * the old view is still going.
 */
const settle = () => clock.frame(30, 100);

test('the old view goes before the new one comes, laid out and reset', () => {
  const { manager, shown } = create();
  expect(manager.isShowing(null)).toBe(true);
  // No view is up yet, so the box is only remembered; showHome lays its view out with it, after
  // the reset.
  manager.onResize(5, 0, 100, 100);
  manager.showHome();
  expect([shown(), log]).toEqual([['home'], ['home reset', 'home resized 5']]);
  manager.showByName('signUp', () => log.push('done'));
  clock.frame(5, 100);
  expect([shown(), manager.isShowing('home')]).toEqual([['home'], true]);
  settle();
  expect([shown(), manager.isShowing('SignUp'), log.at(-1)]).toEqual([['SignUp'], true, 'done']);
  expect(manager.getHome().animationValue.value).toBe(0);
});

test('the current view shown again is reset, unless it is to keep its state', () => {
  const { manager } = create();
  manager.showHome();
  log.length = 0;
  manager.showHome(() => {}, true);
  expect(log).toEqual([]);
  manager.showHome(() => {});
  expect(log).toEqual(['home reset']);
});

test('a request made while a view still goes leaves only the last one standing, and all are answered', () => {
  const { manager, shown } = create();
  manager.showHome();
  manager.showSignUp(() => log.push('first'));
  // This outdates the request for SignUp before home has gone, so when the hide ends the older
  // request only answers its callback and its view never comes up.
  manager.showPauseMenu(() => log.push('second'));
  settle();
  expect(shown()).toEqual(['pauseMenu']);
  expect(log.filter((entry) => !entry.includes('reset'))).toEqual(['first', 'second']);
});

test.each([
  ['home', ['home']],
  [null, []],
])('a view that waits for another one to go does not come once %s is wanted instead', (wanted, left) => {
  const { manager, shown } = create();
  manager.showHome();
  const onShow = vi.fn(({ name }) => name);
  manager.onShowGuiSignal.add(onShow);
  manager.showSignUp(() => log.push('done'));
  clock.frame(3, 100);
  manager.showByName(wanted, () => {});
  settle();
  expect(onShow.mock.results.map(({ value }) => value)).toEqual(left);
  expect([shown(), log]).toEqual([left, expect.arrayContaining(['done'])]);
});

test('next goes round, and an unknown name is an error', () => {
  const { manager, shown } = create();
  // With no view up the first call takes index 0; the fourth takes 3 % 3 = 0 and is back at home.
  const seen = Array.from({ length: 4 }, () => {
    manager.showNextGui();
    return shown()[0];
  });
  expect(seen).toEqual(['home', 'SignUp', 'pauseMenu', 'home']);
  expect(() => manager.showByName('nothing')).toThrow();
});

test('each view has its own copy of plain options', () => {
  const { manager, margin } = create();
  // Equal but not identical: a view that changes its margin touches neither the caller's object
  // nor another view's.
  const copy = manager.getHome().options.margin!;
  expect(copy).toEqual(margin);
  expect(copy).not.toBe(margin);
  expect(manager.getSignUp().options.margin).not.toBe(copy);
});

test('no view of a switcher shows more than the switcher itself', () => {
  const switcher = new GuiSwitcher({ guiClasses: classes });
  switcher.show();
  const view = switcher.getHome();
  expect([switcher.getCurrent(), switcher.animationValue.value, view.animationValue.value]).toEqual([
    view,
    1,
    1,
  ]);
  switcher.show(() => log.push('at once'));
  expect(log.at(-1)).toBe('at once');
  switcher.hide();
  expect([switcher.visible, view.animationValue.value]).toEqual([false, 0]);
  // After the hide the switcher has to animate in again, so this callback waits for the clock.
  switcher.show(() => log.push('later'));
  expect(log.at(-1)).toBe('at once');
  settle();
  expect([switcher.visible, view.animationValue.value, log.at(-1)]).toEqual([true, 1, 'later']);
});
