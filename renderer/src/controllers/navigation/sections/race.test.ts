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
