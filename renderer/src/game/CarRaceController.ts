import { Multi } from '@talvino/power-band-curves';
import type { Camera, Object3D, Scene } from 'three';
import curves from '../../assets/data/game-car-power-band-curves/high-peaks-spinout.json';
import { GameSounds } from '../audio/gameSounds';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../region/InteractiveRenderRegion';
import { smoothly } from '../util/smoothly';
import { tweenerPhysics } from '../util/tween-clocks';
import { CarPhysicsSimulation } from './CarPhysicsSimulation';
import { config } from './config';
import { type ButtonBehaviours, CarDashboardInstruments } from './gui/CarDashboardInstruments';
import { hasRecording } from './opponentRecording';
import { RaceCoordinator } from './RaceCoordinator';
import type { RaceSimulation } from './types';
import { PauseController } from './utils/PauseController';
import { EVENTS } from './utils/RaceDataModel';
import { screenWithTutorial } from './utils/screenWithTutorial';

type Done = () => void;

interface CarRaceOptions {
  controller: ViewsAndUI;
  /** Where the dashboard lives. */
  guiScene: Scene;
  camera: Camera;
  renderRegion: InteractiveRenderRegion;
  /** Puts a car on a simulation, and answers with its root. */
  createMeshForCarSim(carSim: RaceSimulation): Object3D;
  destroyMeshForCarSim(carSim: RaceSimulation): void;
  onRaceEnd: Done;
  /** Of the player's car: at the half mile, before the line, and where it brakes by itself. */
  distanceEventActions: [halfMile: Done, beforeLine: Done, line: Done];
  opponentRaceData?: string | null;
}

/** Metres from the start. */
const HALF_MILE = 805;
const BEFORE_LINE = 1255;
const LINE = 1305;

/** From metres a second to what the dashboard shows. */
const DASHBOARD_SPEED = 1.609344 * 1.4;
/** Seconds of the race's clock that the banner of the brake test stands. */
const BANNER = 1;
/** Milliseconds. An opponent who still rolls so long after the player has stopped counts as stopped. */
const OPPONENT_PATIENCE = 30_000;
const PLAYER_VOLUME = 1;
const OPPONENT_VOLUME = 0.4;
/** Points of the last race. */
const FAST = 120;
/** How many metres the opponent is behind at the half mile. */
const LEADS: [metres: number, ...badges: string[]][] = [
  [150, 'speed-demon-2', 'speed-demon'],
  [100, 'speed-demon'],
];
/** How many metres from the mark the car has stopped. */
const STOPS: [metres: number, ...badges: string[]][] = [
  [5, 'brake-master-2', 'brake-master'],
  [10, 'brake-master'],
];

/** All that one race needs: the cars' simulations, the dashboard, the pause and the sounds. */
export class CarRaceController {
  opponentRaceData?: string | null;
  /** The winner's, as text. */
  winnerRaceData?: string;
  ready = false;
  readonly carSims: CarPhysicsSimulation[] = [];
  readonly gui: CarDashboardInstruments;
  readonly raceCoordinator: RaceCoordinator;
  readonly pauseController: PauseController;

  private readonly controller: ViewsAndUI;
  private readonly multiBeziers = curves.map((anchors) => new Multi(anchors));
  /** By their cars' places in the race. */
  private readonly roots: Object3D[] = [];
  private carSoundEngines: GameSounds[] = [];
  private onReadyCallbacks: ((gui: CarDashboardInstruments) => void)[] = [];
  private carsRacing = 0;
  /** Of the race's clock, when the player's car has come to rest. */
  private playerStopTime?: number;
  /** Stands at the race's clock for the time that the banner has, from the half mile on. */
  private banner?: object;

  constructor(private readonly options: CarRaceOptions) {
    const { controller, guiScene, camera, renderRegion } = options;
    this.controller = controller;
    this.opponentRaceData = options.opponentRaceData;
    this.addCar('player', 'null', [
      { distance: HALF_MILE, action: () => this.onHalfMile() },
      { distance: BEFORE_LINE, action: () => this.onBeforeLine() },
      { distance: LINE, action: () => this.onLine() },
    ]);

    this.pauseController = new PauseController(controller);
    this.pauseController.addCallback((isPaused) => {
      for (const sound of this.carSoundEngines) {
        if (isPaused) sound.pause();
        else sound.unPause();
      }
    });
    this.gui = new CarDashboardInstruments({
      carRaceController: this,
      autoLoad: false,
      assetsPath: controller.paths.assets,
      renderRegion,
      camera,
      controller,
      buttonBehaviours: this.createBehaviours(),
      onReady: () => this.onGuiReady(),
    });
    this.player.startEvaluationSignal.add(this.gui.onStartEvaluation);
    this.player.shiftEvaluationSignal.add(this.gui.onShiftEvaluation);
    guiScene.add(this.gui);
    this.raceCoordinator = new RaceCoordinator(this.carSims, this.gui, this.pauseController);
    controller.userData.listenToTopSpeedUser(this.rewardTopSpeed);
    this.gui.load();
  }

  get player(): CarPhysicsSimulation {
    return this.carSims[0]!;
  }

  get opponent(): CarPhysicsSimulation | undefined {
    return this.carSims[1];
  }

  /** The pause button cannot end a pause: its menu does that. */
  private createBehaviours(): ButtonBehaviours {
    const { player } = this;
    const drive = (code: number) => () => player.userInput(code);
    const behaviours: ButtonBehaviours = {
      pause: { onSelect: () => this.pauseController.toggleDesire() },
      gasButton: { onDown: drive(EVENTS.gasStart), onUp: drive(EVENTS.gasEnd) },
      brakePedal: { onDown: drive(EVENTS.brakesStart), onUp: drive(EVENTS.brakesEnd) },
      shifterPlus: { onSelect: drive(EVENTS.shiftUp) },
      shifterMinus: { onSelect: drive(EVENTS.shiftDown) },
      nitroButton: { onSelect: drive(EVENTS.useNitro) },
    };
    const screen = screenWithTutorial(this.controller, () => this.pauseController.isNotPaused());
    for (const hooks of Object.values(behaviours)) {
      for (const [name, behaviour] of Object.entries(hooks))
        Object.assign(hooks, { [name]: screen(behaviour, name === 'onUp') });
    }
    return behaviours;
  }

  private onGuiReady(): void {
    if (this.ready) throw new Error('Nope');
    this.ready = true;
    this.reset();
    for (const callback of this.onReadyCallbacks) callback(this.gui);
    this.onReadyCallbacks = [];
  }

  getGui(callback: (gui: CarDashboardInstruments) => void): void {
    if (this.ready) callback(this.gui);
    else this.onReadyCallbacks.push(callback);
  }

  private addCar(
    name: string,
    raceDataString: string,
    distanceEvents: CarPhysicsSimulation['distanceEvents'],
  ): void {
    const carSim: CarPhysicsSimulation = new CarPhysicsSimulation({
      gearRpmToHpCurves: this.multiBeziers,
      raceDataString,
      distanceEvents,
      name,
      onCarStop: () => this.onCarStop(carSim),
    });
    this.carSims.push(carSim);
    this.roots.push(this.options.createMeshForCarSim(carSim));
  }

  /** Prepares the next race. */
  reset(): void {
    const { controller, player } = this;
    this.cancelBanner();
    this.stopSounds();
    // An opponent who is new makes no sound in the first race.
    this.carSoundEngines = this.carSims.map(
      (carSim, i) =>
        new GameSounds({
          controller,
          carSim,
          car: this.roots[i]!,
          masterVolume: i ? OPPONENT_VOLUME : PLAYER_VOLUME,
        }),
    );
    this.prepareOpponent();
    this.raceCoordinator.reset();
    player.raceData.accelerationBonus = controller.dataProvider.computeGameAccelerationBonus();
    player.raceData.brakingBonus = controller.dataProvider.computeGameBrakingBonus();
    this.carsRacing = this.carSims.length;
    this.playerStopTime = undefined;
    controller.car.root.scale.x = 1;
    this.gui.carStopped = false;
  }

  private prepareOpponent(): void {
    const { opponentRaceData: recording, opponent } = this;
    if (!hasRecording(recording)) {
      if (!opponent) return;
      this.options.destroyMeshForCarSim(opponent);
      opponent.dispose();
      this.carSims.pop();
      this.roots.pop();
      this.carSoundEngines.pop()?.stop();
    } else if (opponent) {
      opponent.raceData.parse(recording);
    } else {
      this.addCar('opponent', recording, [{ distance: HALF_MILE, action: () => this.onHalfMileOpponent() }]);
    }
  }

  startRace(): void {
    this.raceCoordinator.startRace();
    this.controller.badgesController.unlockBadge('first-race');
    for (const sound of this.carSoundEngines) sound.start();
  }

  goToStarting(): void {
    this.raceCoordinator.goToStarting();
  }

  private onHalfMileOpponent(): void {
    console.log('HALF MILE OPPONENT');
    this.opponent?.logFinishTime();
  }

  private onHalfMile(): void {
    const { controller, player, opponent, gui } = this;
    console.log('HALF MILE');
    player.logFinishTime();
    gui.changeMode('nothing', smoothly);
    this.options.distanceEventActions[0]();
    controller.userData.changeGameSplashMessagePostRaceSubtitle('GET READY FOR THE');
    const banner = {};
    this.banner = banner;
    controller.guiTop2d2.showBeginBrakeTest(() => {
      // A banner that is taken away before it stands calls back too.
      if (this.banner !== banner) return;
      tweenerPhysics.to(banner, BANNER, {
        onComplete: () => {
          this.raceCoordinator.goToBraking();
          this.cancelBanner();
        },
      });
    });
    if (!opponent) return;
    const lead = HALF_MILE - opponent.lastTirePosition;
    if (lead !== 0) controller.gameCustomDataController.checkConsecutiveChallengeRaceWins(lead > 0);
    this.award(LEADS.find(([metres]) => lead > metres));
  }

  private cancelBanner(): void {
    if (!this.banner) return;
    tweenerPhysics.killTweensOf(this.banner);
    this.banner = undefined;
    this.controller.guiTop2d2.hide(smoothly);
  }

  private onBeforeLine(): void {
    console.log('change camera angle!');
    this.options.distanceEventActions[1]();
  }

  /** A player who has not braked until here does so now. */
  private onLine(): void {
    const { gameCustomDataController, Renderer } = this.controller;
    console.log('FINISH');
    this.gui.brakePedal.onDown();
    this.options.distanceEventActions[2]();
    gameCustomDataController.addCarCulture(Renderer.currentCar?.id ?? '');
    gameCustomDataController.checkModelCompletion(Renderer.currentCar?.model ?? '');
  }

  private onCarStop(carSim: CarPhysicsSimulation): void {
    if (carSim === this.player) {
      this.playerStopTime = tweenerPhysics.now;
      this.gui.carStopped = true;
    }
    this.carsRacing--;
    if (this.carsRacing) return;
    this.cancelBanner();
    this.raceCoordinator.onRaceEnd();
    const missed = Math.abs(config.brake.distance - this.player.lastTirePosition);
    this.award(STOPS.find(([metres]) => missed <= metres));
    this.winnerRaceData = this.raceCoordinator.winnerRaceData;
    this.options.onRaceEnd();
    this.stopSounds();
  }

  private award([, ...badges]: [metres: number, ...badges: string[]] = [0]): void {
    for (const badge of badges) this.controller.badgesController.unlockBadge(badge);
  }

  /** A recording may end before its car does. */
  private endOpponentsRace(): void {
    const { opponent, playerStopTime } = this;
    if (!opponent || playerStopTime === undefined || opponent.newRaceData.finalized) return;
    if (opponent.isAbandoned || tweenerPhysics.now - playerStopTime > OPPONENT_PATIENCE) opponent.endRace();
  }

  getLastResults(): 'win' | 'loss' | undefined {
    return this.raceCoordinator.getLastResults();
  }

  startTrackingPause(): void {
    this.pauseController.startTracking();
  }

  stopTrackingPause(): void {
    this.pauseController.stopTracking();
  }

  onEnterFrame(): void {
    this.pauseController.onEnterFrame();
    if (this.ready) this.updateGuiAndAudioToCarSim();
    this.endOpponentsRace();
  }

  private updateGuiAndAudioToCarSim(): void {
    const { gui, player, opponent } = this;
    for (const sound of this.carSoundEngines) sound.update();
    gui.setRpm(player.engine.rpm);
    gui.setGear(player.gear);
    gui.setSpeed((-player.road.rpm / 60) * DASHBOARD_SPEED);
    gui.setNitroStrength(player.inputNitro.value);
    gui.setPosition(player.lastTirePosition / LINE);
    if (opponent) gui.setPositionOpponent(opponent.lastTirePosition / LINE);
    gui.update();
  }

  onResize(width: number, height: number): void {
    this.gui.onResize(width, height);
  }

  /** Leaves a race in the middle of it: nothing of it goes on unseen. */
  abandon(): void {
    this.cancelBanner();
    // At once: the dashboard takes its time to go, and only then the cars are reset.
    for (const carSim of this.carSims) carSim.stop();
    this.raceCoordinator.reset();
  }

  stopSounds(): void {
    for (const sound of this.carSoundEngines) sound.stop();
    this.carSoundEngines = [];
  }

  private readonly rewardTopSpeed = (points: number): void => {
    if (points >= FAST) this.controller.badgesController.unlockBadge('speed-demon-3');
  };

  dispose(): void {
    this.cancelBanner();
    this.stopSounds();
    this.controller.userData.stopListeningToTopSpeedUser(this.rewardTopSpeed);
    this.raceCoordinator.dispose();
    this.gui.removeFromParent();
    this.gui.dispose();
    this.pauseController.dispose();
    this.onReadyCallbacks = [];
    for (const carSim of this.carSims) carSim.dispose();
  }
}
