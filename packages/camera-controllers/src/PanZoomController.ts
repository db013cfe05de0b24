/*
 * Feeds pan and zoom gestures to one of two stages, chosen by isInRegion. At first a zoom factor
 * multiplies the camera's field of view and pans go to panMap; once the field of view falls below
 * fovMin, both go to a PanZoomRegion, until zooming out takes that past 1. The region only holds
 * numbers: precomposeViewport has to run after a change for them to reach the camera's window.
 * zoomSignal tells of changes in either stage without saying which.
 */
import { Signal } from '@talvino/signal';
import type { RawTweener } from '@talvino/tweener';
import { CameraRegionController, type GestureOptions } from './CameraRegionController';
import type { FramedCamera } from './cameraRollFrustum';
import { PanZoomRegion } from './PanZoomRegion';

export interface PanZoomOptions extends GestureOptions {
  camera: FramedCamera;
  tweener: RawTweener;
  /** Below this field of view, zooming goes on into the picture. */
  fovMin?: number;
  fovMax?: number;
  /** Where pans go while the whole picture shows; without it the camera itself moves. */
  panMap?: (dx: number, dy: number) => void;
}

const FIELD_OF_VIEW = { fovMin: 50, fovMax: 60 };
const ZOOM_LIMIT = 0.2;
/** How far the camera moves for each pixel. */
const PAN_STEP = 0.2;
const RESET_DURATION = 2;

/** Zooms in two stages: first the camera sees less, then a part of its picture grows. */
export class PanZoomController {
  readonly zoomSignal = new Signal();
  /** Drives an animated reset. */
  animationValue = 0;
  private readonly options: PanZoomOptions & typeof FIELD_OF_VIEW;
  private readonly gestures: CameraRegionController;
  private readonly region: PanZoomRegion;
  private isInRegion = false;
  private width = 1;
  private height = 1;
  private lastFov: number;
  private lastZoom = 1;

  constructor(given: PanZoomOptions) {
    const options = { ...FIELD_OF_VIEW, ...given };
    this.options = options;
    const { camera, fovMax, panMap = (dx, dy) => this.moveCamera(dx, dy) } = options;
    camera.fov = fovMax;
    // Starts level with the camera, so that only a real change of the field of view is told.
    this.lastFov = fovMax;
    this.region = new PanZoomRegion(camera, ZOOM_LIMIT);
    this.gestures = new CameraRegionController(options);
    this.gestures.panSignal.add((dx, dy) => {
      if (this.isInRegion) this.panRegion(dx, dy);
      else panMap(dx, dy);
    });
    this.gestures.zoomSignal.add((x, y, factor, fromWheel) => {
      if (this.isInRegion) this.zoomRegion(x, y, factor, fromWheel);
      else this.zoomFieldOfView(factor);
    });
  }

  get panSignal(): CameraRegionController['panSignal'] {
    return this.gestures.panSignal;
  }

  get zoomValue(): number {
    return this.region.zoomValue;
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
    this.region.setSize(width, height);
  }

  setState(isOn: boolean): void {
    this.gestures.setState(isOn);
  }

  isPanning(): boolean {
    return this.gestures.isPanning();
  }

  /**
   * A press handed on here counts even while the gestures are switched off, so its drags pan as
   * soon as setState(true) has run. If the signal brings the same id too, the second one is
   * ignored.
   */
  onPointerDown(x: number, y: number, id: number): void {
    this.gestures.onPointerDown(x, y, id);
  }

  setPinchEnabled(isEnabled: boolean): void {
    this.gestures.setPinchEnabled(isEnabled);
  }

  isPinchEnabled(): boolean {
    return this.gestures.isPinchEnabled();
  }

  setWheelEnabled(isEnabled: boolean): void {
    this.gestures.setWheelEnabled(isEnabled);
  }

  isWheelEnabled(): boolean {
    return this.gestures.isWheelEnabled();
  }

  precomposeViewport(framingCamera: FramedCamera): void {
    this.region.precomposeViewport(framingCamera);
  }

  /** Back to the widest view of the whole picture. */
  reset(isAnimated: boolean): void {
    const { camera, tweener, fovMax } = this.options;
    // The two tweens below have different targets, so both must be stopped, or an older reset
    // would go on writing beside the new one.
    tweener.killTweensOf(camera);
    tweener.killTweensOf(this);
    if (!isAnimated) {
      this.showAll();
      return;
    }
    this.animationValue = 0;
    tweener.to(camera as { fov: number }, RESET_DURATION, {
      fov: fovMax,
      // A factor of 1 keeps the tweened value within its limits, rebuilds the projection and tells
      // listeners.
      onUpdate: () => this.zoomFieldOfView(1),
    });
    tweener.to(this as { animationValue: number }, RESET_DURATION, {
      animationValue: 1,
      // The factor falls towards 1 as the whole picture comes near: at a zoomValue of 0.2 and an
      // animationValue of 0.5 it is 1.4, which gives 0.28.
      onUpdate: () =>
        this.zoomRegion(this.width / 2, this.height / 2, 1 + this.animationValue * (1 - this.zoomValue)),
      // The steps above only approach 1, so the end has to set it exactly.
      onComplete: () => this.showAll(),
    });
  }

  private showAll(): void {
    this.region.reset();
    this.isInRegion = false;
    // Has to be wide again before zoomFieldOfView runs, as a value below fovMin would switch the
    // region back on.
    this.options.camera.fov = this.options.fovMax;
    this.zoomFieldOfView(1);
    this.tellZoom();
  }

  private zoomFieldOfView(factor: number): void {
    const { camera, fovMin, fovMax } = this.options;
    camera.fov *= factor;
    // fovMin is a switch and not a lower bound. With 50, a factor of 0.8 takes 60 to 48; the
    // camera keeps 48, and the next zoom goes to the region.
    if (camera.fov < fovMin) this.isInRegion = true;
    camera.fov = Math.min(fovMax, Math.max(1, camera.fov));
    camera.updateProjectionMatrix();
    // Zooms that change nothing, such as zooming out at fovMax, stay silent.
    if (camera.fov === this.lastFov) return;
    this.lastFov = camera.fov;
    this.zoomSignal.dispatch();
  }

  private zoomRegion(x: number, y: number, factor: number, fromWheel = false): void {
    // Zooming out with the wheel gives back what lies opposite.
    const isMirrored = fromWheel && factor > 1;
    // With a width of 600, zooming out by wheel at x 100 is centred on 500.
    this.region.zoom(isMirrored ? this.width - x : x, isMirrored ? this.height - y : y, factor);
    // 0.9 times 1.2 is 1.08, which leaves the region and is set back to 1; the surplus is not
    // passed on to the field of view. A value of exactly 1 stays in the region.
    if (this.region.zoomValue > 1) {
      this.isInRegion = false;
      this.region.reset();
    }
    this.tellZoom();
  }

  private moveCamera(dx: number, dy: number): void {
    const { position } = this.options.camera;
    // Gestures give the old place minus the new one, so a drag of 10 pixels to the right takes 2
    // off x, and one of 10 pixels down adds 2 to y.
    position.x += PAN_STEP * dx;
    position.y -= PAN_STEP * dy;
  }

  private panRegion(dx: number, dy: number): void {
    // This changes only the region's offsets; the window follows with the next precomposeViewport.
    this.region.pan(dx, dy);
    this.options.camera.updateProjectionMatrix();
  }

  private tellZoom(): void {
    if (this.region.zoomValue === this.lastZoom) return;
    this.lastZoom = this.region.zoomValue;
    this.zoomSignal.dispatch();
  }
}
