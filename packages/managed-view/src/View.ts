/*
 * Builds a canvas with its container, scene, camera and renderer, and keeps their sizes in step.
 * The constructor starts a loop that calls back into render(), while window resizes go through
 * setSize(), which refits the camera, sets the resolution and then tells listeners. Two sizes are
 * kept apart: domSize is the room taken on the page, and the resolution is that size divided by
 * the adaptive denominator. The adaptive manager changes just the second one between resizes.
 */
import { usePlainOutput } from '@talvino/engine';
import { resizeInput } from '@talvino/input';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import {
  type OrthographicCamera,
  PerspectiveCamera,
  Scene,
  WebGLRenderer,
  type WebGLRendererParameters,
} from 'three';
import { AdaptiveResolutionManager, type AdaptiveResolutionSettings } from './AdaptiveResolutionManager';
import { fps } from './FPS';
import { RenderManager } from './RenderManager';
import { RenderStats } from './RenderStats';

export const DOMMode = { FULLSCREEN: 'fullscreen', CONTAINER: 'container' } as const;
export type DOMMode = (typeof DOMMode)[keyof typeof DOMMode];

export interface ViewOptions {
  scene?: Scene;
  camera?: PerspectiveCamera | OrthographicCamera;
  renderer?: WebGLRenderer;
  rendererSettings?: WebGLRendererParameters & { autoClear?: boolean };
  canvasContainer?: HTMLElement;
  canvasContainerID?: string;
  canvasID?: string;
  domMode?: DOMMode;
  /** "x" also refits the lens when the view is resized. */
  fitAxis?: 'x' | 'y';
  skipRender?: boolean;
  adaptiveResolution?: boolean;
  adaptiveResolutionSettings?: AdaptiveResolutionSettings;
  stats?: boolean;
}

export interface CaptureOptions {
  width?: number;
  height?: number;
  /** Of the picture, such as "jpeg" or "png". */
  format?: string;
  /** Quality, from 0 to 1. */
  encoderOptions?: number;
}

/** How long to wait for the page's body, in milliseconds. */
const BODY_RETRY = 50;

function makeDefaultCamera(scene: Scene): PerspectiveCamera {
  const camera = new PerspectiveCamera();
  camera.position.set(0, 8, 8.5);
  camera.lookAt(scene.position);
  scene.add(camera);
  return camera;
}

/** The canvas, what draws into it, its size, and the loop that draws. */
export class View {
  readonly scene: Scene;
  readonly camera: PerspectiveCamera | OrthographicCamera;
  readonly renderer: WebGLRenderer;
  readonly canvas: HTMLCanvasElement;
  readonly canvasContainer: HTMLElement;
  readonly canvasID: string;
  readonly canvasContainerID: string;
  readonly domMode: DOMMode;
  /**
   * In page pixels, written by setSize() and read by setResolution() for the canvas style.
   */
  readonly domSize = { x: 0, y: 0 };
  readonly dpr: number;
  readonly rendererSettings: WebGLRendererParameters;
  readonly renderManager: RenderManager;
  readonly adaptiveResolution: boolean;
  readonly adaptiveResolutionManager: AdaptiveResolutionManager;
  readonly onResizeSignal = new Signal<[width: number, height: number]>();
  readonly fitAxis: 'x' | 'y';
  /**
   * Stops the drawing but not the loop, so the frame signals still go out.
   */
  skipRender: boolean;

  constructor(options: ViewOptions = {}) {
    this.adaptiveResolution = options.adaptiveResolution ?? false;
    this.adaptiveResolutionManager = new AdaptiveResolutionManager(options.adaptiveResolutionSettings);
    this.fitAxis = options.fitAxis ?? 'y';
    this.skipRender = options.skipRender ?? false;
    this.scene = options.scene ?? new Scene();
    this.camera = options.camera ?? makeDefaultCamera(this.scene);

    this.canvasContainerID = options.canvasContainerID ?? 'WebGLCanvasContainer';
    this.canvasID = options.canvasID ?? 'WebGLCanvas';
    const containerMode =
      options.domMode ?? (options.canvasContainer ? DOMMode.CONTAINER : DOMMode.FULLSCREEN);
    this.canvasContainer =
      options.canvasContainer ?? this.createCanvasContainer(this.canvasContainerID, containerMode);
    // Has to be set before createCanvas(), which reads it along with canvasID and canvasContainer.
    this.domMode = options.domMode ?? DOMMode.CONTAINER;
    this.canvas = this.createCanvas();

    // The caller's settings come last and so win over these defaults. They do not reach a renderer
    // that was passed in.
    this.rendererSettings = { canvas: this.canvas, antialias: true, ...options.rendererSettings };
    this.renderer = options.renderer ?? new WebGLRenderer(this.rendererSettings);
    usePlainOutput(this.renderer);
    this.renderer.setPixelRatio(window.devicePixelRatio);
    // Three takes this as a property of the renderer, not as a constructor parameter, so it is set
    // here, also on a renderer that was passed in.
    if (options.rendererSettings?.autoClear === false) this.renderer.autoClear = false;
    this.dpr = this.renderer.getPixelRatio();

    this.renderManager = new RenderManager(this);
    this.renderManager.start();
    this.adaptiveResolutionManager.onChange.add((scale) =>
      this.setResolution(Math.trunc(window.innerWidth * scale), Math.trunc(window.innerHeight * scale)),
    );
    resizeInput.start();
    resizeInput.onResize.add((width, height) => this.setSize(width, height));
    resizeInput.bump();

    if (options.stats) {
      const stats = new RenderStats(this.renderer);
      this.renderManager.onEnterFrame.add(() => stats.onEnterFrame());
      this.renderManager.onExitFrame.add(() => stats.onExitFrame());
    }
    // The adaptive manager reads this shared meter, which measures nothing until it is started.
    // Starting it again does nothing, so several views can ask for it.
    if (options.stats || this.adaptiveResolution) fps.start();
  }

  render(): void {
    // Comes before the drawing, because a change of resolution clears the canvas: done afterwards,
    // it would wipe the frame.
    if (this.adaptiveResolution) this.adaptiveResolutionManager.update();
    if (!this.skipRender) this.renderer.render(this.scene, this.camera);
  }

  /** Without `force`, a view in a container takes that container's size. */
  setSize(width: number, height: number, force = false): void {
    // With force the given numbers count even in a container, which captureImageData() needs for a
    // size of its own.
    const fitsContainer = this.domMode === DOMMode.CONTAINER && !force;
    this.domSize.x = fitsContainer ? this.canvasContainer.clientWidth : width;
    this.domSize.y = fitsContainer ? this.canvasContainer.clientHeight : height;
    const { x, y } = this.domSize;
    this.setCamera(x, y);
    // At 800 by 600 with a denominator of 1.25, the resolution becomes 640 by 480 while the canvas
    // still covers 800 by 600 on the page.
    const { denominator } = this.adaptiveResolutionManager;
    this.setResolution(Math.trunc(x / denominator), Math.trunc(y / denominator));
    this.onResizeSignal.dispatch(x, y);
  }

  getSize(): { width: number; height: number } {
    return { width: this.domSize.x, height: this.domSize.y };
  }

  /** Sets how fine the picture is; its size on the page stays. */
  setResolution(width: number, height: number): void {
    // The false keeps three from writing the canvas style, which the next lines take from domSize.
    // Three also multiplies by its pixel ratio: at a ratio of 2, 640 by 480 gives a buffer of 1280
    // by 960.
    this.renderer.setSize(width, height, false);
    this.canvas.style.width = `${this.domSize.x}px`;
    this.canvas.style.height = `${this.domSize.y}px`;
  }

  /**
   * Counts the pixels of the buffer, so the pixel ratio and the denominator are already in it.
   */
  getResolution(): { width: number; height: number } {
    return { width: this.canvas.width, height: this.canvas.height };
  }

  /** A data address of one freshly drawn frame; width and height are its pixels. */
  captureImageData(options: CaptureOptions = {}): string {
    const before = this.getSize();
    const { width = before.width, height = before.height, format = 'jpeg', encoderOptions } = options;
    // Three multiplies by the pixel ratio again, so it is divided out first: at a ratio of 2 and a
    // denominator of 1, a width of 1000 is set as 500 and drawn as 1000.
    this.setSize(width / this.dpr, height / this.dpr, true);
    const { skipRender } = this;
    this.skipRender = false;
    // Drawn right before the picture is read, because a browser may clear a WebGL buffer once it
    // has been shown. Going through the manager lets listeners prepare this frame as they do the
    // others.
    this.renderManager.render();
    this.skipRender = skipRender;
    // The media type is spelled "jpeg", so "jpg" is translated; a canvas answers with PNG for a
    // type it does not know.
    const picture = this.canvas.toDataURL(`image/${format === 'jpg' ? 'jpeg' : format}`, encoderOptions);
    // Forced, so that the earlier numbers return instead of a new measurement. Resize listeners
    // therefore hear of two changes for each capture.
    this.setSize(before.width, before.height, true);
    return picture;
  }

  createCanvasContainer(id: string, mode: DOMMode): HTMLElement {
    const container = document.createElement('div');
    container.id = id;
    container.style.width = `${window.innerWidth}px`;
    container.style.height = `${window.innerHeight}px`;
    this.setDOMMode(container, mode);
    // While the page has no body yet this tries again every 50 milliseconds, so the container may
    // be returned before it is on the page.
    const append = () => {
      if (document.body) document.body.append(container);
      else time.setTimeout(append, BODY_RETRY);
    };
    append();
    return container;
  }

  createCanvas(): HTMLCanvasElement {
    const known = document.getElementById(this.canvasID);
    // A canvas that the page already has under this id is taken as it stands, without being moved
    // or styled.
    if (known instanceof HTMLCanvasElement) return known;
    const canvas = document.createElement('canvas');
    canvas.id = this.canvasID;
    canvas.width = window.innerWidth;
    canvas.height = window.innerHeight;
    this.canvasContainer.append(canvas);
    // Follows the append, because container mode measures the parent element.
    this.setDOMMode(canvas, this.domMode);
    return canvas;
  }

  /**
   * Fullscreen uses percentages and follows the window by itself. Container mode writes the
   * holder's size in pixels as it is at this moment; an element without a parent is measured
   * against the document element.
   */
  setDOMMode(element: HTMLElement, mode: DOMMode): void {
    const { style } = element;
    style.left = '0';
    style.top = '0';
    if (mode === DOMMode.FULLSCREEN) {
      style.position = 'fixed';
      style.width = '100%';
      style.height = '100%';
      return;
    }
    const holder = element.parentElement ?? document.documentElement;
    style.position = 'absolute';
    style.width = `${holder.clientWidth}px`;
    style.height = `${holder.clientHeight}px`;
  }

  /** Fits the camera to a size of the picture. */
  setCamera(width: number, height: number): void {
    const { camera } = this;
    if (camera instanceof PerspectiveCamera) {
      camera.aspect = width / height;
      // Three's angle is the vertical one, so it is derived from the shape to hold the horizontal
      // one at about 53.1 degrees. For 1600 by 800 this is 2 * atan(0.25), about 28.1 degrees.
      if (this.fitAxis === 'x') camera.fov = 2 * Math.atan(height / (2 * width)) * (180 / Math.PI);
    } else {
      // One unit is one page pixel, with the origin in the upper left corner and y growing
      // downwards.
      camera.left = 0;
      camera.right = width;
      camera.top = 0;
      camera.bottom = height;
    }
    // Three keeps the projection in a matrix, so the new values have no effect before this call.
    camera.updateProjectionMatrix();
  }
}
