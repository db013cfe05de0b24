/*
 * Runs takePicture against hand-made controllers that hold just the members each case reaches.
 * Most fakes call back at once, so the flow is over when takePicture or onSelect returns. The
 * second test holds the server's answers back instead, to choose when each arrives.
 */
import { host } from '@talvino/host/host';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { expect, test, vi } from 'vitest';
import { takePicture } from './captureFlow';

test.each([
  [true, 'You must save your car to share its picture.'],
  [false, 'no connection'],
])("who cannot share a picture hears why (of a stranger's car: %s)", (isSomeoneElses, message) => {
  const alert = vi.fn();
  takePicture({
    alert,
    flash: { flash: (done: () => void) => done() },
    gui2d: { getCaptured: () => ({ buttons: { share: {}, download: {} } }) },
    dataProvider: {
      // Both rows get the same error from the server; for a stranger's car the message about
      // saving replaces it.
      isCurrentCarSomeoneElses: () => isSomeoneElses,
      saveRenderOfCurrentCar: (_custom: boolean, done: (error: string) => void) => done('no connection'),
    },
    navigation: { go() {} },
  } as unknown as ViewsAndUI);
  expect(alert.mock.calls).toEqual([[message]]);
});

test('a picture can be shared once it has been sent itself, not when the one before it has', () => {
  const answers: (() => void)[] = [];
  const button = () => ({ enable: vi.fn(), disable() {} });
  const buttons = { share: button(), download: button() };
  const controller = {
    flash: { flash: (done: () => void) => done() },
    gui2d: { getCaptured: () => ({ buttons }) },
    dataProvider: { saveRenderOfCurrentCar: (_custom: boolean, done: () => void) => answers.push(done) },
    navigation: { go() {} },
  } as unknown as ViewsAndUI;
  // Both calls share one pair of buttons. The second puts a new onSelect on the share button,
  // which is how the first answer is recognised as outdated.
  takePicture(controller);
  takePicture(controller);
  // Answers are stored in the order of the calls, so index 0 belongs to the first picture.
  answers[0]!();
  expect(buttons.share.enable).not.toHaveBeenCalled();
  answers[1]!();
  expect(buttons.share.enable).toHaveBeenCalledOnce();
});

test.each([true, false])(
  'a kept picture brings its buttons back only where they still belong: %s',
  (isStillThere) => {
    // Outside the host the download handler would stop at an alert of its own, before anything is
    // hidden or saved.
    vi.spyOn(host, 'isInsideHost').mockReturnValue(true);
    vi.spyOn(host, 'savePicture').mockImplementation((_canvas, _name, done) => done());
    // This empty onSelect is a placeholder: takePicture replaces it, and the call further down
    // runs the replacement.
    const download = { disable() {}, onSelect() {} };
    const captured = {
      buttons: { share: {}, download },
      hide: (done: () => void) => done(),
      show: vi.fn((done: () => void) => done()),
    };
    const alert = vi.fn();
    takePicture({
      alert,
      analytics: { report() {} },
      flash: { flash: (done: () => void) => done() },
      gui2d: { scene: {}, getCaptured: () => captured, getCurrent: () => (isStillThere ? captured : null) },
      dataProvider: { saveRenderOfCurrentCar() {} },
      navigation: { go() {} },
      onExitFrameSignal: { addOnce: (read: () => void) => read() },
      renderOnce() {},
      view: {},
    } as unknown as ViewsAndUI);
    download.onSelect();
    // Number turns the flag into the expected count: show runs once if the captured section is
    // still current, else not at all. The alert comes once either way, because the fake show calls
    // the callback that raises it.
    expect([captured.show.mock.calls.length, alert.mock.calls.length]).toEqual([Number(isStillThere), 1]);
  },
);
