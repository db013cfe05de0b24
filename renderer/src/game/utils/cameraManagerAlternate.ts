import { time } from '@talvino/time';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { tweenerPhysics } from '../../util/tween-clocks';

const modes = {
  INTRO: 0,
  TRANSITION_INTRO_TO_DYNAMIC: 1,
  SHIFTING_DYNAMIC_FAR: 2,
  SHIFTING_DYNAMIC_CLOSE: 3,
  SHIFTING_STATIC_SHOT: 4,
  BRAKING: 5,
  BRAKING_END: 6,
} as const;
type Mode = (typeof modes)[keyof typeof modes];

interface CameraManagerOptions {
  controller: ViewsAndUI;
  /** From the player to the opponent. */
  getDeltaBetweenCars(): { x: number };
  /** Metres from the start. */
  getPlayerRaceDistance(): number;
}

const INTRO = ['game-intro-overview1', 'game-intro-overview2'];
const INTRO_END = 'game-intro-overview2-stop';
const CHASE = 'game-shifting-normal';
const NOSES = 'game-shifting-noses';
const BRAKING = 'game-braking-normal';
const BRAKING_END = 'game-braking-end';
const VIEW = 'orbit';
const FPS = 120;

/** Where the opponent must be, ahead (negative) or behind, to be seen together with the player. Metres. */
const IN_CHASE = { from: -20, to: 100 };
const LEVEL = { from: -0.5, to: 0.5 };
/** Metres that the cars may stand side by side before that is a duel. */
const START_AREA = 50;
/** Milliseconds. Cars that are nearly level would turn the view round and back. */
const SHORTEST_VIEW = 1000;
/** From behind, the half car looks as through a long lens, and all of it is in the picture. */
const BRAKING_LENGTH = 0.5;
const AFTER_TRANSITION = 5000;

const isWithin = (x: number, { from, to }: typeof LEVEL) => x > from && x < to;

/** Chooses what one sees of a race. */
export class CameraManagerAlternate {
  readonly modes = modes;
  mode: Mode = modes.SHIFTING_STATIC_SHOT;

  private readonly controller: ViewsAndUI;
  private playerCount = 0;
  private lastPose?: string;
  private lastChange = 0;
  private isShotPlaying = false;
  /** The likeliest first. */
  private readonly shots = ['roof', 'tire', 'frontPanel', 'exhaust', 'back'];
  /** Counts the races: what was begun in one must not end in the next. */
  private race = 0;
  private timer?: number;
  /** The user's film, which the race's clips take the place of. */
  private restoreFilm?: () => void;

  constructor(private readonly options: CameraManagerOptions) {
    this.controller = options.controller;
  }

  setPlayerCount(count: number): void {
    if (count === 0) throw new Error('Zero players? But how?');
    this.playerCount = count;
  }

  changeMode(mode: Mode): void {
    this.mode = mode;
  }

  /** Stands where the intro begins, so that nothing else is seen when the curtain opens. */
  prepareIntro(): void {
    const { movieMaker } = this.controller;
    this.restoreFilm ??= movieMaker.keepFilm();
    this.mode = modes.INTRO;
    this.lastPose = undefined;
    movieMaker.setFps(FPS);
    movieMaker.setClipsByNames(INTRO);
    movieMaker.seekMovie(0);
  }

  playIntro(callback: () => void): void {
    this.stop();
    this.prepareIntro();
    this.controller.moviePreviewPlayer.start(() => {
      console.log('done!');
      callback();
    });
  }

  transitionToShiftingStart(callback?: () => void): void {
    const { controller, race } = this;
    controller.setOrbitCameraState(true);
    controller.changeFocusAndView(INTRO_END, VIEW);
    const arrive = () => {
      if (race !== this.race) return;
      controller.setOrbitCameraState(false);
      this.mode = modes.SHIFTING_DYNAMIC_FAR;
      if (callback) this.timer = time.setTimeout(callback, AFTER_TRANSITION);
    };
    controller.changeFocusAndView(CHASE, VIEW, arrive, true);
    this.mode = modes.TRANSITION_INTRO_TO_DYNAMIC;
  }

  /** Ends whatever is on its way, without calling back. */
  stop(): void {
    this.race++;
    this.isShotPlaying = false;
    if (this.timer !== undefined) time.clearTimeout(this.timer);
    this.controller.moviePreviewPlayer.stop();
    this.restoreFilm?.();
    this.restoreFilm = undefined;
  }

  /** After the cars have moved: else they would tremble. */
  onEnterFrame(): void {
    if (this.isShotPlaying || !this.playerCount) return;
    switch (this.mode) {
      case modes.INTRO:
        this.setCarLength(1);
        break;
      case modes.TRANSITION_INTRO_TO_DYNAMIC:
        this.lookForOpponent();
        break;
      case modes.SHIFTING_DYNAMIC_FAR:
        this.reconsider();
        this.applyPose(CHASE);
        break;
      case modes.SHIFTING_DYNAMIC_CLOSE:
        this.reconsider();
        this.applyPose(NOSES);
        break;
      case modes.SHIFTING_STATIC_SHOT:
        this.playShot();
        break;
      case modes.BRAKING:
        this.applyPose(BRAKING);
        break;
      case modes.BRAKING_END:
        this.applyPose(BRAKING_END);
        break;
      default:
        throw new Error('Unknown mode.');
    }
    this.controller.reframeInstantly();
  }

  /** The new mode shows from the next frame on. */
  private reconsider(): void {
    const mode = this.chooseMode();
    if (mode === this.mode || tweenerPhysics.now - this.lastChange < SHORTEST_VIEW) return;
    this.mode = mode;
    this.lastChange = tweenerPhysics.now;
  }

  private chooseMode(): Mode {
    if (this.playerCount === 1) return modes.SHIFTING_DYNAMIC_FAR;
    const { x } = this.options.getDeltaBetweenCars();
    if (isWithin(x, LEVEL) && this.options.getPlayerRaceDistance() > START_AREA) {
      return modes.SHIFTING_DYNAMIC_CLOSE;
    }
    return isWithin(x, IN_CHASE) ? modes.SHIFTING_DYNAMIC_FAR : modes.SHIFTING_STATIC_SHOT;
  }

  private applyPose(name: string): void {
    if (name === this.lastPose) return;
    this.lastPose = name;
    this.controller.useCameraData(this.controller.cameraData[name]![VIEW]!);
    this.setCarLength(name === BRAKING ? BRAKING_LENGTH : 1);
  }

  private setCarLength(length: number): void {
    const { root } = this.controller.car;
    if (root.scale.x !== length) root.scale.x = length;
  }

  /** An opponent who is too far away to be seen with the player leaves time for a look at the car. */
  private playShot(): void {
    const { controller, shots, race } = this;
    const [shot] = shots.splice(Math.floor(Math.random() ** 2 * shots.length), 1);
    shots.push(shot!);
    this.isShotPlaying = true;
    this.lastPose = undefined;
    controller.movieMaker.setClipsByNames([`game-action-${shot}`]);
    controller.moviePreviewPlayer.start(() => {
      if (race !== this.race) return;
      this.isShotPlaying = false;
      if (this.mode === modes.SHIFTING_STATIC_SHOT) this.mode = this.chooseMode();
      this.lastChange = tweenerPhysics.now;
    });
  }

  /** On the way to the chase the camera swings out, the farther the opponent stands. */
  private lookForOpponent(): void {
    const { workingViewData, cameraTargetPoints } = this.controller;
    const { x } = this.options.getDeltaBetweenCars();
    const gap = Math.abs(x);
    workingViewData.u -= (1 - (1 - gap / 100) ** 2) * (x < 0 ? -1 : 1) * 0.2;
    cameraTargetPoints[4]!.y += 10 * Math.min(1, (gap / 50) ** 2);
  }
}
