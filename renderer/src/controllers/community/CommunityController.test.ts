import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CommunityController } from './CommunityController';

const ANN = 1;
const BEN = 2;

test.each([
  ['its owner lets others copy it', { id: 8, copyable: true, user: { id: BEN } }, 'guest'],
  ['its owner lets others only look at it', { id: 8, copyable: false, user: { id: BEN } }, 'own'],
  ['it is the user’s own', { id: 8, copyable: false, user: { id: ANN } }, 'guest'],
])('which car can be changed after a visit to the community: %s', (_, guest, expected) => {
  const own = { id: 7, name: 'own', model: 'duxel', environment: { slug: 'city' } };
  const Renderer = { currentCar: { ...own, toRecord: () => own } as object };
  const controller = {
    Renderer,
    dataProvider: {
      isCurrentCarSomeoneElses: () => (Renderer.currentCar as { user?: { id: number } }).user?.id !== ANN,
    },
  } as unknown as ViewsAndUI;
  const community = new CommunityController(controller);
  const show = (id: number) => {
    const car = { ...own, ...guest, name: 'guest', id };
    community.makeRoomFor(car);
    Renderer.currentCar = { ...car, toRecord: () => car };
  };
  show(8);
  show(9);
  expect([community.takeBackCar(), Renderer.currentCar]).toMatchObject([
    expected === 'own',
    { name: expected },
  ]);
  expect(community.takeBackCar()).toBe(false);
});
