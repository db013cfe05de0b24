import { Signal } from '@talvino/signal';
import driveTrain from '../../assets/data/gameCarDriveTrain.json';
import { eases } from '../ui/controllers/eases';
import { GsapValue, type GsapValueOptions } from '../ui/controllers/GsapValue';
import { tweenerPhysics } from '../util/tween-clocks';
import { CarRacePoints } from './CarRacePoints';
import {
  createInterface,
  type DrivetrainInterface,
  InterfaceClasses,
  InterfaceTypes,
  type SlipLookup,
  Wheel,
} from './Drivetrain';
import { findGrade, SHIFT_GRADES, START_GRADES } from './grades';
import { Shock } from './Shock';
import type { DistanceEvent, RaceSimulation, ShiftGrade, StartGrade } from './types';
import { EVENTS, RaceDataModel, type RaceEvent } from './utils/RaceDataModel';

type WheelName = keyof typeof driveTrain.wheels;
type Wheels = Wheel[] & Record<WheelName, Wheel>;

interface SimulationOptions {
  /** Power at an engine speed, for neutral and each gear. */
  gearRpmToHpCurves: readonly { sample(rpm: number): number }[];
  /** A recording to replay. */
  raceDataString?: string;
  distanceEvents?: readonly DistanceEvent[];
  /** The car has come to rest. */
  onCarStop?: () => void;
  name?: string;
  /** Below it the engine has all its power, whatever the pedal says. */
  idleRpm?: number;
  /** Milliseconds; the physics clock ticks in the same steps. */
  physicsStep?: number;
  /** The share of its speed that the engine loses by itself, and the turns a minute that it loses besides. */
  engineFrictionPerMs?: number;
  engineStiffnessPerMs?: number;
  tireSinkPerMs?: number;
}

const MAX_RPM = 7500;
/** Milliseconds. */
const MINUTE = 60_000;
/** Metres: the half mile, before the line, and the line. */
const MARKS = [805, 1255, 1305];

/** Milliseconds from the first gas to GO; the clutch cannot come any earlier. */
const COUNTDOWN = 3000;
/** A step or two before GO an input may already wait for it. */
const COUNTDOWN_TOLERANCE = 10;
/** Seconds. Races are shorter. */
const WEEK = 604800;
/** Metres. Nearer to the start, a car that stands has not finished. */
const START_AREA = 100;
const STANDSTILL = 0.00001;
/** How the body nods when gas is given. */
const GAS_KICK = -0.005;

const { EXPO_IN, EXPO_OUT } = eases;
const input = (options: GsapValueOptions) => new GsapValue({ ...options, deterministic: true });

/** Moves at once, also when the value is on its way there already. */
function jump(value: GsapValue, to: 0 | 1): void {
  value.setValue(1 - to);
  value.setValue(to);
}

/**
 * Drives one car in steps of 5 ms: engine, gearbox, tyres and road pass their speeds along. The same inputs at the
 * same steps give the same race to the last digit, so a recording is nothing but its inputs.
 */
export class CarPhysicsSimulation implements RaceSimulation {
  static readonly InterfaceTypes = InterfaceTypes;
  static readonly InterfaceClasses = InterfaceClasses;
  readonly EVENTS = EVENTS;
  readonly START_GRADES = START_GRADES;
  readonly SHIFT_GRADES = SHIFT_GRADES;

  readonly name?: string;
  readonly idleRpm: number;
  readonly physicsStep: number;
  readonly engineFrictionPerMs: number;
  readonly engineStiffnessPerMs: number;
  readonly tireSinkPerMs: number;
  readonly gearRpmToHpCurves: SimulationOptions['gearRpmToHpCurves'];
  readonly raceDataString: string;
  readonly distanceEvents: readonly DistanceEvent[];
  readonly onCarStop: () => void;
  readonly nitroBoost = 0.45;
  readonly gears: readonly number[] = driveTrain.transmissionGearRatios;
  /** The launch, then the shift out of each gear; the last one is never left. */
  readonly idealShiftingRpms: readonly number[] = [6500, 5150, 5250, 5500, 5750, 6000, 10000];

  readonly wheels: Wheels;
  readonly engine: Wheel;
  readonly road: Wheel;

  // Pedals and levers, from 0 to 1. A pressed clutch and an open gearbox disconnect the engine.
  readonly inputGas = input({ durationIn: 0.05, durationOut: 0.15 });
  readonly inputClutch = input({ durationIn: 0.5, durationOut: 0.5 });
  readonly inputGearBox = input({ durationIn: 0.1, durationOut: 0.5, easeIn: EXPO_IN, easeOut: EXPO_OUT });
  readonly inputBrake = input({ durationIn: 1, durationOut: 0.5 });
  readonly inputNitro = input({ durationIn: 0.1, durationOut: 3, easeIn: EXPO_OUT, easeOut: EXPO_IN });

  gear = 0;
  shifting = false;
  started = false;
  gasHasBeenPressed = false;
  readonly playbackMode: boolean;

  /** Metres. */
  tirePosition = 0;
  lastTirePosition = 0;
  acceleration = 0;
  tireAngle = 0;
  readonly shocksFront = new Shock(0.95, 0.8, 0.99, 0.1);
  readonly shocksBack = new Shock(0.95, 0.8, 0.99, 0.07);

  readonly raceData: RaceDataModel;
  newRaceData = new RaceDataModel();
  shiftGrades: (StartGrade | ShiftGrade | undefined)[] = [];
  readonly points = new CarRacePoints(this);
  readonly startEvaluationSignal = new Signal<[StartGrade]>();
  readonly shiftEvaluationSignal = new Signal<[ShiftGrade]>();

  private readonly interfaces: readonly DrivetrainInterface[];
  /** Stands for the steps at the clock. */
  private readonly steps = {};
  private readonly userInputQueue: number[] = [];
  private replayEvents: RaceEvent[] = [];
  private distanceEventsToCome: DistanceEvent[] = [];

  /** Milliseconds since the start. */
  private raceTimer = 0;
  private startTime = 0;
  /** When the gas was first pressed; recordings count from there. */
  private timeOffset = 0;
  private shiftDirection = 0;
  private usedNitro = false;
  private lastGasPower = 0;
  private tirePositionDelta = 0;

  constructor(options: SimulationOptions) {
    const { gearRpmToHpCurves } = options;
    if (!gearRpmToHpCurves) throw new Error('You must provide an array of gear RPM to HP lookups');
    this.gearRpmToHpCurves = gearRpmToHpCurves;
    this.name = options.name;
    this.idleRpm = options.idleRpm ?? 700;
    this.physicsStep = options.physicsStep ?? 5;
    this.engineFrictionPerMs = options.engineFrictionPerMs ?? 0.001;
    this.engineStiffnessPerMs = options.engineStiffnessPerMs ?? 1;
    this.tireSinkPerMs = options.tireSinkPerMs ?? 0.1;
    this.raceDataString = options.raceDataString ?? 'null';
    this.distanceEvents = options.distanceEvents ?? MARKS.map((distance) => ({ distance, action() {} }));
    this.onCarStop = options.onCarStop ?? (() => {});
    this.raceData = new RaceDataModel(this.raceDataString);
    this.playbackMode = this.raceData.events.length > 0;

    const wheels = Object.entries(driveTrain.wheels).map(
      ([key, { mass, radius }]) => [key, new Wheel(key, mass, radius)] as const,
    );
    const byName = Object.fromEntries(wheels) as Record<WheelName, Wheel>;
    this.wheels = Object.assign(Object.values(byName), byName);
    this.engine = byName.engineOut;
    this.road = byName.road;

    const slipLookups: Record<string, SlipLookup> = {
      noSlip: () => 0,
      clutchSlip: () => 0.25 * this.inputClutch.value + 0.75,
      gearBoxSlip: () => this.inputGearBox.value,
      tireRoadSlip: (difference) => Math.max(0, Math.min(1, Math.abs(difference) / 180) - 0.035) ** 2,
    };
    this.interfaces = Object.entries(driveTrain.interfaces).map(([key, { type, ...joined }]) =>
      createInterface(type, {
        name: key,
        wheel1: byName[joined.wheel1 as WheelName],
        wheel2: byName[joined.wheel2 as WheelName],
        slipLookup: slipLookups[joined.slipLookup]!,
      }),
    );
  }

  get isAbandoned(): boolean {
    return this.started && !this.replayEvents.length && this.inputBrake.targetValue === 0;
  }

  calculateIdealShiftingRpms(): readonly number[] {
    return this.idealShiftingRpms;
  }

  start(): void {
    this.started = true;
    this.shiftGrades = [];
    jump(this.inputGearBox, 1);
    jump(this.inputClutch, 1);
    this.usedNitro = false;
    this.tireAngle = 0;
    this.tirePosition = 0;
    this.lastTirePosition = 0;
    this.raceTimer = 0;
    this.timeOffset = 0;
    this.shocksFront.reset();
    this.shocksBack.reset();

    this.newRaceData = new RaceDataModel();
    this.newRaceData.accelerationBonus = this.raceData.accelerationBonus;
    this.newRaceData.brakingBonus = this.raceData.brakingBonus;
    this.replayEvents = this.raceData.getConsumableEvents();
    this.distanceEventsToCome = this.distanceEvents.toSorted((a, b) => a.distance - b.distance);

    this.stop();
    this.startTime = tweenerPhysics.now + this.physicsStep;
    tweenerPhysics.to(this.steps, WEEK, { onUpdate: this.update });
  }

  /** One step. Only the physics clock calls it. */
  readonly update = (): void => {
    this.raceTimer = tweenerPhysics.now - this.startTime;
    while (this.userInputQueue.length) this.carryOut(this.userInputQueue.pop()!);
    while (this.replayEvents.length && this.replayEvents[0]!.time <= this.raceTimer) {
      this.carryOut(this.replayEvents.shift()!.type);
    }
    while (this.distanceEventsToCome.length && this.distanceEventsToCome[0]!.distance <= this.tirePosition) {
      this.distanceEventsToCome.shift()!.action.call(this);
    }

    const gasPower = this.turnWheels();
    this.tireAngle += this.wheels.tireOut.rpm * ((this.physicsStep * 2 * Math.PI) / MINUTE);
    this.tirePosition += -this.road.rpm * (this.physicsStep / MINUTE);
    this.points.setMaxSpeed(-this.road.rpm / 60);
    if (this.tirePosition > START_AREA && Math.abs(this.wheels.tireIn.rpm) < STANDSTILL) this.endRace();
    this.swingShocks(gasPower);
  };

  private turnWheels(): number {
    const { engine, interfaces, inputGas, inputGearBox, inputClutch, gear, physicsStep } = this;
    const connected = gear === 0 ? 1 : 1 - Math.min(inputGearBox.value, inputClutch.value);
    const gasPower = engine.rpm < this.idleRpm ? 1 : inputGas.value * connected;
    const power =
      (this.newRaceData.accelerationBonus ?? 1) *
      this.gearRpmToHpCurves[gear]!.sample(engine.rpm) *
      (1 + this.inputNitro.value * this.nitroBoost);
    engine.rpm += gasPower * Math.max(0, power) * physicsStep;
    const friction = (1 - this.engineFrictionPerMs) ** physicsStep;
    this.applyFriction(engine, friction, this.engineStiffnessPerMs * physicsStep);
    engine.rpm = Math.min(engine.rpm, MAX_RPM);

    this.slowTires();
    for (let i = 0; i < interfaces.length; i++) interfaces[i]!.forward();
    this.slowTires();
    for (let i = interfaces.length - 1; i >= 0; i--) interfaces[i]!.backward();
    return gasPower;
  }

  private slowTires(): void {
    const { wheels, inputBrake } = this;
    const tireSink = this.tireSinkPerMs * this.physicsStep;
    this.applyFriction(wheels.tireOut, 1 - inputBrake.value, tireSink);
    this.applyFriction(wheels.tireIn, 1 - inputBrake.value, tireSink);
  }

  /** Slows a wheel down, and never turns it round. */
  applyFriction(wheel: Wheel, factor: number, sink: number): void {
    const { rpm } = wheel;
    wheel.rpm = rpm > 0 ? Math.max(0, rpm * factor - sink) : Math.min(0, rpm * factor + sink);
  }

  private swingShocks(gasPower: number): void {
    const moved = this.tirePosition - this.lastTirePosition;
    this.acceleration = moved - this.tirePositionDelta;
    const push = this.acceleration + GAS_KICK * Math.max(0, gasPower - this.lastGasPower);
    this.shocksFront.integrate(push);
    this.shocksBack.integrate(push);
    this.lastGasPower = gasPower;
    this.tirePositionDelta = moved;
    this.lastTirePosition = this.tirePosition;
  }

  /** Queues what the driver does for the next step; there the newest comes first. */
  userInput(code: number): void {
    if (typeof code !== 'number') throw new Error('types should be numbers that belong to EVENTS');
    if (code === EVENTS.clutchEnd && this.raceTimer < COUNTDOWN - COUNTDOWN_TOLERANCE) {
      throw new Error('Early start');
    }
    this.userInputQueue.push(code);
  }

  /** One refused input, of a finger or of a recording, must not stop the clock of all others. */
  private carryOut(code: number): void {
    if (!this.started) return;
    try {
      this.enact(code);
    } catch (error) {
      console.warn(`The ${this.name ?? 'car'} cannot do ${code}:`, error);
    }
  }

  enact(code: number): void {
    if (!this.started) throw new Error('Not started yet!');
    switch (code) {
      case EVENTS.useNitro:
        if (this.usedNitro) return;
        this.usedNitro = true;
        this.inputNitro.animateIn(() => this.inputNitro.animateOut());
        break;
      case EVENTS.shiftUp:
        if (this.gear === this.gears.length || (this.shifting && this.shiftDirection > 0)) return;
        this.gradeShift();
        this.shiftTo(this.gear + 1);
        break;
      case EVENTS.shiftDown:
        if (this.gear === 0 || (this.shifting && this.shiftDirection < 0)) return;
        this.shiftTo(this.gear - 1);
        break;
      case EVENTS.brakesStart:
        this.inputBrake.animateIn();
        break;
      case EVENTS.brakesEnd:
        this.inputBrake.animateOut();
        break;
      case EVENTS.gasStart:
        if (!this.gasHasBeenPressed) this.startEngine();
        this.inputGas.animateIn();
        break;
      case EVENTS.gasEnd:
        this.inputGas.animateOut();
        break;
      case EVENTS.clutchStart:
        this.inputClutch.animateIn();
        break;
      case EVENTS.clutchEnd:
        if (this.raceTimer < COUNTDOWN) throw new Error('Early start');
        this.inputClutch.animateOut();
        break;
      default:
        throw new Error('Unkown event type');
    }
    // What came before the first gas belongs to its step, however long the car stood.
    this.newRaceData.addEvent(code, this.gasHasBeenPressed ? this.raceTimer - this.timeOffset : 0);
  }

  /** The race begins with the first gas, from the same state whenever that comes. */
  private startEngine(): void {
    this.gasHasBeenPressed = true;
    this.timeOffset = this.raceTimer;
    for (const wheel of this.wheels) wheel.rpm = 0;
    this.engine.rpm = this.idleRpm;
    this.acceleration = 0;
    this.lastGasPower = 0;
    this.tirePositionDelta = 0;
    this.lastTirePosition = 0;
    this.tirePosition = 0;
  }

  private gradeShift(): void {
    const { gear, shiftGrades } = this;
    const delta = this.engine.rpm - this.idealShiftingRpms[gear]!;
    if (gear === 0) {
      const grade = findGrade(START_GRADES, delta);
      shiftGrades[gear] = grade;
      this.startEvaluationSignal.dispatch(grade);
    } else {
      const grade = findGrade(SHIFT_GRADES, delta);
      shiftGrades[gear] = grade;
      this.shiftEvaluationSignal.dispatch(grade);
    }
  }

  private shiftTo(gear: number): void {
    if (this.shifting) return;
    this.shiftDirection = gear > this.gear ? 1 : -1;
    if (gear === 0) {
      this.inputGearBox.animateIn();
      this.gear = 0;
      return;
    }
    this.shifting = true;
    this.inputGearBox.animateIn(() => {
      // A reset in between has put the car back into neutral.
      if (!this.shifting) return;
      const { transmissionIn, transmissionOut } = this.wheels;
      transmissionOut.radius = transmissionIn.radius / this.gears[gear - 1]!;
      this.gear = gear;
      this.inputGearBox.animateOut(() => {
        this.shifting = false;
      });
    });
  }

  logFinishTime(): void {
    this.newRaceData.setFinishTime(this.raceTimer - this.timeOffset);
    this.newRaceData.setFinishDistance(this.tirePosition);
  }

  /** The steps go on until the car is stopped or reset. */
  endRace(): void {
    if (this.newRaceData.finalized) return;
    this.started = false;
    this.newRaceData.finalized = true;
    this.onCarStop();
  }

  reset(): void {
    this.stop();
    this.gear = 0;
    this.shifting = false;
    this.tireAngle = 0;
    this.tirePosition = 0;
    this.lastTirePosition = 0;
    this.gasHasBeenPressed = false;
    jump(this.inputGas, 0);
    jump(this.inputBrake, 0);
    this.points.reset();
    for (const wheel of this.wheels) wheel.rpm = 0;
  }

  stop(): void {
    tweenerPhysics.killTweensOf(this.steps);
  }

  dispose(): void {
    this.stop();
  }
}
