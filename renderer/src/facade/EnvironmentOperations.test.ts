import { Signal } from '@talvino/signal';
import { expect, test } from 'vitest';
import type { CarRecord } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { useTestTime } from '../testing/time';
import { EnvironmentOperations } from './EnvironmentOperations';

useTestTime();

test('a car comes back to its own surroundings though others are still on their way', () => {
  let current = 'city';
  let loading = '';
  let waiting: (() => void)[] = [];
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
  for (let loads = 0; loads < 3; loads++) arrive();
  expect(shown).toEqual(['desert', 'city']);
});

test.each([
  ['city', ['tarmac', 'city']],
  // Its picture has gone already: surroundings that are missing are asked for again instead.
  ['streetView', ['tarmac']],
])('where others cannot be had, %s comes back if it is whole', (former, expected) => {
  const asked: string[] = [];
  let current = former;
  const environment = {
    getCurrentEnvironmentName: () => current,
    getLoadingEnvironmentName: () => '',
    load(name: string, _progress: unknown, done: (error: Error) => void) {
      asked.push(name);
      current = '';
      done(new Error('lost'));
    },
  };
  const controller = {
    environment,
    alert() {},
    onEnvironmentLoadSignal: new Signal(),
    changeRail() {},
    changeView() {},
  };
  const renderer = {
    controller,
    requireController: () => controller,
  } as unknown as TalvinoCustomizerRenderer;
  EnvironmentOperations(renderer);
  renderer.loadEnvironment('tarmac');
  expect(asked).toEqual(expected);
});
