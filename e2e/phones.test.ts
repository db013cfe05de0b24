/*
 * Plays the parts of a phone that touch the app from outside: permission questions, the back
 * button, links of the app's own and a hidden page that fails to load. The host is chosen by the
 * query, history.back() stands in for the back button, and a changed hash for a link that arrives.
 * Each test opens an app of its own, so they can run side by side.
 */
import { expect, inject, test } from 'vitest';
import { App } from './App';

const HIDDEN_PAGE = '**/indexBackgroundThread.html';

test.concurrent('an Android phone asks for its permissions, and again for the refused one only', async () => {
  const app = await App.open({ query: '?host=android&initial=splash' });
  const { page } = app;
  // The click waits for a dialog with this text, so the questions have to be answered in the order
  // in which they come.
  const answer = (question: string, button: string) =>
    page.locator('dialog', { hasText: question }).getByRole('button', { name: button }).click();
  await answer("this device's location", 'Cancel');
  await answer('your contacts', 'OK');
  await answer('phone calls', 'OK');
  await answer('photos and files', 'OK');
  expect(await app.reaches('splash')).toBe(true);
  expect(app.messages).toContain('User does not want to share their location.');

  await page.reload();
  // The three permissions granted before the reload get no answer here, so the splash section has
  // to come without them being asked again.
  await answer("this device's location", 'OK');
  expect(await app.reaches('splash')).toBe(true);
  await app.close();
});

test.concurrent('the back button of an Android phone leads back through the sections', async () => {
  const app = await App.open({
    query: '?host=android&initial=splash',
    prepare: (page) =>
      page.addInitScript(() => {
        // Permissions stored as granted before the page's scripts run keep the dialogs out of the
        // way of this test.
        for (const name of ['WRITE_EXTERNAL_STORAGE', 'CALL_PHONE', 'GET_ACCOUNTS', 'ACCESS_COARSE_LOCATION'])
          localStorage.setItem(`host-permission-android.permission.${name}`, 'granted');
      }),
  });
  expect(await app.reaches('splash')).toBe(true);
  await app.go('dashboard');
  await app.go('loginOptions');
  // Behind the curtain nothing is left, as nothing can be touched.
  await app.does((done) => {
    // The function returned here ends the preloader. It can be used inside the callback because
    // popstate fires later than history.back(), when the constant has long been set.
    const finish = Renderer.controller.showPreloader(() => {
      // The listener comes before the step back and goes after one event, so that later steps in
      // this test do not call it again.
      addEventListener('popstate', () => done(finish(1)), { once: true });
      history.back();
    });
  });
  expect(await app.reaches('loginOptions')).toBe(true);
  // Nor while something waits for its server.
  await app.does((done) =>
    Renderer.controller.pleaseWait.show(() => {
      // The message is hidden only once the step back has happened, so the step surely falls into
      // the waiting time.
      addEventListener('popstate', () => Renderer.controller.pleaseWait.hide(done), { once: true });
      history.back();
    }),
  );
  expect(await app.reaches('loginOptions')).toBe(true);
  // The sections come back in reverse order: the app went from splash to dashboard to the login
  // options.
  for (const section of ['dashboard', 'splash']) {
    await app.page.evaluate(() => history.back());
    expect(await app.reaches(section)).toBe(true);
  }

  // Between the garage and the race's menu lies a section that only leads on, and the car changes its tree there.
  const { email, password } = inject('account');
  await app.does((done, data) => Renderer.controller.loginEmail.submitLogin({ data, callback: done }), {
    emailAddress: email,
    password,
  });
  await app.go('garage');
  expect(await app.reaches('garageUiFull')).toBe(true);
  await app.go('animateToGameCarSummary');
  expect(await app.reaches('gameCarSummary')).toBe(true);
  // One step has to skip animateToGameCarSummary. If that stayed in the history, it would lead
  // straight forward to the summary again.
  await app.page.evaluate(() => history.back());
  expect(await app.reaches('garageUiFull')).toBe(true);
  const isThere = () => app.page.evaluate(() => Renderer.isLoadedCar(Renderer.getCurrentCar()!));
  // The section alone would not show it: the garage could stand there with the car of the race or
  // with none.
  expect(await app.holds(isThere)).toBe(true);

  // From a part of the car it leads to the whole car.
  const focus = () => app.page.evaluate(() => Renderer.controller.currentFocusName);
  await app.go('customizer');
  expect(await app.reaches('customizerUI')).toBe(true);
  await app.page.evaluate(() => Renderer.controller.changeFocus('spoilers'));
  expect(await focus()).toBe('spoilers');
  await app.page.evaluate(() => history.back());
  // The step back changes the focus and leaves the section as it is, which the next check
  // confirms.
  expect(await app.holds(async () => (await focus()) === 'default')).toBe(true);
  expect(await app.reaches('customizerUI')).toBe(true);
  await app.close();
});

test.concurrent("a link of the app's own reaches the running app once", async () => {
  const app = await App.open({ query: '?initial=splash' });
  const { page } = app;
  expect(await app.reaches('splash')).toBe(true);
  await app.does((done) => {
    // The replaced function is what ends the wait, so the test goes on only if the link gets this
    // far.
    Renderer.controller.gamedoniaCtl!.checkEmailChallenge = () => done();
    // A new hash does not load the page again; the running app has to notice the change itself.
    location.hash = 'link=talvino://challenge/7';
  });
  // A link left in the address would be found again at the next reload.
  expect(new URL(page.url()).hash).toBe('');
  await app.close();
});

test.concurrent("a new user whom a letter's challenge brings is asked to log in, and may do without", async () => {
  const app = await App.open({ query: '#link=talvino://challenge?challengeId=7' });
  expect(await app.reaches('disclaimerFirstVisit')).toBe(true);
  await app.go('splash');
  expect(await app.reaches('loginOptions')).toBe(true);
  await app.go('back');
  expect(await app.reaches('splash')).toBe(true);
  // The phone's back button ends the app here, and does not ask for the agreement again.
  expect(await app.page.evaluate(() => Renderer.controller.navigation.getHistory())).toEqual(['splash']);
  await app.close();
});

test.concurrent('the hidden page is asked for again when it fails', async () => {
  // The route's handler runs in the test and not in the page, so it can count here. Requests 1 and
  // 2 get error 500, and the third goes through.
  let requests = 0;
  const app = await App.open({
    query: '?initial=splash',
    prepare: (page) =>
      page.route(HIDDEN_PAGE, (route) =>
        ++requests < 3 ? route.fulfill({ status: 500 }) : route.continue(),
      ),
  });
  expect(await app.reaches('splash')).toBe(true);
  expect(await app.holds(() => requests === 3)).toBe(true);
  await app.close();
});
