/*
 * Exercises the assembled data provider on a bare controller: the car settings form, the garage
 * search, panorama lookups, the game record and the lists of players and challenges. Each test
 * gets a fresh controller, provider and user data, while one manual clock serves them all, so
 * answers given through timers arrive only when a test advances it. Spies can stand in for single
 * members because methods such as `submitCurrentCarSettings` call the others through
 * `controller.dataProvider`, the same object as `provider`.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { beforeEach, expect, test, vi } from 'vitest';
import type { CarRecord } from '../../car-types';
import type { ChallengeRecord } from '../../game/types';
import { Paths } from '../../util/Paths';
import { UserData } from '../account/UserData';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { CarSettingsForm } from './cars';
import { DataProvider } from './DataProvider';
import type { GamedoniaUser } from './game';
import type { PlacePrediction } from './maps';

const clock = new ManualTime();
useTimeSource(clock);

let controller: ViewsAndUI;
let provider: DataProvider;
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  controller = {
    paths: new Paths(),
    Renderer: { currentCar: { id: 7 } },
    race: { raceConfig: { race: { player: 0, enemy: 1, tie: 2 } } },
  } as ViewsAndUI;
  provider = controller.dataProvider = new DataProvider(controller);
  controller.userData = new UserData(controller);
});

const REQUIRED = 'Fill in required fields.';
// A row without a reason is a valid name, for which the answer is `undefined`. The names of 30 and
// 31 characters lie on either side of the upper limit, and `ab` lies just below the lower one.
test.each<[name: string, reason?: string]>([
  ['', REQUIRED],
  [' ', REQUIRED],
  ['ab', 'Car name must be\nat least 3 characters.'],
  ['abc'],
  ['#1 @home'],
  ['x'.repeat(30)],
  ['x'.repeat(31), 'Car name must be \nno longer than 30 characters.'],
  ['No. 1!', 'Car name must not use special characters (.).'],
])('a car may be called %j unless: %s', (enterAName, reason) => {
  const answer = vi.fn();
  const form: CarSettingsForm = { enterAName, displayCarInCommunity: false, shareCar: false };
  provider.validateCurrentCarSettings(form, answer);
  // A caller may rely on the answer coming after the call has returned; advancing the clock by 0
  // then runs the timer that gives it.
  expect(answer).not.toHaveBeenCalled();
  clock.advance(0);
  expect(answer.mock.calls).toEqual([[reason && { badFields: ['enterAName'], reason }]]);
});

test('a new car is named, saved and pictured, up to the first failure', () => {
  const car = { id: '', model: 'duxel' } as CarRecord;
  Object.assign(controller.Renderer, { currentCar: car, describeEdition: vi.fn() });
  // Fails once only. The name `a` is refused before anything is saved, so this failure is still
  // there for the first `Red`.
  const save = vi.spyOn(provider, 'saveCurrentCar').mockImplementationOnce((done) => done('offline'));
  const render = vi.spyOn(provider, 'saveRenderOfCurrentCar').mockImplementation((_custom, done) => done());
  const submit = (enterAName: string) => {
    const answer = vi.fn();
    provider.submitCurrentCarSettings({ enterAName, displayCarInCommunity: false, shareCar: true }, answer);
    clock.advance(0);
    return answer.mock.calls;
  };
  submit('a');
  expect(car.name).toBeUndefined();
  expect(submit('Red')).toEqual([['offline']]);
  expect(render).not.toHaveBeenCalled();
  save.mockImplementation((done) => {
    // The id appears during the save, as it does for a new car, so `carId` can be 7 at the end
    // only if it is read again after saving.
    car.id = 7;
    done();
  });
  expect(submit('Red')).toEqual([[]]);
  expect(car).toMatchObject({ name: 'Red', public: false, copyable: true });
  expect(controller.userData.data).toMatchObject({ carName: 'Red', carId: 7 });
  expect(render).toHaveBeenCalledOnce();
});

test('a search of the garage takes every character as it is', () => {
  const cars = ['Red (old)', 'Red'].map((name) => ({ name, model: 'duxel' }) as CarRecord);
  provider.setCarsInGarage(cars);
  // An opening bracket alone would be an invalid regular expression; here it has to match as plain
  // text, and in either case of letters.
  controller.userData.changeGameGarageSearch('(OLD');
  expect(provider.getCarsInGarageForGrid()).toEqual([cars[0]]);
  // The search still holds, but both cars are of the model `duxel`, so the two conditions together
  // leave nothing.
  controller.userData.changeGameGarageFilter('Pelso');
  expect(provider.getCarsInGarageForGrid()).toEqual([]);
});

const panorama = { id: 'p', latitude: 1, longitude: 2 };

test('a panorama is looked up once for a place, unless that failed', () => {
  const lookUp = vi.spyOn(provider, 'googlePanoramaByLocation');
  const answer = vi.fn();
  lookUp.mockImplementationOnce((_place, _options, callback) => callback(new Error('offline')));
  lookUp.mockImplementation((_place, _options, callback) => callback(undefined, panorama));
  provider.cachedPanoramaByLocation([1, 2], answer);
  provider.cachedPanoramaByLocation([1, 2], answer);
  // The options may be left out, as above. The place alone decides what is remembered: another
  // radius still gets the stored panorama.
  provider.cachedPanoramaByLocation([1, 2], { radius: 50 }, answer);
  // The failed lookup and the one after it answer at once through the mock, whereas the remembered
  // panorama waits for the clock. That makes two answers now and three after the advance, from two
  // lookups.
  expect(answer).toHaveBeenCalledTimes(2);
  clock.advance(0);
  expect(answer.mock.calls.map(([error, panorama]) => error?.message ?? panorama.id)).toEqual([
    'offline',
    'p',
    'p',
  ]);
  expect(lookUp).toHaveBeenCalledTimes(2);
});

test('a tile has an address also when a user took the panorama', () => {
  controller.paths.panoramaHosts = { tiles: 'tiles.example', photos: 'photos.example' };
  // The colon in the id has to be escaped, and `y` and `zoom` become 0 when they are not given.
  expect(provider.googlePanoramaUrl('F:-a', { x: 2 })).toMatch(
    /^https:\/\/tiles\.example\/cbk\?.*panoid=F%3A-a&output=tile&x=2&y=0&zoom=0/,
  );
});

test('places keep their order, each once, however their panoramas arrive', () => {
  const answers: (() => void)[] = [];
  vi.spyOn(provider, 'googleGeocode').mockImplementation(({ placeId = '' }, callback) => {
    const place = { id: placeId, latitude: Number(placeId), longitude: 0 };
    // Puts the newest answer first, so the loop below answers the last place before the first.
    answers.unshift(() => callback(undefined, [place]));
  });
  vi.spyOn(provider, 'googlePanoramaByLocation').mockImplementation(([latitude], _options, callback) =>
    latitude === 2 ? callback(new Error('at sea')) : callback(undefined, panorama),
  );
  const places = ['1', '2', '3', '1'].map((id) => ({ id, place_id: id, terms: [] }) as PlacePrediction);
  const found = vi.fn();
  provider.googleFilteredPanoramas(places, found);
  for (const answer of answers) answer();
  clock.advance(0);
  // Place 2 has no panorama and the second `1` is a repeat, which leaves the first and third
  // entries in the order given, reported in one call.
  expect(found.mock.calls).toEqual([[[places[0], places[2]]]]);
});

test('a game record is completed, whatever it lacks', () => {
  const record = { game: { parts: { brakes: [1, 3], tires: null }, cars: [null], badges: null } };
  // Handed over as a copy, since completing a record changes it in place.
  provider.setCustomGameData(JSON.parse(JSON.stringify(record)));
  const { game } = provider.getUserGameData();
  expect(game).toMatchObject({
    cars: [],
    badges: [],
    achievementProgress: { challengeWins: 0, carCulture: [] },
  });
  expect(game.parts.tires).toEqual([]);
  const { brakes, engines } = provider.getGameParts();
  // The tiers bought are positions in the category's list: `[1, 3]` marks the second and fourth
  // brakes.
  expect(brakes.filter(({ bought }) => bought)).toEqual([brakes[1], brakes[3]]);

  provider.commitGamePart('brakes', brakes[3]!);
  expect(provider.computeGameBrakingBonus()).toBeCloseTo(1.04);
  // An engine handed over as brakes: the car's entry for brakes becomes -1, and the one for
  // engines stays at 0.
  provider.commitGamePart('brakes', engines[1]!);
  expect(game.cars).toMatchObject([{ id: 7, parts: { brakes: -1, engines: 0 } }]);
  provider.setCustomGameData(null);
  expect(provider.getPartsCreditTotal()).toBe(0);
});

test('a car races with its own upgrades, whether it or the record comes first', () => {
  const profile = JSON.stringify({ game: { cars: [{ id: 7, parts: { engines: 5 } }], badges: [{}] } });
  const bonusOf = (id: number) => {
    Object.assign(controller.Renderer.currentCar!, { id });
    return provider.computeGameAccelerationBonus();
  };
  // No record has been handed over yet, so the car gets the neutral factor 1.
  expect(bonusOf(7)).toBe(1);
  provider.setCustomGameData(JSON.parse(profile));
  // Car 8 has no entry in the record and falls back to 1; returning to car 7 brings its 1.25 back,
  // so nothing of the previous car may linger.
  expect([bonusOf(7), bonusOf(8), bonusOf(7)]).toEqual([1.25, 1, 1.25]);
  expect(controller.userData.data.userBadges).toBe(1);
});

test('players and challenges that lack half of themselves are left out of the lists', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const players = [{ userId: 1 }, {}, null, { userId: 2 }].map((profile) => ({ profile }) as GamedoniaUser);
  provider.setDataGameLeaderboardFriends(players);
  // Ranks are counted after the incomplete profiles have gone, so user 2, fourth in the input, is
  // shown as `2.`.
  expect(provider.getDataGameLeaderboardFriends().map(({ labels }) => labels[0])).toEqual(['1.', '2.']);
  provider.setDataGameWinsLossesFriends([{ user: { userId: 1 } } as ChallengeRecord]);
  // The challenge lacks its opponent and is dropped; the row that remains is the one that precedes
  // the challenges, which is why the next test reads index 1.
  expect(provider.getDataGameWinsLossesFriends()).toHaveLength(1);
});

// The numbers are those of `raceConfig` above: 0 is the player, 1 the enemy and 2 a tie. A win of
// the player counts for the receiver of the challenge, so 0 gives its sender an `L`.
test.each([
  [0, 'L', 'W'],
  [1, 'W', 'L'],
  [2, 'T', 'T'],
  [undefined, '', ''],
])('a challenge won by %s is %j for its sender and %j for its receiver', (winner, sender, receiver) => {
  const side = (userId: number, nameFirst: string) => ({ userId, nameFirst, nameLast: 'Lee' });
  const challenge = { user: side(1, 'Ann'), opponent: side(2, 'Bob'), winner, bet: 5000 } as ChallengeRecord;
  const labels = [1, 2].map((userId) => {
    controller.userData.changeUserId(userId);
    provider.setDataGameWinsLossesFriends([challenge]);
    return provider.getDataGameWinsLossesFriends()[1]?.labels;
  });
  expect(labels).toEqual([
    [sender, 'Bob Lee', '5,000'],
    [receiver, 'Ann Lee', '5,000'],
  ]);
});
