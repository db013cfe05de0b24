/*
 * Makes one half of a two-step blur: a material that averages three samples along dir, to be run
 * once across and once down.
 */
import { ShaderMaterial, Vector2 } from 'three';

const vertexShader = /* glsl */ `
  varying vec2 vUv;

  void main() {
    vUv = uv;
    gl_Position = vec4(position.xy, 0.0, 1.0);
  }
`;

/**
 * The weights add up to 1, so brightness is kept. Scaling x by the aspect ratio makes the falloff
 * round, and even in the middle a tenth of the blur remains.
 */
const fragmentShader = /* glsl */ `
  uniform sampler2D tDiffuse;
  uniform vec2 dir;
  uniform vec2 resolution;
  varying vec2 vUv;

  void main() {
    vec2 offset = dir * 1.3333333333333333 / resolution;
    vec3 middle = texture2D(tDiffuse, vUv).rgb;
    vec3 blurred = middle * 0.29411764705882354
      + (texture2D(tDiffuse, vUv + offset).rgb + texture2D(tDiffuse, vUv - offset).rgb) * 0.35294117647058826;
    vec2 place = vUv - 0.5;
    place.x *= resolution.x / resolution.y;
    float edge = smoothstep(0.3, 1.0, length(place));
    gl_FragColor = vec4(mix(middle, blurred, edge + 0.1), 1.0);
  }
`;

/** Blurs along one direction, the more the farther from the middle. */
export function createBlurMaterial(x: number, y: number) {
  return new ShaderMaterial({
    vertexShader,
    fragmentShader,
    uniforms: {
      tDiffuse: { value: null },
      dir: { value: new Vector2(x, y) },
      resolution: { value: new Vector2(1, 1) },
    },
    depthTest: false,
    depthWrite: false,
  });
}
