/*
 * Turns the state of a simulated car into calls on its EngineSound, once per update. A shift and
 * the engine's start set off sounds and timers; the revs, the road speed and the braking then
 * steer pitch and volume of the loops. Loops that are not playing ignore such changes, so update
 * need not know how far the start has come. Nothing sounds before start is called, and stop is
 * final.
 */
import type { Object3D, Vector3 } from 'three';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import type { RaceSimulation } from '../game/types';
import { EngineSound } from './EngineSound';

interface GameSoundsOptions {
  controller: ViewsAndUI;
  carSim: RaceSimulation;
  /** Where the sound comes from. */
  car: Object3D;
  masterVolume: number;
}

/** Metres a second, as the dashboard shows them. */
const DASHBOARD = 1.609344 * 1.4;
/**
 * In the dashboard's unit; reached at a road rpm of about -399.
 */
const ROLLING = 15;
/** Metres per step, per step: less than braking, more than letting the car coast. */
const SCREECHING = -0.0004;
/** Where nothing is heard any more. */
const EARSHOT = 10;

// Milliseconds.
const NEXT_SHIFT = 1000;
const ENGINE_DELAY = 1000;
const START_LENGTH = 2000;
const START_FADE = 500;
const ROLL_FADE = 1000;
const SCREECH_FADE = 100;

/**
 * The x axis is left out, so distance along it does not make a car quieter.
 */
const fromLane = ({ y, z }: Vector3) => Math.max(Math.abs(y), Math.abs(z));

/** Lets one car sound as its simulation drives. */
export class GameSounds {
  private readonly sound: EngineSound;
  private active = false;
  private hasStarted = false;
  private isShiftHeard = false;

  /**
   * Building this already takes the shared sheet, and stop gives it back; an instance that is
   * never stopped keeps the sheet in memory.
   */
  constructor(private readonly options: GameSoundsOptions) {
    this.sound = new EngineSound(options.controller.paths.assets, options.masterVolume);
  }

  start(): void {
    this.active = true;
  }

  update(): void {
    if (!this.active) return;
    const { carSim } = this.options;
    const { rpm } = carSim.wheels.engineOut;
    if (carSim.shifting && !this.isShiftHeard) this.playShift();
    if (rpm > 0 && !this.hasStarted) this.playStart();
    this.followEngine(rpm);
    this.followTires();
  }

  /**
   * A shift lasts many frames, so the flag keeps it from being played in each of them. If the car
   * is still shifting after NEXT_SHIFT, it is heard again.
   */
  private playShift(): void {
    this.isShiftHeard = true;
    this.sound.play('shift');
    this.sound.after(NEXT_SHIFT, () => {
      this.isShiftHeard = false;
    });
  }

  private playStart(): void {
    const { sound } = this;
    this.hasStarted = true;
    sound.play('start');
    // The start sound is a loop and would go on without this. The other loops begin a second
    // earlier and cover its fade.
    sound.after(START_LENGTH, () => sound.end('start', START_FADE));
    sound.after(ENGINE_DELAY, () => {
      for (const layer of ['idle', 'intake', 'low', 'mid'] as const) sound.play(layer);
      // These wait silently for followEngine to raise them; low keeps its full level, as only its
      // pitch is changed later.
      for (const layer of ['idle', 'intake', 'mid'] as const) sound.setVol(layer, 0);
    });
  }

  /**
   * The results may leave the range of a layer, since EngineSound limits them. At 6000 rpm intake
   * gets rate 1.5 and volume 0.5; at 3000 both formulas fall too low, giving rate 1 and silence.
   */
  private followEngine(rpm: number): void {
    const { sound } = this;
    const factor = this.getVolumeFactor();
    sound.changePitch('low', 0.8 + rpm / 7500);
    sound.changePitch('mid', 1 + rpm / 7500);
    sound.changePitch('intake', 1 + (rpm - 4500) / 3000);
    sound.setVol('idle', rpm < 2000 ? (1 - rpm / 7000) * factor : 0);
    sound.setVol('mid', (rpm / 6000) * factor);
    sound.setVol('intake', (rpm - 4500) / 3000);
  }

  private followTires(): void {
    const { sound } = this;
    const { carSim } = this.options;
    // The road's rpm is negative when the car drives forward: -1200 gives 20 * 2.253, about 45.
    const speed = (-carSim.road.rpm / 60) * DASHBOARD;
    if (!sound.isPlaying('roll')) {
      if (speed > ROLLING) sound.play('roll');
    } else if (speed < ROLLING) {
      sound.end('roll', ROLL_FADE);
      sound.end('intake', ROLL_FADE);
    } else {
      // The lowest rate of 0.5 holds up to about 507 rpm.
      sound.changePitch('roll', carSim.wheels.tireOut.rpm / 101.345 / 10);
    }

    // Called in every frame without braking; end does nothing when no screech is playing.
    if (carSim.acceleration >= SCREECHING) sound.end('screech', SCREECH_FADE);
    else if (!sound.isPlaying('screech')) sound.play('screech');
    else sound.setVol('screech', sound.getFullLevel('screech') * this.getVolumeFactor());
  }

  /** How near the camera is, across the track and in height. */
  private getVolumeFactor(): number {
    const { controller, car, masterVolume } = this.options;
    const distance = Math.abs(fromLane(controller.view.camera.position) - fromLane(car.position));
    // With a masterVolume of 1 and a distance of 4 this is 0.6. With a lower masterVolume it can
    // fall below 0, which setVol takes as silence.
    return masterVolume - Math.min(1, distance / EARSHOT);
  }

  pause(): void {
    this.sound.mute();
  }

  unPause(): void {
    this.sound.unMute();
  }

  stop(): void {
    this.active = false;
    this.sound.stop();
  }
}
