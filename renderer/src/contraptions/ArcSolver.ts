import { Plane, Vector3 } from 'three';

const a = new Vector3();
const b = new Vector3();
const n = new Vector3();
const bend = new Vector3();

/** Below this share of the points' distances they count as lying on one line. */
const FLAT = 1e-6;
/** How far a line is bent to pass for an arc, as a share of its length. */
const BEND = 1e-4;

/** The arc that begins at the first point, passes the second one and ends at the third. */
export class ArcSolver {
  readonly points: [Vector3, Vector3, Vector3];
  readonly center = new Vector3();
  readonly plane = new Plane();
  readonly planeDirU = new Vector3();
  readonly planeDirV = new Vector3();
  radius = 0;
  angle = 0;
  private hasArc = false;

  /** The points are held as they are: move them, then `update`. */
  constructor(
    readonly p1: Vector3,
    readonly p2: Vector3,
    readonly p3: Vector3,
  ) {
    this.points = [p1, p2, p3];
    this.update();
  }

  get normal(): Vector3 {
    return this.plane.normal;
  }

  update(): void {
    const { p1, p2, p3 } = this;
    n.crossVectors(a.subVectors(p1, p3), b.subVectors(p2, p3));
    if (n.lengthSq() > FLAT * FLAT * a.lengthSq() * b.lengthSq()) {
      this.solve(p2);
      this.hasArc = true;
      // Points on one line have no circle. The last arc stays, or else they make a line that is hardly bent.
    } else if (!this.hasArc) {
      this.solve(bendLine(p1, p3));
    }
  }

  /** A point at a share of the way. */
  sample(t: number, target = new Vector3()): Vector3 {
    const angle = t * this.angle;
    return target
      .copy(this.center)
      .addScaledVector(this.planeDirU, this.radius * Math.cos(angle))
      .addScaledVector(this.planeDirV, -this.radius * Math.sin(angle));
  }

  private solve(middle: Vector3): void {
    const { p1, p3, center, planeDirU, planeDirV } = this;
    a.subVectors(p1, p3);
    b.subVectors(middle, p3);
    n.crossVectors(a, b);
    center
      .copy(b)
      .multiplyScalar(a.lengthSq())
      .addScaledVector(a, -b.lengthSq())
      .cross(n)
      .divideScalar(2 * n.lengthSq() || 1)
      .add(p3);
    this.plane.setFromCoplanarPoints(p1, middle, p3);
    this.radius = p1.distanceTo(center);
    planeDirU.subVectors(p1, center).normalize();
    a.subVectors(p3, p1);
    b.subVectors(middle, p1);
    planeDirV.crossVectors(a, b).cross(planeDirU).normalize();
    a.subVectors(p3, center).normalize();
    this.angle = Math.acos(Math.min(1, Math.max(-1, planeDirU.dot(a))));
    a.subVectors(middle, p3);
    // An acute angle at the middle point means that it lies on the longer way.
    if (b.dot(a) > 0) this.angle = Math.PI * 2 - this.angle;
  }
}

/** A point beside the middle of a line. */
function bendLine(from: Vector3, to: Vector3): Vector3 {
  a.subVectors(to, from);
  const isUpright = Math.abs(a.y) > Math.abs(a.x) + Math.abs(a.z);
  bend.set(isUpright ? 1 : 0, isUpright ? 0 : 1, 0).cross(a);
  bend.setLength(a.length() * BEND);
  return bend.addScaledVector(from, 0.5).addScaledVector(to, 0.5);
}
