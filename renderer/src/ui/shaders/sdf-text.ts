import { colorWrap, PICTURE_VERTEX_SHADER } from '@talvino/engine';
import type { Color, ShaderMaterialParameters, Texture } from 'three';

export interface SdfShaderOptions {
  map: Texture;
  color?: Color | number;
  opacity?: number;
  /** Half the width of the edge, as a share of the distance field. */
  smooth?: number;
}

/** Draws letters from the distances to their edges: sharp at any size. */
export function sdfTextShader({
  map,
  color = 0xffffff,
  opacity = 1,
  smooth = 1 / 16,
}: SdfShaderOptions): ShaderMaterialParameters {
  return {
    uniforms: {
      map: { value: map },
      color: { value: colorWrap(color) },
      opacity: { value: opacity },
      softness: { value: smooth },
    },
    vertexShader: PICTURE_VERTEX_SHADER,
    fragmentShader: /* glsl */ `
      uniform sampler2D map;
      uniform vec3 color;
      uniform float opacity;
      uniform float softness;
      varying vec2 vUv;

      void main() {
        float place = texture2D(map, vUv).a;
        // Never sharper than a pixel, or the edge would show steps.
        float reach = max(softness, 0.7 * fwidth(place));
        float alpha = smoothstep(0.5 - reach, 0.5 + reach, place) * opacity;
        if (alpha < 0.001) discard;
        gl_FragColor = vec4(color, alpha);
      }
    `,
  };
}
