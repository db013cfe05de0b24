/*
 * Opens links to a place on the street and checks that car and scene arrive as the link describes
 * them. The first test follows one page from the link through a drag, the customiser and the way
 * back; the second opens the section directly with tutorials on. Places load late, so the tests
 * poll the state of the street view instead of reading it once.
 */
import { expect, test } from 'vitest';
import { App } from './App';

const SCENE = {
  location: '48.8594282,2.2940661',
  position: '-3.5,0,0.5',
  rotationY: 1.2,
  workingViewData: '0.25,0.53',
};

test('a shared link brings the scene back; a finger takes the car, and other surroundings have it as before', async () => {
  // A query holds only text, so the rotation goes in as '1.2'; getParameters() has to give it back
  // as a number.
  const query = new URLSearchParams({ ...SCENE, rotationY: String(SCENE.rotationY), id: '100' });
  const app = await App.open({ query: `?${query}` });
  const { page } = app;
  expect(await app.reaches('streetViewFull')).toBe(true);
  const getScene = () => page.evaluate(() => Renderer.controller.streetView.getParameters());
  // The section can be there before its parameters are, so the position is waited for before the
  // whole scene is compared.
  expect(await app.holds(async () => (await getScene()).position === SCENE.position)).toBe(true);
  expect(await app.reaches('streetViewFull')).toBe(true);
  expect(await getScene()).toEqual(SCENE);
  expect(await page.evaluate(() => Renderer.currentCar!.name)).toBe('Sample');

  await app.drag([360, 260], [420, 260]);
  const { position, workingViewData } = await getScene();
  expect(position).not.toBe(SCENE.position);
  // The finger moves the car and must leave the view alone.
  expect(workingViewData).toBe(SCENE.workingViewData);

  await app.go('customizer');
  const car = await page.evaluate(() => {
    const { root } = Renderer.controller.car;
    return [...root.position.toArray(), root.rotation.y, root.scale.x];
  });
  // Position 0, 0, 0, no rotation and scale 1: nothing of the street's placing may stay on the
  // car.
  expect(car).toEqual([0, 0, 0, 0, 1]);

  // A place takes no car along that has left before it was found.
  await page.evaluate(() => Renderer.controller.navigation.go('streetView', () => {}));
  // The step to the street was not waited for, so this one leaves while the place is still being
  // looked for.
  await app.go('customizer');
  await app.pass(1000);
  expect(await app.reaches('customizerUI')).toBe(true);
  expect(await page.evaluate(() => Renderer.getEnvironment())).toBe('tarmac');

  // Where the user has left the street, the way back brings it again.
  await app.go('back');
  expect(await app.holds(() => page.evaluate(() => Renderer.controller.streetView.isLoaded()))).toBe(true);
  expect(await app.reaches('streetViewFull')).toBe(true);
  expect([...app.problems]).toEqual([]);
  await app.close();
});

test('a link to the street brings car and place also to a user who gets it explained', async () => {
  const app = await App.open({ query: '?initial=streetView', showsTutorials: true });
  const { page } = app;
  // The polling starts before the app has set up its globals, hence the optional steps.
  const hasPlace = () =>
    page.evaluate(() => Boolean(globalThis.Renderer?.controller?.streetView?.isLoaded()));
  expect(await app.holds(hasPlace)).toBe(true);
  // The car's root stands even when it is empty; its children show that a car was loaded.
  expect(await page.evaluate(() => Renderer.controller.car.root.children.length)).toBeGreaterThan(0);
  // Where the way back leads.
  expect(await page.evaluate(() => Renderer.controller.navigation.hasInHistory('customizer'))).toBe(true);
  expect([...app.problems]).toEqual([]);
  await app.close();
});
