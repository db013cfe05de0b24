import { BOTH_SIDES, PICTURE_VERTEX_SHADER } from '@talvino/engine';
import { Color, MathUtils, ShaderMaterial, type Texture, Vector2 } from 'three';

const WHITE = new Color(0xffffff);
/** How dark it is behind the middle of a title, at rest and under the pointer: on a light car, white letters need it. */
const SHADE = { rest: 0.45, bright: 0.3 };

/** A cell's picture: a little darker towards its lower right corner, and behind its title. */
export class CellPictureMaterial extends ShaderMaterial {
  private readonly tint: Color;
  private brightness = 0;
  private hasShade = false;

  constructor(tint: Color | number) {
    super({
      ...BOTH_SIDES,
      uniforms: {
        map: { value: null },
        tint: { value: new Color(tint) },
        shade: { value: 0 },
        shadePlace: { value: new Vector2(0.5, 0.5) },
        shadeRadius: { value: new Vector2(1, 1) },
      },
      vertexShader: PICTURE_VERTEX_SHADER,
      fragmentShader: /* glsl */ `
        uniform sampler2D map;
        uniform vec3 tint;
        uniform float shade;
        uniform vec2 shadePlace;
        uniform vec2 shadeRadius;
        varying vec2 vUv;

        void main() {
          vec3 color = texture2D(map, vUv).rgb * mix(vec3(1.0), tint, (vUv.x + 1.0 - vUv.y) / 2.0);
          vec2 place = (vUv - shadePlace) / shadeRadius;
          float depth = max(0.0, 1.0 - dot(place, place));
          gl_FragColor = vec4(color * (1.0 - shade * depth * depth), 1.0);
        }
      `,
    });
    this.tint = new Color(tint);
  }

  get map(): Texture | null {
    // The engine's own constructor asks before there are uniforms.
    return this.uniforms?.map?.value ?? null;
  }

  set map(map: Texture | null) {
    if (this.uniforms?.map) this.uniforms.map.value = map;
  }

  /** 1 shows the picture as it is. */
  setBrightness(value: number): void {
    this.brightness = value;
    this.uniforms.tint!.value.lerpColors(this.tint, WHITE, value);
    this.uniforms.shade!.value = this.hasShade ? MathUtils.lerp(SHADE.rest, SHADE.bright, value) : 0;
  }

  /** `place` is the shade's middle from the picture's, `radius` how far it reaches to either side: both as shares. */
  setShade(place: { x: number; y: number }, radius: { x: number; y: number }): void {
    this.hasShade = true;
    this.uniforms.shadePlace!.value.set(0.5 + place.x, 0.5 + place.y);
    this.uniforms.shadeRadius!.value.copy(radius);
    this.setBrightness(this.brightness);
  }

  removeShade(): void {
    this.hasShade = false;
    this.setBrightness(this.brightness);
  }
}
