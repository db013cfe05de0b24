/*
 * Draws the outline of a rounded rectangle with sizes in pixels, whatever its distance from the
 * camera. The geometry holds the corner arcs, the corner each point belongs to and the direction
 * in which the line spreads, and the vertex shader adds these up with the present size and
 * thickness. New sizes therefore need new uniforms but no new geometry. Setters store their
 * numbers and run animationUpdate, which either grows the shape or draws it along its length. The
 * subclass at the end mixes real progress with a share that comes from the animation.
 */
import { colorWrap, InterfaceMesh } from '@talvino/engine';
import { BufferGeometry, type Color, Float32BufferAttribute, ShaderMaterial, Vector2 } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type VisibilitySettings,
  type Widget,
  type WidgetOptions,
  withDefaults,
} from '../controllers/visibility';
import { fixPixelBounds, flatSurface, type PixelShapeOptions } from './pixel-shape';

export interface RoundedRectangleLineOptions extends WidgetOptions, PixelShapeOptions {
  /** Between the middles of the line. */
  width?: number;
  height?: number;
  radius?: number;
  thickness?: number;
  /** How far the edges of the line are pushed into the corners. */
  cornerifyInner?: number;
  cornerifyOuter?: number;
  /** Counter-clockwise on screen; only squares keep their shape. */
  angle?: number;
  /** Where drawing begins, as a share of the length. */
  uOffset?: number;
  color?: Color | number;
  opacity?: number;
  /** Grows out of its middle; otherwise it is drawn along its length. */
  scaleIn?: boolean;
  alwaysOnTop?: boolean;
}

const CORNERS = [
  [-1, -1],
  [1, -1],
  [1, 1],
  [-1, 1],
] as const;
const CORNER_SEGMENTS = 12;

type Shape = Required<
  Pick<
    RoundedRectangleLineOptions,
    'width' | 'height' | 'radius' | 'cornerifyInner' | 'cornerifyOuter' | 'angle'
  >
>;

/** Two vertices at each point, which the shader draws apart; it also moves the corners to their places. */
function createGeometry({
  width,
  height,
  radius,
  cornerifyInner,
  cornerifyOuter,
  angle,
}: Shape): BufferGeometry {
  const position: number[] = [];
  const cornerSign: number[] = [];
  const lineNormal: number[] = [];
  const lengths: number[] = [];
  // The angle is built into positions, corner signs and normals alike. The shader scales the signs
  // by width and height after this turn, which is why unequal sides would skew.
  const turned = (x: number, y: number) => [
    x * Math.cos(angle) - y * Math.sin(angle),
    x * Math.sin(angle) + y * Math.cos(angle),
  ];
  let length = 0;
  const last = new Vector2();
  const here = new Vector2();
  // There are 4 corners of 13 points, and one point more that lies on the first. It closes the
  // outline with a share of 1 where the first has 0.
  for (let i = 0; i <= CORNERS.length * (CORNER_SEGMENTS + 1); i++) {
    const corner = Math.floor(i / (CORNER_SEGMENTS + 1)) % CORNERS.length;
    const step = i % (CORNER_SEGMENTS + 1);
    // The last angle of one corner is the first of the next. Two such points differ in their
    // corner sign alone, and the stretch between them is the straight side.
    const theta = ((corner + step / CORNER_SEGMENTS) * Math.PI) / 2;
    const cos = Math.cos(theta);
    const sin = Math.sin(theta);
    const [signX, signY] = CORNERS[corner]!;
    // Runs from 0 at the ends of an arc to 1 at its middle: 30 degrees gives 1/3, 45 degrees gives
    // 1.
    const diagonal = (Math.min(Math.abs(cos), Math.abs(sin)) / Math.max(Math.abs(cos), Math.abs(sin))) ** 2;
    // In half thicknesses from the middle of the line, with positive values towards the inside.
    // With both cornerify options at 1, the middle of a corner gets 0.215 and -2.571 in place of 1
    // and -1, so both edges move out towards the corner.
    const inward = 1 - diagonal * (Math.PI / 4) * cornerifyInner;
    const outward = -(1 + diagonal * (Math.PI / 2) * cornerifyOuter);
    // Straight sides count double in the share of the length.
    here.set(signX * (width - 2 * radius) - radius * cos, signY * (height - 2 * radius) - radius * sin);
    if (i > 0) length += here.distanceTo(last);
    last.copy(here);
    for (const stretch of [inward, outward]) {
      position.push(...turned(-radius * cos, -radius * sin), 0);
      cornerSign.push(...turned(signX, signY));
      lineNormal.push(...turned(cos * stretch, sin * stretch));
      lengths.push(length);
    }
  }
  // A point takes 6 numbers: two vertices of three coordinates.
  const points = position.length / 6;
  const index: number[] = [];
  // Even vertices are on the inner edge, odd ones on the outer. Two triangles fill each gap
  // between neighbouring points, 52 gaps in all.
  for (let at = 0; at < (points - 1) * 2; at += 2) index.push(at, at + 2, at + 1, at + 1, at + 2, at + 3);
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(position, 3));
  geometry.setAttribute('cornerSign', new Float32BufferAttribute(cornerSign, 2));
  geometry.setAttribute('lineNormal', new Float32BufferAttribute(lineNormal, 2));
  geometry.setAttribute(
    'linePlace',
    new Float32BufferAttribute(
      lengths.map((at) => at / length),
      1,
    ),
  );
  geometry.setIndex(index);
  return fixPixelBounds(geometry);
}

/**
 * Offsets are measured against the height, so x is corrected by the aspect ratio. The factor
 * anchor.w cancels the perspective division and keeps the size fixed.
 */
const vertexShader = /* glsl */ `
  uniform float pixelSize;
  uniform float aspectRatio;
  uniform vec2 size;
  uniform float thickness;
  attribute vec2 cornerSign;
  attribute vec2 lineNormal;
  attribute float linePlace;
  varying float vPlace;

  void main() {
    vPlace = linePlace;
    vec4 anchor = projectionMatrix * modelViewMatrix * vec4(0.0, 0.0, 0.0, 1.0);
    vec2 offset = pixelSize * position.xy + size * cornerSign + thickness * lineNormal;
    anchor.xy += offset * anchor.w * vec2(aspectRatio, 1.0);
    gl_Position = anchor;
  }
`;

/**
 * Shows the stretch of the given length that begins where vPlace + uOffset wraps to 0. With an
 * offset of 0.5 and a progress of 0.25, that is from 0.5 to 0.75 of the outline. The factor of
 * 1000 makes the end nearly hard, and a progress of 1 shows the whole.
 */
const fragmentShader = /* glsl */ `
  uniform vec3 color;
  uniform float opacity;
  uniform float progress;
  uniform float uOffset;
  varying float vPlace;

  void main() {
    float shown = 1.0 - clamp((mod(vPlace + uOffset, 1.0) - progress) * 1000.0, 0.0, 1.0);
    gl_FragColor = vec4(color, opacity * shown);
  }
`;

/** The outline of a rounded rectangle, of a fixed size in pixels. */
export class RoundedRectangleLine extends InterfaceMesh<BufferGeometry, ShaderMaterial> {
  /**
   * The distance between the centres of the corner arcs, and not the full width.
   */
  adjustedWidth: number;
  adjustedHeight: number;
  thickness: number;
  private readonly radius: number;
  readonly renderRegion: InteractiveRenderRegion;
  readonly color: Color;
  readonly uniforms: ShaderMaterial['uniforms'];
  private readonly scaleIn: boolean;

  constructor(options: RoundedRectangleLineOptions = {}, own?: VisibilitySettings) {
    const { renderRegion, width = 100, height = 100, radius = 20, thickness = 10 } = options;
    const { cornerifyInner = 0, cornerifyOuter = 0, angle = 0, scaleIn = true } = options;
    if (!renderRegion) throw new Error('Must have a render region');
    // Straight sides must have some length: a width of 40 with a radius of 20 is already refused.
    if (width <= 2 * radius || height <= 2 * radius) throw new Error('nope.');
    const color = colorWrap(options.color ?? 0xffffff);
    // The region's pixelSize and aspectRatio uniforms are passed on as the objects themselves.
    // Size and thickness start at 0 and get their values from scaleTo.
    super(
      createGeometry({ width, height, radius, cornerifyInner, cornerifyOuter, angle }),
      new ShaderMaterial({
        ...flatSurface,
        depthWrite: false,
        depthTest: !options.alwaysOnTop,
        uniforms: {
          pixelSize: renderRegion.uniformPixelSize,
          aspectRatio: renderRegion.uniformAspectRatio,
          size: { value: new Vector2() },
          thickness: { value: 0 },
          progress: { value: 1 },
          uOffset: { value: options.uOffset ?? 0 },
          color: { value: color },
          opacity: { value: options.opacity ?? 1 },
        },
        vertexShader,
        fragmentShader,
      }),
    );
    this.renderRegion = renderRegion;
    this.radius = radius;
    this.adjustedWidth = width - 2 * radius;
    this.adjustedHeight = height - 2 * radius;
    this.thickness = thickness;
    this.color = color;
    this.uniforms = this.material.uniforms;
    this.scaleIn = scaleIn;
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      withDefaults(options, {
        animationDurationIn: 0.5,
        animationDurationOut: 0.2,
        easeIn: 'easeInQuart',
        easeOut: 'easeInQuart',
      }),
      own,
    );
  }

  setProgress(progress: number): void {
    // Lasts with scaleIn; in the other mode the update that follows writes the animation value
    // over it.
    this.uniforms.progress!.value = progress;
    this.animationUpdate();
  }

  /** Keeps its corners. */
  setSize(width: number, height: number): void {
    // Callers keep both sides above twice the radius, as the constructor demands. The shares along
    // the line stay those of the first size, because the geometry is not rebuilt.
    this.adjustedWidth = width - 2 * this.radius;
    this.adjustedHeight = height - 2 * this.radius;
    this.animationUpdate();
  }

  setThickness(thickness: number): void {
    this.thickness = thickness;
    this.animationUpdate();
  }

  animationUpdate(): void {
    this._changed = true;
    this.visible = this.animationValue.value !== 0;
    // Nothing is written while hidden. The fields hold the latest numbers until an update finds
    // the line visible.
    if (!this.visible) return;
    if (this.scaleIn) this.animationUpdateScaleIn();
    else this.animationUpdateDrawIn();
  }

  animationUpdateDrawIn(): void {
    this.uniforms.progress!.value = this.animationValue.value;
    this.scaleTo(1);
  }

  animationUpdateScaleIn(): void {
    // The beginning of the drawn stretch lies at 1 - uOffset, so it moves from 0.5 to 0.8 of the
    // outline as progress goes from 0 to 1. This replaces the uOffset option.
    this.uniforms.uOffset!.value = 0.5 - 0.3 * this.uniforms.progress!.value;
    this.scaleTo(this.animationValue.value);
  }

  protected scaleTo(share: number): void {
    // Clip space is 2 high, so a size divided by the height reaches half that size to either side.
    // In a height of 1000, a thickness of 10 becomes 0.01, which is 5 pixels each way.
    const pixels = share / this.renderRegion.height;
    this.uniforms.thickness!.value = this.thickness * pixels;
    this.uniforms.size!.value.set(this.adjustedWidth * pixels, this.adjustedHeight * pixels);
  }
}

export interface RoundedRectangleLine extends Widget {}

export interface PrerollOptions extends RoundedRectangleLineOptions {
  /** The share of the outline that showing it draws, before anything has loaded. */
  fakePreloadAmount?: number;
}

/** Shows progress, of which the first part comes by itself. */
export class RoundedRectangleLineWithPreroll extends RoundedRectangleLine {
  actualProgress = 0;
  readonly fakePreloadAmount: number;

  constructor({ fakePreloadAmount = 0.6, ...options }: PrerollOptions = {}) {
    super(withDefaults(options, { timeRemapDelay: 0.5, timeRemapDuration: 0.5 }));
    this.fakePreloadAmount = fakePreloadAmount;
  }

  override setProgress(progress: number): void {
    // Kept in a field, because the uniform holds the mixed value.
    this.actualProgress = progress;
    this.animationUpdate();
  }

  override animationUpdateScaleIn(): void {
    const { actualProgress, fakePreloadAmount: fake } = this;
    // With a fake share of 0.6, a shown outline stands at 0.6 with nothing loaded, at 0.8 when
    // half is loaded and at 1 when all is.
    this.uniforms.progress!.value = actualProgress * (1 - fake) + this.animationValue.value * fake;
    // Follows the real progress, so the beginning stands still while the first part draws itself.
    this.uniforms.uOffset!.value = 0.5 - 0.3 * actualProgress;
    // Full size at once: the animation value already drives the drawn length.
    this.scaleTo(1);
  }
}
