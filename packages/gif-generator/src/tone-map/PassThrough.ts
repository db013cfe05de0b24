/*
 * Copies a texture or the content of a render target, texel by texel, into a target of the same
 * size. The size is read once in the constructor, so the image must be loaded by then; each
 * update() copies the current content.
 */
import { type Texture, type WebGLRenderer, WebGLRenderTarget } from 'three';
import { createTexelTarget, TexelPass } from '../TexelPass';

interface Input {
  width: number;
  height: number;
}

const fragmentShader = /* glsl */ `
  uniform sampler2D picture;
  uniform bool flip;

  void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    if (flip) at.y = textureSize(picture, 0).y - 1 - at.y;
    gl_FragColor = texelFetch(picture, at, 0);
  }
`;

/** Copies a picture. Images begin with their top row and are turned over; what the GPU has drawn is not. */
export class PassThrough {
  readonly renderTarget: WebGLRenderTarget;
  private readonly pass;
  private readonly toScreen: boolean;

  constructor(
    renderer: WebGLRenderer,
    input: Texture | WebGLRenderTarget,
    { toScreen = false, flip = false } = {},
  ) {
    const isTarget = input instanceof WebGLRenderTarget;
    const { width, height } = isTarget ? input : (input.image as Input);
    this.toScreen = toScreen;
    this.renderTarget = createTexelTarget(width, height);
    // A texture is turned over whatever flip says, a render target only on request. In a picture
    // 512 rows high, row 0 then takes row 511.
    this.pass = new TexelPass(
      renderer,
      { picture: { value: isTarget ? input.texture : input }, flip: { value: flip || !isTarget } },
      fragmentShader,
    );
  }

  update(): void {
    this.pass.draw(this.toScreen ? null : this.renderTarget);
  }

  /**
   * The input is left to whoever passed it in, but renderTarget can't be used after this.
   */
  dispose(): void {
    this.renderTarget.dispose();
    this.pass.dispose();
  }
}
