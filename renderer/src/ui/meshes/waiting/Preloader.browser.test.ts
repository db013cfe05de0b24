/*
 * Runs the preloader through time by hand and checks when its callbacks come and what is visible
 * at each stage. `pass` moves the test clock and then dispatches the frame signal, which the
 * preloader reaches through a stub controller. A new signal is made for each test, so that
 * listeners of an earlier preloader do not run on.
 */
import { Signal } from '@talvino/signal';
import { beforeEach, expect, test } from 'vitest';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { useTestTime } from '../../../testing/time';
import { Preloader } from './Preloader';

const clock = useTestTime();
let onEnterFrameSignal: Signal;
beforeEach(() => {
  onEnterFrameSignal = new Signal();
});

/** Lets this many milliseconds pass, a hundred frames a second. */
function pass(milliseconds: number): void {
  for (let i = 0; i < milliseconds / 10; i++) {
    clock.frame(1, 10);
    onEnterFrameSignal.dispatch();
  }
}

test('nothing of it lies over the scene that it uncovers, also when the side bar closes meanwhile', () => {
  const preloader = new Preloader({
    controller: { onEnterFrameSignal } as ViewsAndUI,
    renderRegion: new InteractiveRenderRegion(200, 100),
  });
  const { dashDotRing, curtainWipe } = preloader;
  preloader.open();
  pass(1200);
  expect(dashDotRing.visible).toBe(true);
  preloader.setProgress2(1);
  pass(800);
  preloader.setSize(300, 100);
  expect(curtainWipe.visible).toBe(true);
  expect([dashDotRing, curtainWipe.line, curtainWipe.split].map(({ visible }) => visible)).toEqual([
    false,
    false,
    false,
  ]);
});

test('each run of the preloader plays whole, and leaves nothing on the screen', () => {
  const preloader = new Preloader({
    controller: { onEnterFrameSignal } as ViewsAndUI,
    renderRegion: new InteractiveRenderRegion(200, 100),
  });
  const { dashDotRing, dualRing } = preloader;
  const log: string[] = [];
  const says = (stage: string) => () => void log.push(`${stage} ${dualRing.visible ? 'ring' : 'no ring'}`);
  for (const _run of [1, 2]) {
    preloader.open(says('start'), says('covered'), says('complete'));
    pass(990);
    expect(log).toEqual([]);
    pass(1500);
    // By now 2490 ms have passed: coming in, which takes 1 s, is over, and the ring of rays, at
    // 1.5 s a run, is in its second run, which ends at 3000 ms.
    expect([log.length, dashDotRing.animationValue.value < 1]).toEqual([1, true]);
    pass(1000);
    expect(dashDotRing.animationValue.value).toBe(1);
    preloader.setProgress2(0.999);
    // Two calls with 1 must start only one wipe, so the log below holds "covered" once.
    preloader.setProgress2(1);
    preloader.setProgress2(1);
    // This call also records that the preloader was visible, so that the first one after it has
    // gone returns true.
    expect(preloader.changed()).toBe(true);
    pass(1600);
    // `splice(0)` also empties the log for the next run.
    expect(log.splice(0)).toEqual(['start ring', 'covered no ring', 'complete no ring']);
    expect([preloader.visible, preloader.changed(), preloader.changed()]).toEqual([false, true, false]);
  }
});
