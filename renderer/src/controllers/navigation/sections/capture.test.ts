import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { NavAction, NavDescriptor } from '../NavDescriptor';
import { captureSections } from './capture';
import { customizerSections } from './customizer';

test.each([
  ['rezeziUI', ['menu']],
  ['customizerUI', ['no shadow']],
])('a shadow that comes late finds the user in %s', (section, expected) => {
  let arrive = () => {};
  const done: string[] = [];
  const controller = {
    analytics: { report() {} },
    massiveText: { getTextField: () => ({ pivot: {} }) },
    navigation: { getCurrentSectionName: () => section },
    Renderer: { getEnvironment: () => 'tarmac' },
    rezezi: {
      setupText() {},
      showShadow: (callback: () => void) => {
        arrive = callback;
      },
      hideShadow: () => done.push('no shadow'),
    },
    setRenderPassClearColor() {},
    setRenderRegionRightSquare() {},
    sideBar: { getRezezi: () => ({ enable: () => done.push('menu') }) },
  } as unknown as ViewsAndUI;
  const { rezeziUI } = captureSections(controller);
  if (typeof rezeziUI === 'object') rezeziUI.onEnter?.();
  arrive();
  expect(done).toEqual(expected);
});

test('the way back from a film leads to its last step, and the next film begins with its first', () => {
  const steps: number[] = [];
  const controller = {
    dataProvider: { getDefaultMassiveTextSettings() {} },
    massiveText: { changeText() {}, setEditability() {}, getTextField: () => ({ pivot: {} }) },
    movieMaker: { setEnvironment() {} },
    moviePreviewPlayer: { stop() {}, unframe() {} },
    Renderer: { getEnvironment() {} },
    setRenderPassClearColor() {},
    setRenderRegionRightSquare() {},
    car: { changeQuality() {} },
    sideBar: { getGifMaker: () => ({ enable() {} }) },
    userData: {
      rememberGifSection: 0,
      changeGifMakerSectionId: (step: number) => steps.push(step),
      changeMassiveTextSettings() {},
    },
  } as unknown as ViewsAndUI;
  const { gifMaker, moviePreview } = captureSections(controller) as Record<string, NavDescriptor>;
  const { customizer } = customizerSections(controller) as Record<string, NavAction>;
  moviePreview!.onExit();
  gifMaker!.onEnter();
  moviePreview!.onExit();
  customizer!();
  gifMaker!.onEnter();
  expect(steps).toEqual([3, 0]);
});
