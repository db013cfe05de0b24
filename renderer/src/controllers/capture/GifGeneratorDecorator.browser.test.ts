/*
 * Makes real GIFs in a browser, with a WebGL renderer and an empty scene, while the film and the
 * tone maps are fakes. `capture` plays the frame loop by dispatching the enter and exit signals
 * until the capture answers. The tests then look at the frame timing, the reported progress and
 * the moments sought in the film. After success and failure alike, they check that the camera
 * size, the render targets and the listeners are put back.
 */
import { Signal } from '@talvino/signal';
import { PerspectiveCamera, Scene, WebGLRenderer } from 'three';
import { expect, test, vi } from 'vitest';
import type { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import type { MovieMakerClip } from '../data-provider/scenery';
import type { ViewsAndUI } from '../ViewsAndUI';
import { GifGeneratorDecorator } from './GifGeneratorDecorator';

/**
 * Together they last 2.25 seconds, which at the 4 frames a second used here makes exactly 9
 * frames.
 */
const CLIPS: MovieMakerClip[] = [
  { name: 'first', duration: 1 },
  { name: 'second', duration: 1.25 },
];

/** Any picture serves: the tests do not look at the colours. */
const TABLE = Object.assign(document.createElement('canvas'), { width: 512, height: 512 }).toDataURL();

function createController() {
  // Holds the targets that are registered at the moment, so an empty set at the end shows that
  // none was left behind.
  const targets = new Set<PostProcessedRenderTarget>();
  const controller = {
    view: { renderer: new WebGLRenderer(), camera: new PerspectiveCamera() },
    sceneCarAndEnvironment: new Scene(),
    renderRegionRightFramedSquare: { width: 445, height: 375 },
    onEnterFrameSignal: new Signal(),
    onExitFrameSignal: new Signal(),
    paths: { assets: 'missing/' },
    setCameraSize: vi.fn(),
    reframeInstantly: vi.fn(),
    movieMaker: {
      getDuration: () => 2.25,
      seekMovie: vi.fn((share: number) => CLIPS[share * 2.25 < 1 ? 0 : 1]),
      seekClip: vi.fn((_clip: MovieMakerClip, _share: number) => {}),
    },
    toneMaps: {
      registerPostProcessedRenderTarget: (target: PostProcessedRenderTarget) => targets.add(target),
      unregisterPostProcessedRenderTarget: (target: PostProcessedRenderTarget) => targets.delete(target),
    },
    targets,
  };
  GifGeneratorDecorator(controller as unknown as ViewsAndUI, { fps: 4 });
  return controller as typeof controller & Pick<ViewsAndUI, 'captureGifData'>;
}

/** Lets frames pass until the capture has ended. */
async function capture(controller: ReturnType<typeof createController>, lutImagePath?: string) {
  const progress: number[] = [];
  const answers: [gif?: string, error?: Error][] = [];
  controller.captureGifData(
    { size: { width: 8, height: 8 }, ...(lutImagePath && { lutImagePath }) },
    (value) => progress.push(value),
    (...answer) => answers.push(answer),
  );
  // The last expectation throws until there is an answer, and `waitFor` then tries again. Each try
  // is one frame, and the pauses between them give the table's image time to load.
  await vi.waitFor(() => {
    controller.onEnterFrameSignal.dispatch();
    controller.onExitFrameSignal.dispatch();
    expect(answers).toHaveLength(1);
  });
  const [gif, error] = answers[0]!;
  return { gif, error, progress };
}

function expectAllPutBack({ setCameraSize, targets, ...controller }: ReturnType<typeof createController>) {
  // The capture has set the camera to 8 by 8, so the last call must bring back the size of the
  // framed square.
  expect(setCameraSize).toHaveBeenLastCalledWith(445, 375);
  expect(targets.size).toBe(0);
  expect(controller.onEnterFrameSignal.listenerCount + controller.onExitFrameSignal.listenerCount).toBe(0);
}

test('every moment of the film is taken, and each clip has its own colours', async () => {
  const controller = createController();
  const { gif, progress } = await capture(controller, TABLE);
  const film = new ImageDecoder({ data: (await fetch(gif!)).body!, type: 'image/gif' });
  // In microseconds: a quarter of a second for each frame at 4 frames a second.
  expect((await film.decode()).image.duration).toBe(250_000);
  // The curtain opens at 1: not before the GIF is there.
  expect(progress).toEqual([...Array.from({ length: 9 }, (_, i) => i / 9), 1]);
  // Once for each clip and not for each frame: the palette is built only when the clip changes.
  expect(controller.movieMaker.seekClip.mock.calls).toEqual(CLIPS.map((clip) => [clip, 0.4]));
  expectAllPutBack(controller);
});

test('a capture that fails opens the curtain and says so', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const controller = createController();
  // Without a table of its own the capture falls back on the one under `paths.assets`, which does
  // not exist here. It fails before the first frame, so the only progress is the closing 1.
  const withoutTable = await capture(controller);
  expect(withoutTable).toMatchObject({ gif: undefined, error: expect.any(Error), progress: [1] });
  expectAllPutBack(controller);

  // This one fails inside the first frame, after the listeners were added. The error comes before
  // that frame's progress is reported, so again only the 1 is seen.
  controller.movieMaker.seekClip.mockImplementation(() => {
    throw new Error('No such camera.');
  });
  const withoutCamera = await capture(controller, TABLE);
  expect(withoutCamera).toMatchObject({
    gif: undefined,
    error: { message: 'No such camera.' },
    progress: [1],
  });
  expectAllPutBack(controller);
  logged.mockRestore();
});
