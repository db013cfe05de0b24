/*
 * Walks through the sections that the app's navigation knows and finds those that cannot be
 * reached. It logs in and chooses a car first, then wraps the entry of each section in the page so
 * that it notes its name. After the walk, the sections that got stuck and those whose entry never
 * ran must both be none. The walk is done twice, with and without animation.
 */
import { expect, inject, test } from 'vitest';
import { App } from './App';

/** What would end the others' login, or lead to another page. */
const LAST = ['logOut', 'raceDesktop'];

test.concurrent.for([
  ['animated', true],
  ['at once', false],
] as const)('every section is entered and left %s', async ([, animated]) => {
  const app = await App.open({ query: '?initial=splash' });
  expect(await app.reaches('splash')).toBe(true);
  // Many sections are closed to strangers, and to those without a car.
  const { email, password } = inject('account');
  await app.does((done, data) => Renderer.controller.loginEmail.submitLogin({ data, callback: done }), {
    emailAddress: email,
    password,
  });
  await app.does((done) => {
    const { dataProvider, userData } = Renderer.controller;
    const [car] = dataProvider.getCarsInGarage()!;
    // The section with a community car's details needs an id to show; the user's own car serves
    // for it.
    userData.data.communityCarDetailsCarId = car!.id;
    Renderer.changeCar(car!, true, done);
  });
  const names = await app.page.evaluate(() => [...Renderer.controller.navigation.navs.keys()]);
  expect(names.length).toBeGreaterThan(100);
  await app.page.evaluate(() => {
    globalThis.entered = [];
    const { navs } = Renderer.controller.navigation;
    for (const [name, entry] of navs) {
      if (typeof entry === 'function') {
        // Replacing the value of a key that the map already has adds no entry, so the loop over
        // the map still ends.
        navs.set(name, (done) => {
          entered.push(name);
          entry(done);
        });
        continue;
      }
      const { onEnter } = entry;
      entry.onEnter = () => {
        entered.push(name);
        onEnter();
      };
    }
  });
  const stuck: string[] = [];
  // The filter takes the two names out of their places and the spread puts them at the end, so
  // each section is still visited once.
  for (const name of [...names.filter((name) => !LAST.includes(name)), ...LAST]) {
    if (!(await app.go(name, animated))) stuck.push(name);
  }
  expect(stuck).toEqual([]);
  const entered = await app.page.evaluate(() => globalThis.entered);
  // This catches a section that go() reported as reached although its own entry was never called.
  expect(names.filter((name) => !entered.includes(name))).toEqual([]);
  expect([...app.problems]).toEqual([]);
  await app.close();
});
