/*
 * Runs the movie maker and the preview player on a hand-made controller, with a clock that moves
 * only when a test advances it. Clips come in by way of the data signal: load() turns names into
 * pairs of camera poses and dispatches them. What the code under test hands back is caught in two
 * places, the slots for GIF clips and the pose that was applied last. The player moves on only
 * when a test advances the clock and then dispatches a frame.
 */
import { Signal } from '@talvino/signal';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CameraPoses, CameraViewData } from '../camera/camera-data';
import type { SceneSettings } from '../loading/DataDecorator';
import type { ViewsAndUI } from '../ViewsAndUI';
import { MovieMakerDecorator } from './MovieMakerDecorator';
import { MoviePreviewPlayerDecorator } from './MoviePreviewPlayerDecorator';

let clock: ManualTime;
let controller: ViewsAndUI;
const slots: Record<number, unknown> = {};
let pose: CameraViewData | undefined;

/**
 * The name 'a' gives the poses 'a-start' and 'a-stop'. The extra poses are spread in last, so they
 * can add half a pair, such as 'roof-start' without a stop, which must not become a clip.
 */
function load(names: string[], poses: CameraPoses = {}): void {
  const ends = names.flatMap((name) => [`${name}-start`, `${name}-stop`]);
  controller.cameraData = { ...Object.fromEntries(ends.map((name) => [name, { orbit: {} }])), ...poses };
  controller.onDataLoadedSignal.dispatch({ cameras: controller.cameraData });
}

const playingClip = () => controller.movieMaker.seekMovie(0.5)?.name;

beforeEach(() => {
  clock = new ManualTime();
  useTimeSource(clock);
  pose = undefined;
  controller = {
    onDataLoadedSignal: new Signal<[SceneSettings]>(),
    onEnterFrameSignal: new Signal(),
    dataProvider: {
      setMovieClips1: (clips: unknown) => Object.assign(slots, { 1: clips }),
      setMovieClips2: (clips: unknown) => Object.assign(slots, { 2: clips }),
      setMovieClips3: (clips: unknown) => Object.assign(slots, { 3: clips }),
    },
    massiveText: { changeText: vi.fn(), setEditability: vi.fn() },
    useCameraData(applied: CameraViewData) {
      pose = applied;
    },
    reframeInstantly: vi.fn(),
    enableInteractivity: vi.fn(),
  } as unknown as ViewsAndUI;
  MovieMakerDecorator(controller, { fps: 15 });
  MoviePreviewPlayerDecorator(controller);
});

afterEach(() => useTimeSource());

test('poses with a start and a stop are clips: for the library, or for their place in a GIF', () => {
  load(['gif-2-a', 'gif-x-b', 'gif-4-c', 'hood', 'gif-1-d', 'gif-3-e'], { 'roof-start': {} });
  const { movieMaker } = controller;
  expect(Object.keys(movieMaker.clipLibrary)).toEqual(['hood']);
  expect(slots).toMatchObject({
    1: [{ name: 'gif-1-d' }],
    2: [{ name: 'gif-2-a' }],
    3: [{ name: 'gif-3-e' }],
  });
  expect(movieMaker.clips.map(({ name }) => name)).toEqual(['gif-1-d', 'gif-2-a', 'gif-3-e']);
  // Three clips of 1.5 seconds last 4.5. The time 4.6 wraps round to 0.1, which is 1.5 frames at
  // 15 per second and comes down to frame 1.
  expect([movieMaker.getDuration(), movieMaker.getQuantizedMovieTime(4.6)]).toEqual([4.5, 1 / 15]);
  // 0.95 of 4.5 seconds is 4.275, past the 3 seconds where the last clip begins. The end itself
  // belongs to no clip.
  expect(movieMaker.seekMovie(0.95)?.name).toBe('gif-3-e');
  expect(movieMaker.seekMovie(1)).toBeUndefined();
  // The slot keeps an entry of its own: a text given to the maker's clip does not show up there.
  movieMaker.clips[2]!.massiveText = 'WOW';
  expect(slots[3]).toEqual([{ name: 'gif-3-e', duration: 1.5 }]);
});

test('a film gets as long as its list, and needs every clip in it', () => {
  load(['a', 'b', 'c']);
  const { movieMaker } = controller;
  movieMaker.setClipsByNames(['a', 'b', 'c']);
  // A new list replaces the old one, so the film shrinks from 4.5 to 1.5 seconds.
  movieMaker.setClipsByNames(['b']);
  expect([playingClip(), movieMaker.getDuration()]).toEqual(['b', 1.5]);
  expect(() => movieMaker.setClipsByNames(['gone'])).toThrow('No clip!');
});

test('the camera takes the short way round', () => {
  // From 0.95 to 0.05 the short way is 0.1 forwards through 1, not 0.9 back. Half the time covers
  // three quarters of the way, as v shows: 0.95 + 0.075 is 1.025, which wraps to 0.025.
  load([], { 'turn-start': { orbit: { u: 0.95, v: 0 } }, 'turn-stop': { orbit: { u: 0.05, v: 1 } } });
  controller.movieMaker.seekClip({ name: 'turn', duration: 1.5 }, 0.75);
  expect(pose!.u).toBeCloseTo(0.025);
  expect(pose!.v).toBeCloseTo(0.75);
});

test('a film runs once for whoever waits for its end, else until it is stopped', () => {
  load(['a']);
  const { movieMaker, moviePreviewPlayer, onEnterFrameSignal } = controller;
  movieMaker.setClipsByNames(['a']);
  const seek = vi.spyOn(movieMaker, 'seekMovie');
  const play = (milliseconds: number) => {
    clock.advance(milliseconds);
    onEnterFrameSignal.dispatch();
  };
  moviePreviewPlayer.start();
  for (const milliseconds of [10, 990, 1000]) play(milliseconds);
  // The frame at 10 ms seeks nothing. At 1000 ms the film is at 1 / 1.5; at 2000 ms it has wrapped
  // to 0.5 seconds, cut to frame 7, and 7 / 15 / 1.5 is 0.31.
  expect(seek.mock.calls.flat().map((at) => at.toFixed(2))).toEqual(['0.67', '0.31']);
  moviePreviewPlayer.stop();

  const done = vi.fn();
  moviePreviewPlayer.start(done);
  play(1400);
  expect(done).not.toHaveBeenCalled();
  play(2000);
  // A frame after the end must not call back a second time.
  play(2000);
  expect(done).toHaveBeenCalledTimes(1);
  expect(moviePreviewPlayer.isPlaying()).toBe(false);
});
