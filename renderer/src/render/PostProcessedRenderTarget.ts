/*
 * Draws a scene into the off-screen buffer twin and sends that picture through optional blur
 * passes and a final tone pass, either to the target the caller had bound or into renderTarget.
 * The two buffers share one size and take turns as source and destination, since a pass cannot
 * read the texture it writes to. The tone pass comes into being with the first setToneMaps. With
 * no passes at all, render draws straight to the bound target and leaves both buffers alone.
 */
import {
  type Camera,
  type MagnificationTextureFilter,
  Mesh,
  type MinificationTextureFilter,
  NearestFilter,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  type ShaderMaterial,
  type Texture,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import type { InteractiveRenderRegion } from '../region/InteractiveRenderRegion';
import { createToneMapMaterial } from './shaders/ToneMap';
import { createBlurMaterial } from './shaders/Vignette';

export interface PostProcessOptions {
  scene: Scene;
  camera: Camera;
  renderer: WebGLRenderer;
  renderRegion?: InteractiveRenderRegion;
  width?: number;
  height?: number;
  minFilter?: MinificationTextureFilter;
  magFilter?: MagnificationTextureFilter;
  renderToScreen?: boolean;
  blur?: boolean;
  antialias?: boolean;
  vignetteEnabled?: boolean;
  vignettePower?: number;
}

const MIN_SIZE = 4;
/** Of each pixel while the scene is drawn: panel gaps of the car are thinner than one. */
const SAMPLES = 4;

/**
 * One quad, scene and camera serve all instances, as drawPass sets the material right before it
 * draws. The passes' vertex shaders take the corners from -1 to 1 as screen positions and ignore
 * the camera, so culling by that camera must stay off.
 */
const quad = new Mesh(new PlaneGeometry(2, 2));
quad.frustumCulled = false;
const quadScene = new Scene().add(quad);
const quadCamera = new OrthographicCamera();
/** A blur that goes nowhere. */
const copyMaterial = createBlurMaterial(0, 0);

/** Draws a scene out of sight, and then its picture through a chain of passes; can show the last one again. */
export class PostProcessedRenderTarget {
  scene: Scene;
  camera: Camera;
  readonly renderer: WebGLRenderer;
  readonly renderRegion?: InteractiveRenderRegion;
  readonly shaders: ShaderMaterial[] = [];
  readonly useFXAA: boolean;
  readonly vignetteEnabled: boolean;
  readonly maxSize: number;
  toneShader?: ReturnType<typeof createToneMapMaterial>;
  vignettePower: number;
  flipY = false;
  renderToScreen: boolean;
  width = 0;
  height = 0;
  /** Holds the result when it does not go to the screen. */
  readonly renderTarget: WebGLRenderTarget;
  /** The scene's own picture, which the last pass reads. */
  private readonly twin: WebGLRenderTarget;

  constructor(options: PostProcessOptions) {
    if (!options.scene) throw new Error('You need to provide a scene.');
    if (!options.camera) throw new Error('You need to provide a camera.');
    if (!options.renderer) throw new Error('You need to provide a reference to the renderer.');
    this.scene = options.scene;
    this.camera = options.camera;
    this.renderer = options.renderer;
    this.renderRegion = options.renderRegion;
    this.renderToScreen = options.renderToScreen ?? true;
    this.useFXAA = options.antialias !== false;
    this.vignetteEnabled = options.vignetteEnabled ?? false;
    this.vignettePower = options.vignettePower ?? 1;
    this.maxSize = this.renderer.capabilities.maxTextureSize;

    const settings = {
      minFilter: options.minFilter ?? NearestFilter,
      magFilter: options.magFilter ?? NearestFilter,
      generateMipmaps: false,
      stencilBuffer: false,
    };
    this.renderTarget = new WebGLRenderTarget(MIN_SIZE, MIN_SIZE, { ...settings, depthBuffer: false });
    // The scene itself is drawn into this buffer, so it has depth and, if wanted, several samples;
    // renderTarget only receives flat quads.
    this.twin = new WebGLRenderTarget(MIN_SIZE, MIN_SIZE, {
      ...settings,
      samples: this.useFXAA ? SAMPLES : 0,
    });
    if (options.blur) this.shaders.push(createBlurMaterial(1, 0), createBlurMaterial(0, 1));

    const ratio = this.renderer.getPixelRatio();
    // Sizes from the options count as real pixels, while the region's are multiplied by the pixel
    // ratio: 390 wide at a ratio of 3 gives 1170. With neither, 0 becomes MIN_SIZE.
    const { width = 0, height = 0 } = this.renderRegion ?? {};
    this.setSize(options.width ?? width * ratio, options.height ?? height * ratio);
  }

  render(): void {
    const { renderer, scene, camera } = this;
    if (!this.shaders.length) {
      renderer.render(scene, camera);
      return;
    }
    const previous = renderer.getRenderTarget();
    renderer.setRenderTarget(this.twin);
    // Done by hand, since the renderer's autoClear may be off and the last frame would then show
    // through.
    renderer.clear();
    renderer.render(scene, camera);
    // The blur passes go there and back, so that the last pass finds its image in the same buffer again.
    const { shaders } = this;
    // The tone pass is last in the list. With blur there are 3 shaders and end is 2: pass 0 goes
    // from twin to renderTarget, pass 1 back to twin. The number of passes before the tone pass
    // must stay even, or it would read an outdated picture.
    const end = this.toneShader ? shaders.length - 1 : shaders.length;
    for (let i = 0; i < end; i++) {
      const [from, to] = i % 2 ? [this.renderTarget, this.twin] : [this.twin, this.renderTarget];
      this.drawPass(shaders[i]!, from.texture, to);
    }
    renderer.setRenderTarget(previous);
    if (this.toneShader)
      this.drawPass(this.toneShader, this.twin.texture, this.renderToScreen ? previous : this.renderTarget);
  }

  /** Shows the last picture again, without drawing the scene. */
  blitLastFrame(target?: WebGLRenderTarget): void {
    // The tone pass only reads twin, so the picture there is still whole, and it takes on the
    // current brightness, flip and tables.
    if (this.toneShader) this.drawPass(this.toneShader, this.twin.texture, target ?? null);
    else this.render();
  }

  /** The last picture before its passes, for a scene that comes in over it. It lasts until the size changes. */
  copyLastFrame(): Texture {
    // With a direction of zero the three samples fall on one point and their weights add up to 1,
    // so the colours come out unchanged. The copy leaves twin free for the next scene.
    this.drawPass(copyMaterial, this.twin.texture, this.renderTarget);
    return this.renderTarget.texture;
  }

  setToneMaps(main: Texture, vignette: Texture, power?: number): void {
    if (power !== undefined) this.vignettePower = power;
    if (!this.toneShader) {
      this.toneShader = createToneMapMaterial({ fxaa: this.useFXAA, vignette: this.vignetteEnabled });
      this.shaders.push(this.toneShader);
      // Flip and size may have been set before the material existed, so it has to catch up with
      // them here.
      this.setFlipY(this.flipY);
      this.toneShader.uniforms.resolution!.value.set(this.width, this.height);
    }
    const { uniforms } = this.toneShader;
    uniforms.vignettePower!.value = this.vignettePower;
    uniforms.tLookup1!.value = main;
    uniforms.tLookup2!.value = vignette;
  }

  setVignette(edge0: number, edge1: number): void {
    // Needs setToneMaps before it: without the tone material this throws, while setBrightness just
    // drops its value.
    this.toneShader!.uniforms.vignetteSmooth!.value.set(edge0, edge1);
  }

  setBrightness(value: number): void {
    if (this.toneShader) this.toneShader.uniforms.brightness!.value = value;
  }

  setFlipY(on: boolean): void {
    this.flipY = on;
    if (this.toneShader) this.toneShader.uniforms.flipY!.value = Number(on);
  }

  setCamera(camera: Camera): void {
    this.camera = camera;
  }

  setScene(scene: Scene): void {
    this.scene = scene;
  }

  setSize(width: number, height: number): void {
    // Fractions are cut off and the result is kept between 4 and maxSize: 1000.7 becomes 1000, and
    // 0 becomes 4.
    const clampSize = (size: number) => Math.min(this.maxSize, Math.max(MIN_SIZE, Math.trunc(size)));
    this.width = clampSize(width);
    this.height = clampSize(height);
    for (const shader of this.shaders) shader.uniforms.resolution!.value.set(this.width, this.height);
    this.renderTarget.setSize(this.width, this.height);
    this.twin.setSize(this.width, this.height);
  }

  /** Frees the buffers; the target may still be told its tables. */
  dispose(): void {
    this.renderTarget.dispose();
    this.twin.dispose();
  }

  private drawPass(material: ShaderMaterial, image: Texture, target: WebGLRenderTarget | null): void {
    const { renderer } = this;
    const previous = renderer.getRenderTarget();
    const { autoClear } = renderer;
    material.uniforms.tDiffuse!.value = image;
    quad.material = material;
    renderer.setRenderTarget(target);
    // The quad covers the whole viewport, so clearing could only wipe what lies outside it. The
    // renderer gets its own setting and target back afterwards.
    renderer.autoClear = false;
    renderer.render(quadScene, quadCamera);
    renderer.autoClear = autoClear;
    renderer.setRenderTarget(previous);
  }
}
