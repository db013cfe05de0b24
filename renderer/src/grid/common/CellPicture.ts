import { textureTransfer } from '@talvino/grid-view';
import type { WebGLRenderer } from 'three';
import { CameraDisplayObject3D } from '../../render/CameraDisplayObject3D';
import type { CellPictureMaterial } from './CellPictureMaterial';

/** Keeps what was last ready to be transferred. It fills its cell's unit square. */
export class CellPicture extends CameraDisplayObject3D {
  private readonly resolution = { width: 0, height: 0 };
  private readonly wantedResolution = { width: 16, height: 16 };

  constructor(renderer: WebGLRenderer, material?: CellPictureMaterial) {
    super({
      renderer,
      scene: textureTransfer.scene,
      camera: textureTransfer.camera,
      width: 1,
      height: 1,
      material,
      renderTargetOptions: { depthBuffer: false },
    });
  }

  /** Takes effect with the next picture: the one that is shown would be lost. */
  changeResolution(width: number, height: number): void {
    this.wantedResolution.width = Math.trunc(width);
    this.wantedResolution.height = Math.trunc(height);
  }

  override update(): void {
    const { resolution, wantedResolution } = this;
    if (resolution.width !== wantedResolution.width || resolution.height !== wantedResolution.height) {
      Object.assign(resolution, wantedResolution);
      this.setResolution(resolution.width, resolution.height);
    }
    super.update();
  }
}
