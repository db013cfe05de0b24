import { disposeTree } from '@talvino/engine';
import { type Camera, MathUtils, Object3D } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { eases } from '../../ui/controllers/eases';
import type { GsapValue } from '../../ui/controllers/GsapValue';
import { InteractiveRegionButtonHitTester3 } from '../../ui/controllers/InteractiveRegionButtonHitTester3';
import { decorateMethodAfter } from '../../util/decorateMethod';
import { smoothly } from '../../util/smoothly';
import { capitalizeFirstLetter } from '../../util/text-case';
import { tweenerGameRaf } from '../../util/tween-clocks';
import { hasRecording } from '../opponentRecording';
import type { ControlHooks, RaceSimulation, ShiftGrade, StartGrade } from '../types';
import { MultiCallback } from '../utils/MultiCallback';
import { BrakePedal } from './BrakePedal';
import { GasButton } from './GasButton';
import { Lights } from './Lights';
import type { InstrumentOptions } from './layers';
import { MicroSpeedometer } from './MicroSpeedometer';
import { carGuiModes, type DashboardMode, type Part, withOpponent } from './modes';
import { NitroButton } from './NitroButton';
import { Pause } from './Pause';
import { PerformanceMessages } from './PerformanceMessages';
import { ProgressIndicatorOpponent } from './ProgressIndicatorOpponent';
import { ProgressIndicatorPlayer } from './ProgressIndicatorPlayer';
import { RaceTimer } from './RaceTimer';
import { ShifterMinus, ShifterPlus } from './Shifter';
import { SimplifiedDials } from './SimplifiedDials';
import { Stage } from './Stage';

type ControlName = 'nitroButton' | 'shifterPlus' | 'shifterMinus' | 'gasButton' | 'brakePedal' | 'pause';
/** What the controls do, beside giving way under the finger. */
export type ButtonBehaviours = Partial<Record<ControlName, Partial<ControlHooks>>>;

interface DashboardOptions {
  carRaceController: {
    /** As `RaceDataModel` writes it, if there is an opponent. */
    readonly opponentRaceData?: string | null;
    readonly player: Pick<RaceSimulation, 'gasHasBeenPressed'>;
  };
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  /** Of the layer that the dashboard is added to. */
  camera: Camera;
  assetsPath?: string;
  /** False leaves it to the owner to call `load`. */
  autoLoad?: boolean;
  onReady?: () => void;
  buttonBehaviours?: ButtonBehaviours;
}

/** Paddles turn without leaving what the layer's camera sees. */
const DEPTH = 0.01;
/** Thumbs in a hurry slide: pixels within which a touch is still a tap. */
const TAP_TOLERANCE = 20;
/** From this speed of the engine on the lights have all their power. */
const FULL_POWER_RPM = 600;
const LEAST_POWER = 0.15;
/** Seconds from the start to its grade. */
const START_GRADE_DELAY = 1;

/**
 * Everything that is seen and touched during a race. It lies in its layer as it is, without a turn: a unit is a pixel,
 * and y runs downwards. Its owner gives it the values of the player's car, then calls `update`, once in every frame.
 */
export class CarDashboardInstruments extends Object3D {
  readonly nitroButton: NitroButton;
  readonly dials: SimplifiedDials;
  readonly shifterPlus: ShifterPlus;
  readonly shifterMinus: ShifterMinus;
  readonly gasButton: GasButton;
  readonly brakePedal: BrakePedal;
  readonly microSpeedometer: MicroSpeedometer;
  readonly pause: Pause;
  readonly raceTimer: RaceTimer;
  readonly performanceMessages: PerformanceMessages;
  readonly progressIndicator: ProgressIndicatorPlayer;
  readonly progressIndicatorOpponent: ProgressIndicatorOpponent;

  /** The lights shine as if the engine ran at least so fast. */
  forceRPM = 0;
  /** The player's car stands: nothing moves any more. */
  carStopped = false;
  /** `onReady` comes when all shapes are there, but not before this was called. */
  readonly load: () => void;

  private readonly lights = new Lights();
  private readonly carRaceController: DashboardOptions['carRaceController'];
  private readonly hitTester: InteractiveRegionButtonHitTester3;
  private readonly stage: Stage;
  private currentMode: DashboardMode = 'nothing';
  private rpm = 0;
  private gear = 0;
  private mph = 0;
  private nitroStrength = 0;
  private percentPosition = 0;
  private percentPositionOpponent = 0;
  /** Stands at the race's clock until the start is graded. */
  private readonly startGrade = {};

  constructor(options: DashboardOptions) {
    super();
    const { carRaceController, controller, renderRegion, camera } = options;
    const { assetsPath = controller.paths.assets, autoLoad = true, buttonBehaviours = {} } = options;
    const { onReady = () => console.log('car instruments ready') } = options;
    if (!carRaceController) throw new Error('Please provide the carRaceController');
    this.carRaceController = carRaceController;

    const all = new MultiCallback(() => {
      // Instructions show the dial before any race has told it something.
      this.dials.setSpeed(0);
      this.dials.setGear(0);
      if ([this.dials, ...controls].some(({ isIncomplete }) => isIncomplete))
        controller.alert('Some instruments could not be loaded. Please check your connection.');
      onReady();
    });
    this.load = all.another()!;
    const { colors } = this.lights;
    const instrument = (): InstrumentOptions => ({
      colors,
      renderRegion,
      assetsPath,
      onReady: all.another()!,
    });
    this.nitroButton = new NitroButton(instrument());
    this.dials = new SimplifiedDials(instrument());
    this.shifterPlus = new ShifterPlus(instrument());
    this.shifterMinus = new ShifterMinus(instrument());
    this.gasButton = new GasButton(instrument());
    this.brakePedal = new BrakePedal(instrument());
    this.microSpeedometer = new MicroSpeedometer(instrument());
    this.pause = new Pause(instrument());
    this.raceTimer = new RaceTimer(instrument());
    this.performanceMessages = new PerformanceMessages(instrument());
    this.progressIndicator = new ProgressIndicatorPlayer(instrument());
    this.progressIndicatorOpponent = new ProgressIndicatorOpponent({ renderRegion });

    const { dials, nitroButton, shifterPlus, shifterMinus, gasButton, brakePedal, pause } = this;
    this.add(dials, nitroButton, gasButton, brakePedal, pause);
    this.add(this.microSpeedometer, this.raceTimer, this.performanceMessages);
    this.add(this.progressIndicator, this.progressIndicatorOpponent);
    this.scale.z = DEPTH;
    shifterPlus.position.copy(dials.shifterPlusAttachPosition);
    shifterMinus.position.copy(dials.shifterMinusAttachPosition);
    dials.add(shifterPlus, shifterMinus);
    this.stage = new Stage(this);
    decorateMethodAfter(nitroButton.nitroTimerValue, 'onUpdate', () => {
      if (nitroButton.nitroTimerValue.value === 0) this.stage.dismiss('nitroButton');
    });

    for (const [name, hooks] of Object.entries(buttonBehaviours) as [ControlName, Partial<ControlHooks>][]) {
      for (const hook of ['onDown', 'onUp', 'onSelect'] as const) {
        const behaviour = hooks[hook];
        if (behaviour) decorateMethodAfter(this[name], hook, () => behaviour());
      }
    }
    const controls = [shifterPlus, shifterMinus, nitroButton, gasButton, brakePedal, pause];
    this.hitTester = new InteractiveRegionButtonHitTester3(renderRegion, camera, controls);
    this.hitTester.tapTolerance = TAP_TOLERANCE;
    this.hitTester.setState(true);
    if (autoLoad) this.load();
  }

  // What the car does.

  setRpm(rpm: number): void {
    this.rpm = rpm;
  }

  setGear(gear: number): void {
    this.gear = gear;
  }

  setSpeed(speed: number): void {
    this.mph = speed;
  }

  /** From 0 to 1. */
  setNitroStrength(strength: number): void {
    this.nitroStrength = strength;
  }

  /** As a share of the way to the race's last mark. */
  setPosition(share: number): void {
    this.percentPosition = share;
  }

  setPositionOpponent(share: number): void {
    this.percentPositionOpponent = share;
  }

  setIdealShiftingRpms(rpms: readonly number[]): void {
    this.dials.setIdealShiftingRpms(rpms);
  }

  readonly onStartEvaluation = (grade: StartGrade): void => {
    tweenerGameRaf.to(this.startGrade, START_GRADE_DELAY, {
      onComplete: () => this.performanceMessages.announce(`start${capitalizeFirstLetter(grade)}`),
    });
  };

  readonly onShiftEvaluation = (grade: ShiftGrade): void => {
    const feedback = this.lights.feedbacks[grade];
    if (feedback) this.shine(feedback);
    this.performanceMessages.announce(`shift${capitalizeFirstLetter(grade)}`);
  };

  /** Tints the white lights for a moment. */
  shine(feedback: GsapValue): void {
    feedback.show(() => feedback.hide(smoothly));
  }

  shineBad(): void {
    this.shine(this.lights.bad);
  }

  shineGood(): void {
    this.shine(this.lights.good);
  }

  shinePerfect(): void {
    this.shine(this.lights.perfect);
  }

  // What shows.

  /** Once in every frame; stands still while the race is paused. */
  update(): void {
    if (tweenerGameRaf.paused) return;
    const { dials, lights, rpm, percentPosition } = this;
    const power = Math.max(rpm, this.forceRPM) / FULL_POWER_RPM;
    lights.electricalPower = MathUtils.clamp(power, LEAST_POWER, 1);
    if (dials.visible) {
      const effort = eases.QUAD_IN_OUT(Math.max(0, (rpm / 11000 - 0.3) / 0.7));
      dials.rotation.z = 0.025 * (Math.random() - 0.5) * Math.max(effort, this.nitroStrength);
      dials.setRpm(rpm);
      dials.setSpeed(this.mph);
      dials.setGear(this.gear);
    }
    if (this.microSpeedometer.visible) this.microSpeedometer.setValue(this.mph);
    if (percentPosition <= 1) this.updateProgressIndicator(percentPosition, this.percentPositionOpponent);
    if (this.gasButton.visible) lights.pulseGasPedal(!this.carRaceController.player.gasHasBeenPressed);
  }

  updateProgressIndicator(player: number, opponent: number): void {
    this.progressIndicator.setProgress(player);
    this.progressIndicatorOpponent.setProgress(opponent);
  }

  /** Shows the parts that belong to a phase of the race. With a callback they move, without one they jump. */
  changeMode(name: DashboardMode, callback?: () => void): void {
    const hasOpponent = hasRecording(this.carRaceController.opponentRaceData);
    this.currentMode = (hasOpponent && withOpponent[name]) || name;
    const parts: readonly Part[] = carGuiModes[this.currentMode];
    // Instructions show it all the same.
    const isSpent = this.nitroButton.nitroTimerValue.value === 0 && this.currentMode !== 'nitroTutorial';
    this.stage.show(isSpent ? parts.filter((part) => part !== 'nitroButton') : parts, callback);
  }

  getMode(): DashboardMode {
    return this.currentMode;
  }

  /** Of the region that it covers. */
  onResize(width: number, height: number): void {
    this.stage.onResize(width, height);
  }

  /** Its layer is left alone while nothing of it shows. */
  isVisible(): boolean {
    return !this.stage.isEmpty();
  }

  changed(): boolean {
    const hasMoved = this.stage.changed();
    // Other views of its layer may show when nothing of it does.
    return hasMoved || (this.isVisible() && !this.carStopped && !tweenerGameRaf.paused);
  }

  override dispose(): void {
    this.lights.dispose();
    this.hitTester.setState(false);
    tweenerGameRaf.killTweensOf(this.startGrade);
    disposeTree(this);
    this.clear();
  }
}
