/*
 * Draws an arc as a line, solid or dashed, by sampling it into a fixed number of points and hiding
 * parts of it in the fragment shader. Each line hooks itself into its arc's update, so solving the
 * arc again also resamples the line. Screen height and pixel ratio are shared by all lines and set
 * through static methods; a new resolution goes to every line in the list and rescales its dash
 * gaps.
 */
import { BOTH_SIDES, colorWrap } from '@talvino/engine';
import { resizeInput } from '@talvino/input';
import { time } from '@talvino/time';
import { BufferAttribute, BufferGeometry, type Color, Mesh, ShaderMaterial, Vector3 } from 'three';
import type { ArcSolver } from '../../contraptions/ArcSolver';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';

export interface LineArcOptions extends WidgetOptions {
  arc: ArcSolver;
  color?: Color | number;
  /** 0 draws the line through. */
  totalDashes?: number;
  dashWeight?: number;
  alwaysOnTop?: boolean;
}

const SEGMENTS = 64;
const WARNING_DELAY = 100;
const TURN = Math.PI * 2;

/** What all arcs know of the screen. */
const screen = { ratio: 1, isRatioKnown: false, height: 0, pixel: 1, aspect: { value: 1 } };
const arcs: LineArc[] = [];
/**
 * Scratch vector, overwritten by each sample, so place has to copy it before the next one is
 * taken.
 */
const sample = new Vector3();

/**
 * The two neighbours give the line's direction on screen. The gap width is later multiplied by
 * vDepth, which follows w: in perspective that grows with distance and makes up for the shrinking.
 */
const vertexShader = /* glsl */ `
  uniform float aspect;
  attribute vec3 previous;
  attribute vec3 next;
  varying float vPlace;
  varying float vDepth;

  void main() {
    vPlace = uv.x;
    mat4 toClip = projectionMatrix * modelViewMatrix;
    vec4 place = toClip * vec4(position, 1.0);
    vec4 from = toClip * vec4(previous, 1.0);
    vec4 to = toClip * vec4(next, 1.0);
    vec3 direction = normalize(to.xyz / to.w - from.xyz / from.w);
    vDepth = place.w / cos(direction.z);
    gl_Position = place;
  }
`;

/**
 * The wave is 0 at each multiple of 1 / totalDashes, both ends included, and 1 halfway between; a
 * gap lies where it is below the scaled dashWeight. Past progress shown falls to 0, so no dash is
 * left there. The factor 1000 keeps edges sharp: 0.001 beyond progress the line is gone.
 */
const fragmentShader = /* glsl */ `
  uniform vec3 color;
  uniform float progress;
  #ifdef USE_DASHES
    uniform float totalDashes;
    uniform float dashWeight;
  #endif
  varying float vPlace;
  varying float vDepth;

  void main() {
    float shown = 1.0 - clamp((vPlace - progress) * 1000.0, 0.0, 1.0);
    #ifdef USE_DASHES
      float wave = abs(mod((vPlace - 0.5 / totalDashes) * totalDashes, 1.0) * 2.0 - 1.0);
      shown = clamp((min(shown, wave) - dashWeight * vDepth) * 1000.0, 0.0, 1.0);
    #endif
    gl_FragColor = vec4(color, shown);
  }
`;

/** A thin line along an arc in space, of which a part may show; its dashes keep their gaps on screen. */
export class LineArc extends Mesh<BufferGeometry, ShaderMaterial> {
  readonly arc: ArcSolver;
  readonly uniforms: ShaderMaterial['uniforms'];
  private totalDashes: number;
  private readonly dashWeight: number;

  static setResolution(width: number, height: number): void {
    if (!width || !height) return;
    screen.height = height;
    screen.aspect.value = height / width;
    screen.pixel = screen.ratio / height;
    for (const arc of arcs) arc.onResize(width, height);
  }

  static setDevicePixelRatio(ratio: number): void {
    screen.ratio = ratio;
    screen.isRatioKnown = true;
    resizeInput.bump();
  }

  constructor(options: LineArcOptions) {
    const { arc, color = 0xffffff, totalDashes = 0, dashWeight = 0.5, alwaysOnTop = false } = options;
    // Spreading 0 adds nothing, so a solid line has no dash uniforms; setTotalDashes and
    // updateUniforms check for that and return.
    const uniforms = {
      aspect: screen.aspect,
      progress: { value: 1 },
      color: { value: colorWrap(color) },
      ...(totalDashes && { totalDashes: { value: totalDashes }, dashWeight: { value: 0 } }),
    };
    super(
      createGeometry(),
      new ShaderMaterial({
        ...BOTH_SIDES,
        transparent: true,
        depthWrite: false,
        depthTest: !alwaysOnTop,
        wireframe: true,
        defines: totalDashes ? { USE_DASHES: '' } : {},
        uniforms,
        vertexShader,
        fragmentShader,
      }),
    );
    this.arc = arc;
    this.uniforms = this.material.uniforms;
    this.totalDashes = totalDashes;
    this.dashWeight = dashWeight;
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    // The former update runs first, with the arc as its this, so that the samples see the solved
    // arc. Several lines on one arc form a chain, each wrapping the one before.
    const solve = arc.update;
    arc.update = () => {
      solve.call(arc);
      this.animationUpdate();
    };
    arcs.push(this);
    if (!screen.isRatioKnown) time.setTimeout(warnOfRatio, WARNING_DELAY);
    this.animationUpdate();
  }

  setProgress(progress: number): void {
    this.uniforms.progress!.value = progress;
    this.animationUpdate();
  }

  setTotalDashes(count: number): void {
    if (!this.uniforms.totalDashes) return;
    this.totalDashes = count;
    this.updateUniforms();
  }

  /**
   * Point 10 gets sample 9/64 as previous, 10/64 as position and 11/64 as next, at i = 10, 11 and
   * 12. The arc is therefore asked for places from -1/64 to 65/64.
   */
  animationUpdate(): void {
    const { position, previous, next } = this.geometry.attributes as Record<string, BufferAttribute>;
    // One more sample at either end serves as the neighbour there.
    for (let i = 0; i <= SEGMENTS + 2; i++) {
      this.arc.sample((i - 1) / SEGMENTS, sample);
      place(position!, i - 1);
      place(previous!, i);
      place(next!, i - 2);
    }
    position!.needsUpdate = true;
    previous!.needsUpdate = true;
    next!.needsUpdate = true;
    // Bounds that three has computed once are kept, so culling would go on with those of the old
    // shape.
    this.geometry.computeBoundingBox();
    this.geometry.computeBoundingSphere();
    this.updateUniforms();
    this._changed = true;
  }

  updateUniforms(): void {
    const { totalDashes, dashWeight } = this.uniforms;
    if (!totalDashes || !dashWeight) return;
    totalDashes.value = this.totalDashes;
    // With dashWeight 0.5, pixel 0.001, half a turn, radius 2 and 20 dashes this is 0.5 * 0.001 /
    // 0.5 / 2 * 20 = 0.01; at a depth of 10 a tenth of each dash period is gap. Angle and radius
    // must not be 0, as both divide.
    dashWeight.value =
      ((this.dashWeight * screen.pixel) / (this.arc.angle / TURN) / this.arc.radius) * this.totalDashes;
  }

  onResize(_width: number, _height: number): void {
    this.updateUniforms();
    this._changed = true;
  }
}

export interface LineArc extends Widget {}

function place(attribute: BufferAttribute, point: number): void {
  // The shifted indices in animationUpdate run past both ends; those points are dropped here.
  if (point < 0 || point > SEGMENTS) return;
  attribute.setXYZ(point * 2, sample.x, sample.y, sample.z);
  attribute.setXYZ(point * 2 + 1, sample.x, sample.y, sample.z);
}

/** Two vertices at each point; a wireframe of it shows as a line of one pixel. */
function createGeometry(): BufferGeometry {
  const geometry = new BufferGeometry();
  const vertices = (SEGMENTS + 1) * 2;
  for (const name of ['position', 'previous', 'next'])
    geometry.setAttribute(name, new BufferAttribute(new Float32Array(vertices * 3), 3));
  const uv = new BufferAttribute(new Float32Array(vertices * 2), 2);
  const index: number[] = [];
  for (let point = 0; point <= SEGMENTS; point++) {
    uv.setXY(point * 2, point / SEGMENTS, 1);
    uv.setXY(point * 2 + 1, point / SEGMENTS, -1);
    if (point === SEGMENTS) continue;
    const at = point * 2;
    // The two vertices of a point coincide, so these triangles have no area and show through their
    // wireframe edges alone.
    index.push(at, at + 2, at + 1, at + 1, at + 2, at + 3);
  }
  geometry.setAttribute('uv', uv);
  geometry.setIndex(index);
  return geometry;
}

function warnOfRatio(): void {
  // The ratio may have been set while the timer ran.
  if (screen.isRatioKnown) return;
  console.warn(
    "You're using ui/meshes/LineArc, but you didn't set the devicePixelRatio, so it will not look as good as it can. Set devicePixelRatio by running LineArc.setDevicePixelRatio(value) at the beginning of your app.",
  );
}
