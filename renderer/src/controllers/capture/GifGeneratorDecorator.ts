/*
 * Adds `captureGifData` to the controller, which steps through the film and hands each picture to
 * a GIF generator. Once the generator reports that it is ready, the start of each frame sizes the
 * camera and its end draws and adds one picture. When the pictures are done, `stop` puts the
 * camera and targets back before the generator finishes and calls `complete`. An error on the way
 * ends in `complete` too, so the caller gets its answer either way.
 */
import { GifGenerator, type GifOptions } from '@talvino/gif-generator';
import { LinearFilter } from 'three';
import { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import type { MovieMakerClip } from '../data-provider/scenery';
import type { ViewsAndUI } from '../ViewsAndUI';

type CaptureOptions = Partial<GifOptions> & { fps?: number };

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Films the car behind the curtain, one picture with each frame, and hands over a GIF as a data address. */
    captureGifData(
      options: CaptureOptions | undefined,
      progress: (value: number) => void,
      done: (gif?: string, error?: Error) => void,
    ): void;
  }
}

const SIZE = { width: 300, height: 300 };
const DITHER_STRENGTH = 0.007;
/** Where in a clip its colours are learnt. */
const TYPICAL_MOMENT = 0.4;

export function GifGeneratorDecorator(controller: ViewsAndUI, { fps: usualFps }: { fps: number }): void {
  const { view, sceneCarAndEnvironment, renderRegionRightFramedSquare: square } = controller;
  const { renderer } = view;

  const frameCamera = (width: number, height: number) => {
    controller.setCameraSize(width, height);
    controller.reframeInstantly();
    // The screen need not be drawn anew: the curtain hides it.
    controller.cameraChanged = false;
    controller._view3dChanged = false;
  };

  controller.captureGifData = (options, progress, done) => {
    const { movieMaker, toneMaps } = controller;
    const { fps = usualFps, size = SIZE, superSample = true } = options ?? {};
    // A film of 2.25 seconds at 4 frames a second makes 9.
    const frames = movieMaker.getDuration() * fps;
    // Plain numbers, taken before the first frame changes the camera, for `stop` to go back to.
    const before = { width: square.width, height: square.height };
    // With supersampling the scene is drawn at twice the width and height: 600 by 600 for a GIF of
    // 300 by 300.
    const scale = superSample ? 2 : 1;
    const target = new PostProcessedRenderTarget({
      scene: sceneCarAndEnvironment,
      camera: view.camera,
      renderer,
      width: scale * size.width,
      height: scale * size.height,
      minFilter: LinearFilter,
      magFilter: LinearFilter,
      vignetteEnabled: true,
    });
    toneMaps.registerPostProcessedRenderTarget(target);
    let frame = 0;
    let currentClip: MovieMakerClip | undefined;

    const enterFrame = () => frameCamera(size.width, size.height);

    /** The last pass draws straight into the generator's target, so that nothing is copied. */
    const draw = () => {
      renderer.setRenderTarget(generator.renderTarget);
      renderer.clear();
      target.render();
      renderer.setRenderTarget(null);
    };

    const addFrame = () => {
      const moment = frame / frames;
      const clip = movieMaker.seekMovie(moment);
      // Each clip gets a palette from one picture of its own, drawn without dither. If no clip is
      // found, the last palette stays in use.
      if (clip && clip !== currentClip) {
        currentClip = clip;
        generator.postProcessor.ditherStrength = 0;
        movieMaker.seekClip(clip, TYPICAL_MOMENT);
        draw();
        generator.buildPalette();
        // Learning the colours has moved the film to another moment, so it must go back before the
        // frame itself is drawn.
        movieMaker.seekMovie(moment);
      }
      generator.postProcessor.ditherStrength = DITHER_STRENGTH;
      draw();
      generator.addFrame();
    };

    const exitFrame = () => {
      try {
        if (frame < frames) {
          addFrame();
          // Reported before the count goes up: 9 frames give 0 to 8/9, and the 1 is left to
          // `complete`.
          progress(frame / frames);
          frame++;
        } else {
          // Removes the listeners first, so that no further frame is drawn while the generator
          // finishes.
          stop();
          generator.finish();
        }
      } catch (error) {
        // It would come again with every frame, and the curtain would never open.
        stop();
        generator.dispose();
        complete(undefined, error as Error);
      }
    };

    const stop = () => {
      controller.onEnterFrameSignal.remove(enterFrame);
      controller.onExitFrameSignal.remove(exitFrame);
      toneMaps.unregisterPostProcessedRenderTarget(target);
      target.dispose();
      frameCamera(before.width, before.height);
    };

    const complete = (gif?: string, error?: Error) => {
      if (error) console.error('No GIF could be made:', error);
      progress(1);
      done(gif, error);
    };

    // The functions above use this constant before its line, which works because they touch it
    // only in frames, and those are listened for once the generator is ready. A caller's table
    // replaces the usual one, while the values after the spread win over the options. The delay is
    // in hundredths of a second: 25 at 4 frames a second.
    const generator: GifGenerator = new GifGenerator(
      renderer,
      {
        lutImagePath: `${controller.paths.assets}tonemaps/original.png`,
        ...options,
        size,
        superSample,
        frames,
        delay: 100 / fps,
      },
      (error) => {
        // No frame has run yet, but the target is already registered and has to be released here
        // as well.
        if (error) {
          stop();
          complete(undefined, error);
          return;
        }
        controller.onEnterFrameSignal.add(enterFrame);
        controller.onExitFrameSignal.add(exitFrame);
      },
      complete,
    );
  };
}
