/*
 * Builds the material that gives a finished picture its final colours. For each pixel the fragment
 * shader reads the image, smoothed if FXAA is defined. If VIGNETTE is defined, it then recolours
 * the pixel through two lookup tables, mixed by the distance from the middle. Brightness is
 * multiplied in last.
 */
import { ShaderMaterial, Vector2 } from 'three';

/**
 * Positions go out unprojected, so the camera has no say; flipY only changes where the image is
 * read.
 */
const vertexShader = /* glsl */ `
  uniform int flipY;
  varying vec2 vUv;

  void main() {
    vUv = flipY == 1 ? vec2(uv.x, 1.0 - uv.y) : uv;
    gl_Position = vec4(position.xy, 0.0, 1.0);
  }
`;

/**
 * A table of 512 by 512 texels holds 8 by 8 tiles of 64. Blue 0.5 gives 31.5, so tiles 31 (row 3,
 * column 7) and 32 (row 4, column 0) are mixed half and half; the half-texel inset keeps filtering
 * out of the neighbouring tile. In readImage, wide samples up to half of dir away. If its
 * brightness leaves the range of the five pixels read first, it has reached past the edge, and
 * near, which stays within a sixth of dir, is used instead.
 */
const fragmentShader = /* glsl */ `
  uniform sampler2D tDiffuse;
  uniform sampler2D tLookup1;
  uniform sampler2D tLookup2;
  uniform vec2 resolution;
  uniform float brightness;
  uniform vec2 vignetteSmooth;
  uniform float vignettePower;
  varying vec2 vUv;

  #ifdef FXAA
    const float REDUCE_MIN = 1.0 / 512.0;
    const float REDUCE_MUL = 1.0 / 8.0;
    const float SPAN_MAX = 8.0;
    const vec3 LUMA = vec3(0.299, 0.587, 0.114);

    float lumaAt(vec2 offset) {
      return dot(texture2D(tDiffuse, vUv + offset / resolution).rgb, LUMA);
    }

    // Blurs along edges only: across them the brightness jumps, along them it does not.
    vec4 readImage() {
      vec4 middle = texture2D(tDiffuse, vUv);
      float nw = lumaAt(vec2(-1.0, -1.0));
      float ne = lumaAt(vec2(1.0, -1.0));
      float sw = lumaAt(vec2(-1.0, 1.0));
      float se = lumaAt(vec2(1.0, 1.0));
      float m = dot(middle.rgb, LUMA);
      float lumaMin = min(m, min(min(nw, ne), min(sw, se)));
      float lumaMax = max(m, max(max(nw, ne), max(sw, se)));

      vec2 dir = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
      float reduce = max((nw + ne + sw + se) * 0.25 * REDUCE_MUL, REDUCE_MIN);
      dir /= min(abs(dir.x), abs(dir.y)) + reduce;
      dir = clamp(dir, -SPAN_MAX, SPAN_MAX) / resolution;

      vec3 near = 0.5 * (texture2D(tDiffuse, vUv + dir * (1.0 / 3.0 - 0.5)).rgb
        + texture2D(tDiffuse, vUv + dir * (2.0 / 3.0 - 0.5)).rgb);
      vec3 wide = near * 0.5 + 0.25 * (texture2D(tDiffuse, vUv - dir * 0.5).rgb
        + texture2D(tDiffuse, vUv + dir * 0.5).rgb);
      float luma = dot(wide, LUMA);
      return vec4(luma < lumaMin || luma > lumaMax ? near : wide, middle.a);
    }
  #else
    vec4 readImage() {
      return texture2D(tDiffuse, vUv);
    }
  #endif

  #ifdef VIGNETTE
    // One tile for each level of blue, red to the right and green downwards.
    vec3 readTile(sampler2D table, float tile, vec2 redGreen) {
      float row = floor(tile / 8.0);
      vec2 corner = vec2(tile - row * 8.0, row) * 0.125 + 0.5 / 512.0;
      vec2 place = corner + (0.125 - 1.0 / 512.0) * redGreen;
      return texture2D(table, vec2(place.x, 1.0 - place.y)).rgb;
    }

    vec3 recolor(sampler2D table, vec3 color) {
      vec3 c = clamp(color, 0.000001, 1.0);
      float blue = c.b * 63.0;
      return mix(readTile(table, floor(blue), c.rg), readTile(table, ceil(blue), c.rg), fract(blue));
    }
  #endif

  void main() {
    vec3 color = readImage().rgb;
    #ifdef VIGNETTE
      float d = pow(distance(vUv, vec2(0.5)), vignettePower);
      float t = clamp((d - vignetteSmooth.x) / (vignetteSmooth.y - vignetteSmooth.x), 0.0, 1.0);
      color = mix(recolor(tLookup2, color), recolor(tLookup1, color), t * t * (3.0 - 2.0 * t));
    #endif
    // Glass and shadows leave holes in the buffer's alpha, through which the page would show.
    gl_FragColor = vec4(color * brightness, 1.0);
  }
`;

/** The last pass over the car's picture: smooth edges, the surroundings' tone, darker corners. */
export function createToneMapMaterial({ fxaa, vignette }: { fxaa: boolean; vignette: boolean }) {
  // With 0.8 and 0.3, t falls outwards: distance 0 gives 1 and so tLookup1, 0.5 gives 0.6, eased
  // to 0.648, and 0.8 or more gives tLookup2 alone. GLSL's smoothstep could not replace the
  // written-out curve, being undefined for descending edges. Equal edges would divide by zero.
  return new ShaderMaterial({
    vertexShader,
    fragmentShader,
    defines: { ...(fxaa && { FXAA: '' }), ...(vignette && { VIGNETTE: '' }) },
    uniforms: {
      tDiffuse: { value: null },
      tLookup1: { value: null },
      tLookup2: { value: null },
      resolution: { value: new Vector2(1, 1) },
      brightness: { value: 1 },
      flipY: { value: 0 },
      vignetteSmooth: { value: new Vector2(0.8, 0.3) },
      vignettePower: { value: 1 },
    },
    depthTest: false,
    depthWrite: false,
  });
}
