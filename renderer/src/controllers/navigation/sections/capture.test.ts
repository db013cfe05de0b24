import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { captureSections } from './capture';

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
