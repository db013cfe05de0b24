import { Vector3 } from 'three';
import { SplineLoop } from './SplineLoop';

/** The room between four loops, measured along them, from top to bottom and from the inner to the outer ones. */
export class SplineLoopPrism {
  readonly splineLoops: SplineLoop[];
  readonly points: Vector3[];
  private readonly inner = new Vector3();
  private readonly outer = new Vector3();

  constructor(
    readonly splineLoopInnerTop: SplineLoop,
    readonly splineLoopInnerBottom: SplineLoop,
    readonly splineLoopOuterTop: SplineLoop,
    readonly splineLoopOuterBottom: SplineLoop,
  ) {
    this.splineLoops = [splineLoopInnerTop, splineLoopInnerBottom, splineLoopOuterTop, splineLoopOuterBottom];
    this.points = this.splineLoops.flatMap((loop) => loop.points);
  }

  cache(count: number): void {
    for (const loop of this.splineLoops) loop.cache(count);
  }

  updateCache(): void {
    for (const loop of this.splineLoops) loop.updateCache();
  }

  /** Answers with the same point each time. Beyond 0..1, v and w go on straight. */
  sample(u: number, v: number, w: number): Vector3 {
    const { inner, outer } = this;
    inner.lerpVectors(
      this.splineLoopInnerTop.getCachedLoopPoint(u),
      this.splineLoopInnerBottom.getCachedLoopPoint(u),
      v,
    );
    outer.lerpVectors(
      this.splineLoopOuterTop.getCachedLoopPoint(u),
      this.splineLoopOuterBottom.getCachedLoopPoint(u),
      v,
    );
    return inner.lerp(outer, w);
  }
}

/** Gives one loop height and thickness. */
export function createFromSplineLoopAndScalarAndOffsetY(
  loop: SplineLoop,
  scalar: number,
  offset: number,
): SplineLoopPrism {
  const copy = (factor: number, shift: number) =>
    new SplineLoop(
      loop.points.map((point) => {
        const scaled = point.clone().multiplyScalar(factor);
        scaled.y += shift;
        return scaled;
      }),
    );
  return new SplineLoopPrism(
    copy(scalar, offset),
    copy(scalar, -offset),
    copy(1 / scalar, offset),
    copy(1 / scalar, -offset),
  );
}
