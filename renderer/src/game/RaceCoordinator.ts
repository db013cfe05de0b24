import { GsapValue } from '../ui/controllers/GsapValue';
import { smoothly } from '../util/smoothly';
import type { ControlHooks, RaceSimulation } from './types';
import { EVENTS } from './utils/RaceDataModel';

type Done = () => void;

/** What the coordinator moves on the dashboard. */
export interface RacePanel {
  readonly gasButton: ControlHooks;
  readonly brakePedal: ControlHooks;
  readonly nitroButton: ControlHooks & { readonly nitroTimerValue: GsapValue };
  /** Counts 3, 2, 1; 0 is GO. */
  readonly raceTimer: { announce(count: number): void; reset(): void };
  setIdealShiftingRpms(rpms: readonly number[]): void;
  updateProgressIndicator(player: number, opponent: number): void;
  /** With a callback the change is animated. */
  changeMode(name: string, done?: Done): void;
}

interface Pause {
  isPaused(): boolean;
  setDesire(pause: boolean): void;
}

const COUNT = 3;
/** The phases of a race change what these do. */
const CHANGING_CONTROLS = ['gasButton', 'brakePedal', 'nitroButton'] as const;
type ChangingControl = (typeof CHANGING_CONTROLS)[number];
const nothing = () => {};

/**
 * Leads one race from the start line to its result. Each phase changes what the dashboard's pedals and buttons do,
 * until a reset gives them back their own behaviour.
 */
export class RaceCoordinator {
  result?: 'win' | 'loss';
  /** As `RaceDataModel` writes it. */
  winnerRaceData?: string;
  countingDown = false;
  private readonly originalCarDashMethods: Record<ChangingControl, ControlHooks>;
  /** Counts the starts and resets: what was begun before one of them ends with it. */
  private run = 0;

  constructor(
    /** The player's car first. */
    private readonly carSims: readonly RaceSimulation[],
    private readonly gui: RacePanel,
    private readonly pauseController: Pause,
  ) {
    this.originalCarDashMethods = {
      gasButton: copyHooks(gui.gasButton),
      brakePedal: copyHooks(gui.brakePedal),
      nitroButton: copyHooks(gui.nitroButton),
    };
  }

  private get player(): RaceSimulation {
    return this.carSims[0]!;
  }

  /** Everything back to the start line, in whatever phase the race is. */
  reset(): void {
    const { gui } = this;
    this.stopCountdown();
    const run = ++this.run;
    this.pauseController.setDesire(false);
    gui.changeMode('nothing', () => {
      if (run !== this.run) return;
      gui.updateProgressIndicator(0, 0);
      for (const name of CHANGING_CONTROLS) Object.assign(gui[name], this.originalCarDashMethods[name]);
      for (const name of CHANGING_CONTROLS) gui[name].onUp();
      gui.nitroButton.nitroTimerValue.setValue(1);
      for (const sim of this.carSims) sim.reset();
    });
  }

  /** The engine can be revved; the first gas begins the countdown, and the opponent's clock. */
  startRace(): void {
    const { gui } = this;
    gui.setIdealShiftingRpms(this.player.calculateIdealShiftingRpms());
    gui.gasButton.onDown = () => {
      if (this.pauseController.isPaused()) return;
      this.startCountdown();
      this.carSims[1]?.start();
      gui.gasButton.onDown = this.originalCarDashMethods.gasButton.onDown;
      gui.gasButton.onDown();
    };
    this.goToStarting();
  }

  goToStarting(): void {
    this.gui.changeMode('starting', smoothly);
    this.player.start();
  }

  startCountdown(): void {
    const run = ++this.run;
    this.countingDown = true;
    const second = new GsapValue({ durationIn: 1, durationOut: 1, deterministic: true });
    const count = (left: number) => {
      if (run !== this.run) return;
      this.gui.raceTimer.announce(left);
      second.setValue(1);
      if (left) {
        second.hide(() => count(left - 1));
        return;
      }
      this.countingDown = false;
      this.goToShifting();
    };
    count(COUNT);
  }

  stopCountdown(): void {
    if (!this.countingDown) return;
    this.countingDown = false;
    this.run++;
    this.gui.raceTimer.reset();
  }

  /** GO: the car launches by itself, at the speed that its engine has. */
  goToShifting(): void {
    const { gui, player } = this;
    const { nitroButton } = gui;
    const isDriven = !player.playbackMode;
    if (isDriven) player.userInput(EVENTS.clutchEnd);
    if (player.gear === 0) {
      gui.gasButton.onUp = nothing;
      if (isDriven) player.userInput(EVENTS.shiftUp);
    }
    const { onSelect } = nitroButton;
    nitroButton.onSelect = () => {
      onSelect.call(nitroButton);
      if (this.pauseController.isPaused()) return;
      nitroButton.onDown = nothing;
      nitroButton.onSelect = nothing;
      // The charge is spent now, so the gas must have been fired; the car takes it only once.
      player.userInput(EVENTS.useNitro);
      nitroButton.nitroTimerValue.hide(smoothly);
    };
    if (isDriven) player.userInput(EVENTS.gasStart);
    gui.changeMode('shifting', smoothly);
  }

  /** The brake can be pressed once, and then holds. */
  goToBraking(): void {
    const { gui, player } = this;
    const { brakePedal } = gui;
    brakePedal.onUp = nothing;
    const { onDown } = brakePedal;
    brakePedal.onDown = () => {
      onDown.call(brakePedal);
      if (this.pauseController.isPaused()) return;
      brakePedal.onDown = nothing;
      player.userInput(EVENTS.gasEnd);
      player.userInput(EVENTS.clutchStart);
    };
    gui.changeMode('braking', smoothly);
  }

  /** The first at the half mile wins; at the same time, the one farther on. One that never got there never leads. */
  onRaceEnd(): void {
    let leader: RaceSimulation | undefined;
    let time = Number.POSITIVE_INFINITY;
    let distance = 0;
    for (const sim of this.carSims) {
      const { finishTime = Number.POSITIVE_INFINITY, finishDistance = 0 } = sim.newRaceData;
      if (finishTime > time || (finishTime === time && finishDistance <= distance)) continue;
      if (finishTime === Number.POSITIVE_INFINITY) continue;
      leader = sim;
      time = finishTime;
      distance = finishDistance;
    }
    this.result = leader === this.player ? 'win' : 'loss';
    this.winnerRaceData = (leader ?? this.player).newRaceData.stringify();
  }

  getLastResults(): 'win' | 'loss' | undefined {
    return this.result;
  }

  /** Nothing that was begun comes to its end any more. */
  dispose(): void {
    this.run++;
  }
}

const copyHooks = ({ onDown, onUp, onSelect }: ControlHooks): ControlHooks => ({ onDown, onUp, onSelect });
