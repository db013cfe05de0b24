/*
 * Checks where the callbacks that the race's sections hand to a loader lead the user once loading
 * ends. The stub keeps the last function it is given, so a test enters a section, moves the user
 * elsewhere and only then lets the loading finish.
 */
import { expect, test } from 'vitest';
import { Paths } from '../../../util/Paths';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { NavDescriptor } from '../NavDescriptor';
import { raceSections } from './race';

test.each([
  ['game', 'game', ['gameplayTutorial']],
  ['game', 'vsChallenge', []],
  ['gameSplash', 'gameSplash', ['gameSplashUI']],
  ['gameSplash', 'vsChallenge', []],
  ['animateToGameCarSummary', 'animateToGameCarSummary', ['gameCarSummary']],
  // `race` brings back its own car meanwhile.
  ['animateToGameCarSummary', 'resetCar', ['gameCarSummary']],
  ['animateToGameCarSummary', 'vsChallenge', []],
])('what "%s" waits for finds the user in "%s"', (entered, section, expected) => {
  let arrive = () => {};
  let current = entered;
  const visited: string[] = [];
  const load = (...steps: unknown[]) => {
    arrive = steps.at(-1) as () => void;
  };
  // No car is current and the garage has one, so `animateToGameCarSummary` takes its `changeCar`
  // branch and leaves its callback there.
  const controller = {
    paths: new Paths(),
    dataProvider: { getCarsInGarage: () => [{ id: 7 }] },
    showPreloader: load,
    Renderer: { startGame: load, changeCar: load },
    navigation: { getCurrentSectionName: () => current, go: (name: string) => visited.push(name) },
  } as unknown as ViewsAndUI;
  const sections = raceSections(controller) as Record<string, NavDescriptor>;
  sections[entered]!.onEnter();
  current = section;
  arrive();
  expect(visited).toEqual(expected);
});
