/*
 * Draws dots along an arc through three points, with a dashed line and a larger dot that marks a
 * place on it. New points or a new count go through updateArc, which places the dots and then
 * redraws by way of animationUpdate. As the animation value rises, the dots appear one after
 * another, and lastValue keeps how far it had come. The marker follows progressMaskValue, which
 * changeIndicatorIndex animates.
 */
import { Vector3 } from 'three';
import { ArcSolver } from '../../contraptions/ArcSolver';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { smoothly } from '../../util/smoothly';
import { GsapValue } from '../controllers/GsapValue';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { Dot2 } from '../meshes/Dot2';
import { LineArc } from '../meshes/LineArc';
import { type PointArray, readPoints } from './placement';

type Done = () => void;

const POOL_SIZE = 40;
const FIRST_COUNT = 30;

/** A dot for each part on an arc beside the car, and one that stands at the current part. */
export class Arc extends AnimatedObject3D {
  readonly indicatorDot: Dot2;
  readonly dots: Dot2[];
  readonly lineArc: LineArc;
  /** How far along the arc the indicator stands; never further than the arc has come. */
  readonly progressMaskValue: GsapValue;
  dotCount = 0;
  size = 1;
  private readonly points = [new Vector3(-1, 0, 0), new Vector3(0, 1, 0), new Vector3(1, 0, 0)] as const;
  private readonly arc = new ArcSolver(...this.points);
  private lastValue = 0;

  constructor({ renderRegion }: { renderRegion: InteractiveRenderRegion }) {
    super({ animationDuration: 1 });
    this.lineArc = new LineArc({ arc: this.arc, totalDashes: 11, dashWeight: 0.45, alwaysOnTop: true });
    const dot = (radius: number) =>
      new Dot2({ renderRegion, radius, radius2: radius - 1, alwaysOnTop: true, detachedAnimation: true });
    this.indicatorDot = dot(5);
    this.dots = Array.from({ length: POOL_SIZE }, () => dot(3));
    this.progressMaskValue = new GsapValue({
      maskValue: this.animationValue,
      onUpdate: () => this.animationUpdate(),
    });
    this.add(this.lineArc, this.indicatorDot, ...this.dots);
    // Has to come last: it runs updateArc and animationUpdate, which need the line, the dots and
    // the progress value.
    this.setDotCount(FIRST_COUNT);
  }

  updatePointsFromArrays(points: readonly PointArray[]): void {
    // Writes into the very vectors that the solver was built with, so the arc must be solved again
    // afterwards.
    readPoints(this.points, points);
    this.updateArc();
  }

  updateSize(size: number): void {
    this.size = size;
  }

  setDotCount(wanted: number): void {
    if (wanted > POOL_SIZE) {
      console.warn(
        "There aren't enough dots in the pool to accomidate your request. Increase the pool manually.",
      );
    }
    // One dot becomes two, because updateArc divides by dotCount - 1. A negative count becomes 0,
    // and 50 becomes 40.
    this.dotCount = wanted === 1 ? 2 : Math.min(POOL_SIZE, Math.max(0, wanted));
    // A dash for each gap between dots: 30 dots give 29.
    this.lineArc.setTotalDashes(Math.max(1, this.dotCount - 1));
    this.updateArc();
  }

  updateArc(): void {
    this.arc.update();
    this.dots.forEach((dot, i) => {
      if (i < this.dotCount) this.arc.sample(i / (this.dotCount - 1), dot.position);
      else dot.hide(smoothly);
    });
    this.showDots(0, this.dotCount);
    this.animationUpdate();
  }

  changeIndicatorIndex(index: number, done?: Done): void {
    // The same scale that places the dots: with 30 of them, index 29 gives 29 / 29 = 1. A negative
    // index stands at the start.
    const place = Math.max(0, index) / Math.max(1, this.dotCount - 1);
    this.progressMaskValue.animateTo(place, done);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // Unset until the constructor assigns it, so an earlier call ends here.
    if (!this.progressMaskValue) return;
    const { value } = this.animationValue;
    this.visible = value > 0;
    this.indicatorDot.setAnimationValue(value);
    const before = this.lastValue;
    this.lastValue = value;
    // With 30 dots, a step from 0.5 to 0.6 checks dots 15 to 18. Taking the smaller value first
    // makes this work for closing too.
    this.showDots(Math.min(before, value) * this.dotCount, Math.max(before, value) * this.dotCount);
    this.arc.sample(this.progressMaskValue.value, this.indicatorDot.position);
    this.lineArc.uniforms.progress!.value = this.progressMaskValue.value;
  }

  /** Looks only at the dots that the arc has passed since the last time. */
  private showDots(from: number, to: number): void {
    const { value } = this.animationValue;
    for (let i = Math.floor(from); i <= to && i < POOL_SIZE; i++) {
      // Without the first test, dot 0 would stay on at value 0, since 0 <= 0.
      const isShown = value > 0 && i < this.dotCount && i / this.dotCount <= value;
      this.dots[i]!.animationValue.changeState(isShown, smoothly);
    }
  }
}
