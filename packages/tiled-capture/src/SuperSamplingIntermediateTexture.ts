import { BOTH_SIDES, PICTURE_VERTEX_SHADER, renderTo } from '@talvino/engine';
import {
  Mesh,
  NearestFilter,
  OrthographicCamera,
  PlaneGeometry,
  type RenderTargetOptions,
  Scene,
  ShaderMaterial,
  type Texture,
  Vector2,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';

/** The average of the four pixels that meet in the middle of each new one. */
const FRAGMENT_SHADER = /* glsl */ `
  uniform sampler2D inputTexture;
  uniform vec2 pixelSize;
  varying vec2 vUv;

  void main() {
    vec3 sum = texture2D(inputTexture, vUv - pixelSize).rgb
      + texture2D(inputTexture, vUv + vec2(pixelSize.x, -pixelSize.y)).rgb
      + texture2D(inputTexture, vUv + vec2(-pixelSize.x, pixelSize.y)).rgb
      + texture2D(inputTexture, vUv + pixelSize).rgb;
    gl_FragColor = vec4(sum / 4.0, 1.0);
  }
`;

export interface SuperSamplingOptions {
  renderer: WebGLRenderer;
  /** Twice as wide and high as the result. */
  inputTexture: Texture;
  width?: number;
  height?: number;
  targetOptions?: RenderTargetOptions;
}

/** Halves a picture, and turns it over: pixels that are read back begin with the uppermost row. */
export class SuperSamplingIntermediateTexture {
  readonly target: WebGLRenderTarget;
  private readonly renderer: WebGLRenderer;
  private readonly quad: Mesh<PlaneGeometry, ShaderMaterial>;
  private readonly scene = new Scene();
  private readonly camera = new OrthographicCamera(-1, 1, -1, 1, -1, 1);

  constructor({ renderer, inputTexture, width = 100, height = 100, targetOptions }: SuperSamplingOptions) {
    this.renderer = renderer;
    this.target = new WebGLRenderTarget(width, height, {
      minFilter: NearestFilter,
      magFilter: NearestFilter,
      generateMipmaps: false,
      depthBuffer: false,
      ...targetOptions,
    });
    // Half a pixel of the input leads from where four of them meet into the middle of each.
    const material = new ShaderMaterial({
      ...BOTH_SIDES,
      uniforms: {
        inputTexture: { value: inputTexture },
        pixelSize: { value: new Vector2(0.25 / width, 0.25 / height) },
      },
      vertexShader: PICTURE_VERTEX_SHADER,
      fragmentShader: FRAGMENT_SHADER,
      depthTest: false,
    });
    this.quad = new Mesh(new PlaneGeometry(2, 2), material);
    this.scene.add(this.quad);
  }

  render(): void {
    renderTo(this.renderer, this.scene, this.camera, this.target);
  }

  dispose(): void {
    this.target.dispose();
    this.quad.geometry.dispose();
    this.quad.material.dispose();
  }
}
