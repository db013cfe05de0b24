/*
 * Follows one user by touch through a whole visit: changing a car, signing up, saving, coming back
 * after a reload, editing, logging out and logging in again. Each stage builds on the one before,
 * so the order of the steps cannot be changed freely. Touches go to fixed places on the phone's
 * screen, and the section that opens tells whether they hit. What the car looks like is read from
 * the page at several points and compared, and no problem may have been noted by the end.
 */
import { expect, test } from 'vitest';
import { App } from './App';

/** Where things stand on a phone. */
const places = {
  'I AGREE': [333, 268],
  'START CUSTOMIZING': [130, 335],
  'SELECT CAR': [100, 295],
  'ALL PARTS': [95, 335],
  EXHAUSTS: [400, 200],
  'second exhaust': [560, 60],
  COLORS: [430, 60],
  'red swatch': [85, 105],
  'CUSTOM COLORS': [130, 265],
  'LICENSE PLATES': [540, 320],
  close: [197, 24],
  back: [30, 24],
  SAVE: [627, 325],
  'LOGIN USING EMAIL': [555, 190],
  'Forgot Password?': [280, 188],
  'Create one now!': [400, 206],
  'form button': [300, 340],
  'slot button': [40, 30],
  'garage cell': [560, 95],
  GARAGE: [568, 335],
  SUMMARY: [110, 228],
  EDIT: [110, 284],
  'lowest menu button': [110, 340],
  'LOG OUT': [150, 233],
  'LOG OUT above the news': [150, 213],
  'LOG IN': [110, 288],
} satisfies Record<string, [x: number, y: number]>;

/**
 * Returns plain values, because the result has to travel from the page to the test. The paint
 * becomes text so that two states can be compared as a whole.
 */
const getCar = () => {
  const { exhausts, colors } = Renderer.currentCar!.parts!.current!;
  return {
    model: Renderer.currentCar!.model,
    name: Renderer.currentCar!.name,
    exhaust: exhausts?._id,
    paint: JSON.stringify(colors?.customData),
    plate: Renderer.controller.licensePlate.getText(),
  };
};

test('everything about a car and an account can be done by touch', async () => {
  const app = await App.open({ showsTutorials: true });
  const { page } = app;
  /** Touches one place after the other; each leads to a section. */
  const touch = async (...steps: [place: keyof typeof places, section: string][]) => {
    // The steps run strictly one after the other. A step may name the section that is already
    // open, as the red swatch does; then the check shows just that the app has stayed there.
    for (const [place, section] of steps) {
      app.step = place;
      const [x, y] = places[place];
      await app.tap(x, y);
      expect(await app.reaches(section), `${place} leads to ${section}`).toBe(true);
      // Buttons answer when they have come, and lists when their cells stand open.
      for (let i = 0; i < 4; i++) await app.pass(800);
      // While a request is under way, nothing can be pressed.
      expect(await app.holds(isFree), `${place} is answered`).toBe(true);
    }
  };
  const isFree = () => page.evaluate(() => !Renderer.controller.pleaseWait.visible);
  const isExplaining = () => page.evaluate(() => Renderer.controller.tutorials.coverBlack.visible);

  expect(await app.reaches('disclaimerFirstVisit')).toBe(true);
  await touch(['I AGREE', 'splash'], ['START CUSTOMIZING', 'carSelectOverlay']);
  // Not done through touch, which would let several seconds pass before returning; by then the
  // explanation might have come and gone.
  await app.tap(...places['SELECT CAR']);
  expect(await app.holds(isExplaining), 'the first visit is explained').toBe(true);
  expect(await app.reaches('customizerUI')).toBe(true);
  // The explanation has to end by itself: nothing is touched while this waits.
  expect(await app.holds(async () => !(await isExplaining()))).toBe(true);
  const first = await page.evaluate(getCar);
  expect(first.model).toBe('vimbra');

  const getView = () => page.evaluate(() => Renderer.controller.camera.position.toArray());
  const view = await getView();
  // A finger drawn 100 pixels to the right, in four moves of 25, must move the camera.
  await app.drag([240, 100], [340, 100]);
  expect(await getView()).not.toEqual(view);

  await touch(['ALL PARTS', 'customizerGrid'], ['EXHAUSTS', 'customizerGrid:exhausts']);
  await touch(['second exhaust', 'customizerUI']);
  await touch(['ALL PARTS', 'customizerGrid'], ['COLORS', 'colors'], ['red swatch', 'colors']);
  const red = await page.evaluate(getCar);
  await touch(['CUSTOM COLORS', 'colors']);
  // Less light.
  await app.drag([176, 222], [176, 250]);
  await touch(
    ['close', 'customizerUI'],
    ['ALL PARTS', 'customizerGrid'],
    ['LICENSE PLATES', 'licensePlates'],
  );
  // Typed in small letters; the plate is expected to show capitals below.
  await app.write('ann 7', 100, 93);
  await touch(['close', 'customizerUI']);
  // Three states are compared: as it came, after the red swatch, and after less light was chosen.
  // So both ways of painting must have had an effect of their own.
  const changed = await page.evaluate(getCar);
  expect(changed.exhaust).not.toBe(first.exhaust);
  expect(red.paint).not.toBe(first.paint);
  expect(changed.paint).not.toBe(red.paint);
  expect(changed.plate).toBe('ANN 7');

  // Nobody is logged in yet, so saving asks for an account first. After the sign-up the same
  // button leads to the form for the car.
  await touch(
    ['SAVE', 'loginOptions'],
    ['LOGIN USING EMAIL', 'loginEmail'],
    ['Create one now!', 'signUpEmail'],
  );
  const profile = ['Ann', 'Lee', 'ann@example.org', 'a long road', 'a long road'];
  // The five fields stand 45 pixels apart, at heights 96, 141, 186, 231 and 276. The password is
  // written twice, the second time to confirm it.
  for (const [i, text] of profile.entries()) await app.write(text, 350, 96 + 45 * i);
  await touch(['form button', 'customizerUI'], ['SAVE', 'editCar']);
  await app.write('My first', 350, 108);
  // The community does not see it.
  await app.tap(257, 193);
  await touch(['form button', 'customizerUI']);

  // The page starts afresh here, so the login and the car must come from what was stored. The
  // notes on problems live in the test and survive the reload.
  await page.reload();
  expect(await app.reaches('splash')).toBe(true);
  // The same 3.2 seconds that touch waits, so that the first button is ready.
  for (let i = 0; i < 4; i++) await app.pass(800);
  await touch(
    ['slot button', 'dashboardNoSplash'],
    ['garage cell', 'garageUiFull'],
    ['slot button', 'garageUi'],
  );
  // Exhaust, paint and plate must come back exactly as they were saved; the name alone is new.
  expect(await page.evaluate(getCar)).toEqual({ ...changed, name: 'My first' });
  await touch(['lowest menu button', 'customizerUI']);
  // This is the customizer's second visit by the same user, so its tutorial must stay away, even
  // after the reload.
  expect(await isExplaining(), 'explained again').toBe(false);
  await touch(['GARAGE', 'garageUiFull'], ['slot button', 'garageUi']);
  // The lowest button stands in the same place in several menus but leads elsewhere in each.
  await touch(['SUMMARY', 'carSummary'], ['lowest menu button', 'dealershipSummary']);
  await touch(['back', 'carSummary'], ['back', 'garageUi'], ['EDIT', 'editCar']);
  await app.write('My second', 350, 108);
  await touch(['form button', 'garageUi']);
  const getSaved = () =>
    page.evaluate(() =>
      Renderer.controller.dataProvider.getCarsInGarage()!.map((car) => [car.name, car.public, car.url]),
    );
  // Lists show the picture that was taken when the car was saved last.
  expect(await getSaved()).toEqual([['My second', false, expect.stringMatching(/_2\.jpg$/)]]);
  await touch(['EDIT', 'editCar'], ['lowest menu button', 'customizerUI']);
  // This way back to the customizer takes the car out of the garage, so the list must now be
  // empty.
  expect(await getSaved()).toEqual([]);

  await touch(['slot button', 'dashboardNoSplash']);
  // Other tests may have done something that the community hears of.
  const hasNews = await page.evaluate(() => Renderer.controller.userData.data.notificationsTotal > 0);
  // With news the button stands 20 pixels higher, at 213 instead of 233, so the place depends on
  // what the user has been told.
  await touch([hasNews ? 'LOG OUT above the news' : 'LOG OUT', 'dashboard'], ['LOG IN', 'loginOptions']);
  await touch(['LOGIN USING EMAIL', 'loginEmail'], ['Forgot Password?', 'passwordReset']);
  await app.write('ann@example.org', 350, 145);
  // Asking for a new password leaves the form open, hence the way back by hand.
  await touch(['form button', 'passwordReset'], ['back', 'loginEmail']);
  await app.write('ann@example.org', 350, 78);
  // The old password must still work, although a new one has been asked for.
  await app.write('a long road', 350, 148);
  // Touched directly, since success is told by the current user and not by the section that
  // follows.
  await app.tap(...places['form button']);
  const isIn = () => page.evaluate(() => Renderer.controller.dataProvider.getCurrentUser().id !== '');
  expect(await app.holds(isIn), 'logged in again').toBe(true);
  expect([...app.problems]).toEqual([]);
  await app.close();
});
