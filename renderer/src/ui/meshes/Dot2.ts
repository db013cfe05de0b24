/*
 * Draws discs and rings of a steady pixel size on a hexagon, with the fragment shader cutting the
 * round edges. The region's height sets the precomputed radii, and animationUpdate scales these by
 * the animation value into the uniforms. After a radius changes, updatePrecomputedRadiuses
 * therefore has to run before animationUpdate, as changeRadius does. The dot listens to its region
 * only while visible, and it checks this at each update and on disposal.
 */
import { colorWrap, disposeTree, InterfaceMesh } from '@talvino/engine';
import {
  BufferGeometry,
  type Color,
  Float32BufferAttribute,
  ShaderMaterial,
  type Texture,
  Vector2,
} from 'three';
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

export interface Dot2Options extends WidgetOptions, PixelShapeOptions {
  radius?: number;
  /** Of the hole. */
  radius2?: number;
  /** Of the disc inside the hole. */
  radius3?: number;
  /** Of the hole inside that disc. */
  radius4?: number;
  color?: Color | number;
  /** Of the disc inside the hole. */
  color2?: Color | number;
  map?: Texture;
  opacity?: number;
  alwaysOnTop?: boolean;
  /** The height of the region at which the dot has its true size; on lower ones it shrinks. */
  idealScreenHeight?: number;
  /** Above this height the dot grows no more; needed together with the ideal height. */
  maxPrescalingScreenHeight?: number;
  /** Stands at full size at once; only its holes open. */
  fadeOnly?: boolean;
  /** Runs before each update. */
  extraUpdate?: () => void;
}

/** Where the disc's edge lies in the hexagon that it is drawn on, so that the soft edge fits in. */
const EDGE = 0.72;

const hexagon = geometryCache(() => {
  const corners = Array.from({ length: 6 }, (_, i) => [
    Math.cos((i / 6) * Math.PI * 2),
    Math.sin((i / 6) * Math.PI * 2),
    0,
  ]);
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(corners.flat(), 3));
  geometry.setIndex([5, 0, 4, 4, 0, 1, 4, 1, 3, 3, 1, 2]);
  return fixPixelBounds(geometry);
});

/**
 * Only the object's origin is projected; the corners are added in clip space. Multiplying by w
 * cancels the later perspective division, so distance, scale and rotation do not alter the size on
 * screen.
 */
const vertexShader = /* glsl */ `
  uniform float radius;
  uniform float aspectRatio;
  varying vec2 vPlace;
  #ifdef USE_PICTURE
    uniform vec2 mapAspectScale;
    varying vec2 vPicture;
  #endif

  void main() {
    vPlace = position.xy;
    #ifdef USE_PICTURE
      vPicture = mapAspectScale * position.xy * ${EDGE} + 0.5;
    #endif
    vec4 anchor = projectionMatrix * modelViewMatrix * vec4(0.0, 0.0, 0.0, 1.0);
    anchor.xy += position.xy * anchor.w * radius * vec2(aspectRatio, 1.0);
    gl_Position = anchor;
  }
`;

/**
 * Each radius is a ramp one crispness wide. The order matters: min cuts the hole, max puts the
 * disc back into it, and the last min pierces that disc; cutting the first hole later would erase
 * the disc. The final clamp caps at the opacity instead of multiplying, so with opacity 0.5 an
 * edge value of 0.3 stays 0.3.
 */
const fragmentShader = /* glsl */ `
  uniform vec3 color;
  uniform float opacity;
  uniform float crispness;
  #ifdef USE_COLOR2
    uniform vec3 color2;
  #endif
  #ifdef USE_RADIUS2
    uniform float radius2;
  #endif
  #ifdef USE_RADIUS3
    uniform float radius3;
  #endif
  #ifdef USE_RADIUS4
    uniform float radius4;
  #endif
  #ifdef USE_PICTURE
    uniform sampler2D map;
    varying vec2 vPicture;
  #endif
  varying vec2 vPlace;

  void main() {
    float place = length(vPlace);
    float shown = 1.0 - (place - ${EDGE}) / crispness;
    vec3 shownColor = color;
    #ifdef USE_RADIUS2
      shown = min(shown, (place - radius2) / crispness);
    #endif
    #ifdef USE_RADIUS3
      shown = max(shown, 1.0 - (place - radius3) / crispness);
      #ifdef USE_COLOR2
        shownColor = mix(color2, color, clamp((place - radius3) / crispness, 0.0, 1.0));
      #endif
    #endif
    #ifdef USE_RADIUS4
      shown = min(shown, (place - radius4) / crispness);
    #endif
    #ifdef USE_PICTURE
      shownColor *= texture2D(map, vPicture).rgb;
    #endif
    gl_FragColor = vec4(shownColor, clamp(shown, 0.0, opacity));
  }
`;

/** Its picture can be replaced, and covers the dot whatever its proportions. */
class DotMaterial extends ShaderMaterial {
  get map(): Texture | null {
    return this.uniforms?.map?.value ?? null;
  }

  set map(map: Texture | null) {
    // Null is ignored, so a picture can be replaced but not taken away.
    const { uniforms, defines } = this;
    // The engine's own constructor knows of no picture yet.
    if (!uniforms?.map || !map) return;
    uniforms.map.value = map;
    if (!defines.USE_PICTURE) {
      defines.USE_PICTURE = true;
      // A new define changes the shader's source, so the program has to be built again; later
      // pictures only swap the uniform.
      this.needsUpdate = true;
    }
    const { width, height } = (map.image as { width?: number; height?: number } | null) ?? {};
    // Without a known size the former proportions stay, so set the picture once its image has
    // loaded.
    if (!width || !height) return;
    const scale = uniforms.mapAspectScale!.value as Vector2;
    // A picture of 200 by 100 gets 0.5, 1: half its width is shown, and its full height fills the
    // disc.
    if (width > height) scale.set(height / width, 1);
    else scale.set(1, width / height);
  }
}

const INNER = [
  ['radius2', 'radius2Precomputed'],
  ['radius3', 'radius3Precomputed'],
  ['radius4', 'radius4Precomputed'],
] as const;

/** A disc, a ring, or a ring round a disc. */
export class Dot2 extends InterfaceMesh<BufferGeometry, DotMaterial> {
  radius: number;
  radius2?: number;
  radius3?: number;
  radius4?: number;
  prescale = 1;
  lastHeight = 0;
  /**
   * Half the hexagon's height in clip space, where the region is 2 high. The three below are
   * shares of the hexagon instead, on the scale where the disc's edge is at EDGE.
   */
  radiusPrecomputed = 0;
  radius2Precomputed = 0;
  radius3Precomputed = 0;
  radius4Precomputed = 0;
  readonly color: Color;
  readonly color2?: Color;
  readonly renderRegion: InteractiveRenderRegion;
  readonly uniforms: ShaderMaterial['uniforms'];
  extraUpdate?: () => void;
  private readonly idealScreenHeight?: number;
  private readonly maxPrescalingScreenHeight?: number;
  private readonly fadeOnly: boolean;
  private isListening = false;

  constructor(options: Dot2Options = {}, own?: VisibilitySettings) {
    const region = requireRegion(options);
    const { radius = 100, map } = options;
    const color = colorWrap(options.color ?? 0xffffff);
    const color2 = options.color2 === undefined ? undefined : colorWrap(options.color2);
    // A radius left out here gets neither a define nor a uniform, so setting it later has no
    // effect on the drawing.
    const inner = INNER.map(([name]) => name).filter((name) => options[name] !== undefined);
    super(
      hexagon(),
      new DotMaterial({
        ...flatSurface,
        depthTest: !options.alwaysOnTop,
        defines: {
          ...Object.fromEntries(inner.map((name) => [`USE_${name.toUpperCase()}`, ''])),
          ...(color2 && { USE_COLOR2: '' }),
        },
        uniforms: {
          radius: { value: 0 },
          ...Object.fromEntries(inner.map((name) => [name, { value: 0 }])),
          crispness: { value: 0.01 },
          pixelSize: region.uniformPixelSize,
          aspectRatio: region.uniformAspectRatio,
          color: { value: color },
          ...(color2 && { color2: { value: color2 } }),
          opacity: { value: options.opacity ?? 1 },
          map: { value: null },
          mapAspectScale: { value: new Vector2(0.75, 1) },
        },
        vertexShader,
        fragmentShader,
      }),
    );
    // Goes through the setter, which also switches the picture on in the shader and fits its
    // proportions.
    if (map) this.material.map = map;
    this.renderRegion = region;
    this.uniforms = this.material.uniforms;
    // The same object as in the uniform, so changing it in place recolours the dot.
    this.color = color;
    this.color2 = color2;
    this.radius = radius;
    for (const name of inner) this[name] = options[name];
    this.idealScreenHeight = options.idealScreenHeight;
    this.maxPrescalingScreenHeight = options.maxPrescalingScreenHeight;
    this.fadeOnly = options.fadeOnly ?? false;
    this.extraUpdate = options.extraUpdate;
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
  }

  animationUpdate(): void {
    this.extraUpdate?.();
    const { value } = this.animationValue;
    this.visible = value !== 0;
    this._changed = true;
    // Comes before the early return, because a dot that has just been hidden must still stop
    // listening.
    this.listenWhileShown();
    if (!this.visible) return;
    const { uniforms } = this;
    const radius = this.fadeOnly ? this.radiusPrecomputed : value * this.radiusPrecomputed;
    uniforms.radius!.value = radius;
    for (const [name, precomputed] of INNER) {
      const uniform = uniforms[name];
      if (uniform) uniform.value = this[precomputed] * value;
    }
    // Width of the soft edge in hexagon units. With pixelSize 0.004, radius 0.2 and a device ratio
    // of 1 it is 0.02, which is one pixel on a region 500 high. The lower bound avoids dividing by
    // zero while the radius is still 0.
    uniforms.crispness!.value =
      uniforms.pixelSize!.value / Math.max(0.00001, radius) / window.devicePixelRatio;
  }

  /**
   * An arrow function in a field, so that the very same function can be handed over to start and
   * to stop listening. Sizes depend on the height alone, so a change of width is passed over, and
   * a height of 0 would make the division fail.
   */
  readonly onRenderRegionResize = (_x: number, _y: number, _width: number, height: number): void => {
    if (height === this.lastHeight || !height) return;
    this.lastHeight = height;
    this.updatePrescale(height);
    this.updatePrecomputedRadiuses();
    this.animationUpdate();
  };

  updatePrescale(height: number): void {
    const { idealScreenHeight, maxPrescalingScreenHeight } = this;
    // With an ideal height of 1000 and a maximum of 1200, a region 800 high gives 0.8 and one 1500
    // high gives 1.2. A missing maximum yields NaN.
    this.prescale = idealScreenHeight
      ? Math.min(height, maxPrescalingScreenHeight ?? Number.NaN) / idealScreenHeight
      : 1;
  }

  changeRadius(radius: number): void {
    this.radius = radius;
    this.updatePrecomputedRadiuses();
    this.animationUpdate();
  }

  /** Run it after a radius has changed. */
  updatePrecomputedRadiuses(): void {
    // Radius 36 on a region 500 high gives 36 / 0.72 = 50 pixels for the hexagon, or 0.2 in clip
    // space; a radius2 of 18 becomes 0.36. The sums need a height already received and a radius
    // other than 0.
    this.radiusPrecomputed = ((this.radius / EDGE) * 2 * this.prescale) / this.lastHeight;
    for (const [name, precomputed] of INNER) this[precomputed] = (EDGE * (this[name] ?? 0)) / this.radius;
  }

  override dispose(): void {
    // Hiding first makes the next call unsubscribe; otherwise the region would keep a reference to
    // the dot and go on calling it.
    this.visible = false;
    this.listenWhileShown();
    this.material.dispose();
    disposeTree(this);
  }

  /** A hidden dot does not even listen. Owners may set `visible` themselves, so that it cannot tell. */
  private listenWhileShown(): void {
    const { renderRegion, onRenderRegionResize, visible } = this;
    if (visible === this.isListening) return;
    // Set before subscribing, so that an update set off by the subscription itself does not
    // subscribe twice.
    this.isListening = visible;
    if (visible) renderRegion.listenForChange(onRenderRegionResize);
    else renderRegion.stopListeningForChange(onRenderRegionResize);
  }
}

export interface Dot2 extends Widget {}
