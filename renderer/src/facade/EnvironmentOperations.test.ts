/*
 * Checks what happens when surroundings overlap or fail to load, using fake environments whose
 * state is a few local variables. In the first test loads stay open until `arrive` ends them,
 * which shows the order in which waiting callers get their turn. In the second, a load fails at
 * once and the later attempt is triggered by hand with `askAgainNow`, so the result depends on the
 * section that is open.
 */
import { Signal } from '@talvino/signal';
import { expect, test } from 'vitest';
import type { CarRecord } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { useTestTime } from '../testing/time';
import { askAgainNow } from '../util/askAgainLater';
import { EnvironmentOperations } from './EnvironmentOperations';

useTestTime();

test('a car comes back to its own surroundings though others are still on their way', () => {
  let current = 'city';
  let loading = '';
  let waiting: (() => void)[] = [];
  // The list is swapped out before the calls, because a callback may start the next load and add
  // itself to the new list.
  const arrive = () => {
    current = loading;
    loading = '';
    const done = waiting;
    waiting = [];
    for (const callback of done) callback();
  };
  const environment = {
    getCurrentEnvironmentName: () => current,
    getLoadingEnvironmentName: () => loading,
    isLoaded: (name: string) => name === current && !loading,
    setInit() {},
    load(name: string, _progress: unknown, done: () => void) {
      // Two different loads at once are an error, so the test fails if a caller does not wait.
      if (loading && loading !== name) throw new Error('one at a time');
      loading = name;
      waiting.push(done);
    },
  };
  const controller = {
    environment,
    toneMaps: { load: (_name: string, _progress: unknown, done: () => void) => done() },
    onEnvironmentLoadSignal: new Signal(),
    onEnvironmentLoadedSignal: new Signal(),
    framingPanZoomController: { reset() {} },
    changeRail() {},
    changeView() {},
    updateCarPaintForEnvironment() {},
  };
  const renderer = {
    controller,
    requireController: () => controller,
    isLoadedCar: () => true,
    showCar() {},
  } as unknown as TalvinoCustomizerRenderer;
  EnvironmentOperations(renderer);
  const shown: string[] = [];
  renderer.changeEnvironment('tarmac');
  renderer.changeEnvironment('desert', false, () => shown.push(current));
  renderer.changeCarAndEnvironment({} as CarRecord, 'city', false, () => shown.push(current));
  // Three loads end in turn: tarmac, desert, city. The callers for desert and city both wait for
  // tarmac, then city waits for desert, though it was current when asked for.
  for (let loads = 0; loads < 3; loads++) arrive();
  expect(shown).toEqual(['desert', 'city']);
});

test.each([
  ['customizerUI', 'tarmac'],
  ['streetView', 'street'],
])('in %s surroundings that were lost are followed by %s', (section, expected) => {
  let current = 'street';
  let isLost = true;
  const environment = {
    getCurrentEnvironmentName: () => current,
    getLoadingEnvironmentName: () => '',
    isLoaded: (name: string) => name === current,
    setInit() {},
    // Finds the surroundings available, so only the open section decides about the second attempt.
    check: (_name: string, done: () => void) => done(),
    load(name: string, _progress: unknown, done: (error?: Error) => void) {
      if (!isLost) current = name;
      done(isLost ? new Error('lost') : undefined);
    },
  };
  const controller = {
    environment,
    alert() {},
    changeRail() {},
    changeView() {},
    updateCarPaintForEnvironment() {},
    dataProvider: { getCustomEnvironmentName: () => 'tarmac' },
    framingPanZoomController: { reset() {} },
    navigation: { getCurrentSectionName: () => section },
    onEnvironmentLoadSignal: new Signal(),
    onEnvironmentLoadedSignal: new Signal(),
    showPreloader: (start: (setProgress: () => void) => void) => start(() => {}),
    toneMaps: { load: (_name: string, _progress: unknown, done: () => void) => done() },
  };
  const renderer = {
    controller,
    requireController: () => controller,
    showPreloader: controller.showPreloader,
  } as unknown as TalvinoCustomizerRenderer;
  EnvironmentOperations(renderer);
  renderer.loadEnvironment('tarmac');
  expect(current).toBe('street');
  // The failed load left the street standing, so nothing had to be brought back in between.
  isLost = false;
  askAgainNow();
  expect(current).toBe(expected);
});
