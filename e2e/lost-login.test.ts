/*
 * Drives the login by taps at fixed places on the screen and checks that the chosen wheels and the
 * way through the sections survive. The login is first lost by clearing the cookies under the
 * running page, then left unconfirmed by aborting one start-up request after a reload. Each tap
 * goes through one helper that also waits for the section and for the waiting message to go.
 */
import { expect, inject, test } from 'vitest';
import { App } from './App';

test('a login that the server ended, or could not confirm at the start, costs neither the car nor the way on', async () => {
  const app = await App.open({ query: '?initial=customizer' });
  const { page } = app;
  const isFree = () => page.evaluate(() => !Renderer.controller.pleaseWait.visible);
  const touch = async (x: number, y: number, section: string) => {
    // Buttons answer when they have come.
    for (let i = 0; i < 4; i++) await app.pass(800);
    // The pauses before this tap add up to 3.2 seconds of the page's time.
    await app.tap(x, y);
    expect(await app.reaches(section), `leads to ${section}`).toBe(true);
    expect(await app.holds(isFree)).toBe(true);
  };
  const saveAndLogIn = async () => {
    await touch(627, 325, 'loginOptions');
    await touch(555, 190, 'loginEmail');
    const { email, password } = inject('account');
    await app.write(email, 350, 78);
    await app.write(password, 350, 148);
    await touch(300, 340, 'customizerUI');
  };
  const getWheels = () => page.evaluate(() => Renderer.currentCar!.parts!.current!.wheels!._id);

  expect(await app.reaches('customizerUI')).toBe(true);
  await saveAndLogIn();
  // The user's own car, so that saving it asks the server at once.
  await page.evaluate(() => {
    const [car] = Renderer.controller.dataProvider.getCarsInGarage();
    Renderer.changeCar(car!, true);
  });
  expect(await app.reaches('customizerUI')).toBe(true);
  await app.does((done) => Renderer.changeNextPart('wheels', false, done));
  const chosen = await getWheels();
  // The browser drops the session while the page runs on untold, so the next save has to lead to
  // the login options again.
  await page.context().clearCookies();
  await saveAndLogIn();
  expect(await getWheels()).toBe(chosen);

  // Just one request is aborted, the one after the reload; later ones reach the server again.
  await page.route('**/my_user/startup/', (route) => route.abort(), { times: 1 });
  await page.reload();
  expect(await app.reaches('customizerUI')).toBe(true);
  await touch(40, 30, 'dashboardNoSplash');
  await touch(560, 95, 'garageUiFull');
  await app.close();
});
