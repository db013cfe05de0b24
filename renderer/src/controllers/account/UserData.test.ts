/*
 * Tests the user record and its notification list against a controller that holds only what they
 * read. Time is moved by hand, so the delayed count can be checked to the millisecond. Each test
 * gets a new controller and record, while the clock is shared and just runs on.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChallengeRecord } from '../../game/types';
import { Paths } from '../../util/Paths';
import { DataProvider } from '../data-provider/DataProvider';
import type { ViewsAndUI } from '../ViewsAndUI';
import { NotificationsController } from './NotificationsController';
import { type AppNotification, UserData } from './UserData';

/**
 * Installed before any `UserData` exists, so that its timers are set on this clock and fire only
 * on `advance`.
 */
const clock = new ManualTime();
useTimeSource(clock);

let controller: ViewsAndUI;
let userData: UserData;
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  controller = { paths: new Paths(), mobile: true } as ViewsAndUI;
  // Must precede `UserData`, whose constructor asks the data provider for the default text
  // settings.
  controller.dataProvider = new DataProvider(controller);
  userData = controller.userData = new UserData(controller);
});

const notification = (id: number) => ({ id, markAsRead: vi.fn() }) as unknown as AppNotification;

test('listeners hear of real changes only, and never of a value that is already replaced', () => {
  const heard: unknown[] = [];
  userData.listenToUserCredits((credits) => heard.push(credits));
  // The listener was told the starting credits of 10000 when it was added, so this call changes
  // nothing and adds no second entry.
  userData.changeUserCredits(10000);
  userData.changeUserCredits(9000);
  // The store itself puts the usual picture in place of none.
  userData.changeUserProfileImageUrl('me.jpg');
  // Hears "me.jpg" at once, as the current value.
  userData.listenToUserProfileImageUrl((url) => heard.push(url));
  // The record's own listener, added in its constructor, replaces the empty text with the default
  // picture. The test's listener must hear only that picture, never the empty text in between.
  userData.changeUserProfileImageUrl('');
  expect(heard).toEqual([10000, 9000, 'me.jpg', controller.paths.defaultUserImage]);
});

test('the number of notifications follows a burst of changes once', () => {
  const [added, totals] = [vi.fn(), vi.fn()];
  userData.listenToNotificationsAdd(added);
  userData.listenToNotificationsTotal(totals);
  // One push of three entries tells the add listener three times, and each time restarts the 50 ms
  // wait.
  userData.notifications.push(notification(1), notification(2), notification(3));
  expect(added).toHaveBeenCalledTimes(3);
  clock.advance(49);
  userData.notifications.pop();
  clock.advance(49);
  // 98 ms have passed since the push but only 49 since the `pop`, which restarted the wait. The
  // single 0 was told on listening.
  expect(totals.mock.calls).toEqual([[0]]);
  clock.advance(1);
  // The last millisecond completes the 50 after the `pop`: three added, one removed, so 2, with no
  // 3 reported on the way.
  expect(totals.mock.calls).toEqual([[0], [2]]);
  userData.clearNotifications();
  clock.advance(50);
  expect(totals).toHaveBeenLastCalledWith(0);
});

test('a notification is marked as read once', () => {
  const complain = vi.spyOn(console, 'error').mockImplementation(() => {});
  const notifications = new NotificationsController(controller);
  const [first, second] = [notification(1), notification(2)];
  userData.notifications.push(first, second);
  // The second round no longer finds id 1, so it complains once and does not reach `markAsRead`
  // again.
  for (const _ of [1, 2]) notifications.markAssociatedNotificationAsRead(1);
  expect(first.markAsRead).toHaveBeenCalledOnce();
  expect([...userData.notifications]).toEqual([second]);
  expect(complain).toHaveBeenCalledOnce();
});

test('a phone looks at a part from its own angle where there is one', () => {
  // Only "wheels" has a phone angle; "hood" has just the common one, and "nothing" has no entry at
  // all.
  controller.cameraData = { wheels: { orbit: {}, orbitMobile: {} }, hood: { orbit: {} } } as never;
  const views = ['wheels', 'hood', 'nothing'].map((focus) => {
    // The focus has to be set first, because the view is adapted to it at the moment `changeView`
    // is called.
    userData.changeFocus(focus);
    userData.changeView('orbit');
    return userData.data.view;
  });
  expect(views).toEqual(['orbitMobile', 'orbit', 'orbit']);
});

test('the page of a former challenge shows all points of that race, seen from the user’s side', () => {
  const points = { perfectLaunch: 1, shifting: 2, topSpeed: 3, stoppingDistance: 4 };
  // Id 7 is the opponent of the record below, so the sides are swapped: Ben's 5 becomes the user's
  // stopping distance and Ann's 4 the opponent's.
  userData.changeUserId(7);
  userData.setupChallengeData({
    user: { userId: 8, nameFirst: 'Ann', nameLast: 'Lee', racePoints: points },
    opponent: {
      userId: 7,
      nameFirst: 'Ben',
      nameLast: 'Ode',
      racePoints: { ...points, stoppingDistance: 5 },
    },
  } as ChallengeRecord);
  const { opponentNameFirst, stoppingDistanceUser, stoppingDistanceOpponent } = userData.data;
  expect([opponentNameFirst, stoppingDistanceUser, stoppingDistanceOpponent]).toEqual(['Ann', 5, 4]);
});
