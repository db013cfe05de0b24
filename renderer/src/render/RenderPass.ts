import { createPixelCamera, resizePixelCamera } from '@talvino/engine';
import { type Camera, Color, type Scene, type WebGLRenderer } from 'three';
import type { InteractiveRenderRegion } from '../region/InteractiveRenderRegion';

interface Polled {
  changed?(): boolean;
  isVisible?(): boolean;
}

export interface RenderPassOptions {
  scene: Scene & Polled;
  /** Without one, a unit of the scene is a pixel of the region. */
  camera?: Camera & Polled;
  region: InteractiveRenderRegion;
  clearColor?: boolean;
  clearDepth?: boolean;
  clearStencil?: boolean;
  color?: number;
  alpha?: number;
}

const clearColor = new Color();

/** One layer of the screen: what it shows, where, and what is emptied before. */
export class RenderPass {
  private static lastRegion?: InteractiveRenderRegion;

  readonly scene: Scene & Polled;
  readonly camera: Camera & Polled;
  readonly region: InteractiveRenderRegion;
  readonly clearColor: boolean;
  readonly clearDepth: boolean;
  readonly clearStencil: boolean;
  color: number;
  alpha: number;
  cachedVisible = false;

  constructor(options: RenderPassOptions) {
    if (!options.scene) throw new Error('You must provide a scene');
    this.scene = options.scene;
    this.region = options.region;
    this.clearColor = options.clearColor ?? true;
    this.clearDepth = options.clearDepth ?? true;
    this.clearStencil = options.clearStencil ?? true;
    this.color = options.color ?? 0x000000;
    this.alpha = options.alpha ?? 1;
    this.camera = options.camera ?? this.makeCamera();
  }

  /** To be called when the viewport was changed past the passes: the next one applies its region anew. */
  static invalidateLastRegionApplied(): void {
    RenderPass.lastRegion = undefined;
  }

  render(renderer: WebGLRenderer, skipDraw = false): void {
    if (!this.region.isVisible()) return;
    this.prepare(renderer);
    if (!skipDraw) renderer.render(this.scene, this.camera);
  }

  clear(renderer: WebGLRenderer, skipClear = false): void {
    if (!this.region.isVisible()) return;
    this.prepare(renderer);
    if (skipClear) return;
    renderer.setRenderTarget(null);
    renderer.clear(this.clearColor, this.clearDepth, this.clearStencil);
  }

  changed(): boolean {
    const cameraChanged = this.camera.changed?.() ?? false;
    const sceneChanged = this.scene.changed?.() ?? false;
    return cameraChanged || sceneChanged;
  }

  /** A layer that has just been hidden counts as visible once more, so that the frame without it is drawn. */
  isVisible(): boolean {
    const before = this.cachedVisible;
    this.cachedVisible = this.scene.isVisible?.() ?? this.scene.visible;
    return before || this.cachedVisible;
  }

  applyRegion(renderer: WebGLRenderer, force = false): void {
    if (RenderPass.lastRegion === this.region && !force) return;
    this.region.apply(renderer);
    RenderPass.lastRegion = this.region;
  }

  private prepare(renderer: WebGLRenderer): void {
    this.applyRegion(renderer);
    renderer.autoClearColor = this.clearColor;
    renderer.autoClearDepth = this.clearDepth;
    renderer.autoClearStencil = this.clearStencil;
    renderer.setClearColor(clearColor.setHex(this.color), this.alpha);
  }

  private makeCamera(): Camera {
    const camera = createPixelCamera(this.region.width, this.region.height);
    this.scene.add(camera);
    this.region.listenForChange((_x, _y, width, height) => resizePixelCamera(camera, width, height));
    return camera;
  }
}
