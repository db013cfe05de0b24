import type { SplineLoopPrism } from '@talvino/camera-rail';
import type { RawTweener } from '@talvino/tweener';
import type { Vector3 } from 'three';
import { eases } from '../../ui/controllers/eases';
import { type CameraViewData, conformPose, createTargetPoints, type Point } from './camera-data';

/** Seconds. */
const MOVE = 2;
const FIRST_STRENGTH = 1.35;

const wrap = (value: number) => value - Math.floor(value);
const clamp = (value: number) => Math.min(1, Math.max(0, value));

/** The pose that the camera follows: it goes from one stored pose to the next, and the user's hand turns it. */
export class LivePose {
  readonly data = conformPose({});
  /** What the camera frames. */
  readonly targets = createTargetPoints();
  isMoving = false;
  /** The next move to end leaves the camera's place along the rail as it is. */
  keepsU = false;
  /** How far the camera follows the hand. */
  strength = FIRST_STRENGTH;
  /** What the user turned while the camera was on its way. */
  private readonly offset = { u: 0, v: 0 };
  private moves = 0;

  constructor(private readonly tweener: RawTweener) {}

  jumpTo(pose: Partial<CameraViewData>): void {
    const { data, targets } = this;
    for (const key of ['u', 'v', 'w', 'r', 'm'] as const) data[key] = pose[key] ?? data[key];
    pose.tp?.forEach((point, i) => {
      targets[i]?.copy(point);
    });
  }

  /** `onRest` runs after `done`, unless that has begun the next move. */
  moveTo(pose: CameraViewData, done: () => void, onRest: () => void): void {
    const { data, targets, tweener, keepsU } = this;
    for (const [i, target] of [...targets.entries()].reverse()) {
      const point = pose.tp[i];
      tweener.killTweensOf(target);
      if (!point) continue;
      tweener.to(target as Point, MOVE, { x: point.x, y: point.y, z: point.z, ease: eases.QUART_IN_OUT });
    }
    if (data.u - pose.u > 0.5) data.u -= 1;
    else if (data.u - pose.u < -0.5) data.u += 1;
    this.isMoving = true;
    const move = ++this.moves;
    tweener.killTweensOf(data);
    tweener.to(data as Omit<CameraViewData, 'tp'>, MOVE, {
      v: pose.v,
      w: pose.w,
      m: pose.m,
      r: pose.r,
      u: keepsU ? data.u : pose.u,
      ease: eases.QUART_IN_OUT,
      onComplete: () => {
        this.keepsU = false;
        done();
        if (move !== this.moves) return;
        this.isMoving = false;
        onRest();
      },
    });
  }

  changeStrength(strength: number): void {
    this.strength = 1 - strength;
    this.tweener.killTweensOf(this);
    this.tweener.to<{ strength: number }>(this, MOVE, { strength });
  }

  turn(u: number, v: number): void {
    const { offset, data } = this;
    if (this.isMoving) {
      offset.u += u;
      offset.v += v;
    } else {
      data.u = wrap(data.u + u);
      data.v = clamp(data.v + v);
    }
  }

  /** Turns the pose by what the user did on the way. */
  takeOffset(): void {
    this.turn(this.offset.u, this.offset.v);
    this.forgetOffset();
  }

  forgetOffset(): void {
    this.offset.u = 0;
    this.offset.v = 0;
  }

  findPlace(rail: SplineLoopPrism): Vector3 {
    const { data, offset, strength } = this;
    if (!this.isMoving) return rail.sample(data.u, data.v, data.w);
    return rail.sample(wrap(data.u + offset.u * strength), clamp(data.v + offset.v * strength), data.w);
  }
}
