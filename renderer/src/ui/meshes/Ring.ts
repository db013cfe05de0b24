/*
 * Draws a ring or arc with a size in pixels, whatever its distance from the camera. The geometry
 * is a coarse band, and the fragment shader cuts the round edges, the dashes and the drawn length
 * out of it by distance and angle. Those distances are counted in middle radii, so thickness and
 * edge softness are divided by the same measure before they become uniforms. The animation value
 * drives either the thickness or the drawn length, and changes of the render region set the
 * softness. The ring listens to its region from construction on, so it has to be disposed of to
 * let go.
 */
import { colorWrap, disposeTree, InterfaceMesh } from '@talvino/engine';
import { BufferGeometry, type Color, Float32BufferAttribute, ShaderMaterial } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { eases } from '../controllers/eases';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type VisibilitySettings,
  type Widget,
  type WidgetOptions,
  withDefaults,
} from '../controllers/visibility';
import {
  fixPixelBounds,
  flatSurface,
  geometryCache,
  type PixelShapeOptions,
  requireRegion,
} from './pixel-shape';

export interface RingOptions extends WidgetOptions, PixelShapeOptions {
  /** Outer radius. */
  radius?: number;
  /** Inner radius. */
  radius2?: number;
  segments?: number;
  /** The share of a full turn that the ring spans. */
  maxOpen?: number;
  color?: Color | number;
  opacity?: number;
  /** Clockwise on screen. */
  angle?: number;
  /** Comes in along its length, and not by its thickness. */
  strokeIn?: boolean;
  /** Dashes in a full turn. */
  dashes?: number;
  /** Half a gap, at the middle of the band. */
  dashAngle?: number;
  dashOffset?: number;
}

const TURN = Math.PI * 2;

const ringGeometry = geometryCache((radius: number, radius2: number, segments: number, maxOpen: number) => {
  // Half a step must stay below a quarter turn, or the cosine below reaches zero: a full ring
  // needs at least 3 segments. With 4 segments and a radius of 100, the outer corners lie at 141.4
  // and the middles of the edges at 100.
  const step = (TURN * maxOpen) / segments;
  // So far out, the straight outer edges touch the circle.
  const outer = radius / Math.cos(step / 2);
  const middle = (radius + radius2) / 2;
  const position: number[] = [];
  const uv: number[] = [];
  const index: number[] = [];
  // One spoke more than there are segments: in a full ring the last lies on the first and closes
  // the band.
  for (let spoke = 0; spoke <= segments; spoke++) {
    for (const distance of [outer, radius2]) {
      const x = Math.cos(spoke * step) * distance;
      const y = Math.sin(spoke * step) * distance;
      position.push(x, y, 0);
      // A length of 1 in uv is the middle of the band, which the fragment shader measures from.
      // For radii 100 and 90 that is 95.
      uv.push(x / middle, y / middle);
    }
    if (spoke === segments) continue;
    const at = spoke * 2;
    index.push(at, at + 2, at + 1, at + 1, at + 2, at + 3);
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(position, 3));
  geometry.setAttribute('uv', new Float32BufferAttribute(uv, 2));
  geometry.setIndex(index);
  return fixPixelBounds(geometry);
});

/**
 * Projects the mesh's origin alone and adds the turned offset in screen space. The factor anchor.w
 * cancels the perspective division, which keeps the size fixed. The uv is not turned, so dashes
 * and the start of a stroke turn along with the ring.
 */
const vertexShader = /* glsl */ `
  uniform vec2 pixelSize;
  uniform float angle;
  varying vec2 vUv;

  void main() {
    vUv = uv;
    vec4 anchor = projectionMatrix * modelViewMatrix * vec4(0.0, 0.0, 0.0, 1.0);
    float c = cos(angle);
    float s = sin(angle);
    vec2 turned = vec2(position.x * c + position.y * s, position.y * c - position.x * s);
    anchor.xy += turned * pixelSize * anchor.w;
    gl_Position = anchor;
  }
`;

/**
 * Coverage climbs from 0 at an edge to 1 over one crispness inwards, and opacity caps it at the
 * end. Gaps lie half-way between multiples of dashSpacing, where place is 0: with 4 dashes the
 * first is centred on 45 degrees. Both dash factors are clamped before they are multiplied, since
 * a large value from inside the band would harden the dash ends. The stroke shows strokeAmount
 * plus 0.03 of a turn, counted from angle 0: 0.25 shows 0.28, and the full turn is reached at
 * about 0.97.
 */
const fragmentShader = /* glsl */ `
  uniform float thickness;
  uniform float crispness;
  uniform vec3 color;
  uniform float opacity;
  #ifdef USE_STROKE
    uniform float strokeAmount;
  #endif
  #ifdef USE_DASHES
    uniform float dashSpacing;
    uniform float dashSpacingHalf;
    uniform float dashAngle;
    uniform float dashOffset;
  #endif
  varying vec2 vUv;

  void main() {
    float distanceToMiddle = length(vUv);
    float shown = (thickness - abs(distanceToMiddle - 1.0)) / crispness;
    #ifdef USE_DASHES
      float gap = distanceToMiddle * dashAngle - dashOffset;
      float place = abs(mod(atan(vUv.y, vUv.x), dashSpacing) - dashSpacingHalf);
      shown = clamp(shown, 0.0, 1.0) * clamp((place - gap) / crispness, 0.0, 1.0);
    #endif
    #ifdef USE_STROKE
      shown *= clamp((atan(vUv.y, -vUv.x) / 6.282 - 0.47 + strokeAmount) / crispness, 0.0, 1.0);
    #endif
    gl_FragColor = vec4(color, clamp(shown, 0.0, opacity));
  }
`;

/** A ring or an arc. */
export class Ring extends InterfaceMesh<BufferGeometry, ShaderMaterial> {
  readonly radius: number;
  readonly radius2: number;
  readonly radiusMid: number;
  readonly radiusMidDoubled: number;
  readonly thickness: number;
  readonly maxOpen: number;
  readonly strokeIn: boolean;
  readonly color: Color;
  readonly uniforms: ShaderMaterial['uniforms'];
  private readonly region: InteractiveRenderRegion;

  constructor(options: RingOptions = {}, own?: VisibilitySettings) {
    const region = requireRegion(options);
    const { radius = 100, radius2 = 90, segments = 4, maxOpen = 1, strokeIn = false, dashes } = options;
    const thickness = radius - radius2;
    const radiusMidDoubled = radius + radius2;
    const color = colorWrap(options.color ?? 0xffffff);
    // The uniforms for strokes and dashes exist just when their define does, and a dash count of 0
    // means no dashes. The thickness uniform is half the band in middle radii: for radii 100 and
    // 90, 10 / 190 = 0.053, the same as 5 / 95. The region's pixelSize uniform is passed on as the
    // object itself, so its changes reach the shader.
    const material = new ShaderMaterial({
      ...flatSurface,
      defines: { ...(strokeIn && { USE_STROKE: '' }), ...(dashes && { USE_DASHES: '' }) },
      uniforms: {
        thickness: { value: thickness / radiusMidDoubled },
        crispness: { value: 0.01 },
        pixelSize: region.uniformPixelSize2,
        color: { value: color },
        opacity: { value: options.opacity ?? 1 },
        angle: { value: options.angle ?? 0 },
        ...(strokeIn && { strokeAmount: { value: 0 } }),
        ...(dashes && {
          dashSpacing: { value: TURN / dashes },
          dashSpacingHalf: { value: Math.PI / dashes },
          dashAngle: { value: options.dashAngle ?? 0.08 },
          dashOffset: { value: options.dashOffset ?? 0 },
        }),
      },
      vertexShader,
      fragmentShader,
    });
    super(ringGeometry(radius, radius2, segments, maxOpen), material);
    this.radius = radius;
    this.radius2 = radius2;
    this.radiusMid = radiusMidDoubled / 2;
    this.radiusMidDoubled = radiusMidDoubled;
    this.thickness = thickness;
    this.maxOpen = maxOpen;
    this.strokeIn = strokeIn;
    this.color = color;
    this.uniforms = material.uniforms;
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      withDefaults(options, {
        animationDurationIn: 0.5,
        animationDurationOut: 0.15,
        timeRemapEase: eases.QUINT_OUT,
      }),
      own,
    );
    this.region = region;
    region.listenForChange(this.onRenderRegionChange);
  }

  override dispose(): void {
    // The handler is an arrow function kept in a field, so this is the very function that the
    // constructor registered.
    this.region.stopListeningForChange(this.onRenderRegionChange);
    disposeTree(this);
  }

  get angle(): number {
    return this.uniforms.angle!.value;
  }

  set angle(angle: number) {
    this.uniforms.angle!.value = angle;
    this._changed = true;
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value !== 0;
    // A stroke stops at the arc's own share of the turn, while a plain ring thickens both ways
    // from its middle line. At half-way, radii of 100 and 90 show a band of 5 around 95.
    if (this.strokeIn) this.uniforms.strokeAmount!.value = this.maxOpen * value;
    else this.uniforms.thickness!.value = (this.thickness / this.radiusMidDoubled) * value;
    this._changed = true;
  }

  /** Keeps the soft edge one device pixel wide. */
  readonly onRenderRegionChange = (_x: number, _y: number, _width: number, height: number): void => {
    const pixel = this.uniforms.pixelSize!.value.y as number;
    // Brings one device pixel into middle radii. With a pixelSize of 0.002, a height of 1000,
    // radii of 100 and 90 and a pixel ratio of 1, it is 0.002 / 0.19 = 0.0105, about 1 / 95. A
    // height of 0 counts as 1, and the lower bound keeps radii of 0 from dividing by zero.
    this.uniforms.crispness!.value =
      pixel / Math.max(0.00001, this.radiusMidDoubled / (height || 1)) / window.devicePixelRatio;
  };
}

export interface Ring extends Widget {}
