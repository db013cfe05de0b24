/*
 * Renders scenes into a texture and shows that texture on a flat mesh, which can be placed in
 * another scene like any other object. The constructor sets the scenes, the size on show and the
 * resolution; after that, `update` must be called whenever the picture should change, since the
 * setters draw nothing. Size and resolution are independent: one scales the mesh, the other
 * replaces the texture.
 */
import { BOTH_SIDES, InterfaceMesh, makeMaterial, renderTo } from '@talvino/engine';
import {
  type BufferGeometry,
  type Camera,
  type Material,
  type MaterialParameters,
  MeshBasicMaterial,
  PlaneGeometry,
  type RenderTargetOptions,
  type Scene,
  type Texture,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';

type PictureSurface = Material & { map: Texture | null };

export interface CameraDisplayOptions {
  renderer: WebGLRenderer;
  camera?: Camera;
  /** Several are drawn one over the other. */
  scene?: Scene | Scene[];
  width?: number;
  height?: number;
  /**
   * Pixels of the texture, 100 unless given, whatever the size on show.
   */
  resolutionWidth?: number;
  resolutionHeight?: number;
  prescale?: number;
  geometry?: BufferGeometry;
  renderTargetOptions?: RenderTargetOptions;
  /**
   * An entry of the same name in `renderTargetOptions` wins over this one.
   */
  generateMipmaps?: boolean;
  /**
   * Has no effect when `material` is given.
   */
  transparent?: MaterialParameters['transparent'];
  material?: PictureSurface;
}

/**
 * Used by all displays without a geometry of their own, so `destroy` must not dispose of it.
 */
const sharedPlane = new PlaneGeometry(1, 1);

/** A flat mesh that shows what a camera sees of a scene, as of the last `update`. */
export class CameraDisplayObject3D extends InterfaceMesh<BufferGeometry, PictureSurface> {
  private renderer?: WebGLRenderer;
  private camera?: Camera;
  private scenes: Scene[] = [];
  private renderTarget?: WebGLRenderTarget;

  constructor(private readonly options: CameraDisplayOptions) {
    super(
      options.geometry ?? sharedPlane,
      options.material ??
        makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, transparent: options.transparent ?? false }),
    );
    this.renderer = options.renderer;
    this.camera = options.camera;
    if (options.scene) this.setScene(options.scene);
    this.setSize(options.width ?? window.innerWidth, options.height ?? window.innerHeight);
    this.setResolution(options.resolutionWidth ?? 100, options.resolutionHeight ?? 100);
  }

  /** Draws the picture anew. */
  update(): void {
    const { renderer, camera, renderTarget } = this;
    if (!renderer || !camera || !renderTarget) return;
    // Only the first scene clears the target, so the later ones are drawn over it. With an empty
    // list nothing is cleared and the last picture stays.
    this.scenes.forEach((scene, i) => {
      renderTo(renderer, scene, camera, renderTarget, i === 0);
    });
  }

  setSize(width: number, height: number): void {
    const { prescale = 1 } = this.options;
    // The default plane measures 1 x 1, so the scale is the size itself; another geometry is
    // multiplied by it.
    this.scale.set(width * prescale, height * prescale, 1);
  }

  setResolution(width: number, height: number): void {
    // Textures on the graphics card are not garbage collected, so the old target must be released
    // before its reference is lost.
    this.renderTarget?.dispose();
    this.renderTarget = new WebGLRenderTarget(width, height, {
      generateMipmaps: this.options.generateMipmaps ?? false,
      ...this.options.renderTargetOptions,
    });
    // The new texture is empty until the next `update`.
    this.material.map = this.renderTarget.texture;
    this.material.needsUpdate = true;
  }

  setScene(scene: Scene | Scene[]): void {
    // Makes a new array, so later changes to the caller's array do not show.
    this.scenes = [scene].flat();
  }

  setCamera(camera: Camera): void {
    this.camera = camera;
  }

  getCamera(): Camera | undefined {
    return this.camera;
  }

  /**
   * Also disposes of a material that was passed in, so it should not be shared. `update` does
   * nothing afterwards.
   */
  destroy(): void {
    this.removeFromParent();
    this.renderTarget?.dispose();
    this.material.dispose();
    this.renderTarget = undefined;
    this.renderer = undefined;
    this.camera = undefined;
    this.scenes = [];
  }
}
