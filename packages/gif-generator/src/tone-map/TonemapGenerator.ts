import type { Texture, WebGLRenderer, WebGLRenderTarget } from 'three';
import { createTexelTarget, TexelPass } from '../TexelPass';

/** Even, so that the last pass ends in the target that the first one began with. */
const PASSES = 64;

const fragmentShader = /* glsl */ `
  uniform sampler2D data;
  uniform sampler2D originalTonemap;

  const vec3 VACANT = vec3(0.0, 1.0, 0.0);
  const float STEP = 1.0 / 128.0;

  // Blue and green are moved towards the middles of their cells, so that one step never lands between two.
  vec3 lookUp(vec3 colour) {
    colour = clamp(colour, 0.0, 1.0);
    vec2 centred = (colour.gb - 0.5) * 63.0 / 64.0 + 0.5;
    float level = floor(64.0 * centred.y);
    vec2 tile = vec2(mod(level, 8.0), floor(level / 8.0));
    vec2 place = tile / 8.0 + vec2(colour.r, centred.x + 1.01 * STEP) * (1.0 / 8.0 - 1.0 / 512.0);
    return texture2D(data, vec2(place.x, 1.0 - place.y)).rgb;
  }

  vec3 findNeighbour(vec3 colour) {
    vec3 steps[6] = vec3[6](
      vec3(0.5, 2.0, 0.0),
      vec3(0.5, -2.0, 0.0),
      vec3(2.4, 0.0, 0.0),
      vec3(-1.0, 0.0, 0.0),
      vec3(0.5, 0.0, 2.4),
      vec3(0.5, 0.0, -2.0)
    );
    for (int i = 0; i < 6; i++) {
      vec3 found = lookUp(colour + STEP * steps[i]);
      if (found != VACANT) return found;
    }
    return VACANT;
  }

  void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    vec3 value = texelFetch(data, at, 0).rgb;
    if (value == VACANT) value = findNeighbour(texelFetch(originalTonemap, at, 0).rgb);
    gl_FragColor = vec4(value, 1.0);
  }
`;

/** Lets the indexes in a table spread into the vacant cells around them, one step with each pass. */
export class TonemapGenerator {
  private readonly otherTarget: WebGLRenderTarget;
  private readonly pass;

  constructor(
    renderer: WebGLRenderer,
    identity: Texture,
    private readonly startingTarget: WebGLRenderTarget,
  ) {
    this.otherTarget = createTexelTarget(startingTarget.width, startingTarget.height);
    this.pass = new TexelPass(
      renderer,
      { data: { value: startingTarget.texture }, originalTonemap: { value: identity } },
      fragmentShader,
    );
  }

  /** The result lies in the starting target again. */
  update(): void {
    let [from, to] = [this.startingTarget, this.otherTarget];
    for (let i = 0; i < PASSES; i++) {
      this.pass.uniforms.data.value = from.texture;
      this.pass.draw(to);
      [from, to] = [to, from];
    }
  }

  /** The starting target belongs to the caller. */
  dispose(): void {
    this.otherTarget.dispose();
    this.pass.dispose();
  }
}
