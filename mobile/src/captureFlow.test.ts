import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { expect, test, vi } from 'vitest';
import { takePicture } from './captureFlow';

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
  takePicture(controller);
  takePicture(controller);
  answers[0]!();
  expect(buttons.share.enable).not.toHaveBeenCalled();
  answers[1]!();
  expect(buttons.share.enable).toHaveBeenCalledOnce();
});
