import { renderTo, type Uniforms } from '@talvino/engine';
import {
  Mesh,
  NearestFilter,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  ShaderMaterial,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';

const quad = new Mesh(new PlaneGeometry(2, 2));
quad.frustumCulled = false;
const scene = new Scene().add(quad);
const camera = new OrthographicCamera();

const vertexShader = /* glsl */ `
  void main() {
    gl_Position = vec4(position.xy, 0.0, 1.0);
  }
`;

/**
 * Runs a fragment shader for every texel of a target. The shaders here read textures by whole numbers: indexes
 * must never be blended, and no GPU can round a place to the texel beside it.
 */
export class TexelPass<U extends Uniforms> {
  private readonly material: ShaderMaterial;

  constructor(
    private readonly renderer: WebGLRenderer,
    readonly uniforms: U,
    fragmentShader: string,
    defines: Record<string, unknown> = {},
  ) {
    this.material = new ShaderMaterial({
      uniforms,
      defines,
      vertexShader,
      fragmentShader,
      depthTest: false,
      depthWrite: false,
    });
  }

  /** Draws onto the screen without a target. */
  draw(target: WebGLRenderTarget | null): void {
    quad.material = this.material;
    renderTo(this.renderer, scene, camera, target);
  }

  dispose(): void {
    this.material.dispose();
  }
}

export const createTexelTarget = (width: number, height: number, depthBuffer = false): WebGLRenderTarget =>
  new WebGLRenderTarget(width, height, {
    minFilter: NearestFilter,
    magFilter: NearestFilter,
    generateMipmaps: false,
    depthBuffer,
  });
