/*
 * Draws the source picture into a target of half its width and height, as entries of a lookup
 * table or, on request, as plain reduced colours. What varies between draws sits in the uniforms
 * of one pass, so the setters only store a value, and the next update() uses it. If the
 * constructor was given null for the table, setTonemap() has to come before the first
 * update(false).
 */
import type { Texture, WebGLRenderer, WebGLRenderTarget } from 'three';
import { createTexelTarget, TexelPass } from './TexelPass';

/**
 * Blue picks one of 8 by 8 tiles, red and green the texel within it: blue 0.5 gives level 32, thus
 * tile (0, 4), whose texels begin at (0, 256). Blue 1.0 would give level 64 and is held at 63.
 * With a source 600 rows high, target row 0 reads from row 598, and row 299 from row 0.
 */
const fragmentShader = /* glsl */ `
  uniform sampler2D texture1;
  uniform sampler2D tonemap;
  uniform float ditherStrength;
  uniform bool renderOriginal;

  // Colours that lie on the border of two cells belong to the upper one, however the GPU rounds.
  const float ROUNDING = 0.001;

  vec4 lookUp(vec3 colour) {
    colour = clamp(colour, 0.0, 1.0);
    int level = min(int(64.0 * colour.b + ROUNDING), 63);
    ivec2 tile = ivec2(level % 8, level / 8);
    return texelFetch(tonemap, 64 * tile + ivec2(63.0 * colour.rg + ROUNDING), 0);
  }

  void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    // Upside down: what is read back begins with the bottom row, a GIF with the top one.
    ivec2 from = ivec2(2 * at.x, textureSize(texture1, 0).y - 2 - 2 * at.y);
    vec4 colour = texelFetch(texture1, from, 0);
    #ifdef SUPER_SAMPLE
      colour += texelFetch(texture1, from + ivec2(1, 0), 0);
      colour += texelFetch(texture1, from + ivec2(0, 1), 0);
      colour += texelFetch(texture1, from + ivec2(1, 1), 0);
      colour *= 0.25;
    #endif
    #ifdef DITHER
      colour.rgb += float((at.x ^ at.y) & 1) * ditherStrength;
    #endif
    if (ditherStrength > 0.0) colour = clamp(colour, 1.0 / 512.0, 511.0 / 512.0);
    gl_FragColor = renderOriginal ? colour : lookUp(colour.rgb);
  }
`;

/** Reduces the picture to the size of the GIF, and its colours to indexes of the palette. */
export class PostProcessor {
  readonly renderTarget: WebGLRenderTarget;
  private readonly pass;

  /** The source has twice the given size. */
  constructor(
    renderer: WebGLRenderer,
    source: WebGLRenderTarget,
    size: { width: number; height: number },
    tonemap: Texture | null,
    { superSample, dither }: { superSample: boolean; dither: boolean },
  ) {
    this.renderTarget = createTexelTarget(size.width, size.height);
    this.pass = new TexelPass(
      renderer,
      {
        texture1: { value: source.texture },
        tonemap: { value: tonemap },
        ditherStrength: { value: 0.007 },
        renderOriginal: { value: false },
      },
      fragmentShader,
      { ...(superSample && { SUPER_SAMPLE: '' }), ...(dither && { DITHER: '' }) },
    );
  }

  get ditherStrength(): number {
    return this.pass.uniforms.ditherStrength.value;
  }

  /**
   * Zero also lifts the clamp in the shader, so the extremes 0 and 1 stay as they are.
   */
  set ditherStrength(value: number) {
    this.pass.uniforms.ditherStrength.value = value;
  }

  /** The table begins with its first row at the bottom. */
  setTonemap(table: Texture): void {
    this.pass.uniforms.tonemap.value = table;
  }

  update(renderOriginal: boolean): void {
    this.pass.uniforms.renderOriginal.value = renderOriginal;
    this.pass.draw(this.renderTarget);
  }

  /**
   * The source and the table stay with the caller.
   */
  dispose(): void {
    this.renderTarget.dispose();
    this.pass.dispose();
  }
}
