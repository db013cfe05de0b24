/*
 * Plays one challenge between two new users, whose pages run side by side against the same
 * backend. Ben races, bets and sends; Cleo hears of it, accepts and loses on purpose by staying in
 * a low gear. What both own is read from their pages after the result and compared with the bet,
 * the bonus and their earnings. At the end the leaderboard must show the same figures, which is
 * why both ledgers have to be empty first.
 */
import { expect, test } from 'vitest';
import { App } from './App';

/**
 * Places are in pixels of the phone's screen, which is 667 wide and 375 high.
 */
const GAS = [589, 285] as const;
const SHIFT_UP = [449, 326] as const;
const SHIFTING_SPEED = 6500;
/** The main button of the menu before a race. */
const START = [111, 337] as const;
const FIRST_ROW = [440, 40] as const;

const CREDITS = 10_000;
const BET = 750;
const WIN_BONUS = 2000;
/** Between two looks for news much time passes, but never so much at once that a request runs out of it. */
const WHILE = 20_000;

const sectionOf = ({ page }: App) =>
  page.evaluate(() => Renderer.controller.navigation.getCurrentSectionName() ?? '');

/**
 * Runs in the page and can use nothing from this module. A race must exist, since the model is
 * taken for granted.
 */
const getCar = () => {
  const { gear, shifting, engine, gasHasBeenPressed } =
    Renderer.controller.game.gameplayModel!.carRaceController.player;
  return { gear, shifting, rpm: engine.rpm, gasHasBeenPressed };
};

/** What the user has gained and lost has reached the backend. */
const isSettled = () => {
  const { race, userData } = Renderer.controller;
  return !race.ledger.of(userData.data.userId).length;
};

/** Earned is what the last race and all badges have brought. */
const getUser = () => {
  const { userData, dataProvider } = Renderer.controller;
  const { userCredits, totalPoints, userWins, userLosses, pointsEarnedUser } = userData.data;
  // Badges are added on top of the last race: with 100 from the race and badges of 50 and 25,
  // earned is 175.
  const { badges } = dataProvider.getUserGameData().game;
  return {
    credits: userCredits,
    points: totalPoints,
    results: `${userWins} / ${userLosses}`,
    racePoints: pointsEarnedUser,
    earned: badges.reduce((sum, { credits }) => sum + credits, pointsEarnedUser),
  };
};

async function signUp(firstName: string, lastName: string): Promise<App> {
  const app = await App.open({ query: '?initial=splash' });
  expect(await app.reaches('splash')).toBe(true);
  const password = 'a long road';
  const emailAddress = `${firstName.toLowerCase()}@example.org`;
  await app.does(
    (done, data) => Renderer.controller.signUpEmail.submitSignUp({ data, callback: () => done() }),
    { firstName, lastName, emailAddress, password, confirmPassword: password },
  );
  // The form's callback does not prove that the race backend knows the user, so this waits for it
  // separately.
  expect(await app.holds(() => app.page.evaluate(() => Renderer.controller.race.isLogged()))).toBe(true);
  return app;
}

/** Touches a place until it leads to a section; what is still moving takes no touch. */
async function follow(app: App, [x, y]: readonly [number, number], section: string): Promise<void> {
  app.step = section;
  const before = await sectionOf(app);
  // Any change of section ends the touching, so that no further touch lands on the new one.
  // Whether it is the right section is checked afterwards.
  await app.holds(async () => {
    await app.tap(x, y);
    return (await sectionOf(app)) !== before;
  });
  expect(await app.reaches(section)).toBe(true);
}

/** From the menu before a race to the section that tells its result. */
async function race(app: App, topGear: number): Promise<string> {
  await follow(app, START, 'gameplay');
  await app.holds(async () => {
    await app.tap(...GAS);
    return (await app.page.evaluate(getCar)).gasHasBeenPressed;
  });
  // A round takes 250 milliseconds of the app's time, and 64 more if it shifts. The gear is read
  // before the touch, so a shift shows at the next look. With a top gear of 3 the car then stays
  // in third until the race ends.
  await app.holds(async () => {
    const { gear, shifting, rpm } = await app.page.evaluate(getCar);
    if (gear && !shifting && rpm > SHIFTING_SPEED) await app.tap(...SHIFT_UP);
    return gear === topGear;
  });
  await app.holds(async () => (await sectionOf(app)) !== 'gameplay');
  return sectionOf(app);
}

const hearsOf = (app: App, type: string) =>
  app.holds(async () => {
    // A look lets 20,250 milliseconds pass in all, but the loop counts just its own 250, so there
    // can be 1200 looks before it gives up.
    await app.pass(WHILE);
    const { page } = app;
    return page.evaluate(
      (wanted) => Renderer.controller.userData.notifications.some((news) => news.type === wanted),
      type,
    );
  });

test('a challenge is sent, accepted and raced, and both players get what is theirs', async () => {
  const [ben, cleo] = await Promise.all([signUp('Ben', 'Ode'), signUp('Cleo', 'Fox')]);

  await ben.go('animateToGameCarSummary');
  expect(await ben.reaches('gameCarSummary')).toBe(true);
  await race(ben, 6);
  expect(await ben.reaches('gameResultSinglePlayerSignedIn')).toBe(true);
  await follow(ben, [333, 335], 'gamePostChallenge');
  await ben.write(String(BET), 333, 231);
  await follow(ben, [511, 330], 'gameLeaderboards');
  await ben.write('Cleo', 111, 137);
  const isFound = () => Renderer.controller.dataProvider.getDataGameLeaderboardFriends().length === 1;
  expect(await ben.holds(() => ben.page.evaluate(isFound))).toBe(true);
  await follow(ben, FIRST_ROW, 'gameCarSummary');
  const sender = await ben.page.evaluate(getUser);
  // The bet is taken when the challenge is sent, not when it is decided: with 300 earned, 10,000 +
  // 300 - 750 leaves 9550.
  expect(sender.credits).toBe(CREDITS + sender.earned - BET);

  expect(await hearsOf(cleo, 'challengeReceived')).toBe(true);
  await cleo.go('notifications');
  await follow(cleo, FIRST_ROW, 'vsChallenge');
  await follow(cleo, [525, 338], 'gameCarSummary');
  // Who stays in a low gear loses.
  expect(await race(cleo, 3)).toBe('gameSplashMessagePostRaceYouLose');
  expect(await cleo.reaches('gameResultVSChallenge')).toBe(true);
  const loser = await cleo.page.evaluate(getUser);
  // The loser's bet stays lost, and the race's own points are kept without a bonus.
  expect(loser).toMatchObject({
    credits: CREDITS + loser.earned - BET,
    points: loser.racePoints,
    results: '0 / 1',
  });

  expect(await hearsOf(ben, 'sentChallengeVictory')).toBe(true);
  const winner = await ben.page.evaluate(getUser);
  // The winner has the own bet back and the other's as well: with 400 earned, 10,000 + 400 + 750
  // makes 11,150. The bonus goes to the points, not to the credits.
  expect(winner).toMatchObject({
    credits: CREDITS + winner.earned + BET,
    points: winner.racePoints + WIN_BONUS,
    results: '1 / 0',
  });

  // The backend has the same of both, once it has heard of it.
  for (const app of [ben, cleo]) expect(await app.holds(() => app.page.evaluate(isSettled))).toBe(true);
  await ben.go('gameLeaderboards');
  // The first label of a row is left out; name, points, credits and results remain, in this order.
  const rows = await ben.page.evaluate(() =>
    Renderer.controller.dataProvider.getDataGameLeaderboardFriends().map(({ labels }) => labels.slice(1)),
  );
  expect(rows).toContainEqual(['Ben Ode', winner.points, winner.credits, winner.results]);
  expect(rows).toContainEqual(['Cleo Fox', loser.points, loser.credits, loser.results]);
  expect([...ben.problems, ...cleo.problems]).toEqual([]);
  await Promise.all([ben.close(), cleo.close()]);
});
