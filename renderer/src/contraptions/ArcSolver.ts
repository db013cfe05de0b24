import { Plane, Vector3 } from 'three';

const a = new Vector3();
const b = new Vector3();
const n = new Vector3();

/** The arc that begins at the first point, passes the second one and ends at the third. */
export class ArcSolver {
  readonly points: [Vector3, Vector3, Vector3];
  readonly center = new Vector3();
  readonly plane = new Plane();
  readonly planeDirU = new Vector3();
  readonly planeDirV = new Vector3();
  radius = 0;
  angle = 0;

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
    const { p1, p2, p3, center, planeDirU, planeDirV } = this;
    a.subVectors(p1, p3);
    b.subVectors(p2, p3);
    n.crossVectors(a, b);
    const size = n.lengthSq();
    // Points on one line have no circle: the last arc stays.
    if (size === 0) return;
    const lengthA = a.lengthSq();
    center
      .copy(b)
      .multiplyScalar(lengthA)
      .addScaledVector(a, -b.lengthSq())
      .cross(n)
      .divideScalar(2 * size)
      .add(p3);
    this.plane.setFromCoplanarPoints(p1, p2, p3);
    this.radius = p1.distanceTo(center);
    planeDirU.subVectors(p1, center).normalize();
    a.subVectors(p3, p1);
    b.subVectors(p2, p1);
    planeDirV.crossVectors(a, b).cross(planeDirU).normalize();
    a.subVectors(p3, center).normalize();
    this.angle = Math.acos(Math.min(1, Math.max(-1, planeDirU.dot(a))));
    a.subVectors(p2, p3);
    // An acute angle at the middle point means that it lies on the longer way.
    if (b.dot(a) > 0) this.angle = Math.PI * 2 - this.angle;
  }

  sample(t: number, target = new Vector3()): Vector3 {
    const angle = t * this.angle;
    return target
      .copy(this.center)
      .addScaledVector(this.planeDirU, this.radius * Math.cos(angle))
      .addScaledVector(this.planeDirV, -this.radius * Math.sin(angle));
  }
}
