/*
 * Drives the tutorial layer through its public methods, with storage in a map and plain views in
 * place of the real tutorials. A test asks for a tutorial, lets frames pass with `wait`, and then
 * looks at the current view and at what the callbacks were told. The waiting matters: attempts
 * only record what is wanted, and the frame listener begins and ends the views.
 */
import { Signal } from '@talvino/signal';
import { beforeEach, expect, test, vi } from 'vitest';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestTime } from '../../testing/time';
import type { GuiView } from '../../ui/controllers/GuiManager';
import type { ViewsAndUI } from '../ViewsAndUI';
import { TutorialDecorator } from './TutorialDecorator';

/**
 * Mock factories are moved above the imports, so the map they use has to be hoisted with them.
 */
const stored = vi.hoisted(() => new Map<string, string>());
vi.mock('@talvino/host/storage', () => ({
  storage: {
    // Has to be null for a missing key: the decorator compares with null, and the map's undefined
    // would count as seen.
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  },
}));
vi.mock('../../ui/tutorials/tutorials', async () => {
  const { AnimatedObject3D } = await import('../../ui/meshes/AnimatedObject3D');
  class View extends AnimatedObject3D {
    /**
     * Stands for a view's progress. A test raises it, and finding 1 again shows that the view was
     * made anew.
     */
    step = 1;
  }
  return { tutorialClasses: { blank: View, gifMaker: View, customizer: View } };
});

interface View extends GuiView {
  step: number;
  onComplete?: () => void;
}

const clock = useTestTime();

let isLoading: boolean;
let controller: ViewsAndUI;
let wait: () => void;

beforeEach(() => {
  stored.clear();
  isLoading = false;
  controller = {
    onEnterFrameSignal: new Signal(),
    renderRegionRight: new InteractiveRenderRegion(300, 200),
    setTutorialsRenderPass() {},
    preloaderVisible: () => isLoading,
  } as unknown as ViewsAndUI;
  TutorialDecorator(controller);
  // 60 frames of 50 ms make 3 seconds: the first 30 go by as settling time, the others leave room
  // for the view and its cover to move.
  wait = () => {
    for (let frame = 0; frame < 60; frame++) {
      clock.frame(1, 50);
      controller.onEnterFrameSignal.dispatch();
    }
  };
});

test('a tutorial ends with its section, also where the next one was explained before', () => {
  const { tutorials } = controller;
  // Marks the customizer as seen without showing it, so the later attempt has nothing to explain
  // and must only end the other one.
  tutorials.visit('customizer');
  tutorials.attempt('gifMaker', () => {});
  wait();
  (tutorials.getCurrent() as View).step = 5;
  const done = vi.fn();
  tutorials.attempt('customizer', done);
  wait();
  expect([tutorials.getCurrent()?.name, tutorials.coverBlack.animationValue.value]).toEqual(['blank', 0]);
  expect(done.mock.calls).toEqual([[false]]);
  // The next time it begins with its first step again.
  expect((tutorials.getByName('gifMaker') as View).step).toBe(1);
});

test('a tutorial waits for the screen, is told as seen, and begins with its first step when shown again', () => {
  const { tutorials } = controller;
  isLoading = true;
  const answers: boolean[] = [];
  const attempt = () => {
    tutorials.attempt('gifMaker', (wasShown) => answers.push(wasShown));
    wait();
    return tutorials.getCurrent() as View | null;
  };

  expect(attempt()?.name).not.toBe('gifMaker');
  isLoading = false;
  wait();
  const view = tutorials.getCurrent() as View;
  // The visit is stored as soon as the view appears, while the callback still waits for its end.
  expect([view.name, [...stored.keys()], answers]).toEqual(['gifMaker', ['visitedTutorial-gifMaker'], []]);
  view.step = 5;
  view.onComplete!();
  wait();
  expect([tutorials.getCurrent()?.name, answers]).toEqual(['blank', [true]]);

  attempt();
  // The second attempt is answered with false at once, since the visit is stored.
  expect(answers).toEqual([true, false]);
  // An attempt uses up the revisit mark, so it is set in each round.
  for (let time = 0; time < 2; time++) {
    tutorials.setRevisit('gifMaker');
    const shown = attempt();
    expect(shown).toMatchObject({ name: 'gifMaker', step: 1 });
    shown!.onComplete!();
    // The next section has none.
    tutorials.attempt(null, () => {});
    wait();
    expect(tutorials.getCurrent()?.name).toBe('blank');
  }
});

test('what a tutorial covers hears no touches, also between two hints', () => {
  const { tutorials, renderRegionRight: region } = controller;
  const below = vi.fn();
  region.onPointerClipSpaceMoveSignal.add(below);
  const touch = () => {
    // Nothing is drawn here, so the matrices that the hit test needs are brought up to date by
    // hand.
    tutorials.scene.updateMatrixWorld();
    region.onPointerClipSpaceMoveSignal.dispatch(0.5, 0.5, 0);
    return below.mock.calls.length;
  };
  tutorials.attempt('customizer', () => {});
  wait();
  expect(touch()).toBe(0);
  (tutorials.getCurrent() as View).onComplete!();
  wait();
  expect(touch()).toBe(1);
  tutorials.attempt('gifMaker', () => {});
  wait();
  // The count goes from 1 to 2 because this tutorial leaves touches to what lies below; only some
  // names switch the shield on.
  expect(touch()).toBe(2);
  // Left in the middle, for a section that comes at once.
  tutorials.attempt('customizer', () => {}, { force: true });
  wait();
  // Still 2: the forced tutorial covers the region again, although it was seen before.
  expect(touch()).toBe(2);
  tutorials.attempt(null);
  wait();
  expect(touch()).toBe(3);
});

test('a tutorial that is left ends once, as if it had been seen, and one still to come does not come', () => {
  const { tutorials } = controller;
  const done = vi.fn();
  tutorials.attempt('gifMaker', done);
  wait();
  const view = tutorials.getCurrent() as View;
  expect(tutorials.leave()).toBe(true);
  // Leaving has replaced this handler with an empty one, so a late call does not report the end
  // twice.
  view.onComplete!();
  expect(tutorials.leave()).toBe(false);
  wait();
  expect([tutorials.getCurrent()?.name, done.mock.calls]).toEqual(['blank', [[true]]]);

  tutorials.attempt('customizer', done);
  // Nothing stands on the screen yet, hence false, but the waiting callback is still told true and
  // the tutorial is dropped.
  expect(tutorials.leave()).toBe(false);
  wait();
  expect([tutorials.getCurrent()?.name, done.mock.calls.length]).toEqual(['blank', 2]);
});
