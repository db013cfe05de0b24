/*
 * Turns a car's race into points: the grade tables score the launch and the shifts, two curves
 * score the top speed and the distance from the brake mark. The speed is gathered through
 * setMaxSpeed, while grades and tire position are read from the car only when getPoints runs, so
 * reset has to clear the speed between races.
 */
import { sineInOut } from '@talvino/eases';
import { config } from './config';
import type { RacePoints, ShiftGrade, StartGrade } from './types';

const LAUNCH_POINTS: Record<StartGrade, number> = { slow: 0, okay: 100, good: 250, perfect: 500, spinout: 0 };
const SHIFT_POINTS: Record<ShiftGrade, number> = { early: 0, okay: 10, good: 50, perfect: 100, late: 0 };

/** Metres a second: 200 miles an hour. */
const TOP_SPEED = 321868 / 60 / 60;
const TOP_SPEED_POINTS = 300;
const STOPPING_POINTS = 500;
/** Metres from the mark: so much farther away halves the points. */
const STOPPING_HALF = 10;
const STOPPING_RANGE = 100;

interface ScoredCar {
  /** The launch first. */
  readonly shiftGrades: readonly (StartGrade | ShiftGrade | undefined)[];
  readonly tirePosition: number;
}

/**
 * A missing grade, or one that the table lacks, counts as 0, which keeps the sum a number.
 */
const pointsOf = (table: Partial<Record<string, number>>, grade?: string) => (grade && table[grade]) || 0;

/** What a car's race is worth. */
export class CarRacePoints {
  victoryBonus = 0;
  /** Metres a second. */
  maxTopSpeed = 0;

  constructor(readonly carSim: ScoredCar) {}

  reset(): void {
    this.victoryBonus = 0;
    this.maxTopSpeed = 0;
  }

  setMaxSpeed(speed: number): void {
    this.maxTopSpeed = Math.max(this.maxTopSpeed, speed);
  }

  /** Winning is its own reward. */
  setVictoryBonus(_hasWon: boolean): void {
    this.victoryBonus = 0;
  }

  getPoints(): RacePoints {
    const { victoryBonus, maxTopSpeed, carSim } = this;
    const [launch, ...shifts] = carSim.shiftGrades;
    const perfectLaunch = pointsOf(LAUNCH_POINTS, launch);
    const shifting = shifts.reduce((sum, grade) => sum + pointsOf(SHIFT_POINTS, grade), 0);
    const topSpeed = Math.floor(TOP_SPEED_POINTS * sineInOut(maxTopSpeed / TOP_SPEED));
    const missedBy = Math.abs(config.brake.distance - carSim.tirePosition);
    // Missing the mark by 10 m gives 500 * 2 ** -1 = 250, by 25 m 88; overshooting costs as much
    // as stopping short. At 100 m the floor already yields 0, so the cut-off makes no jump.
    const stoppingDistance =
      missedBy > STOPPING_RANGE ? 0 : Math.floor(STOPPING_POINTS * 2 ** (-missedBy / STOPPING_HALF));
    const pointsEarned = victoryBonus + perfectLaunch + shifting + topSpeed + stoppingDistance;
    return { victoryBonus, perfectLaunch, shifting, topSpeed, stoppingDistance, pointsEarned };
  }
}
