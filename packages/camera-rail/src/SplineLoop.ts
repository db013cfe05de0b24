import { Vector3 } from 'three';

const wrap = (t: number) => ((t % 1) + 1) % 1;

/** A smooth closed curve through points, which can be sampled quickly from a table. */
export class SplineLoop {
  cacheSegments = 0;
  linearLoopCache: Vector3[] = [];
  private readonly sample = new Vector3();

  constructor(readonly points: Vector3[]) {}

  /** Each control point is reached after an equal share of t, however far apart they lie. */
  getLoopPoint(t: number, target = new Vector3()): Vector3 {
    const { points } = this;
    const count = points.length;
    const place = wrap(t) * count;
    const i = Math.floor(place) % count;
    const f = place - Math.floor(place);
    const before = points[(i + count - 1) % count]!;
    const from = points[i]!;
    const to = points[(i + 1) % count]!;
    const after = points[(i + 2) % count]!;
    return target.set(
      catmullRom(before.x, from.x, to.x, after.x, f),
      catmullRom(before.y, from.y, to.y, after.y, f),
      catmullRom(before.z, from.z, to.z, after.z, f),
    );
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

function catmullRom(before: number, from: number, to: number, after: number, f: number): number {
  const leaving = (to - before) / 2;
  const arriving = (after - from) / 2;
  return (
    ((2 * (from - to) + leaving + arriving) * f + 3 * (to - from) - 2 * leaving - arriving) * f * f +
    leaving * f +
    from
  );
}
