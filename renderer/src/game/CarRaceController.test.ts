/*
 * Runs the real CarRaceController and its simulations against stubbed sounds, pause, dashboard and
 * app controller, to check when a race ends, who is heard and whether the brake test begins. Time
 * moves when a test ticks tweenerPhysics, which steps the cars and times the banner. Each test
 * gets a new race whose two cars are already on that clock.
 */
import { Object3D } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { tweenerPhysics } from '../util/tween-clocks';
import { CarRaceController } from './CarRaceController';

/**
 * Names of the cars whose sounds were started, in order; hoisted so that it exists before the
 * mocked modules load.
 */
const heard = vi.hoisted((): (string | undefined)[] => []);
vi.mock('../audio/gameSounds', () => ({
  GameSounds: class {
    constructor(private readonly options: { carSim: { name?: string } }) {}
    start() {
      heard.push(this.options.carSim.name);
    }
    stop() {}
    update() {}
  },
}));
vi.mock('./utils/PauseController', () => ({
  PauseController: class {
    addCallback() {}
    setDesire() {}
    onEnterFrame() {}
    dispose() {}
  },
}));
vi.mock('./gui/CarDashboardInstruments', async () => {
  const control = () => ({ onDown() {}, onUp() {}, onSelect() {} });
  // The dashboard must be a real scene node, because the race adds it to guiScene.
  const { Object3D: Node } = await import('three');
  return {
    CarDashboardInstruments: class extends Node {
      carStopped = false;
      gasButton = control();
      brakePedal = control();
      nitroButton = { ...control(), nitroTimerValue: { setValue() {} } };
      raceTimer = { reset() {} };
      changeMode = vi.fn();
      setIdealShiftingRpms() {}
      /**
       * Never reports ready, so beforeEach has to reset the race itself and onEnterFrame leaves
       * the dashboard alone.
       */
      load() {}
      override dispose() {}
    },
  };
});

/** Its last input never comes. */
const ENDLESS = '{"events":[0,5,1000000000,3]}';
const onRaceEnd = vi.fn();
let race: CarRaceController;
let onBannerShown: () => void;

/**
 * 200 steps of 5 ms make a second. The frame comes once, after them all, so the opponent's
 * patience is checked at the end of a run.
 */
const run = (seconds: number) => {
  for (let step = 0; step < 200 * seconds; step++) tweenerPhysics.tick(5);
  race.onEnterFrame();
};

beforeEach(() => {
  onRaceEnd.mockClear();
  const controller = {
    badgesController: { unlockBadge() {} },
    car: { root: new Object3D() },
    dataProvider: { computeGameAccelerationBonus: () => 1, computeGameBrakingBonus: () => 1 },
    gameCustomDataController: { checkConsecutiveChallengeRaceWins() {} },
    guiTop2d2: {
      hide() {},
      showBeginBrakeTest(done: () => void) {
        onBannerShown = done;
      },
    },
    paths: {},
    userData: {
      changeGameSplashMessagePostRaceSubtitle() {},
      listenToTopSpeedUser() {},
      stopListeningToTopSpeedUser() {},
    },
  } as unknown as ViewsAndUI;
  race = new CarRaceController({
    controller,
    guiScene: new Object3D(),
    createMeshForCarSim: () => new Object3D(),
    destroyMeshForCarSim() {},
    onRaceEnd,
    distanceEventActions: [() => {}, () => {}, () => {}],
    opponentRaceData: ENDLESS,
  } as unknown as ConstructorParameters<typeof CarRaceController>[0]);
  race.reset();
  for (const car of race.carSims) car.start();
});
// The clock outlives the test; disposing takes the cars' steps off it.
afterEach(() => race.dispose());

test('the dashboard lives until the player’s own car has stopped', () => {
  race.opponent!.endRace();
  expect([race.gui.carStopped, onRaceEnd.mock.calls.length]).toEqual([false, 0]);
  race.player.endRace();
  expect([race.gui.carStopped, onRaceEnd.mock.calls.length]).toEqual([true, 1]);
});

test('an opponent is heard from the second race on, and not in a race alone after that', () => {
  const races = [ENDLESS, null].map((recording) => {
    heard.length = 0;
    race.opponentRaceData = recording;
    race.reset();
    race.startRace();
    return [...heard];
  });
  expect(races).toEqual([['player', 'opponent'], ['player']]);
});

test('an opponent who never stops ends the race half a minute after the player', () => {
  race.player.endRace();
  // 29,000 ms is within the opponent's 30,000, and 31,000 is past it. The input still to come
  // keeps isAbandoned false, so that cannot end the race sooner.
  run(29);
  expect(onRaceEnd).not.toHaveBeenCalled();
  run(2);
  expect(onRaceEnd).toHaveBeenCalledOnce();
});

test.each([
  ['begins after its banner', true, () => {}],
  ['does not begin in a race that was left', false, () => race.abandon()],
  ['does not begin when the cars stand', false, () => race.carSims.forEach((car) => void car.endRace())],
])('the brake test %s', (_, begins, happen) => {
  race.player.distanceEvents[0]!.action();
  happen();
  // Calls back even after a cancelled banner, which the race must then ignore.
  onBannerShown();
  run(2);
  const modes = vi.mocked(race.gui.changeMode).mock.calls.map(([mode]) => mode);
  expect(modes.includes('braking')).toBe(begins);
});

test('cars that have left the race do not stop in it any more', () => {
  run(1);
  race.abandon();
  // Far enough from the start for a car that stands to have finished.
  for (const car of race.carSims) car.tirePosition = 200;
  // A single step would end both races if the cars were still on the clock.
  run(1);
  expect(onRaceEnd).not.toHaveBeenCalled();
});
