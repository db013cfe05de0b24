/*
 * Checks what the capture sections do when an answer comes late or the user comes back. Two of the
 * hand-made controllers keep a callback they are given, so that the test can change the current
 * section first and let the answer arrive afterwards. The GIF maker test also runs the
 * customiser's action on the same controller, since the two share the remembered step.
 */
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { NavAction, NavDescriptor } from '../NavDescriptor';
import { captureSections } from './capture';
import { customizerSections } from './customizer';

test.each([
  ['rezeziUI', ['menu']],
  ['customizerUI', []],
])('a shadow that comes late finds the user in %s', (section, expected) => {
  let current = 'rezeziUI';
  let arrive = () => {};
  const done: string[] = [];
  // massiveText has no changeText here, and enableMenu would call it in any environment other than
  // FIRST_ENVIRONMENT.
  const controller = {
    analytics: { report() {} },
    massiveText: { getTextField: () => ({ pivot: {} }) },
    navigation: { getCurrentSectionName: () => current },
    Renderer: { getEnvironment: () => 'tarmac' },
    rezezi: {
      setupText() {},
      showShadow: (callback: () => void) => {
        arrive = callback;
      },
    },
    setRenderPassClearColor() {},
    setRenderRegionRightSquare() {},
    sideBar: { getRezezi: () => ({ enable: () => done.push('menu') }) },
  } as unknown as ViewsAndUI;
  const { rezeziUI } = captureSections(controller);
  if (typeof rezeziUI === 'object') rezeziUI.onEnter?.();
  // By now ifStillHere has noted rezeziUI, so for customizerUI the names differ when the shadow
  // arrives and the menu is not enabled.
  current = section;
  arrive();
  expect(done).toEqual(expected);
});

test('who comes back to the GIF maker goes on where they were, but not past the customiser', () => {
  const data = { gifMakerSectionId: 0 };
  const controller = {
    car: { changeQuality() {} },
    changeFocusAndView() {},
    dataProvider: { getDefaultMassiveTextSettings() {} },
    massiveText: { changeText() {}, setEditability() {}, getTextField: () => ({ pivot: {} }) },
    movieMaker: { setEnvironment() {} },
    moviePreviewPlayer: { stop() {} },
    Renderer: { getEnvironment() {} },
    setRenderPassClearColor() {},
    setRenderRegionRightSquare() {},
    sideBar: { getGifMaker: () => ({ enable() {}, disable() {} }) },
    userData: {
      data,
      rememberGifSection: 0,
      // Writes into the object from which onExit reads the step to remember, so entering and
      // leaving work on the same value.
      changeGifMakerSectionId(step: number) {
        data.gifMakerSectionId = step;
      },
      changeMassiveTextSettings() {},
    },
  } as unknown as ViewsAndUI;
  const { gifMaker } = captureSections(controller) as Record<string, NavDescriptor>;
  const { customizer } = customizerSections(controller) as Record<string, NavAction>;
  data.gifMakerSectionId = 3;
  gifMaker!.onExit();
  expect(data.gifMakerSectionId).toBe(0);
  gifMaker!.onEnter();
  expect(data.gifMakerSectionId).toBe(3);
  gifMaker!.onExit();
  // forgetFilm sets the remembered step from 3 back to 0 at once. The stub of changeQuality never
  // calls back, so the car part of the action does not run.
  customizer!();
  gifMaker!.onEnter();
  expect(data.gifMakerSectionId).toBe(0);
});

test.each([
  ['rezezi', ['rezeziUI']],
  ['notifications', []],
])('surroundings of a print that come late find the user in %s', (section, expected) => {
  let current = 'rezezi';
  let cover = () => {};
  const visited: string[] = [];
  const controller = {
    navigation: { getCurrentSectionName: () => current, go: (name: string) => visited.push(name) },
    Renderer: {
      isLoadedEnvironment: () => false,
      // Only the fourth argument leads on to rezeziUI; keeping it uncalled lets the test change
      // the section first.
      changeEnvironment: (_name: string, _withPreloader: boolean, _done: undefined, covered: () => void) => {
        cover = covered;
      },
    },
    sideBar: { showByName: (_name: string, done: () => void) => done() },
  } as unknown as ViewsAndUI;
  const { rezezi } = captureSections(controller) as Record<string, NavAction>;
  rezezi!();
  current = section;
  cover();
  expect(visited).toEqual(expected);
});
