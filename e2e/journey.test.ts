import { expect, test } from 'vitest';
import { App } from './App';

const getCar = () => {
  const { wheels, colors } = Renderer.currentCar!.parts!.current!;
  return { model: Renderer.currentCar!.model, wheels: wheels?._id, colors: colors?._id };
};

/** The button at the lower right. */
const SAVE = [627, 325] as const;

test('a car is chosen, changed, saved to a new account and found again', async () => {
  const app = await App.open();
  const { page } = app;
  expect(await app.reaches('disclaimerFirstVisit')).toBe(true);
  await app.go('splash');
  await app.go('carSelect');
  await page.evaluate(() => Renderer.controller.guiTop2d.getCarSelect().onSelectSlotButton());
  expect(await app.reaches('customizerUI')).toBe(true);
  const first = await page.evaluate(getCar);
  expect(first.model).toBe('vimbra');

  const getView = () => page.evaluate(() => Renderer.controller.camera.position.toArray());
  const view = await getView();
  await app.drag([240, 100], [340, 100]);
  expect(await getView()).not.toEqual(view);

  await app.does((done) => Renderer.changeNextPart('wheels', false, done));
  await app.does((done) => {
    const [, , paint] = Renderer.controller.dataProvider.getCuratedPartsByCategory('colors');
    Renderer.changeParts(paint!, false, done);
  });
  const changed = await page.evaluate(getCar);
  expect(changed.wheels).not.toBe(first.wheels);
  expect(changed.colors).not.toBe(first.colors);

  app.step = 'a login is needed, and an account for it';
  // While the car changes, nothing can be pressed.
  await app.pass(2000);
  await app.tap(...SAVE);
  expect(await app.reaches('loginOptions')).toBe(true);
  await app.tap(555, 190);
  expect(await app.reaches('loginEmail')).toBe(true);
  await app.tap(400, 206);
  expect(await app.reaches('signUpEmail')).toBe(true);
  const profile = ['Ann', 'Lee', 'ann@example.org', 'a long road', 'a long road'];
  for (const [i, text] of profile.entries()) await app.write(text, 350, 96 + 45 * i);
  await app.tap(300, 340);
  expect(await app.reaches('customizerUI')).toBe(true);

  app.step = 'the car gets its name';
  await app.tap(...SAVE);
  expect(await app.reaches('editCar')).toBe(true);
  await app.write('My first', 350, 108);
  await app.tap(300, 337);
  expect(await app.reaches('customizerUI')).toBe(true);

  await page.reload();
  expect(await app.reaches('splash')).toBe(true);
  await app.does((done) => {
    const [car] = Renderer.controller.dataProvider.getCarsInGarage()!;
    Renderer.changeCar(car!, true, done);
  });
  expect(await page.evaluate(() => Renderer.currentCar!.name)).toBe('My first');
  expect(await page.evaluate(getCar)).toEqual(changed);

  await app.go('logOut');
  expect(await app.reaches('dashboard')).toBe(true);
  expect(await page.evaluate(() => Renderer.controller.dataProvider.getCurrentUser().id)).toBe('');
  expect([...app.problems]).toEqual([]);
  await app.close();
});
