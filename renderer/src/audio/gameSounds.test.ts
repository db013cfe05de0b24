/*
 * Runs the sounds of a race against a fake howler and a clock moved by hand. The fake logs what is
 * played, stopped, muted and changed, and the tests compare these logs with what a car's state
 * should cause. Sounds are numbered in the order of play, across all cars of a test.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { Object3D } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import type { RaceSimulation } from '../game/types';
import { GameSounds } from './gameSounds';

const sheets: string[] = [];
let played: string[] = [];
/** Which of them, counted from 1. */
let stopped: number[] = [];
let muted: number[] = [];
let isLoaded: boolean;
const change = vi.fn();
vi.mock('howler', () => ({
  Howl: class {
    constructor() {
      sheets.push('made');
    }
    /**
     * push returns the new length, which serves as the sound's id. The digit is cut off because
     * which of the three shift sounds is heard is random.
     */
    play = (sprite: string) => played.push(sprite.replace(/\d/, ''));
    state = () => (isLoaded ? 'loaded' : 'loading');
    volume = change;
    rate = change;
    fade() {}
    stop = (id: number) => stopped.push(id);
    mute = (_isMuted: boolean, id: number) => muted.push(id);
    unload = () => sheets.push('unloaded');
  },
}));

let clock: ManualTime;
/**
 * Camera and car both stay at the origin, so distance takes nothing off the volume.
 */
const controller = {
  paths: { assets: '' },
  view: { camera: new Object3D() },
} as unknown as ViewsAndUI;

function makeCar() {
  const state = {
    wheels: { engineOut: { rpm: 700 }, tireOut: { rpm: 0 } },
    road: { rpm: 0 },
    shifting: false,
    acceleration: 0,
  };
  const carSim = state as unknown as RaceSimulation;
  const sounds = new GameSounds({ controller, carSim, car: new Object3D(), masterVolume: 1 });
  sounds.start();
  return { state, sounds };
}

beforeEach(() => {
  clock = new ManualTime();
  useTimeSource(clock);
  played = [];
  stopped = [];
  muted = [];
  sheets.length = 0;
  isLoaded = true;
  change.mockClear();
});
afterEach(() => useTimeSource());

test('two cars that shift together are heard once each, and decode one sheet, which goes after a while', () => {
  const cars = [makeCar(), makeCar()];
  for (const { state } of cars) state.shifting = true;
  // These 600 ms are shorter than the second for which a shift is not repeated, and end before the
  // idle loops begin.
  for (let frame = 0; frame < 30; frame++) {
    for (const { sounds } of cars) sounds.update();
    clock.advance(20);
  }
  expect(played.toSorted()).toEqual(['shift', 'shift', 'start', 'start']);
  for (const { sounds } of cars) sounds.stop();
  clock.advance(30_000);
  // Comes 30 seconds into the sheet's last minute and cancels its unloading; the minute starts
  // anew when this car stops.
  const next = makeCar();
  clock.advance(60_000);
  next.sounds.stop();
  expect(sheets).toEqual(['made']);
  clock.advance(60_000);
  expect(sheets).toEqual(['made', 'unloaded']);
});

test('the engine follows the revs and the tyres the road, once the sheet has loaded', () => {
  const { state, sounds } = makeCar();
  isLoaded = false;
  sounds.update();
  clock.advance(1000);
  expect(played).toEqual(['start', 'idle', 'intake', 'low', 'mid']);
  state.wheels.engineOut.rpm = 6000;
  sounds.update();
  // While the sheet loads, changes are dropped, not queued.
  expect(change).not.toHaveBeenCalled();
  isLoaded = true;
  sounds.update();
  // Sound 5 is mid, whose rate at 6000 rpm is 1 + 6000 / 7500.
  expect(change.mock.calls).toContainEqual([1.8, 5]);
  change.mockClear();
  // The same revs again must not reach the player.
  sounds.update();
  expect(change).not.toHaveBeenCalled();

  // Twenty turns a second give a speed of about 45, well above the 15 at which rolling is heard.
  state.road.rpm = -60 * 20;
  state.acceleration = -0.001;
  for (let frame = 0; frame < 3; frame++) sounds.update();
  expect(played.slice(5)).toEqual(['roll', 'screech']);

  // The race is paused, and ends, while the tyres still fade away.
  state.road.rpm = 0;
  sounds.update();
  sounds.pause();
  sounds.stop();
  // Longer than the 80 ms fade of stop, but shorter than the second that roll and intake would
  // have taken, so it is stop that must end these as well.
  clock.advance(100);
  const all = [1, 2, 3, 4, 5, 6, 7];
  expect([muted.toSorted(), stopped.toSorted()]).toEqual([all, all]);
});
