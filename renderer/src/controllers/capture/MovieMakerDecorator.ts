import { FIRST_ENVIRONMENT } from '../../environments/names';
import { type CameraPoses, type CameraViewData, conformPose } from '../camera/camera-data';
import type { MovieMakerClip } from '../data-provider/scenery';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    movieMaker: MovieMaker;
  }
}

/** Films of the car: moves of the camera, played one after the other. */
export interface MovieMaker {
  /** Every move by name, but for those that are made for GIFs. */
  readonly clipLibrary: Record<string, MovieMakerClip>;
  /** The film. */
  readonly clips: MovieMakerClip[];
  /** Where the GIF is taken. */
  environment: string;
  /** Shows the film at this share of its whole length, and says which clip plays there. */
  seekMovie(fraction: number): MovieMakerClip | undefined;
  seekClip(clip: MovieMakerClip, fraction: number): void;
  setClipsByNames(names: readonly string[]): void;
  setClipAt(index: number, clip: MovieMakerClip | undefined): void;
  deleteClipAt(index: number): void;
  setEnvironment(name: string): void;
  /** Before another film is shown: the function that it returns brings the user's back. */
  keepFilm(): () => void;
  /** Puts a new film together, of one clip made for each place in a GIF. */
  resetClips(): void;
  /** Seconds, looped and rounded down to a whole picture. */
  getQuantizedClipTime(clip: MovieMakerClip, seconds: number): number;
  getQuantizedMovieTime(seconds: number): number;
  getDuration(): number;
  setFps(fps: number): void;
}

const CLIP_DURATION = 1.5;
const VIEW = 'orbit';
const mix = (from: number, to: number, fraction: number) => from + (to - from) * fraction;

export function MovieMakerDecorator(controller: ViewsAndUI, { fps = 60 }: { fps?: number } = {}): void {
  /** What can stand first, second and last in a GIF. */
  const slots: MovieMakerClip[][] = [[], [], []];
  const pose = conformPose({});
  let duration = 0;

  const quantize = (seconds: number) => Math.floor(seconds * fps) / fps;
  const measure = () => {
    duration = movieMaker.clips.reduce((sum, clip) => sum + clip.duration, 0);
  };
  const readPose = (name: string) => conformPose(controller.cameraData[name]![VIEW]!);

  /** The short way round the car, wherever the rail begins. */
  const placePose = (start: CameraViewData, stop: CameraViewData, fraction: number) => {
    const turns = start.u - stop.u;
    const u = turns > 0.5 ? start.u - 1 : turns < -0.5 ? start.u + 1 : start.u;
    pose.u = mix(u, stop.u, fraction);
    for (const key of ['v', 'w', 'r', 'm'] as const) pose[key] = mix(start[key], stop[key], fraction);
    pose.tp.forEach((point, i) => {
      const [from, to] = [start.tp[i]!, stop.tp[i]!];
      for (const axis of ['x', 'y', 'z'] as const) point[axis] = mix(from[axis], to[axis], fraction);
    });
  };

  const findClips = (cameras: CameraPoses) => {
    for (const focus of Object.keys(cameras).reverse()) {
      const parts = focus.split('-');
      if (parts.pop() !== 'start') continue;
      const name = parts.join('-');
      if (!cameras[`${name}-stop`]) continue;
      const clip = { name, duration: CLIP_DURATION };
      if (parts[0] === 'gif') slots[Number(parts[1]) - 1]?.push(clip);
      else movieMaker.clipLibrary[name] = clip;
    }
  };

  const movieMaker: MovieMaker = {
    clipLibrary: {},
    clips: [],
    environment: FIRST_ENVIRONMENT,

    seekMovie(fraction) {
      let seconds = fraction * duration;
      for (const clip of movieMaker.clips) {
        if (seconds >= 0 && seconds < clip.duration) {
          movieMaker.seekClip(clip, seconds / clip.duration);
          return clip;
        }
        seconds -= clip.duration;
      }
      return undefined;
    },
    seekClip({ name, massiveText }, fraction) {
      controller.massiveText.changeText(massiveText);
      controller.massiveText.setEditability(false);
      placePose(readPose(`${name}-start`), readPose(`${name}-stop`), fraction);
      controller.useCameraData(pose);
      controller.reframeInstantly();
      controller._view3dChanged = true;
    },

    setClipsByNames(names) {
      names.forEach((name, i) => {
        movieMaker.setClipAt(i, movieMaker.clipLibrary[name]);
      });
      movieMaker.clips.length = names.length;
      measure();
    },
    setClipAt(index, clip) {
      if (!clip) throw new Error('No clip!');
      // Of its own: a caption written for it must not stand on the clips to choose from.
      movieMaker.clips[index] = { ...clip };
      measure();
    },
    deleteClipAt(index) {
      movieMaker.clips.splice(index, 1);
      measure();
    },
    setEnvironment(name) {
      movieMaker.environment = name;
    },
    resetClips() {
      movieMaker.clips.length = 0;
      for (const choices of slots) {
        const clip = choices[Math.floor(Math.random() * choices.length)];
        if (clip) movieMaker.clips.push({ ...clip });
      }
      measure();
    },

    keepFilm() {
      const clips = [...movieMaker.clips];
      const rate = fps;
      return () => {
        movieMaker.clips.splice(0, Number.POSITIVE_INFINITY, ...clips);
        fps = rate;
        measure();
      };
    },

    getQuantizedClipTime: (clip, seconds) => quantize(seconds % clip.duration),
    getQuantizedMovieTime: (seconds) => quantize(seconds % duration),
    getDuration: () => duration,
    setFps(wanted) {
      fps = wanted;
    },
  };
  controller.movieMaker = movieMaker;

  controller.onDataLoadedSignal.add(({ cameras = {} }) => {
    for (const choices of slots) choices.length = 0;
    findClips(cameras);
    const { dataProvider } = controller;
    dataProvider.setMovieClips3(slots[2]!);
    dataProvider.setMovieClips2(slots[1]!);
    dataProvider.setMovieClips1(slots[0]!);
    movieMaker.resetClips();
  });
}
