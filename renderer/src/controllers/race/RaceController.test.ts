/*
 * Tests what races and challenges do to a player's credits, wins, bets and rank. Before each test,
 * real data, badge and race controllers are wired together around a faked backend client,
 * navigation and alert, with a hand-driven clock and an emptied ledger. The tests call the race
 * controller directly and read the outcome from user data, the ledger or the calls that a fake has
 * recorded.
 */
import { storage } from '@talvino/host/storage';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import type { ChallengeRecord, RacePoints } from '../../game/types';
import { Paths } from '../../util/Paths';
import { type AppNotification, UserData } from '../account/UserData';
import { DataProvider } from '../data-provider/DataProvider';
import type { ViewsAndUI } from '../ViewsAndUI';
import { BadgesController } from './BadgesController';
import { GameCustomDataController } from './GameCustomDataController';
import { RaceController } from './RaceController';

const clock = new ManualTime();
/**
 * A race brings this number once as points and once as credits. The race controller reads no other
 * field, so the cast can leave the rest out.
 */
const points = { pointsEarned: 1200 } as RacePoints;
let controller: ViewsAndUI;
let alert: ReturnType<typeof vi.fn>;

/**
 * The id follows from the bet: challenge(10) is "c10" each time, and the ledger takes two of them
 * for the same challenge. User 1, who plays in these tests, is its opponent.
 */
const challenge = (bet: number, id = `c${bet}`) =>
  ({
    _id: id,
    bet,
    race: 'null',
    user: { userId: 2, nameFirst: 'Ann', nameLast: 'Lee', wins: 1, losses: 0, badges: 0, imageURL: '' },
    opponent: { userId: 1 },
  }) as ChallengeRecord;

beforeEach(() => {
  useTimeSource(clock);
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  // Must precede the new RaceController: entries left by the former test would be gained again as
  // soon as user 1 is set.
  storage.removeItem('raceLedger');
  alert = vi.fn();
  controller = {
    paths: new Paths(),
    mobile: true,
    alert,
    navigation: { go: vi.fn() },
    pleaseWait: { show() {}, hide() {} },
    messageOverlay: { notify: vi.fn() },
    Renderer: { currentCar: { id: 7 } },
    gamedoniaCtl: {
      updateUserProfile: vi.fn(),
      // Logging in and out calls these two without checking that they exist, so the fake needs
      // them even though they do nothing.
      tryLoginGamedonia() {},
      logout() {},
      sendChallenge: vi.fn(),
      sendChallengeViaEmail: vi.fn(),
    },
  } as unknown as ViewsAndUI;
  controller.dataProvider = new DataProvider(controller);
  controller.userData = new UserData(controller);
  controller.badgesController = new BadgesController(controller);
  controller.gameCustomDataController = new GameCustomDataController(controller);
  // Its constructor passes userData on at once, so that has to be set by now.
  controller.race = new RaceController(controller);
  controller.race.init();
  // Follows init(), which subscribes to the user id. Without an id, book() would still count gains
  // but enter nothing in the ledger.
  controller.userData.changeUserId(1);
});
afterAll(() => useTimeSource());

const credits = () => controller.userData.data.userCredits;

test('a challenge is counted once, and kept for its user until the backend has heard', () => {
  const { race, userData } = controller;
  const taken = challenge(500);
  // A badge can bring credits of its own. Unlocked here, it no longer blurs the difference that
  // acceptChallenge() would otherwise cause.
  controller.badgesController.unlockBadge('up-to-the-challenge');
  const before = credits();
  // Both rounds end challenge "c500". The first takes 500 credits; in the second, book() finds the
  // same id and status in the ledger and returns false, so credits and losses stay, while the
  // acceptance is cleared all the same.
  for (const _race of [1, 2]) {
    race.updateEnemyData(taken);
    race.acceptChallenge();
    race.finishChallenge(1, [points]);
  }
  expect([credits() - before, userData.data.userLosses, race.challengeAccepted]).toEqual([-500, 1, false]);

  // A second controller has a Ledger of its own, so what it finds must have outlived the first
  // one.
  const { ledger } = new RaceController(controller);
  expect(ledger.of(5)).toEqual([]);
  expect(ledger.of(1).at(-1)).toMatchObject({
    gains: { userCredits: -500 },
    update: { status: 1, winner: 1, opponentRacePoints: points },
  });
});

test.each([1, ''])(
  'a race against a recording that nobody sent counts, without a bet, for user "%s"',
  (id) => {
    const { race, userData } = controller;
    // With an empty id, book() returns before the ledger is touched, yet the win still has to
    // count.
    userData.changeUserId(id);
    const before = credits();
    race.finishChallenge(0, [points]);
    expect([credits() - before, userData.data.userWins]).toEqual([0, 1]);
  },
);

test('another challenge is not accepted because the last one was', () => {
  const { race } = controller;
  race.updateEnemyData(challenge(10));
  race.acceptChallenge();
  race.updateEnemyData(challenge(20));
  expect(race.challengeAccepted).toBe(false);
});

test('of two fingers on both answers to a challenge the first one counts', () => {
  const { race } = controller;
  const answers = [() => race.acceptChallenge(), () => race.rejectChallenge()];
  const answer = (order: typeof answers) => {
    race.updateEnemyData(challenge(10));
    for (const give of order) give();
    // Accepting may book a badge, which is an entry without an update. Only an answer or a result
    // carries one.
    return [race.challengeAccepted, race.ledger.of(1).some(({ update }) => update)];
  };
  // Accepting first has to be tried first: it leaves no update behind, whereas a rejection stays
  // in the ledger for the second check.
  expect(answer(answers)).toEqual([true, false]);
  expect(answer(answers.reverse())).toEqual([false, true]);
});

test('the result names who was raced, and not whose former race was looked at before', () => {
  const { race, userData } = controller;
  race.updateEnemyData(challenge(10));
  race.acceptChallenge();
  const former = { user: { userId: 1 }, opponent: { userId: 3, nameFirst: 'Bob', nameLast: 'Ray' } };
  userData.setupChallengeData(former as ChallengeRecord);
  race.finishChallenge(0, [points]);
  expect([userData.data.opponentNameFirst, userData.data.opponentNameLast]).toEqual(['Ann', 'Lee']);
});

test('an accepted challenge leaves with its user', () => {
  const { race, userData } = controller;
  userData.changeUserLoggedIn(true);
  race.updateEnemyData(challenge(10));
  race.acceptChallenge();
  userData.changeUserLoggedIn(false);
  expect([race.challengeAccepted, race.receivedChallenge]).toEqual([false, null]);
});

test('an answered challenge is no news any more, also when a link led to it', () => {
  const { race, userData } = controller;
  const news = ['gamedoniac10', 'gamedoniac20'].map((id) => ({ id }) as AppNotification);
  userData.notifications.push(...news);
  race.updateEnemyData(challenge(20));
  race.rejectChallenge();
  expect([...userData.notifications]).toEqual([news[0]]);
});

test('bets are whole, affordable and never negative, and credits never fall below nothing', () => {
  const { race, userData } = controller;
  race.checkBetNumber(99.9);
  expect(userData.data.yourBet).toBe(99);
  race.checkBetNumber(12000);
  expect([userData.data.yourBet, alert.mock.lastCall]).toEqual([10000, ['You cannot bet more than 10,000']]);
  race.checkBetNumber(-50);
  expect(userData.data.yourBet).toBe(0);
  race.updateEnemyData(challenge(10000));
  race.acceptChallenge();
  // Less is left than was bet: of the 10,000 lost, book() takes only the 100 that are there.
  userData.changeUserCredits(100);
  race.finishChallenge(1, [points]);
  expect(credits()).toBe(0);
});

test('an impatient finger sends one challenge, and a lost answer makes it no second one', () => {
  const { race, gamedoniaCtl } = controller;
  race.isLoggedToGame = true;
  race.isLoggedToGamedonia = true;
  race.userChallengeLDB = true;
  controller.userData.changeYourBet(500);
  const before = credits();
  const send = (userId: number) => {
    // Time moves on with each attempt, so an equal date shows that it was kept, not that both fell
    // on the same moment.
    clock.advance(1000);
    race.setUpChallenge({ userId, email: 'b@example.org', nameFirst: 'B', nameLast: 'C' }, false);
    const { calls } = vi.mocked(gamedoniaCtl!.sendChallenge).mock;
    // The controller sends one and the same draft object each time, so the date is copied now,
    // before a later sending changes it.
    return { sent: calls.length, date: String(calls.at(-1)![0].date), ...calls.at(-1)![1] };
  };
  const first = send(9);
  expect(send(9).sent).toBe(1);
  // Status 0 is no refusal: the bet stays reserved but unpaid, and the same challenge may be
  // repeated.
  first.error(0, '');
  expect([before - credits(), race.userChallengeLDB]).toEqual([0, true]);
  const second = send(9);
  expect([second.sent, second.date]).toEqual([2, first.date]);
  second.success(challenge(1));
  // The news has it, too.
  race.payBet(first.date);
  expect([before - credits(), race.userChallengeLDB]).toEqual([500, false]);
  expect(send(9).date).not.toBe(first.date);
});

test('no letter invites to a challenge whose bet is out already', () => {
  const { race, gamedoniaCtl, userData } = controller;
  race.isLoggedToGame = true;
  race.isLoggedToGamedonia = true;
  userData.changeYourBet(6000);
  race.setUpChallenge({ userId: 9, email: 'b@example.org', nameFirst: 'B', nameLast: 'C' }, false);
  // Ends the sending, which would block the letter by itself, and leaves the 6000 reserved:
  // another 6000 would make 12,000 of 10,000 credits.
  vi.mocked(gamedoniaCtl!.sendChallenge).mock.lastCall![1].error(0, '');
  race.sendChallengeViaEmail('d@example.org');
  expect(gamedoniaCtl!.sendChallengeViaEmail).not.toHaveBeenCalled();
  // 4000 and the reserved 6000 are exactly the 10,000 credits, which is still allowed.
  userData.changeYourBet(4000);
  race.sendChallengeViaEmail('d@example.org');
  expect(gamedoniaCtl!.sendChallengeViaEmail).toHaveBeenCalledOnce();
});

test('a race brings points, credits and, from a certain number on, a rank', () => {
  const { race, userData, dataProvider } = controller;
  // 49,000 and the race's 1200 make 50,200, enough for the next rank, whose badge adds its own
  // credits.
  userData.changeTotalPoints(49000);
  race.updateRacePointsInfo([points]);
  expect(userData.data).toMatchObject({ totalPoints: 50200, userRanking: 'Intermediate' });
  const badge = dataProvider.getBadgeByName('intermediate')!;
  expect(credits()).toBe(10000 + 1200 + badge.credits);
  controller.badgesController.unlockBadge('intermediate');
  expect(dataProvider.getUserGameData().game.badges).toHaveLength(1);
});

test('rank and speed leave with their user', () => {
  const { userData } = controller;
  userData.changeTotalPoints(150_000);
  userData.changeTopSpeedUser(200);
  userData.reset();
  expect(userData.data).toMatchObject({ userRanking: 'Beginner', topSpeedUser: 0 });
});

test.each([
  [4, true],
  [5, true],
  [6, false],
])('the fifth win %i days after the first breaks the record: %s', (days, isRecord) => {
  const { gameCustomDataController: progress, userData, dataProvider } = controller;
  userData.changeTotalPoints(200000);
  // Months count from 0, so this is 29 January, 20:00 local time, and the fifth win falls in
  // February.
  const first = new Date(2026, 0, 29, 20).getTime();
  vi.spyOn(clock, 'now').mockReturnValue(first);
  for (let win = 0; win < 4; win++) progress.checkChallengeWinFrequency();
  vi.spyOn(clock, 'now').mockReturnValue(first + days * 24 * 3600_000);
  progress.checkChallengeWinFrequency();
  expect(Boolean(dataProvider.badgeExistsInUser('record-breaker'))).toBe(isRecord);
  // The fifth win empties the list whether or not it came in time.
  expect(progress.getGameData().challengeWinFrequency).toEqual([]);
});
