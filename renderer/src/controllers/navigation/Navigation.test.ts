/*
 * Drives a real Navigation with a hand-made controller whose layers only note what they were told
 * to show. Before each test a new Navigation gets a small set of sections, and tests that need
 * others register them first. Requests with a callback are animated and can be held open by a
 * splash picture, which ends when the test calls `endPicture`; requests without one never count as
 * under way. This lets the tests place further requests in the middle of a change and then look at
 * the section, the layers and the history.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { useTestTime } from '../../testing/time';
import type { ViewsAndUI } from '../ViewsAndUI';
import { Navigation } from './Navigation';

const clock = useTestTime();
let navigation: Navigation;
let layers: Record<string, { shown: string | null }>;
let controller: ViewsAndUI;
/** Ends the loading of the picture that was asked for last. */
let endPicture: (() => void) | undefined;

/**
 * Reports its end at once, so no layer holds a change up.
 */
const makeLayer = () => ({
  shown: null as string | null,
  // Relies on `this`, so it has to be called on the layer itself.
  isShowing(name: string | null) {
    return this.shown === name;
  },
  showByName(name: string | null, done?: () => void) {
    this.shown = name;
    done?.();
  },
  isOpaque: () => false,
  isVisible: () => false,
});

beforeEach(() => {
  // Going back with an empty history warns, which one of the table's rows does on purpose.
  vi.spyOn(console, 'warn').mockReturnValue();
  const names = ['grid', 'rightPageOverlay', 'gui2d', 'fullOverlay2d', 'tutorials', 'sideBar'];
  layers = Object.fromEntries(names.map((name) => [name, makeLayer()]));
  controller = {
    ...layers,
    analytics: { has: () => false },
    setHotSpotsState() {},
    preloaderVisible: () => false,
    splash: {
      retire() {},
      // Keeps the callback instead of calling it: the picture loads until the test ends it.
      showImage(_url: string, _loaded: undefined, shown: () => void) {
        endPicture = shown;
      },
    },
  } as unknown as ViewsAndUI;
  Object.assign(controller.sideBar, {
    setOnCloseButtonSelect() {},
    setOnBackButtonSelect() {},
    willOpen: () => false,
    willOpenOrClose: () => false,
  });
  navigation = new Navigation(controller);
  for (const name of ['a', 'b', 'c']) navigation.registerNav(name, { gui2d: name as 'blank' });
  navigation.registerNav('menu', { sideBar: 'dashboard' });
  navigation.registerNav('aside', { skipHistory: true });
  navigation.registerNav('over', { skipHistory: true, overlay: true });
  navigation.registerNav('rezezi', () => {});
  navigation.registerNav('home', { repeatable: true });
  // Hands its callback on, so the request ends when 'b' stands.
  navigation.registerNav('action', (done) => navigation.go('b', done));
  navigation.registerNav('way to b', { oneWay: true, onEnter: () => navigation.go('b') });
  navigation.registerNav('picture', { splash: 'slow.jpg', gui2d: 'summary' });
});

// There is one slot for waiting requests: 'b' overwrites 'a', and 'c' overwrites 'b'. The
// callbacks of 'a' and 'b' are dropped without a call.
test('of the requests that come during a change only the last one is met', () => {
  const ended: string[] = [];
  const go = (name: string) => navigation.go(name, () => ended.push(name));
  go('picture');
  for (const name of ['a', 'b', 'c']) go(name);
  expect([ended, navigation.getCurrentSectionName()]).toEqual([[], 'picture']);
  endPicture!();
  expect([ended, navigation.getCurrentSectionName()]).toEqual([['picture', 'c'], 'c']);
});

// Actions do not mark a change as under way, so 'picture' can start before 'slow' has ended. The
// late end may clear only its own mark; otherwise 'b' would start at once instead of waiting.
test('an action that ends late does not cut the change short that has begun meanwhile', () => {
  let endAction = () => {};
  navigation.registerNav('slow', (done) => {
    endAction = done!;
  });
  navigation.go('slow', () => {});
  navigation.go('picture', () => {});
  endAction();
  navigation.go('b', () => {});
  expect(navigation.getCurrentSectionName()).toBe('picture');
  endPicture!();
  expect(navigation.getCurrentSectionName()).toBe('b');
});

// `areMet` is false, so the waiting 'garage' may not take over the last step: 'picture' first
// shows its 'summary', and only then is the request checked and refused.
test('a request that is refused does not cut the change short during which it came', () => {
  const check = (_needs: unknown, _purpose: string, answer: (error: string) => void) => answer('no cars');
  Object.assign(controller, { needs: { check, areMet: () => false } });
  navigation.registerNav('garage', { needs: 'hasCarsInGarage' });
  const refused = vi.fn();
  navigation.go('picture', () => {});
  navigation.go('garage', () => {}, refused);
  endPicture!();
  expect(refused).toHaveBeenCalledOnce();
  expect([navigation.getCurrentSectionName(), layers.gui2d!.shown]).toEqual(['picture', 'summary']);
});

// `onEnter` has already put 'b' in the slot when the second request for 'garage' comes. Since
// 'garage' is `oneWay`, that request must not overwrite 'b', or the way on would be lost.
test('a section that only leads on does so also when it is asked for twice', () => {
  const lead = { splash: 'slow.jpg', oneWay: true, onEnter: () => navigation.go('b', () => {}) };
  navigation.registerNav('garage', lead);
  for (let i = 0; i < 2; i++) navigation.go('garage', () => {});
  endPicture!();
  expect(navigation.getCurrentSectionName()).toBe('b');
});

// 'b' is entered from within `onEnter` of 'way to b'. When that returns, the current entry is no
// longer its own, so it must leave the layers alone.
test('a section that leads on at once leaves the screen to the next one', () => {
  for (const name of ['a', 'way to b']) navigation.go(name);
  expect([navigation.getCurrentSectionName(), layers.gui2d!.shown]).toEqual(['b', 'b']);
});

// 'hall' is recorded on entry, giving ['a', 'hall']. Leaving it for 'c' instead of 'b' restores
// the history to ['a'] before 'c' is added.
test('the way back passes by a section that another took the place of on the way', () => {
  navigation.registerNav('hall', { splash: 'slow.jpg', oneWay: true, leadsTo: 'b' });
  for (const name of ['a', 'hall', 'c']) navigation.go(name, () => {});
  endPicture!();
  expect([navigation.getCurrentSectionName(), navigation.getHistory()]).toEqual(['c', ['a', 'c']]);
});

// The first press takes 'list' off and returns to 'customizer', an action that never ends here.
// Entering an action binds null to the button, so the second press finds no handler; with the old
// one it would lead on to 'a'.
test('a second press of the cross leads back no further while the car still loads', () => {
  const bind = vi.fn<(handler: (() => void) | null) => void>();
  Object.assign(controller.sideBar, { setOnCloseButtonSelect: bind });
  navigation.registerNav('customizer', () => {});
  navigation.registerNav('list', { sideBar: 'dashboard', closeButton: 'close' });
  for (const name of ['a', 'customizer', 'list']) navigation.go(name);
  for (let presses = 0; presses < 2; presses++) bind.mock.lastCall![0]?.();
  expect([navigation.getCurrentSectionName(), navigation.getHistory()]).toEqual([
    'customizer',
    ['a', 'customizer'],
  ]);
});

test('nothing is left of the part that was looked at when a picture takes the place of the car', () => {
  const changeFocusAndView = vi.fn();
  const currentPartWidgetData = { a: true };
  Object.assign(controller, { changeFocusAndView, currentPartWidgetData });
  navigation.go('a');
  expect(changeFocusAndView).not.toHaveBeenCalled();
  navigation.go('picture');
  expect(changeFocusAndView.mock.calls[0]![0]).toBe('default');
});

// The mock keeps the callback, so the test decides when the curtain covers the screen: only after
// 'picture' has been asked for.
test('the curtain of the last section takes no picture away from the next one', () => {
  const whenPreloaderCovered = vi.fn<(then: () => void) => void>();
  Object.assign(controller, { preloaderVisible: () => true, whenPreloaderCovered });
  const retire = vi.spyOn(controller.splash, 'retire');
  navigation.go('a', () => {});
  navigation.go('picture');
  whenPreloaderCovered.mock.lastCall![0]();
  expect(retire).not.toHaveBeenCalled();
});

// The inner request names the current section, so its callback is simply called and the slot
// emptied, while the outer change goes on to its end.
test('who asks for a section on its way there does not cut it short', () => {
  const told = vi.fn();
  navigation.registerNav('wizard', { tutorials: 'game', onEnter: () => navigation.go('wizard', told) });
  const done = vi.fn();
  navigation.go('wizard', done);
  expect([told.mock.calls.length, done.mock.calls.length, layers.tutorials!.shown]).toEqual([1, 1, 'game']);
});

test('nobody waits for a list that comes behind a page', () => {
  navigation.registerNav('login', { rightPageOverlay: 'LoginEmail' });
  // The name matters: `registerNav` throws for a grid together with a page unless the name is on
  // its short list.
  navigation.registerNav('communityCarDetails', {
    grid: 'community',
    rightPageOverlay: 'communityCarDetails',
  });
  // Its cells do nothing while something lies over them.
  Object.assign(layers.grid!, { showByName: vi.fn((_name, done) => expect(done).toBeUndefined()) });
  const told = vi.fn();
  navigation.go('login');
  navigation.go('communityCarDetails', told);
  expect(told).toHaveBeenCalledOnce();
  expect(controller.grid.showByName).toHaveBeenCalledOnce();
});

// The mark of the animated change is set before `onEnter` runs. If the error left it standing, 'a'
// would only be put in the slot and never start.
test('a section that fails can be left', () => {
  const fail = () => {
    throw new Error('broken');
  };
  navigation.registerNav('broken', { onEnter: fail });
  expect(() => navigation.go('broken', () => {})).toThrow('broken');
  navigation.go('a', () => {});
  expect(layers.gui2d!.shown).toBe('a');
});

// The picture does not end by itself, so 'a' can start only because time runs out. The late
// `endPicture` must then change nothing, and finishing a request twice would throw.
test('a change that never ends is given up, and does not come back later', () => {
  navigation.go('picture', () => {});
  navigation.go('a', () => {});
  clock.frame(50, 1000);
  expect([navigation.getCurrentSectionName(), navigation.isAnimating]).toEqual(['a', false]);
  endPicture!();
  expect(layers.gui2d!.shown).toBe('a');
});

// Each row holds the visits, the history after them, and where "back" and "close" lead. In the
// first, the second 'b' cuts ['a', 'b', 'c'] down to ['a', 'b']; leaving takes 'b' off, and 'a' is
// next. In the third, "close" passes 'menu' by because it has a side bar, while "back" stops
// there.
test.each([
  [['a', 'b', 'c', 'b'], ['a', 'b'], 'a', 'a'],
  [['home', 'a', 'home'], ['home', 'a', 'home'], 'a', 'a'],
  [['a', 'menu', 'b'], ['a', 'menu', 'b'], 'menu', 'a'],
  // What was not recorded takes the one before it along.
  [['a', 'b', 'aside'], ['a', 'b'], 'a', 'a'],
  [['a', 'b', 'over'], ['a', 'b'], 'b', 'b'],
  [['a', 'b', 'rezezi'], ['a', 'b'], 'b', 'b'],
  [['a', 'action'], ['a', 'b'], 'a', 'a'],
  // Back does not return to where it came from.
  [['a', 'way to b'], ['a', 'way to b', 'b'], 'a', 'b'],
  [['a'], ['a'], undefined, undefined],
])('after %j the history is %j; back leads to %s, close to %s', (visits, history, back, close) => {
  for (const [way, target] of [
    ['back', back],
    ['close', close],
  ] as const) {
    // This is the live array, so setting its length empties the history itself.
    navigation.getHistory().length = 0;
    for (const name of visits) navigation.go(name);
    expect(navigation.getHistory()).toEqual(history);
    navigation.go(way);
    expect(navigation.getCurrentSectionName()).toBe(target);
    // Going to the current section does nothing, so if "back" ended at 'a', the next round's first
    // visit would not be recorded. 'aside' moves away without leaving a record.
    navigation.go('aside');
  }
});

test('once what was missing is done, the way goes on to where the user wanted to go', () => {
  let isSaved = false;
  controller.needs = {
    check(_needs: unknown, _purpose: string, answer: (error?: string) => void) {
      // Leads away before it answers, as the real check does. The wish for 'capture' must be noted
      // after that, since each change clears it.
      if (!isSaved) navigation.go('menu', () => {});
      answer(isSaved ? undefined : 'not saved');
    },
  } as unknown as ViewsAndUI['needs'];
  navigation.registerNav('capture', { gui2d: 'capture', needs: 'carSaved' });
  navigation.go('a', () => {});
  const [opened, refused] = [vi.fn(), vi.fn()];
  navigation.go('capture', opened, refused);
  expect(navigation.getCurrentSectionName()).toBe('menu');
  expect([opened, refused].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
  isSaved = true;
  // Takes 'menu' off the history first, so it holds ['a', 'capture'] afterwards and "back" does
  // not return to the menu.
  navigation.goOn(() => {});
  expect(navigation.getCurrentSectionName()).toBe('capture');
  // Nothing waits any more.
  navigation.go('b', () => {});
  // With no wish left this is a plain "back": from ['a', 'capture', 'b'] to 'capture', and the
  // next time to 'a'.
  navigation.goOn(() => {});
  expect(navigation.getCurrentSectionName()).toBe('capture');
  navigation.goOn(() => {});
  expect(navigation.getCurrentSectionName()).toBe('a');
});
