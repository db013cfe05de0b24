/*
 * Draws a rectangular frame from four corner marks and five thin lines that open together.
 * CaptureBorder.setSize turns width, height and gap into positions and full-grown line sizes, and
 * updateLines multiplies those sizes by the current animation value. The marks are a single mesh
 * whose shader moves the vertices, so its scale is free to carry the frame's size while uniforms
 * carry the growth. CaptureBorder hands its own animation value to the marks at each update. The
 * line sizes start at zero, so setSize has to run before a line can show.
 */
import { quartInOut, quintOut } from '@talvino/eases';
import { BOTH_SIDES, colorWrap, InterfaceMesh, InterfaceObject3D, makeMaterial } from '@talvino/engine';
import {
  BufferGeometry,
  type Color,
  Float32BufferAttribute,
  MeshBasicMaterial,
  ShaderMaterial,
  Vector2,
} from 'three';
import { colors } from '../colors';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { geometryCache } from './pixel-shape';
import { Quad } from './Quad';

/** One mark: how far each vertex is pushed from its corner, by the thickness and by the length of the arms. */
const MARK = {
  thickness: [
    [-1, 0],
    [-1, -1],
    [0, -1],
    [0, 0],
    [0, 0],
    [0, 0],
  ],
  wideness: [
    [0, 0.5],
    [0, 0],
    [0.5, 0],
    [0.5, 0],
    [0, 0],
    [0, 0.5],
  ],
  triangles: [0, 1, 4, 1, 2, 4, 4, 2, 3, 0, 4, 5],
};

/**
 * The six vertices of a mark all start on one corner of a unit square, and the two push attributes
 * alone spread them. For signs 1, 1 that corner is (-0.5, -0.5): thickness pushes by -1, away from
 * the square, and wideness by 0.5 along its edges, so an arm is half of wideness long.
 */
const cornersGeometry = geometryCache(() => {
  const position: number[] = [];
  const offsetThickness: number[] = [];
  const offsetWideness: number[] = [];
  const index: number[] = [];
  for (const [signX, signY] of [
    [1, 1],
    [-1, 1],
    [1, -1],
    [-1, -1],
  ] as const) {
    const first = position.length / 3;
    MARK.thickness.forEach(([x, y], i) => {
      const [wideX, wideY] = MARK.wideness[i]!;
      position.push(-0.5 * signX, -0.5 * signY, 0);
      offsetThickness.push(x! * signX, y! * signY);
      offsetWideness.push(wideX! * signX, wideY! * signY);
    });
    // The triangle numbers of a mark count from 0, so they move on by the vertices already stored:
    // 0, 6, 12, 18. Mirroring on a single axis reverses the winding, so two of the marks face the
    // other way and would vanish under a material that culls back faces.
    index.push(...MARK.triangles.map((at) => first + at));
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(position, 3));
  geometry.setAttribute('offsetThickness', new Float32BufferAttribute(offsetThickness, 2));
  geometry.setAttribute('offsetWideness', new Float32BufferAttribute(offsetWideness, 2));
  geometry.setIndex(index);
  return geometry;
});

/** Marks at the four corners of its scale; their sizes are shares of its height. */
export class Corners extends InterfaceMesh<BufferGeometry, ShaderMaterial> {
  /**
   * Shares of the height, which animationUpdate copies into the uniforms; a new value has no
   * effect until that runs.
   */
  thickness: number;
  wideness: number;

  constructor(
    options: WidgetOptions & { thickness?: number; wideness?: number; color?: Color | number } = {},
  ) {
    // The x push is multiplied by height over width because the mesh's scale will multiply it by
    // the width. At 200 by 100 a push of 0.1 becomes 0.05 and then 10 units, as long as 0.1 of the
    // height. With both sizes at 0 the triangles have no area, so nothing is drawn before the
    // first update.
    super(
      cornersGeometry(),
      new ShaderMaterial({
        ...BOTH_SIDES,
        transparent: true,
        depthTest: false,
        depthWrite: false,
        uniforms: {
          color: { value: colorWrap(options.color ?? 0xffffff) },
          aspectRatio: { value: 1 },
          thickness: { value: 0 },
          wideness: { value: 0 },
        },
        vertexShader: /* glsl */ `
          uniform float aspectRatio;
          uniform float thickness;
          uniform float wideness;
          attribute vec2 offsetThickness;
          attribute vec2 offsetWideness;

          void main() {
            vec2 push = offsetThickness * thickness + offsetWideness * wideness;
            vec3 place = position + vec3(push.x * aspectRatio, push.y, 0.0);
            gl_Position = projectionMatrix * modelViewMatrix * vec4(place, 1.0);
          }
        `,
        fragmentShader: /* glsl */ `
          uniform vec3 color;

          void main() {
            gl_FragColor = vec4(color, 1.0);
          }
        `,
      }),
    );
    this.thickness = options.thickness ?? 0.05;
    this.wideness = options.wideness ?? 0.5;
    animatedMeshVisibilityStateCallbacksMixin2(this, options, {
      animationDurationIn: 0.5,
      animationDurationOut: 0.25,
    });
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    const { uniforms } = this.material;
    uniforms.aspectRatio!.value = this.scale.y / this.scale.x;
    uniforms.wideness!.value = quartInOut(value) * this.wideness;
    uniforms.thickness!.value = quintOut(value) * this.thickness;
    this._changed = true;
  }
}

/**
 * Merges with the class, so that the compiler knows the Widget members the class body does not
 * declare; it adds nothing at run time.
 */
export interface Corners extends Widget {}

class BorderLine extends Quad {
  /**
   * The full-grown size. The scale cannot keep it, since updateLines overwrites the scale each
   * time.
   */
  readonly scaleHome = new Vector2();
  isVertical = false;
}

/** The frame of a viewfinder, open below where the buttons are. */
export class CaptureBorder extends InterfaceObject3D {
  readonly corners: Corners;
  readonly left: BorderLine;
  readonly right: BorderLine;
  readonly top: BorderLine;
  readonly bottomLeft: BorderLine;
  readonly bottomRight: BorderLine;
  private readonly spacing: number;
  private readonly lines: BorderLine[];

  constructor(options: WidgetOptions & { spacing?: number } = {}) {
    super();
    this.spacing = options.spacing ?? 10;
    this.corners = new Corners({ color: colors.red, wideness: 0.1 });
    this.corners.scale.set(100, 100, 1);
    // One material serves all five lines, so a change to its colour or opacity shows on each of
    // them.
    const material = makeMaterial(MeshBasicMaterial, {
      ...BOTH_SIDES,
      color: 0xffffff,
      opacity: 0.5,
      transparent: true,
    });
    this.left = new BorderLine(material);
    this.right = new BorderLine(material);
    this.top = new BorderLine(material);
    this.bottomLeft = new BorderLine(material);
    this.bottomRight = new BorderLine(material);
    this.left.isVertical = true;
    this.right.isVertical = true;
    this.lines = [this.bottomRight, this.bottomLeft, this.top, this.right, this.left];
    this.add(this.corners, ...this.lines);
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    this.animationUpdate();
  }

  /**
   * With width 200, height 100, gap 60 and spacing 10, the sides are 60 long and the two bottom
   * pieces 50. The 40 taken off leaves two spacings at either end of a line: one for the arm of
   * the mark, one empty.
   */
  setSize(width: number, height: number, gap: number): void {
    const { corners, spacing, left, right, top, bottomLeft, bottomRight } = this;
    const free = 4 * spacing;
    const sideLength = height - free;
    const bottomLength = (width - gap - free) / 2;
    corners.scale.set(width - 0.5, height - 0.5, 1);
    // The geometry halves wideness, so two spacings over the height give arms about one spacing
    // long.
    corners.wideness = (2 * spacing) / height;
    corners.thickness = 1 / height;
    left.position.set(-width / 2, 0, 0);
    right.position.set(width / 2, 0, 0);
    top.position.set(0, -height / 2, 0);
    // The middle of its stretch: in the example it runs from -80 to -30, so x is -55. Positive y
    // is the bottom side here.
    bottomLeft.position.set(-gap / 2 - bottomLength / 2, height / 2, 0);
    bottomRight.position.set(gap / 2 + bottomLength / 2, height / 2, 0);
    top.scaleHome.set(width - free, 1);
    for (const line of [left, right]) {
      line.scaleHome.set(1, sideLength);
      // When the marks and the gap use up the space, the length reaches zero or less, and a
      // negative scale would mirror the line instead of hiding it.
      line.visible = sideLength > 0;
    }
    for (const line of [bottomLeft, bottomRight]) {
      line.scaleHome.set(bottomLength, 1);
      line.visible = bottomLength > 0;
    }
    this.updateLines();
  }

  animationUpdate(): void {
    this.corners.setAnimationValue(this.animationValue.value);
    this.updateLines();
  }

  private updateLines(): void {
    const { value } = this.animationValue;
    for (const { scale, scaleHome, isVertical } of this.lines) {
      // Only the long axis follows the value; the other stays half a unit thick. At value 0.5 a
      // top line with home size 160 by 1 is scaled to 80 by 0.5.
      scale.x = scaleHome.x * (isVertical ? 0.5 : value);
      scale.y = scaleHome.y * (isVertical ? value : 0.5);
    }
    this._changed = true;
  }
}

export interface CaptureBorder extends Widget {}
