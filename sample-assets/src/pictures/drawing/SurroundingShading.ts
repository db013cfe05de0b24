import { body } from '../../car/design';
import { clamp } from '../../geometry/vector';
import { type Color, multiplyColor } from '../reading/Color';
import { SKY_DOME, type Surrounding, type SurroundingMesh } from '../reading/Surrounding';
import type { Texture } from '../reading/Texture';
import type { CarInPicture } from '../scene/assemble-cars';
import type { GroundMirror } from './GroundMirror';
import type { Ray } from './Ray';

/** How much the ground's relief turns its normals. */
const RELIEF = 0.3;
const FLOOR = 'floor';
/** Metres of the track that its picture covers, and the rows of it that show the wall. */
const TRACK_LENGTH = 320;
const WALL = [0.53, 0.568] as const;
/** The most readings for one place of the track. */
const MAX_READINGS = 12;

/** Finds the colours of a place around the cars, and of what they do to its ground. */
export class SurroundingShading {
  private readonly light: Color = [0, 0, 0];

  constructor(
    private readonly ray: Ray,
    private readonly surrounding: Surrounding,
    private readonly cars: CarInPicture[],
    private readonly shadow: Texture,
    private readonly mirror: GroundMirror,
    private readonly size: [width: number, height: number],
    /** Metres that the track moves while the picture is taken. */
    private readonly speed: number,
  ) {}

  /** The colour that is seen through a place of the picture on a triangle of the surrounding. */
  shade(mesh: SurroundingMesh, triangle: number, x: number, y: number, color: Color): void {
    const { ray, surrounding } = this;
    const isFloor = mesh.material === FLOOR;
    if (surrounding.isTrack && mesh.name !== SKY_DOME) this.readTrack(isFloor, triangle, x, y, color);
    else {
      this.findPlace(triangle, x, y);
      // A lens shows hard edges softly.
      const picture = surrounding.pictures[surrounding.isHall && !isFloor ? 1 : 0]!;
      picture.sampleSoftly(ray.u, ray.v, color);
    }
    if (!isFloor) return;
    const covered = this.mirror.find(x, y);
    this.addShine(1 - covered, color);
    this.addCars(covered, color);
  }

  /** A flat picture that covers the frame; only the cars' shadows know of a floor. */
  shadeBackdrop(x: number, y: number, color: Color): void {
    const { ray } = this;
    const picture = this.surrounding.pictures[0]!;
    const [width, height] = this.size;
    const scale = Math.min(picture.width / width, picture.height / height);
    picture.sampleSoftly(
      0.5 + ((x - width / 2) * scale) / picture.width,
      0.5 - ((y - height / 2) * scale) / picture.height,
      color,
    );
    ray.aim(x, y);
    if (ray.dy >= 0) return;
    ray.go(-ray.eyeY / ray.dy);
    this.addCars(this.mirror.find(x, y), color);
  }

  private findPlace(triangle: number, x: number, y: number): void {
    const { ray, surrounding } = this;
    ray.aim(x, y);
    ray.meet(surrounding.scene, triangle);
    ray.readUV(surrounding.scene);
  }

  /** Shadows and mirror images of the cars, where the ray meets the ground. */
  private addCars(covered: number, color: Color): void {
    const { ray, light } = this;
    const { x: middle, length, width } = body.shadow;
    for (const { standpoint } of this.cars) {
      const u = (standpoint.toCarX(ray.x, ray.z) - middle) / length + 0.5;
      const v = 0.5 - standpoint.toCarZ(ray.x, ray.z) / width;
      if (u <= 0 || u >= 1 || v <= 0 || v >= 1) continue;
      this.shadow.sample(u, v, light);
      multiplyColor(color, light);
    }
    if (covered > 0.003) this.mirror.addTo(color, ray.dy / ray.length);
  }

  /** What wet or polished ground mirrors of the sky. */
  private addShine(share: number, color: Color): void {
    const { ray, light } = this;
    const { shine } = this.surrounding;
    if (!shine) return;
    shine.specular.sample(ray.u, ray.v, light);
    const strength = light[0] * shine.strength * share;
    if (strength <= 0.002) return;
    shine.normals.sample(ray.u, ray.v, light);
    const x = (light[0] * 2 - 1) * RELIEF;
    const z = (light[1] * 2 - 1) * RELIEF;
    const bounce = (2 * (ray.dx * x + ray.dy + ray.dz * z)) / (1 + x * x + z * z);
    shine.cube.sample(ray.dx - bounce * x, ray.dy - bounce, ray.dz - bounce * z, light);
    for (let c = 0; c < 3; c++) color[c]! += light[c]! * strength;
  }

  /** Reads what one pixel covers of the track's picture: a long and thin piece, all the more so at speed. */
  private readTrack(isFloor: boolean, triangle: number, x: number, y: number, color: Color): void {
    const { ray, light, speed } = this;
    const { pictures } = this.surrounding;
    const { width, height } = pictures[0]!;
    this.findPlace(triangle, x + 1, y);
    const { u: uRight, v: vRight } = ray;
    this.findPlace(triangle, x, y + 1);
    const { u: uDown, v: vDown } = ray;
    this.findPlace(triangle, x, y);
    const { u, v } = ray;
    let long = { u: (uRight - u) * width, v: (vRight - v) * height };
    let short = { u: (uDown - u) * width, v: (vDown - v) * height };
    const across = Math.abs(long.v) + Math.abs(short.v);
    if (Math.hypot(short.u, short.v) > Math.hypot(long.u, long.v)) [long, short] = [short, long];
    let length = Math.hypot(long.u, long.v);
    let breadth = Math.hypot(short.u, short.v);
    // Sky and masts are too far away to blur.
    const row = 1 - v;
    const isPassing = isFloor || (row > WALL[0] && row < WALL[1]);
    const way = isPassing ? (speed / TRACK_LENGTH) * width : 0;
    if (way > length) {
      long = { u: way, v: 0 };
      length = way;
      breadth = Math.min(across, way);
    }
    breadth = Math.max(0.5, breadth);
    const count = clamp(Math.ceil(length / breadth), 1, MAX_READINGS);
    const level = Math.round(Math.log2(Math.max(breadth, length / MAX_READINGS)));
    const picture = pictures[clamp(level, 0, pictures.length - 1)]!;
    color[0] = color[1] = color[2] = 0;
    for (let i = 0; i < count; i++) {
      const share = (i + 0.5) / count - 0.5;
      picture.sample(u + (long.u * share) / width, v + (long.v * share) / height, light);
      for (let c = 0; c < 3; c++) color[c]! += light[c]! / count;
    }
  }
}
