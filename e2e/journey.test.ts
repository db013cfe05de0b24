import { expect, test } from 'vitest';
import { App } from './App';

const getCar = () => {
  const { wheels, colors } = Renderer.currentCar!.parts!.current!;
  return { model: Renderer.currentCar!.model, wheels: wheels?._id, colors: colors?._id };
};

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

  const register = await app.does((done) =>
    Renderer.controller.signUpEmail.submitSignUp({
      data: {
        firstName: 'Ann',
        lastName: 'Lee',
        emailAddress: 'ann@example.org',
        password: 'a long road',
        confirmPassword: 'a long road',
      },
      callback: done,
    }),
  );
  expect(register).toBeUndefined();
  const save = await app.does((done) => {
    Renderer.nameCar('My first');
    Renderer.controller.dataProvider.saveCurrentCar(done);
  });
  expect(save).toBeUndefined();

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
