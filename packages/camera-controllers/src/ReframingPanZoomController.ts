/*
 * Keeps two cameras in step: the given one, and a wide one that does the framing. On each update
 * the wide camera takes the given one's pose, is turned to the targets and has its window cut to
 * them; then the rotation goes back, and the given camera gets the zoomed part of that window.
 * Zooms and pans within the region therefore show with the next update.
 */
import { PerspectiveCamera } from 'three';
import { cameraRollFrustum, type FramedCamera } from './cameraRollFrustum';
import { MultiTargetFramingController, type TargetPoint } from './MultiTargetFramingController';
import { PanZoomController, type PanZoomOptions } from './PanZoomController';

export interface ReframingOptions extends PanZoomOptions {
  targetPoints: TargetPoint[];
  size: { width: number; height: number };
}

/** Aims and frames a camera by its targets, and lets the user zoom within that. */
export class ReframingPanZoomController {
  readonly panZoomController: PanZoomController;
  readonly framingController: MultiTargetFramingController;
  private readonly camera: FramedCamera;
  /** Always sees as much as the camera does at its widest, or the framing would undo the user's zoom. */
  private readonly framingCamera: FramedCamera;

  constructor(given: ReframingOptions) {
    // These defaults win over those of PanZoomController, since the filled options are passed on
    // to it.
    const options = { fovMin: 30, fovMax: 60, ...given };
    const { camera, targetPoints, size, fovMax } = options;
    this.camera = camera;
    this.framingCamera = cameraRollFrustum(new PerspectiveCamera(fovMax, 1, camera.near, camera.far));
    this.framingCamera.name = 'framing';
    // The pose is copied in local coordinates, so both cameras need the same parent.
    camera.parent?.add(this.framingCamera);
    this.panZoomController = new PanZoomController(options);
    this.framingController = new MultiTargetFramingController(this.framingCamera, targetPoints, {
      x: size.width,
      y: size.height,
    });
    this.setSize(size.width, size.height);
  }

  get zoomSignal(): PanZoomController['zoomSignal'] {
    return this.panZoomController.zoomSignal;
  }

  get panSignal(): PanZoomController['panSignal'] {
    return this.panZoomController.panSignal;
  }

  setSize(width: number, height: number): void {
    this.panZoomController.setSize(width, height);
    this.framingController.updateSize(width, height);
  }

  setState(isOn: boolean): void {
    this.panZoomController.setState(isOn);
  }

  isPanning(): boolean {
    return this.panZoomController.isPanning();
  }

  onPointerDown(x: number, y: number, id: number): void {
    this.panZoomController.onPointerDown(x, y, id);
  }

  reset(isAnimated = false): void {
    this.panZoomController.reset(isAnimated);
    // An animated reset has nothing to show yet; its steps reach the window through later calls of
    // update.
    if (!isAnimated) this.panZoomController.precomposeViewport(this.framingCamera);
  }

  /** Answers how much the framing has moved. */
  update(skipFraming = false): number {
    const { camera, framingCamera } = this;
    framingCamera.position.copy(camera.position);
    framingCamera.quaternion.copy(camera.quaternion);
    // Without framing, the last window and the copied rotation stay as they are, while the user's
    // zoom is still applied.
    const change = skipFraming ? 0 : this.framingController.update();
    camera.quaternion.copy(framingCamera.quaternion);
    // Has to follow the framing, because it reads the window that was just written there.
    this.panZoomController.precomposeViewport(framingCamera);
    return change;
  }
}
