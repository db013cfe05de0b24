/*
 * Takes the WebGL context away from a running app through the WEBGL_lose_context extension and
 * checks what the user finds afterwards. In the first test the context is lost and then restored,
 * in the second it is only lost. Both expect the page to load again by itself, so what is compared
 * afterwards, colours, wheels or history, has outlived the page that held it.
 */
import { expect, test } from 'vitest';
import { App } from './App';

test('graphics that are lost at the start and come back are drawn on again', async () => {
  const app = await App.open({ query: '?initial=splash' });
  const { page } = app;
  expect(await app.reaches('splash')).toBe(true);
  const colors = await app.countColors();
  const extension = await page.evaluateHandle(
    () => Renderer.getView().renderer.getContext().getExtension('WEBGL_lose_context')!,
  );
  // The wait has to begin before the context is lost, or the message could pass unheard.
  const isLost = page.waitForEvent('console', (message) => message.text().includes('Context Lost'));
  await extension.evaluate((graphics) => graphics.loseContext());
  await isLost;
  // Listening for the load starts together with the restoring. The reload can destroy the page's
  // context while the call is still running, and the catch keeps that rejection from failing the
  // test.
  await Promise.all([
    page.waitForEvent('load'),
    extension.evaluate((graphics) => graphics.restoreContext()).catch(() => {}),
  ]);
  expect(await app.reaches('splash')).toBe(true);
  // Half is enough, as the picture need not be the same: with 1000 colours before, 501 pass, while
  // an empty canvas would not.
  expect(await app.countColors()).toBeGreaterThan(colors / 2);
  await app.close();
});

test('when the phone takes the graphics away, the car comes back with its unsaved changes', async () => {
  const app = await App.open({ query: '?initial=customizer' });
  const { page } = app;
  expect(await app.reaches('customizerUI')).toBe(true);
  const getWheels = () => page.evaluate(() => Renderer.currentCar!.parts!.current!.wheels!._id);
  const first = await getWheels();
  await app.does((done) => Renderer.changeNextPart('wheels', false, done));
  const chosen = await getWheels();
  // If the wheels had not changed here, finding them again after the reload would prove nothing.
  expect(chosen).not.toBe(first);

  expect(await app.go('colors')).toBe(true);
  await app.pass(10_000);
  await Promise.all([
    page.waitForEvent('load'),
    page.evaluate(() => {
      const gl = Renderer.getView().renderer.getContext();
      gl.getExtension('WEBGL_lose_context')!.loseContext();
    }),
  ]);
  expect(await app.reaches('colors')).toBe(true);
  expect(await getWheels()).toBe(chosen);
  expect(await page.evaluate(() => Renderer.isLoadedCar(Renderer.getCurrentCar()!))).toBe(true);
  // The way back is the one from before.
  expect(await page.evaluate(() => Renderer.controller.navigation.getHistory())).toEqual([
    'splash',
    'customizer',
    'colors',
  ]);
  await app.go('close');
  expect(await app.reaches('customizerUI')).toBe(true);
  await app.close();
});
