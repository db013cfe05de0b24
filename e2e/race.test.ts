import { expect, test } from 'vitest';
import { App } from './App';

const GAS = [589, 285] as const;
const SHIFT_UP = [449, 326] as const;
const RESUME = [333, 188] as const;
const SHIFTING_SPEED = 5000;

const getCar = () => {
  const { player, raceCoordinator } = Renderer.controller.game.gameplayModel!.carRaceController;
  const { gear, shifting, engine, tirePosition, gasHasBeenPressed } = player;
  return { gear, shifting, rpm: engine.rpm, tirePosition, gasHasBeenPressed, result: raceCoordinator.result };
};

const getFilm = () => Renderer.controller.movieMaker.clips.map(({ name }) => name);

test('a race is driven with fingers, from the first gas to its points', async () => {
  const app = await App.open({ query: '?initial=customizer' });
  const { page } = app;
  expect(await app.reaches('customizerUI')).toBe(true);
  const film = await page.evaluate(getFilm);
  await app.go('game');
  expect(await app.reaches('gameplay')).toBe(true);
  const credits = await page.evaluate(() => Renderer.controller.userData.data.userCredits);

  // The pedal comes when the camera has shown the cars.
  const isCounting = await app.holds(async () => {
    await app.tap(...GAS);
    return (await page.evaluate(getCar)).gasHasBeenPressed;
  });
  expect(isCounting).toBe(true);
  const isInTopGear = await app.holds(async () => {
    const { gear, shifting, rpm } = await page.evaluate(getCar);
    if (gear && !shifting && rpm > SHIFTING_SPEED) await app.tap(...SHIFT_UP);
    return gear === 6;
  });
  expect(isInTopGear).toBe(true);

  // A call comes while the brake test is announced: the menu of the pause stands over that.
  const isAnnounced = () => Renderer.controller.guiTop2d2.isShowing('beginBrakeTest');
  const isPaused = () => Renderer.controller.pauseController!.isPaused();
  expect(await app.holds(() => page.evaluate(isAnnounced))).toBe(true);
  await page.evaluate(() => Renderer.controller.pauseController!.setDesire(true));
  expect(await page.evaluate(isPaused)).toBe(true);
  const isResumed = await app.holds(async () => {
    await app.tap(...RESUME);
    return !(await page.evaluate(isPaused));
  });
  expect(isResumed).toBe(true);

  // A car that does not brake is braked at the line.
  const name = /^gameSplashMessagePostRace(GreatJob|NiceTry)$/;
  const section = () => page.evaluate(() => Renderer.controller.navigation.getCurrentSectionName() ?? '');
  expect(await app.holds(async () => name.test(await section()))).toBe(true);
  const car = await page.evaluate(getCar);
  expect([car.result, car.tirePosition > 1305]).toEqual(['win', true]);
  const { pointsEarnedUser, userCredits } = await page.evaluate(() => Renderer.controller.userData.data);
  expect(pointsEarnedUser).toBeGreaterThan(0);
  expect(userCredits).toBeGreaterThanOrEqual(credits + pointsEarnedUser);

  // Of a race that is left in the middle nothing goes on.
  await app.go('game');
  expect(await app.reaches('gameplay')).toBe(true);
  await app.holds(async () => {
    await app.tap(...GAS);
    return (await page.evaluate(getCar)).tirePosition > 5;
  });
  await app.go('customizer');
  expect(await app.reaches('customizerUI')).toBe(true);
  expect(await page.evaluate(() => Renderer.controller.game.gameplayModel)).toBeNull();

  // The race shows films of its own, and has them ready also for those who only read its instructions.
  await app.go('gameHowToPlay');
  expect(await app.reaches('gameSplashUI')).toBe(true);
  await app.go('customizer');
  expect(await app.reaches('customizerUI')).toBe(true);
  expect(await page.evaluate(getFilm)).toEqual(film);
  expect([...app.problems]).toEqual([]);
  await app.close();
});
