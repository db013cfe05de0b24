import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { HowToPlayController } from './HowToPlayController';

test.each([
  ['a paused race shows the same controls after its instructions as before them', true],
  ['a race that was left during its instructions does not come back with its menu', false],
])('%s', (_name, isStillThere) => {
  const waiting: (() => void)[] = [];
  const log: string[] = [];
  const later = (what: string, done: () => void) => {
    log.push(what);
    waiting.push(done);
  };
  const gui = {
    mode: 'shiftingOpponent',
    getMode: () => gui.mode,
    changeMode(mode: string, done: () => void) {
      gui.mode = mode;
      later(mode, done);
    },
  };
  const controller = {
    pauseController: { active: isStillThere },
    game: { gameplayModel: { carRaceController: { gui } } },
    guiPauseMenu: {
      hide: (done: () => void) => later('no menu', done),
      showPauseMenu: () => log.push('menu'),
    },
    tutorials: {
      setRevisit: () => {},
      attempt(name: string, done: () => void) {
        // Its steps show the controls that they explain.
        gui.mode = 'brakingTutorial';
        later(name, done);
      },
    },
  } as unknown as ViewsAndUI;
  new HowToPlayController(controller).showInGameTutorial();
  // A menu that still stood could resume the race below its instructions.
  expect(log).toContain('no menu');
  // A callback may queue further steps, so this runs until none are left. The callbacks of "no
  // menu" and "nothing" must both have run before "game" begins.
  while (waiting.length) waiting.shift()!();
  // The mode from before the instructions has to return, although the tutorial left
  // `brakingTutorial` behind, and the menu comes only after it.
  const end = isStillThere ? ['shiftingOpponent', 'menu'] : [];
  expect(log).toEqual(['no menu', 'nothing', 'game', ...end]);
});
