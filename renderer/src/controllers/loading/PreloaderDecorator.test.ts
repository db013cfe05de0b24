/*
 * Drives the curtain with a test clock and records callbacks in `steps`, whose order is what the
 * tests compare. Time moves only through `wait`, which advances the clock and then dispatches the
 * frame signal that the curtain's scene listens to. A fresh controller with only the members
 * needed here is built before each test.
 */
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { GameOperations } from '../../facade/GameOperations';
import { runChange } from '../../facade/transition';
import type { TalvinoCustomizerRenderer } from '../../Renderer';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestTime } from '../../testing/time';
import type { ViewsAndUI } from '../ViewsAndUI';
import { PreloaderDecorator } from './PreloaderDecorator';

vi.mock('../../audio/transitionAudio', () => ({ transitionAudio: { play() {} } }));

const clock = useTestTime();
let controller: ViewsAndUI;
let steps: string[];
const note = (step: string) => () => void steps.push(step);
/**
 * Twenty frames of 50 ms make a second, so `wait(0.8)` runs 16 frames.
 */
const wait = (seconds: number) => {
  for (let frame = 0; frame < seconds * 20; frame++) {
    clock.frame(1, 50);
    controller.onEnterFrameSignal.dispatch();
  }
};

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.stubGlobal('window', { devicePixelRatio: 1 });
  steps = [];
  controller = {
    interactive: true,
    // Writes the flag back, because the curtain reads `interactive` when it opens in order to
    // restore that value later.
    changeInteractivity: (interactive: boolean) => Object.assign(controller, { interactive }),
    onEnterFrameSignal: new Signal(),
    renderRegionRight: new InteractiveRenderRegion(300, 200),
    setPreloaderRenderPass() {},
  } as unknown as ViewsAndUI;
  PreloaderDecorator(controller);
  // The signal fires when a run is complete, so each 'open' in `steps` stands for one finished
  // run.
  controller.onPreloaderCompleteSignal.add(note('open'));
});
afterEach(() => vi.unstubAllGlobals());

test('the curtain opens when every load has ended; only the last one waits for that', () => {
  const first = controller.showPreloader(note('start 1'), note('cover 1'), note('end 1'));
  const second = controller.showPreloader(note('start 2'), note('cover 2'), note('end 2'));
  // The first load opens the curtain and starts only once that has closed; the second joins the
  // run and starts at once.
  expect([steps.splice(0), controller.interactive]).toEqual([['start 2'], false]);
  wait(2);
  first(1);
  wait(5);
  // The first load is not the last of its run, so its end is called as soon as it reports 1.
  expect(steps.splice(0)).toEqual(['start 1', 'end 1']);
  // Now the whole is (1 + 1) / 2 = 1 and the run begins to end, but 'end 2' belongs to the last
  // load and waits for the curtain.
  second(1);
  wait(0.8);
  // What begins while the curtain opens gets a curtain of its own.
  const late = controller.showPreloader(note('start 3'));
  // Reported before its own run has begun: the progress is kept on the late block, so that run can
  // end as soon as it has closed.
  late(1);
  wait(1);
  // Still not interactive, because completing the first run opened the second one straight away.
  expect([steps.splice(0), controller.interactive]).toEqual([['cover 1', 'cover 2', 'open', 'end 2'], false]);
  wait(5);
  expect([steps, controller.interactive]).toEqual([['start 3', 'open'], true]);
});

test('the curtain opens behind loads that fail', () => {
  const complain = vi.spyOn(console, 'error').mockReturnValue();
  const fail = () => {
    throw new Error('broken');
  };
  controller.showPreloader(fail);
  controller.showPreloader(fail);
  controller.showPreloader(undefined, fail, fail)(1);
  controller.showPreloader(undefined, note('cover'), note('end'))(1);
  wait(6);
  // Four errors: one for each of the two failing starts, one for the failing cover and one for the
  // failing end. A failed start counts as progress 1, so the run still completes.
  expect([steps, complain.mock.calls.length]).toEqual([['cover', 'open', 'end'], 4]);
});

test('what goes on when the curtain has gone waits for no other', () => {
  const ask = (step: string) => {
    controller.whenPreloaderCovered(note(`${step}: covered`));
    controller.whenPreloaderHidden(note(`${step}: hidden`));
  };
  const setProgress = controller.showPreloader(undefined, undefined, () => ask('after'));
  wait(2);
  ask('before');
  // The curtain is closed and its load unfinished, so both requests are queued.
  expect(steps).toEqual([]);
  setProgress(1);
  wait(5);
  // The load's own end runs after the curtain's state is reset, so what it asks for is called at
  // once.
  expect(steps).toEqual(['before: covered', 'open', 'before: hidden', 'after: covered', 'after: hidden']);
});

test.each([
  ['for its first time', null, ['track', 'car', 'model', 'open', 'ready']],
  ['again', {}, ['track', 'ready', 'open']],
])('one curtain covers all that a race loads %s', (_name, gameplayModel, expected) => {
  const load = (name: string, done?: () => void) =>
    controller.showPreloader(
      (setProgress) =>
        time.setTimeout(() => {
          steps.push(name);
          setProgress(1);
        }, 500),
      undefined,
      done,
    );
  Object.assign(controller, {
    hideHotSpots() {},
    navigation: { getCurrentSectionName: () => 'gameplay' },
    gui2d: { showBlank() {} },
    environment: { setCleanup() {} },
    game: {
      gameplayModel,
      // With a model present, `ready` is called at once, before the curtain opens. Otherwise the
      // car loads, then the model, and `ready` is the end of that last load, so it follows 'open'.
      init: (ready: () => void) => (gameplayModel ? ready() : load('car', () => load('model', ready))),
    },
  });
  const renderer = {
    controller,
    requireController: () => controller,
    showPreloader: controller.showPreloader,
    // Turns true once the stubbed track load below has noted its step.
    isLoadedEnvironment: () => steps.includes('track'),
    isLoadedCar: () => true,
    currentCar: { parts: { current: {} } },
    changeEnvironment: (
      _name: string,
      withPreloader: boolean,
      done: () => void,
      covered: () => void,
      quick: boolean,
    ) =>
      runChange(
        renderer,
        {
          isLoaded: false,
          load: (_progress, end) => {
            steps.push('track');
            end();
          },
          show() {},
        },
        { withPreloader, done, covered, quick },
      ),
  } as unknown as TalvinoCustomizerRenderer;
  GameOperations(renderer);
  renderer.startGame(note('ready'));
  wait(10);
  // A single 'open' in the list shows that the loads shared one curtain.
  expect(steps).toEqual(expected);
});
