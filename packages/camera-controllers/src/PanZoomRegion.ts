import type { FramedCamera, ViewWindow } from './cameraRollFrustum';

/** The part of a camera's picture that the user has zoomed into. */
export class PanZoomRegion {
  /** 1 shows the whole picture, less a part of it. */
  zoomValue = 1;
  private x = 0;
  private y = 0;
  private width = 1;
  private height = 1;

  constructor(
    private readonly camera: FramedCamera,
    private readonly zoomLimit: number,
  ) {}

  setSize(width: number, height: number): void {
    this.width = width || 1;
    this.height = height || 1;
  }

  /** What lies under the given pixel stays there. */
  zoom(centerX: number, centerY: number, factor: number): void {
    const before = this.zoomValue;
    this.zoomValue = Math.max(this.zoomLimit, before * factor);
    this.x += (centerX / this.width) * (before - this.zoomValue);
    this.y += (centerY / this.height) * (before - this.zoomValue);
    this.keepInside();
  }

  pan(dx: number, dy: number): void {
    this.x += (dx / this.width) * this.zoomValue;
    this.y += (dy / this.height) * this.zoomValue;
    this.keepInside();
  }

  reset(): void {
    this.zoomValue = 1;
    this.x = 0;
    this.y = 0;
  }

  /** Gives the real camera the zoomed part of another one's window. */
  precomposeViewport({ viewWindow: frame }: FramedCamera): void {
    if (!frame) return;
    this.camera.viewWindow ??= { x: 0, y: 0, width: 1, height: 1 };
    const part: ViewWindow = this.camera.viewWindow;
    part.x = frame.x + this.x * frame.width;
    part.y = frame.y + this.y * frame.height;
    part.width = frame.width * this.zoomValue;
    part.height = frame.height * this.zoomValue;
    this.camera.updateProjectionMatrix();
  }

  private keepInside(): void {
    const room = Math.max(0, 1 - this.zoomValue);
    this.x = Math.min(room, Math.max(0, this.x));
    this.y = Math.min(room, Math.max(0, this.y));
  }
}
