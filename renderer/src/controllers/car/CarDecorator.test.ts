/*
 * Checks when callbacks of a quality change run, with the real scene loader but requests that the
 * test answers by hand. The answers are picked by their order in the list of requests, so an
 * additional request would shift them. Time stands still until the clock is advanced, which sets
 * off both the retry and the loader's own delayed work.
 */
import { JitGeometrySceneLoader } from '@talvino/scene-loader';
import { ManualTime, useTimeSource } from '@talvino/time';
import { Scene } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { Paths } from '../../util/Paths';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CarDecorator } from './CarDecorator';

afterEach(() => useTimeSource());

test('whoever changes the quality goes on when the tree that was asked for last stands', () => {
  const clock = new ManualTime();
  useTimeSource(clock);
  vi.spyOn(console, 'error').mockReturnValue();
  const requests: { uri: string; answer(status: number): void }[] = [];
  JitGeometrySceneLoader.setXhrPooling(false);
  // Whatever the address, the answer is a tree with a single hood; only its path later tells the
  // two qualities apart.
  JitGeometrySceneLoader.setXhrModule(({ uri }, end) => {
    requests.push({ uri, answer: (statusCode) => end(null, { statusCode }, '{"hood":{"type":"Object3D"}}') });
    return { url: uri, readyState: 1, status: 0, onprogress: null, abort() {}, fail() {} };
  });
  const controller = {
    paths: new Paths(),
    sceneCarAndEnvironment: new Scene(),
  } as unknown as ViewsAndUI;
  CarDecorator(controller);
  const { car } = controller;
  const steps: string[] = [];
  const change = (quality: 'low' | 'high', name: string) =>
    car.changeQuality(quality, () => steps.push(name));

  // The first tree cannot be had: it is asked for again.
  change('high', 'start-up');
  requests[0]!.answer(503);
  expect(steps).toEqual([]);
  // Well past the 3000 ms after which a failed tree is asked for again.
  clock.advance(10_000);
  requests[1]!.answer(200);
  change('high', 'nothing to do');
  expect(steps.splice(0)).toEqual(['start-up', 'nothing to do']);

  car.root.userData.riggedForGame = true;
  // The mark on the root goes as soon as the change is asked for, before request 2 has its answer.
  car.changeQuality('low');
  expect([car.getQuality(), car.root.userData.riggedForGame]).toEqual(['low', false]);
  // The quality is low already, so this only waits. The next line asks for the high tree, and both
  // callbacks then wait for that one.
  change('low', 'race');
  change('high', 'back');
  requests[2]!.answer(200);
  expect(steps).toEqual([]);
  // The better tree is still at hand from the first time.
  clock.advance(100);
  expect(steps.splice(0)).toEqual(['race', 'back']);
  expect(car.getObjectByName('hood')?.path).toContain('/talvino2015/');

  // The first callback asks for yet another tree.
  car.changeQuality('low', () => car.changeQuality('high'));
  // Queued behind a callback that asks for the high tree, this one is held back until that stands,
  // and so sees the high path.
  car.whenReady(() => steps.push(car.getObjectByName('hood')!.path!));
  clock.advance(50);
  clock.advance(50);
  expect(steps).toEqual([expect.stringContaining('/talvino2015/')]);
});
