import { closedCurve } from '@talvino/engine';
import { type CatmullRomCurve3, Vector3 } from 'three';

const wrap = (t: number) => ((t % 1) + 1) % 1;

/** A smooth closed curve through points, which can be sampled quickly from a table. */
export class SplineLoop {
  cacheSegments = 0;
  linearLoopCache: Vector3[] = [];
  private readonly sample = new Vector3();
  private readonly curve: CatmullRomCurve3;

  constructor(readonly points: Vector3[]) {
    this.curve = closedCurve(points);
  }

  /** Each control point is reached after an equal share of t, however far apart they lie. */
  getLoopPoint(t: number, target = new Vector3()): Vector3 {
    return this.curve.getPoint(wrap(t), target);
  }

  cache(count: number): void {
    this.cacheSegments = count;
    this.linearLoopCache = Array.from({ length: count }, () => new Vector3());
    this.updateCache();
  }

  /** Run it after control points have moved. */
  updateCache(): void {
    this.linearLoopCache.forEach((point, i) => {
      this.getLoopPoint(i / this.cacheSegments, point);
    });
  }

  /** Answers with the same point each time: copy what is to be kept. */
  getCachedLoopPoint(t: number): Vector3 {
    if (!this.cacheSegments) {
      console.warn("You haven't run cache() on this Spline yet. You really ought to.");
      return this.getLoopPoint(t, this.sample);
    }
    const place = wrap(t) * this.cacheSegments;
    const i = Math.floor(place);
    const { linearLoopCache: table } = this;
    return this.sample.lerpVectors(
      table[i % this.cacheSegments]!,
      table[(i + 1) % this.cacheSegments]!,
      place - i,
    );
  }
}
