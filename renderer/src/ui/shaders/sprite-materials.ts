/*
 * Defines shader materials for flat shapes: one draws dashes without a picture, the others draw a
 * texture masked, divided by its alpha or tinted. Each constructor takes its own options out of
 * the record and leaves the rest in `surface`, which `SurfaceMaterial` applies once the shader
 * material exists. What may change later lives in uniforms, and the picture materials reach theirs
 * through `map`.
 */
import { BOTH_SIDES, colorWrap, PICTURE_VERTEX_SHADER, setMaterialOptions } from '@talvino/engine';
import { Color, ShaderMaterial, type ShaderMaterialParameters, type Texture } from 'three';

/** Engine settings beside the material's own options. */
interface SurfaceOptions {
  transparent?: boolean;
  depthTest?: boolean;
  depthWrite?: boolean;
}

/** Takes whole records of options, like the engine's materials do here: what it does not know is passed over. */
class SurfaceMaterial extends ShaderMaterial {
  /**
   * `BOTH_SIDES` is spread first, so a subclass's parameters win over it. The surface settings are
   * kept out of the shader's parameters and set afterwards.
   */
  constructor(parameters: ShaderMaterialParameters, surface: SurfaceOptions) {
    super({ ...BOTH_SIDES, ...parameters });
    setMaterialOptions(this, surface);
  }
}

/** Its picture can be replaced like that of the engine's materials. */
class PictureMaterial extends SurfaceMaterial {
  /**
   * The uniform is the only place where the texture is kept, so a new one reaches the shader
   * without a rebuild. Each subclass must declare a `map` uniform, even if it holds null, or
   * reading and writing fail here.
   */
  get map(): Texture | null {
    return this.uniforms.map!.value;
  }

  set map(map: Texture | null) {
    this.uniforms.map!.value = map;
  }
}

/**
 * Called while the arguments for `super` are prepared, so a missing picture throws before there is
 * a half-built material.
 */
const requireMap = (map?: Texture): Texture => {
  if (!map) throw new Error('You must provide a map.');
  return map;
};

/** Dashes along the texture's u: each period begins with its gap. */
export class BasicDashMaterial extends SurfaceMaterial {
  /**
   * With a size of 4 and a balance of 0.5, u = 1 gives 0.25 - 0.5, which is clamped to 0 and lies
   * in the gap; u = 3 gives 0.75 - 0.5, times 100, clamped to 1, and is drawn. The factor 100
   * makes the edge a ramp of a hundredth of a period. A greater balance means a longer gap.
   */
  constructor({
    dashSize = 4,
    dashBalance = 0.5,
    color = 0xffffff,
    ...surface
  }: SurfaceOptions & { dashSize?: number; dashBalance?: number; color?: Color | number } = {}) {
    super(
      {
        uniforms: {
          dashSize: { value: dashSize },
          dashBalance: { value: dashBalance },
          color: { value: colorWrap(color) },
        },
        vertexShader: PICTURE_VERTEX_SHADER,
        fragmentShader: /* glsl */ `
          uniform float dashSize;
          uniform float dashBalance;
          uniform vec3 color;
          varying vec2 vUv;

          void main() {
            gl_FragColor = vec4(color, clamp((mod(vUv.x, dashSize) / dashSize - dashBalance) * 100.0, 0.0, 1.0));
          }
        `,
      },
      surface,
    );
  }
}

/** Shows a picture's shape through stripes along the object's x, which `maskScroll` moves. */
export class BasicMaskXMaterial extends PictureMaterial {
  /**
   * `maskScroll` counts whole periods, so 0 and 1 look the same. With a size of 4 and a balance of
   * 0.5, x = 1 is hidden at scroll 0 (0.25 is below 0.5) and shown at scroll 0.5, where x counts
   * as 3 and gives 0.75. The scroll is no option: it starts at 0 and is moved through the uniform.
   */
  constructor({
    maskSize = 4,
    dashBalance = 0.5,
    color = 0xffffff,
    map,
    ...surface
  }: SurfaceOptions & {
    maskSize?: number;
    dashBalance?: number;
    color?: Color | number;
    map?: Texture;
  } = {}) {
    // The vertex shader is its own because the stripes need the vertex's x before any transform.
    // They therefore travel and scale with the object.
    super(
      {
        name: 'BasicMaskXMaterial',
        uniforms: {
          maskSize: { value: maskSize },
          maskScroll: { value: 0 },
          dashBalance: { value: dashBalance },
          // Labels recolour it.
          color: { value: new Color(color) },
          opacity: { value: 1 },
          map: { value: requireMap(map) },
        },
        vertexShader: /* glsl */ `
          varying vec2 vUv;
          varying float vX;

          void main() {
            vUv = uv;
            vX = position.x;
            gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
          }
        `,
        fragmentShader: /* glsl */ `
          uniform float maskSize;
          uniform float maskScroll;
          uniform float dashBalance;
          uniform vec3 color;
          uniform float opacity;
          uniform sampler2D map;
          varying vec2 vUv;
          varying float vX;

          void main() {
            float alpha = texture2D(map, vUv).a;
            if (alpha < 0.01) discard;
            float place = mod(vX + maskScroll * maskSize, maskSize) / maskSize;
            gl_FragColor = vec4(color, clamp((place - dashBalance) * 100.0, 0.0, 1.0) * opacity * alpha);
          }
        `,
        transparent: true,
      },
      surface,
    );
  }
}

/** Shows a picture, or its part of a sheet, whose colours were multiplied by their alpha. */
export class BasicSpriteUnpremultiplyMaterial extends PictureMaterial {
  /**
   * A texel of 0.25 at alpha 0.5 becomes 0.5 before the tint. One that was never multiplied, say
   * 0.8 at alpha 0.5, would become 1.6 and is held at 1. Texels with an alpha below 0.01 are
   * discarded first, which also keeps the division away from zero.
   */
  constructor({
    opacity = 1,
    color = 0xffffff,
    map,
    ...surface
  }: SurfaceOptions & { opacity?: number; color?: Color | number | string; map?: Texture } = {}) {
    // Checked before `super`, since the uniforms below read the texture's `offset` and `repeat`.
    const texture = requireMap(map);
    super(
      {
        name: 'BasicSpriteUnpremultiplyMaterial',
        uniforms: {
          opacity: { value: opacity },
          color: { value: new Color(color) },
          map: { value: texture },
          // The texture's own vectors: moving its crop moves it here.
          uvOffset: { value: texture.offset },
          uvScale: { value: texture.repeat },
        },
        vertexShader: /* glsl */ `
          uniform vec2 uvOffset;
          uniform vec2 uvScale;
          varying vec2 vUv;

          void main() {
            vUv = uvOffset + uv * uvScale;
            gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
          }
        `,
        fragmentShader: /* glsl */ `
          uniform float opacity;
          uniform vec3 color;
          uniform sampler2D map;
          varying vec2 vUv;

          void main() {
            vec4 texel = texture2D(map, vUv);
            if (texel.a < 0.01) discard;
            // Most pictures come with their colours whole: at their soft edges the division overshoots.
            gl_FragColor = vec4(min(texel.rgb / texel.a, 1.0) * color, texel.a * opacity);
          }
        `,
        transparent: true,
      },
      surface,
    );
  }

  /**
   * Must stand beside the setter: an accessor with a setter alone would hide the inherited getter,
   * and `map` would read as undefined.
   */
  override get map(): Texture | null {
    return super.map;
  }

  /**
   * The crop uniforms hold the vectors of one particular texture, so a new picture must bring its
   * own, or it would be drawn with the crop of the old one. Null leaves the old vectors in place.
   */
  override set map(map: Texture | null) {
    super.map = map;
    if (!map) return;
    this.uniforms.uvOffset!.value = map.offset;
    this.uniforms.uvScale!.value = map.repeat;
  }
}

/** Shows a picture tinted from one colour in the upper left corner to another in the lower right one. */
export class BasicUVShadedMaterial extends PictureMaterial {
  /**
   * The weight is 0 at uv (0, 1), 0.5 in the middle and 1 at uv (1, 0), so `color` rules the upper
   * left and `color2` the lower right. It is linear in uv, so working it out at the vertices is
   * enough. Here the map may be missing at first and be set later through `map`.
   */
  constructor({
    opacity = 1,
    color = 0xffffff,
    color2 = 0xff0000,
    map,
    ...surface
  }: SurfaceOptions & {
    opacity?: number;
    color?: Color | number;
    color2?: Color | number;
    map?: Texture;
  } = {}) {
    super(
      {
        name: 'BasicUVShadedMaterial',
        uniforms: {
          opacity: { value: opacity },
          color: { value: colorWrap(color) },
          color2: { value: colorWrap(color2) },
          map: { value: map ?? null },
        },
        vertexShader: /* glsl */ `
          varying vec2 vUv;
          varying float vWeight;

          void main() {
            vUv = uv;
            vWeight = (uv.x + 1.0 - uv.y) / 2.0;
            gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
          }
        `,
        fragmentShader: /* glsl */ `
          uniform float opacity;
          uniform vec3 color;
          uniform vec3 color2;
          uniform sampler2D map;
          varying vec2 vUv;
          varying float vWeight;

          void main() {
            vec4 texel = texture2D(map, vUv);
            gl_FragColor = vec4(texel.rgb * mix(color, color2, vWeight), texel.a * opacity);
          }
        `,
        transparent: true,
      },
      surface,
    );
  }
}
