/*
 * Drives a RaceCoordinator with a car simulation and a stub dashboard whose hooks feed the
 * player's input, on a clock that the tests advance by hand. beforeEach builds a fresh race and
 * resets it, so the driving tests begin at the start line with 'nothing' already in shown. The
 * last tests judge plain objects that have little more than a finish time and distance.
 */
import { Multi } from '@talvino/power-band-curves';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import curves from '../../assets/data/game-car-power-band-curves/high-peaks-spinout.json';
import { GsapValue } from '../ui/controllers/GsapValue';
import { tweenerPhysics } from '../util/tween-clocks';
import { CarPhysicsSimulation } from './CarPhysicsSimulation';
import { RaceCoordinator, type RacePanel } from './RaceCoordinator';
import type { ControlHooks, RaceSimulation } from './types';
import { EVENTS } from './utils/RaceDataModel';

let isPaused: boolean;
let player: CarPhysicsSimulation;
let gui: RacePanel;
let race: RaceCoordinator;
/** What the dashboard was told. */
let shown: (string | number)[];

const control = (down?: number, up?: number, select?: number): ControlHooks => {
  const drive = (code?: number) => () => {
    if (code !== undefined && !isPaused) player.userInput(code);
  };
  return { onDown: drive(down), onUp: drive(up), onSelect: drive(select) };
};
const run = (seconds: number) => {
  // 200 ticks of 5 make 1000 to a second, so run(1.5) is 300 ticks.
  for (let i = 0; i < 200 * seconds; i++) tweenerPhysics.tick(5);
};

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  isPaused = false;
  shown = [];
  player = new CarPhysicsSimulation({ gearRpmToHpCurves: curves.map((anchors) => new Multi(anchors)) });
  gui = {
    gasButton: control(EVENTS.gasStart, EVENTS.gasEnd),
    brakePedal: control(EVENTS.brakesStart, EVENTS.brakesEnd),
    nitroButton: {
      ...control(undefined, undefined, EVENTS.useNitro),
      nitroTimerValue: new GsapValue({ durationOut: 3, deterministic: true }),
    },
    raceTimer: { announce: (count) => shown.push(count), reset() {} },
    setIdealShiftingRpms() {},
    updateProgressIndicator() {},
    // Calls back at once: reset does its work in this callback, and without the call neither the
    // controls nor the car would be reset.
    changeMode(name, done) {
      shown.push(name);
      done?.();
    },
  };
  race = new RaceCoordinator([player], gui, { isPaused: () => isPaused, setDesire() {} });
  race.reset();
});
afterEach(() => player.dispose());

test('the first gas counts down, the car launches at GO, and nobody can let go of the gas then', () => {
  race.startRace();
  // A press while paused must start nothing: a second later the countdown still has not begun.
  isPaused = true;
  gui.gasButton.onDown();
  isPaused = false;
  run(1);
  expect(shown).toEqual(['nothing', 'starting']);
  gui.gasButton.onDown();
  // The 3 comes with the press and GO three seconds after it, so the car is still in gear 0 here.
  run(2.9);
  expect(player.gear).toBe(0);
  run(1);
  expect(shown.slice(2)).toEqual([3, 2, 1, 0, 'shifting']);
  expect(player.gear).toBe(1);
  // At GO the coordinator has emptied this hook, so the release is not passed on to the car.
  gui.gasButton.onUp();
  run(3);
  expect(player.tirePosition).toBeGreaterThan(20);
});

test('the nitro works once, and the brake holds once it is pressed', () => {
  race.startRace();
  gui.gasButton.onDown();
  run(5);
  gui.nitroButton.onSelect();
  gui.nitroButton.onSelect();
  run(4);
  expect(gui.nitroButton.nitroTimerValue.value).toBe(0);
  race.goToBraking();
  gui.brakePedal.onDown();
  // goToBraking has emptied onUp, so no brakesEnd is sent and the car still comes to a stand.
  gui.brakePedal.onUp();
  run(6);
  expect(player.road.rpm).toBeCloseTo(0);
  const types = player.newRaceData.events.map(({ type }) => type);
  expect(types.filter((type) => type === EVENTS.useNitro)).toHaveLength(1);
  expect(types.slice(-3)).toEqual([EVENTS.clutchStart, EVENTS.gasEnd, EVENTS.brakesStart]);
});

test('a reset in the middle of the countdown ends it, and the next race begins like the first', () => {
  race.startRace();
  gui.gasButton.onDown();
  run(1.5);
  // 3 and 2 have been announced; the step to 1 is pending and has to find its run outdated.
  race.reset();
  run(5);
  expect(shown.filter((entry) => typeof entry === 'number')).toEqual([3, 2]);
  race.startRace();
  gui.gasButton.onDown();
  run(4);
  expect(player.gear).toBe(1);
});

test.each<[string, [time?: number, distance?: number], [time?: number, distance?: number], 'win' | 'loss']>([
  ['the earlier one wins', [2000, 805], [2005, 805], 'win'],
  ['at the same time, the farther one wins', [2000, 805], [2000, 805.1], 'loss'],
  ['a full tie is the player’s', [2000, 805], [2000, 805], 'win'],
  ['who never arrived does not lead', [], [9000, 805], 'loss'],
  ['nobody arrived', [], [], 'loss'],
])('%s', (_, ...cars) => {
  // The rest parameter gathers the expected result too, as the last entry; it is taken off before
  // the others become cars.
  const result = cars.pop();
  const sims = (cars as [number?, number?][]).map(([finishTime, finishDistance], i) => ({
    newRaceData: { finishTime, finishDistance, stringify: () => String(i) },
  }));
  const judge = new RaceCoordinator(sims as unknown as RaceSimulation[], gui, {
    isPaused: () => false,
    setDesire() {},
  });
  judge.onRaceEnd();
  expect(judge.getLastResults()).toBe(result);
});
