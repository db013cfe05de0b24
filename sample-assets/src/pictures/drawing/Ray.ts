import { clamp } from '../../geometry/vector';
import { type Geometry, NORMAL, SHADE, STRIDE, UV } from '../reading/Geometry';
import type { Camera } from './Camera';

/** Looks through a place of the picture, and tells what it finds on a triangle there. */
export class Ray {
  eyeX: number;
  eyeY: number;
  eyeZ: number;
  /** Direction, as long as it takes to get one metre ahead. */
  dx = 0;
  dy = 0;
  dz = 0;
  /** Where it met a triangle last. */
  x = 0;
  y = 0;
  z = 0;
  normalX = 0;
  normalY = 0;
  normalZ = 0;
  shade = 1;
  u = 0;
  v = 0;
  private a = 0;
  private b = 0;
  private c = 0;
  private shareA = 0;
  private shareB = 0;
  private shareC = 0;

  constructor(readonly camera: Camera) {
    [this.eyeX, this.eyeY, this.eyeZ] = camera.eye;
  }

  aim(pictureX: number, pictureY: number): void {
    const { ahead, right, up, x, y, scale } = this.camera;
    const across = (pictureX - x) / scale;
    const above = (y - pictureY) / scale;
    this.dx = ahead[0] + right[0] * across + up[0] * above;
    this.dy = ahead[1] + right[1] * across + up[1] * above;
    this.dz = ahead[2] + right[2] * across + up[2] * above;
  }

  /** Goes on to a distance from the eye, measured straight ahead. */
  go(distance: number): void {
    this.x = this.eyeX + this.dx * distance;
    this.y = this.eyeY + this.dy * distance;
    this.z = this.eyeZ + this.dz * distance;
  }

  get length(): number {
    return Math.sqrt(this.dx * this.dx + this.dy * this.dy + this.dz * this.dz);
  }

  /** `triangle` is the place of its first corner in the index. */
  meet({ vertices, index }: Geometry, triangle: number): void {
    const { dx, dy, dz } = this;
    const a = index[triangle]! * STRIDE;
    const b = index[triangle + 1]! * STRIDE;
    const c = index[triangle + 2]! * STRIDE;
    const ax = vertices[a]!;
    const ay = vertices[a + 1]!;
    const az = vertices[a + 2]!;
    const bx = vertices[b]! - ax;
    const by = vertices[b + 1]! - ay;
    const bz = vertices[b + 2]! - az;
    const cx = vertices[c]! - ax;
    const cy = vertices[c + 1]! - ay;
    const cz = vertices[c + 2]! - az;
    const hx = dy * cz - dz * cy;
    const hy = dz * cx - dx * cz;
    const hz = dx * cy - dy * cx;
    const determinant = bx * hx + by * hy + bz * hz;
    const factor = determinant ? 1 / determinant : 0;
    const ex = this.eyeX - ax;
    const ey = this.eyeY - ay;
    const ez = this.eyeZ - az;
    const qx = ey * bz - ez * by;
    const qy = ez * bx - ex * bz;
    const qz = ex * by - ey * bx;
    this.go((cx * qx + cy * qy + cz * qz) * factor);
    const shareB = (ex * hx + ey * hy + ez * hz) * factor;
    const shareC = (dx * qx + dy * qy + dz * qz) * factor;
    // The eye may look past the triangle's edge where a sample only just belongs to it.
    this.shareB = clamp(shareB);
    this.shareC = clamp(shareC);
    this.shareA = 1 - this.shareB - this.shareC;
    this.a = a;
    this.b = b;
    this.c = c;
  }

  private blend(vertices: Float32Array, offset: number): number {
    return (
      vertices[this.a + offset]! * this.shareA +
      vertices[this.b + offset]! * this.shareB +
      vertices[this.c + offset]! * this.shareC
    );
  }

  /** Reads the normal and the shade where it has met a triangle. */
  readSurface({ vertices }: Geometry): void {
    const x = this.blend(vertices, NORMAL);
    const y = this.blend(vertices, NORMAL + 1);
    const z = this.blend(vertices, NORMAL + 2);
    const factor = 1 / Math.sqrt(x * x + y * y + z * z + 1e-12);
    this.normalX = x * factor;
    this.normalY = y * factor;
    this.normalZ = z * factor;
    this.shade = this.blend(vertices, SHADE);
  }

  readUV({ vertices }: Geometry): void {
    this.u = this.blend(vertices, UV);
    this.v = this.blend(vertices, UV + 1);
  }

  /** How far the normal turns within one pixel, in radians. */
  measureBend({ vertices }: Geometry): number {
    const bend = Math.max(
      turnBetween(vertices, this.a, this.b),
      turnBetween(vertices, this.b, this.c),
      turnBetween(vertices, this.c, this.a),
    );
    const { ahead, scale } = this.camera;
    const distance =
      (this.x - this.eyeX) * ahead[0] + (this.y - this.eyeY) * ahead[1] + (this.z - this.eyeZ) * ahead[2];
    return (Math.sqrt(bend) * distance) / scale;
  }
}

/** The square of how much the normal turns in a metre between two corners. */
function turnBetween(vertices: Float32Array, a: number, b: number): number {
  const x = vertices[a + NORMAL]! - vertices[b + NORMAL]!;
  const y = vertices[a + NORMAL + 1]! - vertices[b + NORMAL + 1]!;
  const z = vertices[a + NORMAL + 2]! - vertices[b + NORMAL + 2]!;
  const i = vertices[a]! - vertices[b]!;
  const j = vertices[a + 1]! - vertices[b + 1]!;
  const k = vertices[a + 2]! - vertices[b + 2]!;
  return (x * x + y * y + z * z) / (i * i + j * j + k * k + 1e-9);
}
