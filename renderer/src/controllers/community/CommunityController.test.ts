/*
 * Plays visits to other people's cars with a small fake of the app, and checks which car the user
 * ends up with. The fakes call their callbacks at once, so a whole visit has finished when
 * `bringChosenCar` returns. `Renderer.currentCar` is the state they share: `changeCar` writes it,
 * and both the ownership check and the controller read it.
 */
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CommunityController } from './CommunityController';

const ANN = 1;
const BEN = 2;
const own = { id: 7, name: 'own', model: 'duxel', environment: { slug: 'city' }, user: { id: ANN } };

/** Ann's car stands there, and the given one comes from the server. */
function visit(guest: { copyable: boolean; user: { id: number } }) {
  const visited: string[] = [];
  const userData = { data: { communityCarDetailsCarId: 8 } };
  const Renderer = {
    currentCar: { ...own, toRecord: () => own },
    changeEnvironment: (_name: string, _withPreloader: boolean, done: () => void) => done(),
    isLoadedCar: () => true,
    changeCar(car: typeof own, _withPreloader: boolean, done: () => void) {
      Renderer.currentCar = { ...car, toRecord: () => car };
      done();
    },
  };
  const controller = {
    Renderer,
    userData,
    mayChangeCar: () => true,
    pleaseWait: { show: (done: () => void) => done(), hide() {} },
    navigation: { getCurrentSectionName: () => 'here', go: (name: string) => visited.push(name) },
    dataProvider: {
      // Compared at each call, because the answer changes as soon as the guest takes the user's
      // place.
      isCurrentCarSomeoneElses: () => Renderer.currentCar.user.id !== ANN,
      loadCarById: (id: number, done: (error: undefined, car: object) => void) =>
        done(undefined, { ...own, ...guest, name: 'guest', id }),
    },
  } as unknown as ViewsAndUI;
  return { community: new CommunityController(controller), Renderer, userData, visited };
}

test.each([
  ['its owner lets others copy it', { copyable: true, user: { id: BEN } }, 'guest'],
  ['its owner lets others only look at it', { copyable: false, user: { id: BEN } }, 'own'],
  ['it is the user’s own', { copyable: false, user: { id: ANN } }, 'guest'],
])('which car can be changed after a look at another: %s', (_, guest, expected) => {
  const { community, Renderer, userData } = visit(guest);
  community.bringChosenCar();
  // A second guest follows the first. With a car that may only be looked at, the one kept must
  // still be 7, the user's, and not guest 8, which stands there now.
  userData.data.communityCarDetailsCarId = 9;
  community.bringChosenCar();
  expect([community.takeBackCar(), Renderer.currentCar.name]).toEqual([expected === 'own', expected]);
  // The first call has given up the kept car, so a second one finds nothing to restore.
  expect(community.takeBackCar()).toBe(false);
});

test('a car of which only a picture was shown comes along to the customiser', () => {
  const { community, Renderer, visited } = visit({ copyable: true, user: { id: BEN } });
  community.customizeChosenCar();
  expect([Renderer.currentCar.name, visited]).toEqual(['guest', ['customizer']]);
});
