/*
 * Runs the real list and show members against a hand-made controller in which `grid.show` is a
 * mock, so each test reads what would have reached the screen. `makeGrid` joins the parts, and
 * each test supplies the pieces of the controller that its member reads. A manual clock drives the
 * waiting, so no real time passes.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { CarRecord } from '../../../car-types';
import type { CellDataList } from '../../../grid/types';
import { tweenerRaf } from '../../../util/tween-clocks';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { listMembers } from './lists';
import { showMembers } from './showMembers';

const clock = new ManualTime();
beforeAll(() => {
  useTimeSource(clock);
  tweenerRaf.start();
});
afterAll(() => useTimeSource());

type Show = [list: CellDataList, name: string, count: number, select: unknown, done?: () => void];

/**
 * `more` is spread last and so can replace any of the defaults. `grid` is put on the controller
 * afterwards, which works because the show members read `controller.grid` when they are called,
 * not when they are made.
 */
function makeGrid(more: object) {
  const show = vi.fn((..._args: Show) => {});
  const controller = {
    mobile: true,
    paths: { assets: 'assets/', defaultCarImage: 'car.jpg' },
    pleaseWait: { show() {}, hide() {} },
    alert: vi.fn(),
    ...more,
  } as unknown as ViewsAndUI;
  const grid = { ...listMembers(controller), ...showMembers(controller), show };
  Object.assign(controller, { grid });
  // Looks at the latest list handed to `show`; it throws if there has been no call yet.
  const labels = () => show.mock.lastCall![0].items.map((item) => item.labels?.[0]);
  return { grid, controller, show, labels };
}

test('a search that fails shows that there is nothing, and is made anew the next time', () => {
  let error: string | undefined = 'The server is away.';
  const cars = [{ name: 'Hazel' }] as CarRecord[];
  const { grid, controller, show, labels } = makeGrid({
    community: {
      composeQueryString: () => '100,haz,latest,',
      composeQueryOptions: () => ({}),
      populate: (_options: object, answer: (error?: string) => void) => answer(error),
    },
    dataProvider: { getCarsInCommunity: () => cars },
  });
  const done = () => {};
  grid.showCommunity(done);
  expect(controller.alert).toHaveBeenCalledWith(error);
  expect(labels()).toEqual(['No results.']);
  expect(show.mock.lastCall![4]).toBe(done);
  error = undefined;
  grid.showCommunity();
  expect(labels()).toEqual(['HAZEL']);
  // The failed search is named `community`, the good one `community?100,haz,latest,`. With equal
  // names the second list would pass for the first.
  const [failed, found] = show.mock.calls.map(([, name]) => name);
  expect(found).toBe('community?100,haz,latest,');
  expect(failed).not.toBe(found);
});

test('messages get the pictures of their cars, once, and wait for no silent server', () => {
  const message = (id: number, type: string) => ({
    type,
    messageShort: `<b>Ann</b> copied car ${id}`,
    data: { serverMessageData: { originalCar: { pk: id } } },
  });
  // Car 1 answers at once and car 2 does not answer at all.
  const loadCarById = vi.fn((id: number, answer: (error?: string, car?: object) => void) => {
    if (id === 1) answer(undefined, { images: { small: 'one.jpg' } });
  });
  const { grid, show, labels } = makeGrid({
    userData: { notifications: [message(1, 'dealershipMatchMany'), message(2, 'car-copied')] },
    dataProvider: { loadCarById },
  });
  grid.showNotifications();
  expect(show).not.toHaveBeenCalled();
  // Car 2 still owes its answer, so the list appears after time has moved on.
  clock.frame(20, 500);
  expect(labels()).toEqual(['Ann copied car 1', 'Ann copied car 2', '', '']);
  grid.showNotifications();
  // Two cars and two openings give two requests: the second opening asks for neither car, not even
  // for the one that stayed silent. That one shows the default picture.
  expect(loadCarById).toHaveBeenCalledTimes(2);
  const pictures = show.mock.lastCall![0].items.map(({ url }) => url);
  expect(pictures).toEqual(['one.jpg', 'car.jpg', 'assets/images/white.png', 'assets/images/white.png']);
});

test('sections in place of a list answer too', () => {
  const go = vi.fn();
  const { grid, show } = makeGrid({ navigation: { go } });
  const done = vi.fn();
  grid.showParts('license-plates', done);
  expect(go).toHaveBeenCalledWith('licensePlates', expect.any(Function));
  // `go` is a mock that calls nothing back, so this call of `done` comes from `showParts` itself.
  expect(done).toHaveBeenCalledOnce();
  expect(show).not.toHaveBeenCalled();
});
