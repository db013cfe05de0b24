/*
 * Puts the cars, the camera and the dashboard on the track and carries a race from its intro to
 * the page that shows its result. startRace hooks onEnterFrame to the controller's frame signal;
 * from then on a frame runs the race controller, the cars, the sky and the camera in that order.
 * The race controller reports back through onRaceEnd, which saves the recording, settles a
 * challenge, publishes the points and unhooks the frames. Before another race in the same stay
 * comes reset; stop leaves a race, and dispose ends the stay.
 */
import { storage } from '@talvino/host/storage';
import { type Object3D, Vector3 } from 'three';
import { ifStillHere } from '../controllers/navigation/ifStillHere';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { smoothly } from '../util/smoothly';
import { capitalizeFirstLetter } from '../util/text-case';
import { hasUrlParameter } from '../util/url-parameters';
import type { Car } from './Actors/Car';
import { OpponentCar } from './Actors/OpponentCar';
import { PlayerCar } from './Actors/PlayerCar';
import { CarRaceController } from './CarRaceController';
import { config } from './config';
import type { CarDashboardInstruments } from './gui/CarDashboardInstruments';
import { hasRecording, isDrivable } from './opponentRecording';
import type { RacePoints, RaceSimulation } from './types';
import { CameraManagerAlternate } from './utils/cameraManagerAlternate';

type Done = () => void;

/** Keeps the winner's recording, for a race against it while developing. */
const OPPONENT_RACE_DATA = 'opponentRaceData';
/** After the orbit camera: it must see where the cars are now. */
const PRIORITY = 100;
/** Points from which a race alone was a great job. */
const GREAT_JOB = 1000;
/**
 * Rounded down against the number of grades: of 5 grades, floor(4.5) = 4 must be perfect.
 */
const PERFECT_SHARE = 0.9;
/** Shown for a race without a challenge. */
const NO_CHALLENGE_BET = 10;

/**
 * In the order of carSims, so that an index into the points also picks the suffix of the userData
 * setters.
 */
const SIDES = ['User', 'Opponent'] as const;

/** One stay on the race track: cars, camera and dashboard, and what becomes of each race's result. */
export class GameplayModel {
  readonly carRaceController: CarRaceController;
  readonly cameraManager: CameraManagerAlternate;
  /**
   * Known only when a race has ended: onRaceEnd sets it from the number of cars scored, before
   * manageNextUI reads it.
   */
  isChallenge = false;
  /** The player's first. */
  private readonly carSimMeshes: Car[] = [];
  private readonly ghostCar: Object3D;
  private readonly sky?: Object3D;
  private readonly delta = new Vector3();
  private isRunning = false;
  /**
   * True outside a race, so that end abandons only one that is still going on. It begins true
   * because no race has started yet.
   */
  private hasRaceEnded = true;

  constructor(
    private readonly controller: ViewsAndUI,
    onGuiReady: (gui: CarDashboardInstruments) => void,
  ) {
    const { loader } = controller.environment;
    const ghost = loader?.getObjectByName('ghost');
    if (!ghost) throw new Error('No ghost car in this environment. Wrong environment?');
    this.ghostCar = ghost;
    this.ghostCar.visible = false;
    this.sky = loader?.getObjectByName('skyDome');
    if (!this.sky) console.warn('Where is the skyDome?');

    this.cameraManager = new CameraManagerAlternate({
      controller,
      // Read on call, not now: carRaceController is assigned only below, so the race distance
      // cannot be asked for while the camera manager is being constructed. The camera has to come
      // first because the race controller's distance actions use its modes.
      getDeltaBetweenCars: () => this.getDeltaBetweenCars(),
      getPlayerRaceDistance: () => this.carRaceController.player.tirePosition,
    });
    const { modes } = this.cameraManager;
    this.carRaceController = new CarRaceController({
      controller,
      guiScene: controller.guiTop2d.scene,
      camera: controller.guiTop2d.camera,
      renderRegion: controller.renderRegionRight,
      createMeshForCarSim: (carSim) => this.createCarMesh(carSim),
      destroyMeshForCarSim: () => this.hideOpponent(),
      onRaceEnd: () => this.onRaceEnd(),
      opponentRaceData: this.loadRace(),
      distanceEventActions: [
        () => this.cameraManager.changeMode(modes.BRAKING),
        () => this.cameraManager.changeMode(modes.BRAKING_END),
        () => {},
      ],
    });
    controller.unpauseGame = this.unpauseGame;
    // The very same function goes to stopListeningForChange in dispose, hence an arrow field and
    // not a method.
    controller.renderRegionRight.listenForChange(this.onResize);
    this.getGui(onGuiReady);
  }

  getCarRaceController(): CarRaceController {
    return this.carRaceController;
  }

  /** Calls back once the dashboard has loaded. */
  getGui(callback: (gui: CarDashboardInstruments) => void): void {
    this.carRaceController.getGui(callback);
  }

  readonly unpauseGame = (): void => this.carRaceController.pauseController.toggleDesire();

  // The cars.

  private createCarMesh(carSim: RaceSimulation): Object3D {
    const { controller, ghostCar, carSimMeshes } = this;
    // The first car made is the player's and gets the controller's own car; a later one gets the
    // ghost. So the race controller has to create the player's mesh first.
    const isPlayer = !carSimMeshes.length;
    const root = isPlayer ? controller.car.root : ghostCar;
    root.visible = true;
    carSimMeshes.push(new (isPlayer ? PlayerCar : OpponentCar)(controller, root, carSim));
    return root;
  }

  private hideOpponent(): void {
    // splice(1) keeps the player at index 0 and hands back the rest for disposal; the ghost's mesh
    // belongs to the environment and is merely hidden here.
    for (const opponent of this.carSimMeshes.splice(1)) opponent.dispose();
    this.ghostCar.visible = false;
  }

  hasOpponent(): boolean {
    return this.carSimMeshes.length > 1;
  }

  rigCarIfNeeded(callback: Done): void {
    this.carSimMeshes[0]!.rigCarIfNeeded(callback);
  }

  /** From the player to the opponent; the same vector each time. */
  getDeltaBetweenCars(): Vector3 {
    const [player, opponent] = this.carSimMeshes;
    if (!player || !opponent) return this.delta.set(0, 0, 0);
    return this.delta.subVectors(opponent.rootMesh.position, player.rootMesh.position);
  }

  // Who races.

  private getOpponentRaceData(): string | null {
    const { race, alert } = this.controller;
    const recording = race.challengeAccepted ? race.receivedChallenge?.race : null;
    if (!hasRecording(recording)) return null;
    if (isDrivable(recording)) return recording;
    alert('This challenge cannot be raced.');
    race.resetChallenge();
    return null;
  }

  private loadRace(): string | null {
    const recording = this.getOpponentRaceData();
    if (recording) return recording;
    // The stored winner is a fallback with the testEnemy parameter, and just for the first race:
    // reset asks getOpponentRaceData alone.
    const stored = hasUrlParameter('testEnemy') ? storage.getItem(OPPONENT_RACE_DATA) : null;
    return hasRecording(stored) && isDrivable(stored) ? stored : null;
  }

  // A race.

  startRace(): void {
    const { carRaceController, cameraManager, controller } = this;
    // Set before anything else, so that a stop during the intro counts as abandoning the race.
    this.hasRaceEnded = false;
    this.start();
    controller.race.setCarId(controller.Renderer.currentCar?.id ?? '');
    cameraManager.playIntro(() => {
      carRaceController.startRace();
      cameraManager.transitionToShiftingStart();
    });
    cameraManager.setPlayerCount(carRaceController.carSims.length);
  }

  start(): void {
    if (this.isRunning) return;
    this.isRunning = true;
    this.carRaceController.startTrackingPause();
    this.controller.onEnterFrameSignal.add(this.onEnterFrame, this, PRIORITY);
  }

  private onEnterFrame(): void {
    const { carSimMeshes, sky } = this;
    this.carRaceController.onEnterFrame();
    for (const car of carSimMeshes) car.update();
    // Read after the cars' update and before the camera's: the sky takes the player's x of this
    // frame and so travels along with the car.
    if (sky) sky.position.x = carSimMeshes[0]!.rootMesh.position.x;
    this.cameraManager.onEnterFrame();
  }

  /** The race is left, in the middle of it or after its end. Until then the car stands where it has stopped. */
  stop(): void {
    // Does nothing if onRaceEnd has already ended the race; the car is still moved back below,
    // since a finished race leaves it where it stopped.
    this.end();
    const { root } = this.controller.car;
    root.position.set(0, 0, 0);
    root.scale.x = 1;
    // The track also shows between pages and behind instructions, before the next race moves the sky.
    this.sky?.position.setX(0);
  }

  private end(): void {
    if (!this.isRunning) return;
    const { controller, carRaceController, cameraManager } = this;
    this.isRunning = false;
    // From onRaceEnd the flag is already true and nothing is abandoned; from stop in mid-race it
    // is still false.
    if (!this.hasRaceEnded) carRaceController.abandon();
    this.hasRaceEnded = true;
    carRaceController.stopTrackingPause();
    controller.onEnterFrameSignal.remove(this.onEnterFrame, this);
    cameraManager.stop();
    controller.setOrbitCameraState(true);
    carRaceController.stopSounds();
  }

  /** Prepares the next race of this stay. */
  reset(): void {
    const { carRaceController, cameraManager } = this;
    carRaceController.opponentRaceData = this.getOpponentRaceData();
    carRaceController.reset();
    for (const car of this.carSimMeshes) car.reset();
    cameraManager.prepareIntro();
  }

  // Its result.

  /** Settles a challenge before the race is booked: the rank then counts its bonus. */
  private onRaceEnd(): void {
    const { controller, carRaceController } = this;
    const { race } = controller;
    const winnerRaceData = carRaceController.winnerRaceData ?? '';
    storage.setItem(OPPONENT_RACE_DATA, winnerRaceData);
    race.saveRace(winnerRaceData);
    carRaceController.opponentRaceData = null;
    const result = carRaceController.getLastResults();
    const { carSims } = carRaceController;
    // Index 0 is the player, 1 the opponent. A lone player who has not won has no second entry,
    // and the call is skipped. It precedes getPoints, which reads the bonus.
    carSims[result === 'win' ? 0 : 1]?.points.setVictoryBonus(true);
    const points = carSims.map((carSim) => carSim.points.getPoints());
    this.isChallenge = points.length > 1;
    for (const [i, record] of points.entries()) this.publishPoints(record, SIDES[i]!);

    const grades = carRaceController.player.shiftGrades;
    const perfect = grades.filter((grade) => grade === 'perfect').length;
    if (perfect >= Math.floor(PERFECT_SHARE * grades.length)) {
      controller.badgesController.unlockBadge('great-shifting');
    }
    // Must be true before end is called, or the finished race would be abandoned.
    this.hasRaceEnded = true;
    this.manageNextUI(points);
    race.updateRacePointsInfo(points);
    this.end();
  }

  private publishPoints(points: RacePoints, side: (typeof SIDES)[number]): void {
    // Builds the setter's name from the key: victoryBonus becomes changeVictoryBonusUser or
    // changeVictoryBonusOpponent. A new field in RacePoints thus needs both setters in userData.
    for (const [key, value] of Object.entries(points) as [keyof RacePoints, number][]) {
      this.controller.userData[`change${capitalizeFirstLetter(key) as Capitalize<keyof RacePoints>}${side}`](
        value,
      );
    }
  }

  private manageNextUI(points: RacePoints[]): void {
    if (this.isChallenge) this.endChallenge(points);
    else {
      // Cleared because the last challenge may have left its line about credits here.
      this.controller.userData.changeGameSplashMessagePostRaceSubtitle('');
      // Exactly 1000 points is still a NiceTry.
      this.showMessage(points[0]!.pointsEarned > GREAT_JOB ? 'GreatJob' : 'NiceTry');
    }
  }

  private endChallenge(points: RacePoints[]): void {
    const { race, userData, gameCustomDataController } = this.controller;
    const bet = race.receivedChallenge?.bet ?? NO_CHALLENGE_BET;
    const hasWon = this.carRaceController.getLastResults() === 'win';
    userData.changeGameSplashMessagePostRaceSubtitle(
      hasWon ? `CONGRATS! YOU'VE WON ${bet} CREDITS!` : `YOU'VE LOST ${bet} CREDITS`,
    );
    if (hasWon) gameCustomDataController.checkChallengeWinFrequency();
    gameCustomDataController.checkConsecutiveChallengeWins(hasWon);
    race.finishChallenge(hasWon ? config.race.player : config.race.enemy, points);
    this.showMessage(hasWon ? 'YouWin' : 'YouLose');
  }

  /** Goes there when the page has its title, unless the user has not waited for it. */
  private showMessage(name: 'GreatJob' | 'NiceTry' | 'YouWin' | 'YouLose'): void {
    const { rightPageOverlay, navigation } = this.controller;
    this.carRaceController.gui.changeMode('nothing', smoothly);
    // The name picks both the overlay page and the route, so the two must stay in step: YouWin
    // waits for getGameSplashMessageYouWin and goes to gameSplashMessagePostRaceYouWin.
    const go = () => navigation.go(`gameSplashMessagePostRace${name}`, smoothly);
    rightPageOverlay[`getGameSplashMessage${name}`]().whenReady(ifStillHere(this.controller, go));
  }

  private readonly onResize = (_x: number, _y: number, width: number, height: number): void =>
    this.carRaceController.onResize(width, height);

  dispose(): void {
    // Comes first, while the cars and the race controller still exist: a race in progress is
    // abandoned through the controller.
    this.stop();
    // Also without a race: the intro stood ready all the same.
    this.cameraManager.stop();
    for (const car of this.carSimMeshes.splice(0)) car.dispose();
    this.carRaceController.dispose();
    this.controller.renderRegionRight.stopListeningForChange(this.onResize);
  }
}
