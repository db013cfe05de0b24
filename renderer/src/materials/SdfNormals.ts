/*
 * Supplies the parameters of a shader material that turns the alpha of a distance map into the
 * colours of a normal map. The fragment stage takes coverage from the distance at the pixel
 * itself, and the slope from two neighbours on each axis.
 */
import { PICTURE_VERTEX_SHADER } from '@talvino/engine';
import type { ShaderMaterialParameters } from 'three';
import type { SdfShaderOptions } from '../ui/shaders/sdf-text';

/** Draws letters as a relief: flat inside and out, with a slope around the edge. */
export function SdfNormals({ map, smooth = 1 / 16 }: SdfShaderOptions): ShaderMaterialParameters {
  // Where neighbours are equally high the colour is (0.5, 0.5, 1), a flat normal; a difference of
  // 0.05 along x moves red to 0.75.
  return {
    uniforms: { map: { value: map }, softness: { value: smooth } },
    vertexShader: PICTURE_VERTEX_SHADER,
    fragmentShader: /* glsl */ `
      uniform sampler2D map;
      uniform float softness;
      varying vec2 vUv;

      const vec2 SEEK = vec2(0.001);

      /** The slope lies between these distances from the edge, which is at 0.5. */
      float heightAt(vec2 place) {
        return clamp(texture2D(map, place).a, 0.2, 0.5);
      }

      void main() {
        float reach = softness * 0.7071 * gl_FragCoord.w;
        float coverage = smoothstep(0.5 - reach, 0.5 + reach, texture2D(map, vUv).a);
        float alpha = clamp(coverage * 100.0, 0.0, 1.0);
        if (alpha < 0.1) discard;
        float slopeX = heightAt(vUv - vec2(SEEK.x, 0.0)) - heightAt(vUv + vec2(SEEK.x, 0.0));
        float slopeY = heightAt(vUv + vec2(0.0, SEEK.y)) - heightAt(vUv - vec2(0.0, SEEK.y));
        gl_FragColor = vec4(slopeX * 5.0 + 0.5, 0.5 - slopeY * 5.0, 1.0, alpha);
      }
    `,
  };
}
