import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { NavAction } from '../NavDescriptor';
import { customizerSections } from './customizer';

test.each([
  ['covers before the car has come', ['cover', 'complete'], [null, 'customizerUI']],
  ['also waits for others, and covers later', ['complete', 'cover'], [null, 'customizerUI']],
  ['covers when a second request has shown them', ['ask again', 'cover'], [null, 'customizerUI']],
])("the customiser's buttons stand there when the curtain %s", (_case, order, shown) => {
  const views: (string | null)[] = [];
  const layer = { hide() {} };
  const stages: Record<string, () => void> = { 'ask again': () => views.push('customizerUI') };
  const controller = {
    car: { changeQuality: (_quality: string, done: () => void) => done() },
    changeFocusAndView() {},
    community: { takeBackCar() {} },
    dataProvider: { getCustomEnvironmentName() {}, getDefaultMassiveTextSettings() {} },
    grid: layer,
    gui2d: { showByName: (name: string | null) => views.push(name) },
    massiveText: { changeText() {}, setEditability() {} },
    moviePreviewPlayer: { stop() {}, unframe() {} },
    navigation: { go: (name: string) => views.push(name) },
    Renderer: {
      currentCar: { model: 'vimbra', currentCarHash: 'a' },
      forgetPassedOverParts() {},
      isLoadedCarAndEnvironment: () => false,
      changeCarAndEnvironment(...[, , , complete, cover]: [0, 0, 0, () => void, () => void]) {
        Object.assign(stages, { complete, cover });
        for (const stage of order) stages[stage]!();
      },
    },
    renderRegionRightFramedSquare: { bump() {} },
    rightPageOverlay: layer,
    setRenderRegionRightSquare() {},
    splash: { retire() {} },
    userData: { changeMassiveTextSettings() {} },
  } as unknown as ViewsAndUI;
  (customizerSections(controller).customizer as NavAction)();
  expect(views).toEqual(shown);
});
