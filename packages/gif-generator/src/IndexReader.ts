import type { WebGLRenderer, WebGLRenderTarget } from 'three';
import { createTexelTarget, TexelPass } from './TexelPass';

const fragmentShader = /* glsl */ `
  uniform sampler2D frame;

  float indexAt(int pixel) {
    int width = textureSize(frame, 0).x;
    return texelFetch(frame, ivec2(pixel % width, pixel / width), 0).r;
  }

  void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    int first = 4 * (at.x + at.y * textureSize(frame, 0).x);
    gl_FragColor = vec4(indexAt(first), indexAt(first + 1), indexAt(first + 2), indexAt(first + 3));
  }
`;

/**
 * Brings indexes from the GPU without waiting for it. They travel four to a texel, in the order of the pixels: a
 * quarter of the bytes, and just as the writer needs them.
 */
export class IndexReader {
  private readonly packed: WebGLRenderTarget;
  private readonly pass;
  /** Usually one frame is under way while the next is drawn. */
  private readonly idleBuffers: Uint8Array[] = [];

  constructor(
    private readonly renderer: WebGLRenderer,
    private readonly frame: WebGLRenderTarget,
  ) {
    this.packed = createTexelTarget(frame.width, Math.ceil(frame.height / 4));
    this.pass = new TexelPass(renderer, { frame: { value: frame.texture } }, fragmentShader);
  }

  /** The frame may be drawn anew at once. */
  async read(): Promise<Uint8Array> {
    const { width, height } = this.packed;
    const buffer = this.idleBuffers.pop() ?? new Uint8Array(4 * width * height);
    this.pass.draw(this.packed);
    await this.renderer.readRenderTargetPixelsAsync(this.packed, 0, 0, width, height, buffer);
    return buffer.subarray(0, this.frame.width * this.frame.height);
  }

  /** Takes indexes back that were used, for the next frames. */
  release(indexes: Uint8Array): void {
    this.idleBuffers.push(new Uint8Array(indexes.buffer));
  }

  dispose(): void {
    this.packed.dispose();
    this.pass.dispose();
    this.idleBuffers.length = 0;
  }
}
