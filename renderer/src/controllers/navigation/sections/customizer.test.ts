/*
 * Plays the stages of a car change in a chosen order and checks what the customizer and resetCar
 * actions then show or hide. The stubbed renderer reports car and environment as not loaded, so
 * the code takes the way through the curtain. The helper records views and hidden layers in two
 * lists, which the tests compare.
 */
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { NavAction } from '../NavDescriptor';
import { customizerSections } from './customizer';

/** Enters a section whose car is missing; what then happens, the test says in its order. */
function enter(name: 'customizer' | 'resetCar', order: string[]) {
  const views: (string | null)[] = [];
  const hidden: string[] = [];
  let section: string = name;
  // The stages complete and cover join this table only when the action asks for the car change.
  const stages: Record<string, () => void> = {
    'ask again': () => views.push('customizerUI'),
    'open news': () => {
      section = 'vsChallenge';
    },
  };
  const controller = {
    car: { changeQuality: (_quality: string, done: () => void) => done() },
    changeFocusAndView() {},
    community: { takeBackCar() {} },
    dataProvider: { getCustomEnvironmentName() {}, getDefaultMassiveTextSettings() {} },
    grid: { hide: () => hidden.push('list') },
    gui2d: { showByName: (view: string | null) => views.push(view) },
    massiveText: { changeText() {}, setEditability() {} },
    moviePreviewPlayer: { stop() {}, unframe() {} },
    navigation: { getCurrentSectionName: () => section, go: (view: string) => views.push(view) },
    Renderer: {
      currentCar: { model: 'vimbra', currentCarHash: 'a' },
      forgetPassedOverParts() {},
      isLoadedCarAndEnvironment: () => false,
      // The pattern skips car, environment and the flag and takes the two callbacks. They are put
      // into stages before the loop, which then runs them in the order of the test.
      changeCarAndEnvironment(...[, , , complete, cover]: [0, 0, 0, () => void, () => void]) {
        Object.assign(stages, { complete, cover });
        for (const stage of order) stages[stage]!();
      },
    },
    renderRegionRightFramedSquare: { bump() {} },
    rightPageOverlay: { hide: () => hidden.push('page') },
    setRenderRegionRightSquare() {},
    splash: { retire: () => hidden.push('picture') },
    userData: { changeMassiveTextSettings() {} },
  } as unknown as ViewsAndUI;
  (customizerSections(controller)[name] as NavAction)();
  return { views, hidden };
}

test.each([
  ['covers before the car has come', ['cover', 'complete'], [null, 'customizerUI']],
  ['also waits for others, and covers later', ['complete', 'cover'], [null, 'customizerUI']],
  ['covers when a second request has shown them', ['ask again', 'cover'], [null, 'customizerUI']],
])("the customiser's buttons stand there when the curtain %s", (_case, order, shown) => {
  expect(enter('customizer', order).views).toEqual(shown);
});

test('a car that is reset comes from under a list, but not over news that were opened meanwhile', () => {
  expect(enter('resetCar', ['cover', 'complete']).hidden).toEqual(['list', 'page', 'picture']);
  // resetCar is noted as the section before the news set vsChallenge, so clearScreen is held back
  // when the curtain covers.
  expect(enter('resetCar', ['open news', 'cover', 'complete']).hidden).toEqual([]);
});
