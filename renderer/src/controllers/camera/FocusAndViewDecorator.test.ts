/*
 * Runs the decorator on a fake phone controller and checks which signals go out, in which order,
 * and which view results. Each test starts from the focus "default" and the view "orbit". The
 * listeners write to one shared list, so the place of an entry shows when its signal was sent.
 */
import { Signal } from '@talvino/signal';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { FocusAndViewDecorator } from './FocusAndViewDecorator';

let controller: ViewsAndUI;
let told: unknown[][];

beforeEach(() => {
  const fake = {
    mobile: true,
    cameraData: { wheels: { orbitMobile: {} } },
    onDataLoadedSignal: new Signal(),
    dataProvider: { saveCarSnapshot: vi.fn() },
    userData: { changeFocus: vi.fn(), changeView: vi.fn(), changePartsCategory: vi.fn() },
    navigation: { go: vi.fn() },
    sideBar: { getCustomizer: () => ({ changeTitle: vi.fn() }) },
  };
  controller = fake as object as ViewsAndUI;
  FocusAndViewDecorator(controller);
  // Both names are empty before this call, so it counts as a change of each. The listeners are
  // added afterwards to keep it out of the list.
  controller.changeFocusAndView('default', 'orbit');
  told = [];
  controller.onFocusChangedSignal.add((focus) => told.push(['focus', focus]));
  controller.onViewChangedSignal.add((view) => told.push(['view', view]));
  controller.onFocusOrViewChangedSignal.add((focus, view) => told.push(['either', focus, view]));
});

test.each([
  ['a phone uses its own view of a part that has one', 'wheels', 'orbit', false, 'focus,view,either'],
  ['other parts keep the common view', 'hood', 'orbit', false, 'focus,either'],
  ['nothing new is no news', 'default', 'orbit', false, ''],
  ['unless it is forced', 'default', 'orbit', true, 'focus,view,either'],
])('%s', (_, focus, view, force, signals) => {
  controller.changeFocusAndView(focus, view, undefined, force);
  expect(told.map(([kind]) => kind).join()).toBe(signals);
  expect(controller.currentViewName).toBe(focus === 'wheels' ? 'orbitMobile' : 'orbit');
});

test('an editor chosen again opens again, while the camera stays', () => {
  controller.changeFocus('colors');
  told = [];
  controller.changeFocus('colors');
  // The view is the same, so neither its signal nor the joint one goes out. The focus signal does,
  // because "colors" is among the reopening parts.
  expect(told).toEqual([['focus', 'colors']]);
});

test('environments are chosen in their grid', () => {
  controller.changeFocus('environment');
  expect(controller.navigation.go).toHaveBeenCalledWith('customizerGrid:environments', expect.any(Function));
  // The grid opens instead of a change of focus, so the name set before the test stays.
  expect(controller.currentFocusName).toBe('default');
});
