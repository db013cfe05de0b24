import { expect, test } from 'vitest';
import { Paths } from '../../../util/Paths';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { raceSections } from './race';

test.each([
  ['game', ['gameplayTutorial']],
  ['vsChallenge', []],
])('a track that has loaded late finds the user in %s', (section, expected) => {
  let arrive = () => {};
  let current = 'game';
  const visited: string[] = [];
  const controller = {
    paths: new Paths(),
    Renderer: {
      startGame(ready: () => void) {
        arrive = ready;
      },
    },
    navigation: { getCurrentSectionName: () => current, go: (name: string) => visited.push(name) },
  };
  const { game } = raceSections(controller as unknown as ViewsAndUI);
  if (typeof game === 'object') game.onEnter!();
  current = section;
  arrive();
  expect(visited).toEqual(expected);
});

test.each([
  ['gameSplash', ['gameSplashUI']],
  ['vsChallenge', []],
])("the curtain before the race's start page opens on %s", (section, expected) => {
  let current = 'gameSplash';
  let open = () => {};
  const visited: string[] = [];
  const controller = {
    paths: new Paths(),
    showPreloader(_start: unknown, _cover: unknown, complete: () => void) {
      open = complete;
    },
    navigation: { getCurrentSectionName: () => current, go: (name: string) => visited.push(name) },
  };
  const { gameSplash } = raceSections(controller as unknown as ViewsAndUI);
  if (typeof gameSplash === 'object') gameSplash.onEnter!();
  current = section;
  open();
  expect(visited).toEqual(expected);
});

test.each([
  ['animateToGameCarSummary', ['gameCarSummary']],
  ['resetCar', ['gameCarSummary']],
  ['vsChallenge', []],
])("a first car that comes for the race's menu finds the user in %s", (section, expected) => {
  let arrive = () => {};
  const visited: string[] = [];
  const controller = {
    paths: new Paths(),
    dataProvider: { getCarsInGarage: () => [{ id: 7 }] },
    Renderer: {
      changeCar(_car: object, _withPreloader: boolean, done: () => void) {
        arrive = done;
      },
    },
    navigation: { getCurrentSectionName: () => section, go: (name: string) => visited.push(name) },
  };
  const { animateToGameCarSummary } = raceSections(controller as unknown as ViewsAndUI);
  if (typeof animateToGameCarSummary === 'object') animateToGameCarSummary.onEnter!();
  arrive();
  expect(visited).toEqual(expected);
});
