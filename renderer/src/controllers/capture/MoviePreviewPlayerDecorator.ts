import { time } from '@talvino/time';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    moviePreviewPlayer: MoviePreviewPlayer;
  }
}

/** Plays the film in real time, whatever the frame rate. */
export interface MoviePreviewPlayer {
  /** Plays once when given a callback for the end, else round and round. */
  start(done?: () => void, isManual?: boolean): void;
  stop(): void;
  isPlaying(): boolean;
  /** Puts the right region into the film's square frame, and back. */
  frame(): void;
  unframe(): void;
  /** Shows the next picture of a film that was started with `isManual`: the caller has frames of its own. */
  updateManually(): void;
}

export function MoviePreviewPlayerDecorator(controller: ViewsAndUI): void {
  let isPlaying = false;
  let startTime = 0;
  let duration = 0;
  let shownTime = 0;
  let callback: (() => void) | undefined;

  const setFrame = (mode: 'gif' | false) => {
    controller.setRenderRegionRightSquare(mode);
    const { width, height } = controller.renderRegionRightFramedSquare;
    controller.setCameraSize(width, height);
    controller.reframeInstantly();
  };

  const update = () => {
    const elapsed = time.now() / 1000 - startTime;
    if (callback && elapsed >= duration) {
      const done = callback;
      player.stop();
      done();
      return;
    }
    const wantedTime = controller.movieMaker.getQuantizedMovieTime(elapsed);
    if (wantedTime === shownTime) return;
    shownTime = wantedTime;
    controller.movieMaker.seekMovie(wantedTime / duration);
  };

  const player: MoviePreviewPlayer = {
    start(done, isManual) {
      if (isPlaying) return;
      isPlaying = true;
      callback = done;
      startTime = time.now() / 1000;
      duration = controller.movieMaker.getDuration();
      shownTime = 0;
      if (!isManual) controller.onEnterFrameSignal.add(update);
    },
    stop() {
      if (!isPlaying) return;
      isPlaying = false;
      callback = undefined;
      controller.onEnterFrameSignal.remove(update);
      controller.enableInteractivity();
    },
    isPlaying: () => isPlaying,
    frame: () => setFrame('gif'),
    unframe: () => setFrame(false),
    updateManually: update,
  };
  controller.moviePreviewPlayer = player;
}
