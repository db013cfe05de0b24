/*
 * Runs the camera manager against a fake controller and lets each test set the gap between the
 * cars and the distance driven. Poses and clips go into one list, shown, so their order can be
 * compared. Clips end only when a test calls endClip, and view times are measured on the physics
 * clock that drive ticks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { tweenerPhysics } from '../../util/tween-clocks';
import { CameraManagerAlternate } from './cameraManagerAlternate';

let camera: CameraManagerAlternate;
let gap: number;
let distance: number;
let shown: string[];
let endClip: (() => void) | undefined;
const restoreFilm = vi.fn();
const root = { scale: { x: 1 } };

beforeEach(() => {
  gap = 0;
  distance = 100;
  shown = [];
  endClip = undefined;
  root.scale.x = 1;
  restoreFilm.mockClear();
  const names = ['shifting-normal', 'shifting-noses', 'braking-normal', 'braking-end'];
  const controller = {
    car: { root },
    cameraData: Object.fromEntries(names.map((name) => [`game-${name}`, { orbit: name }])),
    useCameraData: (name: unknown) => shown.push(name as string),
    reframeInstantly() {},
    movieMaker: {
      keepFilm: () => restoreFilm,
      setFps() {},
      seekMovie() {},
      setClipsByNames: ([name]: string[]) => shown.push(name!),
    },
    moviePreviewPlayer: {
      start(done: () => void) {
        endClip = done;
      },
      stop() {},
    },
  } as unknown as ViewsAndUI;
  camera = new CameraManagerAlternate({
    controller,
    getDeltaBetweenCars: () => ({ x: gap }),
    getPlayerRaceDistance: () => distance,
  });
  camera.setPlayerCount(2);
  camera.changeMode(camera.modes.SHIFTING_DYNAMIC_FAR);
});

afterEach(() => {
  vi.restoreAllMocks();
});

function drive(milliseconds: number): void {
  for (let passed = 0; passed < milliseconds; passed += 20) {
    // The clock goes first, since the manager compares its time with that of the last change of
    // view.
    tweenerPhysics.tick(20);
    camera.onEnterFrame();
  }
}

test('cars that pass each other are shown from one side for a second at least', () => {
  gap = 5;
  drive(1000);
  for (const next of [0.2, 0.8, 0.2, 0.8]) {
    gap = next;
    drive(300);
  }
  // A gap of 0.2 switches to the noses at once; 0.8 asks for the chase 300 ms later but is held
  // off, and gets it only in the last stretch, when 1000 ms have passed.
  expect(shown).toEqual(['shifting-normal', 'shifting-noses', 'shifting-normal']);
  gap = 0;
  distance = 40;
  // Level cars at 40 metres are still within the start area of 50, so the chase stays.
  drive(2000);
  expect(shown).toHaveLength(3);
});

test('whoever is alone sees a clip, and then the chase again', () => {
  // Zero picks index 0 of the shots, which is the roof.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  // The chase range excludes its ends, so exactly -20 is already too far and leads to a clip.
  gap = -20;
  drive(1500);
  gap = -5;
  endClip!();
  drive(100);
  expect(shown).toEqual(['shifting-normal', 'game-action-roof', 'shifting-normal']);
  camera.changeMode(camera.modes.BRAKING);
  drive(20);
  expect(root.scale.x).toBe(0.5);
  camera.changeMode(camera.modes.BRAKING_END);
  drive(20);
  expect(root.scale.x).toBe(1);
});

test('a race that is left takes nothing along, and the user has the old film back', () => {
  camera.playIntro(() => {});
  drive(20);
  camera.changeMode(camera.modes.SHIFTING_STATIC_SHOT);
  drive(20);
  // Kept because the next playIntro replaces endClip; its race number is outdated by then, so
  // calling it changes nothing.
  const endOld = endClip!;
  camera.stop();
  expect(restoreFilm).toHaveBeenCalledTimes(1);
  camera.playIntro(() => {});
  endOld();
  expect(camera.mode).toBe(camera.modes.INTRO);
});
