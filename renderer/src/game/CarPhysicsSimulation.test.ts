/*
 * Drives simulated cars through whole races and checks that a recording, played back, gives the
 * same race again. All cars run on the shared physics clock, which the helpers here tick by hand
 * in steps of 5 ms, so results do not depend on real time. Inputs go in through userInput or from
 * a recording, and what was accepted is read from newRaceData.
 */
import { Multi } from '@talvino/power-band-curves';
import races from '@talvino/sample-assets/src/people/races.json';
import { afterEach, expect, test, vi } from 'vitest';
import curves from '../../assets/data/game-car-power-band-curves/high-peaks-spinout.json';
import { tweenerPhysics } from '../util/tween-clocks';
import { CarPhysicsSimulation } from './CarPhysicsSimulation';
import { EVENTS, RaceDataModel } from './utils/RaceDataModel';

const gearRpmToHpCurves = curves.map((anchors) => new Multi(anchors));
/**
 * In milliseconds of simulated time; it keeps a car that does not stop from looping for ever.
 */
const LONGEST_RACE = 60_000;
let cars: CarPhysicsSimulation[] = [];

afterEach(() => {
  // The clock outlives a test, so the cars made on it are disposed of after each one.
  for (const car of cars) car.dispose();
  cars = [];
  vi.restoreAllMocks();
});

function makeCar(raceDataString?: string, accelerationBonus = 1): CarPhysicsSimulation {
  const onCarStop = vi.fn();
  const car: CarPhysicsSimulation = new CarPhysicsSimulation({
    gearRpmToHpCurves,
    raceDataString,
    onCarStop,
    distanceEvents: [{ distance: 805, action: () => car.logFinishTime() }],
  });
  // Bonuses are set for a new race only; a replay keeps what its recording brings.
  if (!raceDataString) Object.assign(car.raceData, { accelerationBonus, brakingBonus: 1 });
  cars.push(car);
  return car;
}

function run(milliseconds: number): void {
  // Whole steps only: 1235 ms are 247 ticks, and a remainder would be rounded up to one more.
  for (let passed = 0; passed < milliseconds; passed += 5) tweenerPhysics.tick(5);
}

function runToStop(car: CarPhysicsSimulation): void {
  for (let passed = 0; passed < LONGEST_RACE && car.started; passed += 5) tweenerPhysics.tick(5);
  // Tells a race that has ended from one that merely used up the time limit.
  expect(car.newRaceData.finalized).toBe(true);
}

test('recorded races replay to the step', () => {
  for (const [driver, { race, racePoints }] of Object.entries(races)) {
    const text = JSON.stringify(race);
    const car = makeCar(text);
    car.start();
    runToStop(car);
    const replayed = JSON.parse(car.newRaceData.stringify());
    // Rounded to three decimals for the comparison with the stored race; the other values are
    // compared as they are.
    replayed.finishDistance = Number(replayed.finishDistance.toFixed(3));
    // The driver is put on both sides so that a failure names the race.
    expect({ driver, ...replayed }).toEqual({ driver, ...race });
    expect(car.points.getPoints()).toEqual(racePoints);
    car.stop();
  }
});

/** Idles, plays with the gas until GO, and shifts when the engine is where it should be. */
function drive(car: CarPhysicsSimulation): void {
  car.userInput(EVENTS.gasEnd);
  car.userInput(EVENTS.brakesEnd);
  car.start();
  run(1235);
  for (const code of [EVENTS.gasStart, EVENTS.gasEnd]) car.userInput(code);
  run(1000);
  car.userInput(EVENTS.gasEnd);
  run(2000);
  for (const code of [EVENTS.clutchEnd, EVENTS.shiftUp, EVENTS.gasStart]) car.userInput(code);
  const ideal = car.calculateIdealShiftingRpms();
  while (car.tirePosition < 1225) {
    tweenerPhysics.tick(5);
    // Without the check for a running shift, the input would be repeated on each tick until the
    // gear changes.
    if (!car.shifting && car.gear < 6 && car.engine.rpm > ideal[car.gear]!) car.userInput(EVENTS.shiftUp);
    // Given on each tick in third gear, though nitro works once: the repeats must leave no trace
    // in the recording.
    if (car.gear === 3) car.userInput(EVENTS.useNitro);
  }
  // Braking starts at 1225, well after the finish, and the car comes to rest near 1304.86.
  for (const code of [EVENTS.brakesStart, EVENTS.gasEnd, EVENTS.clutchStart]) car.userInput(code);
  runToStop(car);
}

test('a driven race replays to the last digit, here and everywhere, the second time too', () => {
  const car = makeCar(undefined, 1.2);
  drive(car);
  const recording = car.newRaceData.stringify();
  const { tirePosition } = car;
  // Compared exactly: a difference in the last digit would grow over the thousands of steps of a
  // replay.
  expect([car.newRaceData.finishDistance, tirePosition]).toEqual([805.0238878485983, 1304.858767889256]);
  expect(car.newRaceData.events.slice(0, 4).map(({ time }) => time)).toEqual([0, 0, 0, 0]);

  // A reset that left anything behind would change the second recording.
  car.reset();
  drive(car);
  expect([car.newRaceData.stringify(), car.tirePosition]).toEqual([recording, tirePosition]);

  const opponent = makeCar(recording);
  // Twice with the same car, so playing a recording must not use it up.
  for (let race = 0; race < 2; race++) {
    opponent.reset();
    opponent.start();
    runToStop(opponent);
    expect([opponent.newRaceData.stringify(), opponent.tirePosition]).toEqual([recording, tirePosition]);
  }
});

test('inputs that cannot be done are neither done nor recorded, and stop nobody', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { useNitro, gasStart, shiftUp, clutchEnd } = EVENTS;
  const recording = new RaceDataModel();
  // Holds an unknown type, a clutch release that is not accepted and a second nitro; of the six
  // events three remain.
  for (const [type, time] of [
    [gasStart, 0],
    [99, 0],
    [clutchEnd, 500],
    [useNitro, 600],
    [useNitro, 700],
    [shiftUp, 3000],
  ] as const) {
    recording.addEvent(type, time);
  }
  const car = makeCar(recording.stringify());
  // Before the start enact() throws, whereas userInput() does take gas and brakes then, as drive()
  // shows.
  expect(() => car.enact(gasStart)).toThrow('Not started yet!');
  car.start();
  expect(() => car.userInput(clutchEnd)).toThrow('Early start');
  // One step beyond the last event at 3000.
  run(3005);
  expect(car.newRaceData.events.map(({ type }) => type)).toEqual([gasStart, useNitro, shiftUp]);
  expect(warn).toHaveBeenCalledTimes(2);
});

test('a recording that never brakes leaves a car that nobody has to wait for', () => {
  const { events, ...results } = Object.values(races)[0]!.race;
  // Cuts off the last six events, the braking among them, and leaves the stored results as they
  // were.
  const unfinished = makeCar(JSON.stringify({ ...results, events: events.slice(0, -6) }));
  unfinished.start();
  run(8000);
  expect(unfinished.isAbandoned).toBe(false);
  // 30 seconds in all, after which the car that still rolls counts as abandoned.
  run(22_000);
  expect([unfinished.isAbandoned, unfinished.tirePosition > 1305]).toEqual([true, true]);
  unfinished.endRace();
  expect([unfinished.isAbandoned, unfinished.started]).toEqual([false, false]);
});

test('a race that is left in the middle of a shift leaves the next one in neutral', () => {
  const car = makeCar();
  car.start();
  car.userInput(EVENTS.gasStart);
  run(3000);
  car.userInput(EVENTS.shiftUp);
  run(1000);
  expect(car.gear).toBe(1);
  car.userInput(EVENTS.shiftUp);
  run(50);
  car.reset();
  // As long as the first shift was given to finish, so a shift that survived the reset would show
  // up as a gear.
  run(1000);
  expect([car.gear, car.shifting, car.tirePosition]).toEqual([0, false, 0]);
});
