import { Box2, Vector2, Vector3 } from 'three';
import type { FramedCamera } from './cameraRollFrustum';

/** A point that is to be seen; the greater its priority, the nearer it comes to the middle. */
export type TargetPoint = Vector3 & { priority?: number };

const middle = new Vector3();
const projected = new Vector3();
const box = new Box2();
const corner = new Vector2();
const center = new Vector2();
const size = new Vector2();
/** Changes of size count more than those of place. */
const SIZE_WEIGHT = 100;

/** Turns a camera to the middle of some points, and cuts its window to them. */
export class MultiTargetFramingController {
  /** Share of the points' extent that is added on each side. */
  readonly frameMargin = { x: 0, y: 0 };
  private aspect: number;

  constructor(
    readonly camera: FramedCamera,
    readonly targets: TargetPoint[],
    { x: width, y: height }: { x: number; y: number },
  ) {
    this.aspect = width / height;
    camera.viewWindow = { x: 0, y: 0, width: 1, height: 1 };
  }

  updateSize(width: number, height: number): void {
    if (width && height) this.aspect = width / height;
  }

  /** Answers how much the window has moved. */
  update(): number {
    const { camera } = this;
    const part = camera.viewWindow!;
    const { x, y, width, height } = part;
    camera.lookAt(this.findMiddle());
    camera.updateMatrixWorld();
    camera.updateProjectionMatrix();
    box.makeEmpty();
    for (const target of this.targets) {
      projected.copy(target).project(camera);
      box.expandByPoint(corner.set(projected.x, projected.y));
    }
    box.getSize(size);
    if (!(size.x > 0 && size.y > 0)) return 0;
    box.getCenter(center);
    const tooWide = (width / height / this.aspect) * (size.x / size.y);
    size.x *= 1 + 2 * this.frameMargin.x;
    size.y *= 1 + 2 * this.frameMargin.y;
    // All points stay inside: the shorter side grows to the region's proportions.
    if (tooWide < 1) size.x /= tooWide;
    else size.y *= tooWide;
    part.x = x + ((center.x - size.x / 2 + 1) / 2) * width;
    part.y = y + ((1 - center.y - size.y / 2) / 2) * height;
    part.width = (width * size.x) / 2;
    part.height = (height * size.y) / 2;
    return (
      Math.abs(part.x - x) +
      Math.abs(part.y - y) +
      SIZE_WEIGHT * (Math.abs(part.width - width) + Math.abs(part.height - height))
    );
  }

  private findMiddle(): Vector3 {
    let total = 0;
    middle.set(0, 0, 0);
    for (const target of this.targets) {
      const { priority = 1 } = target;
      middle.addScaledVector(target, priority);
      total += priority;
    }
    return middle.divideScalar(total);
  }
}
