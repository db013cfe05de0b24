/*
 * Builds flat chevrons from six vertices and lets the vertex shader thicken them from a bare line.
 * `cornersOf` finds the corners, and `chevron` turns them into points on the middle of the stroke
 * plus offsets to its edge. The shader adds the offset times `anim`, which `animationUpdate`
 * writes. `Arrow2` takes a shape of unit size, so its thickness goes into `anim` and its size into
 * the object's scale. `Arrow` has size and thickness worked into a geometry of its own, so its
 * `anim` is the plain value.
 */
import { BOTH_SIDES, colorWrap, InterfaceMesh } from '@talvino/engine';
import { BufferAttribute, BufferGeometry, type Color, FrontSide, ShaderMaterial } from 'three';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { geometryCache } from './pixel-shape';

type Direction = 'left' | 'right';
type Alignment = 'left' | 'center' | 'right';

export interface ArrowOptions extends WidgetOptions {
  direction?: Direction;
  /**
   * Stretches y only, so a larger number spreads the arms further apart.
   */
  aspectRatio?: number;
  /** Of the stroke, measured towards the arrow's middle. */
  thickness?: number;
  /** The tip is one corner of a shape with so many: 4 make a right angle. */
  arrowBaseCorners?: number;
  alignment?: Alignment;
  /** The arms end in points. */
  sharpEdges?: boolean;
  /**
   * Turns the depth test off. `Arrow` also becomes transparent then, which makes three draw it
   * after the opaque objects.
   */
  alwaysOnTop?: boolean;
  color?: Color | number;
}

type Point = [x: number, y: number];

/** Inner ends first; each is the partner of an outer end. */
const PARTNERS = [5, 4, 3, 2, 1, 0];
/**
 * Corners 0 and 5 end one arm, 2 and 3 the other; 1 and 4 are the inner and outer tip.
 */
const ARM_ENDS = [0, 2, 3, 5];
/**
 * Two triangles for each arm; the arms share the edge between corners 1 and 4.
 */
const TRIANGLES = [1, 5, 0, 1, 4, 5, 1, 3, 4, 2, 3, 1];

/** The six corners of a chevron whose spokes run from `inner` to `outer`. */
function cornersOf(
  corners: number,
  inner: number,
  outer: number,
  mirror: number,
  aspectRatio: number,
): Point[] {
  // The middle spoke points along x and its neighbours lie one corner's angle to either side. With
  // 4 corners they stand at -90, 0 and 90 degrees, so the ends are (0, -1), (1, 0) and (0, 1).
  // `mirror` turns x alone.
  const spokes = [-1, 0, 1].map((i): Point => {
    const angle = (i * Math.PI * 2) / corners;
    return [Math.cos(angle) * mirror, Math.sin(angle) * aspectRatio];
  });
  const at = (distance: number) => spokes.map(([x, y]): Point => [x * distance, y * distance]);
  // Reversing the inner three makes the corners run round the outline, so that corner i faces
  // corner 5 - i. `PARTNERS` and `TRIANGLES` depend on this order.
  return [...at(inner).reverse(), ...at(outer)];
}

/** Vertices rest on the middle of the stroke, and know their way to its edge. */
function chevron(points: Point[], shift: number, sharpEdges: boolean, stroke: string): BufferGeometry {
  const position = new BufferAttribute(new Float32Array(18), 3);
  const offset = new BufferAttribute(new Float32Array(12), 2);
  points.forEach(([x, y], i) => {
    const [partnerX, partnerY] = points[PARTNERS[i]!]!;
    const middleX = (x + partnerX) / 2;
    const middleY = (y + partnerY) / 2;
    // The shift moves the position but not the offset, which is a difference and stays the same
    // wherever the shape lies. For a tip from 0 to 1 the middle is 0.5 and the offsets are -0.5
    // and 0.5; an `anim` of 0.1 then puts the edges at 0.45 and 0.55.
    position.setXYZ(i, middleX - shift, middleY, 0);
    // Without an offset both corners of an arm's end stay on one point, so the arm tapers towards
    // it.
    const isPoint = sharpEdges && ARM_ENDS.includes(i);
    offset.setXY(i, isPoint ? 0 : x - middleX, isPoint ? 0 : y - middleY);
  });
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', position);
  geometry.setAttribute(stroke, offset);
  geometry.setIndex(TRIANGLES);
  return geometry;
}

/**
 * Lowest plus highest x, which is twice the middle of the range and equals the width only when one
 * side lies at 0.
 */
const extentOf = (points: Point[]) => {
  const x = points.map(([x]) => x);
  return Math.min(...x) + Math.max(...x);
};

/**
 * Factors for `extentOf`. A unit arrow to the right with 4 corners has a sum of 1, so `center`
 * shifts it by 0.5 and brings the tip of its middle line from 0.5 to 0.
 */
const SHIFTS: Record<Alignment, number> = { left: 0, center: 0.5, right: 1 };

const unitChevron = geometryCache(
  (corners: number, sharpEdges: boolean, aspectRatio: number, alignment: Alignment, direction: Direction) => {
    const points = cornersOf(corners, 0, 1, direction === 'left' ? -1 : 1, aspectRatio);
    return chevron(points, extentOf(points) * (SHIFTS[alignment] ?? 0), sharpEdges, 'uv');
  },
);

/**
 * three already declares `uv` for a `ShaderMaterial`, and a second declaration would not compile;
 * an attribute of any other name must be declared here.
 */
const inflate = (stroke: string) => /* glsl */ `
  uniform float anim;
  ${stroke === 'uv' ? '' : `attribute vec2 ${stroke};`}

  void main() {
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position + vec3(${stroke} * anim, 0.0), 1.0);
  }
`;

/** A chevron that swells from a line to its full stroke; its object's scale is its size. */
export class Arrow2 extends InterfaceMesh<BufferGeometry, ShaderMaterial> {
  readonly thickness: number;
  readonly color: Color;
  readonly uniforms: ShaderMaterial['uniforms'];

  constructor(options: ArrowOptions & { opacity?: number } = {}) {
    const { direction = 'right', aspectRatio = 1, thickness = 0.1, arrowBaseCorners = 4 } = options;
    const { alignment = 'center', sharpEdges = false, alwaysOnTop = false, opacity = 1 } = options;
    const color = colorWrap(options.color ?? 0xffffff);
    super(
      unitChevron(arrowBaseCorners, sharpEdges, aspectRatio, alignment, direction),
      new ShaderMaterial({
        ...BOTH_SIDES,
        transparent: true,
        depthTest: !alwaysOnTop,
        uniforms: { anim: { value: 0 }, color: { value: color }, opacity: { value: opacity } },
        vertexShader: inflate('uv'),
        fragmentShader: /* glsl */ `
          uniform vec3 color;
          uniform float opacity;

          void main() {
            gl_FragColor = vec4(color, opacity);
          }
        `,
      }),
    );
    this.thickness = thickness;
    this.color = color;
    this.uniforms = this.material.uniforms;
    // With `anim` at 0 the shape has no area, so it need not be drawn until an update raises the
    // value.
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value > 0;
    // The offsets belong to a stroke of full unit width, so the thickness is multiplied in here.
    // It is a share of the size: 0.1 on an object scaled by 20 gives 2 along the spokes.
    this.uniforms.anim!.value = value * this.thickness;
    this._changed = true;
  }
}

export interface Arrow2 extends Widget {}

/** A chevron of a given size, seen from the front only. */
export class Arrow extends InterfaceMesh<BufferGeometry, ShaderMaterial> {
  readonly color: Color;
  readonly uniforms: ShaderMaterial['uniforms'];
  private readonly options: ArrowOptions & { size?: number };

  constructor(options: ArrowOptions & { size?: number } = {}) {
    const { alwaysOnTop = false } = options;
    // The clone separates this arrow from the caller's `Color`. The uniform holds the same clone,
    // so changing `color` in place recolours the arrow.
    const color = colorWrap(options.color ?? 0xffffff).clone();
    super(
      new BufferGeometry(),
      new ShaderMaterial({
        side: FrontSide,
        transparent: alwaysOnTop,
        depthTest: !alwaysOnTop,
        uniforms: { anim: { value: 0 }, color: { value: color } },
        vertexShader: inflate('animatedOffset'),
        fragmentShader: /* glsl */ `
          uniform vec3 color;

          void main() {
            gl_FragColor = vec4(color, 1.0);
          }
        `,
      }),
    );
    this.options = options;
    this.color = color;
    this.uniforms = this.material.uniforms;
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    // Replaces the empty geometry given to `super`, and needs `options` to be stored first.
    this.updateShape();
  }

  /**
   * Works out the geometry from the stored options. Size 10 with thickness 2 gives radii of 4 and
   * 6: the middle line lies at 5, with the edges 1 to either side.
   */
  updateShape(): void {
    const { size = 1, thickness = 0.1, aspectRatio = 1, arrowBaseCorners = 4, direction } = this.options;
    const isLeft = direction === 'left';
    const points = cornersOf(
      arrowBaseCorners,
      (size - thickness) / 2,
      (size + thickness) / 2,
      isLeft ? -1 : 1,
      aspectRatio,
    );
    const shift = (this.options.alignment ?? 'center') === 'center' ? extentOf(points) / 2 : 0;
    this.geometry = chevron(points, shift, Boolean(this.options.sharpEdges), 'animatedOffset');
    // Mirroring turns the triangles round; from the front they must count the other way.
    if (isLeft) this.geometry.setIndex(TRIANGLES.toReversed());
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value > 0;
    this.uniforms.anim!.value = value;
    this._changed = true;
  }
}

export interface Arrow extends Widget {}
