/*
 * Draws thick lines as strips of triangles whose width is made in the vertex shader.
 * `LineGeometry` stores each path point twice, together with a direction across the path, a signed
 * miter length and the point's share of the way; the shader pushes one vertex of each pair
 * outwards by the thickness. Thickness, colour and mask can therefore change through uniforms
 * without touching the geometry, while a new path goes through `update`. `strokeRect` builds on
 * this for outlines that are resized often.
 */
import { BOTH_SIDES, colorWrap } from '@talvino/engine';
import {
  BufferAttribute,
  BufferGeometry,
  type Color,
  Mesh,
  ShaderMaterial,
  type ShaderMaterialParameters,
} from 'three';

export type Point2 = [x: number, y: number];

export interface LineOptions
  extends Pick<ShaderMaterialParameters, 'side' | 'transparent' | 'depthTest' | 'uniforms'> {
  thickness?: number;
  opacity?: number;
  color?: Color | number;
  closed?: boolean;
}

/** Settings of a material that draws a line on one side of its path. */
export function LineShader(options: LineOptions = {}): ShaderMaterialParameters {
  if ('diffuse' in options) throw new Error('opt.diffuse is deprecated, use opt.color');
  // `closed` concerns the geometry and is taken out here, because three.js warns about material
  // parameters it does not know.
  const { thickness, opacity, color = 0xffffff, closed: _closed, ...surface } = options;
  // `surface` is spread last, so the caller's `side`, `transparent` and `depthTest` win over the
  // defaults. Given `uniforms` replace the whole set and are not merged into it. In the shaders, a
  // negative miter is clamped to 0, which keeps that vertex on the path, and a fragment is drawn
  // while its distance is at most `mask`: 1 shows the whole line, 0.5 the first half of its
  // points.
  return {
    transparent: true,
    uniforms: {
      thickness: { value: thickness ?? 0.1 },
      opacity: { value: opacity ?? 1 },
      color: { value: colorWrap(color) },
      mask: { value: 1 },
    },
    vertexShader: /* glsl */ `
      uniform float thickness;
      attribute float lineMiter;
      attribute float lineDistance;
      attribute vec2 lineNormal;
      varying float vDistance;

      void main() {
        vDistance = lineDistance;
        vec3 place = position;
        place.xy += lineNormal * max(lineMiter, 0.0) * thickness;
        gl_Position = projectionMatrix * modelViewMatrix * vec4(place, 1.0);
      }
    `,
    fragmentShader: /* glsl */ `
      uniform float opacity;
      uniform vec3 color;
      uniform float mask;
      varying float vDistance;

      void main() {
        float shown = step(vDistance, mask);
        if (shown * opacity < 0.01) discard;
        gl_FragColor = vec4(color, opacity);
      }
    `,
    ...BOTH_SIDES,
    ...surface,
  };
}

/** The direction across a path, and how far to go there so that the line keeps its width round the corner. */
function miterAt(before: Point2, at: Point2, after: Point2): { x: number; y: number; length: number } {
  const normal = ([x1, y1]: Point2, [x2, y2]: Point2) => {
    const length = Math.hypot(x2 - x1, y2 - y1) || 1;
    // The unit normal is the direction turned by a quarter: from (0, 0) to (1, 0) it is (0, 1).
    // For two equal points the divisor 1 gives a zero normal instead of NaN.
    return { x: -(y2 - y1) / length, y: (x2 - x1) / length };
  };
  // An open path passes the end point itself as its missing neighbour, so comparing by identity
  // finds the ends, which then use the normal of their single segment.
  const a = before === at ? normal(at, after) : normal(before, at);
  const b = after === at ? a : normal(at, after);
  const x = a.x + b.x;
  const y = a.y + b.y;
  const length = Math.hypot(x, y) || 1;
  // Going (0, 0), (1, 0), (1, 1), the normals are (0, 1) and (-1, 0), the cosine is 0.707 and the
  // miter 1.414. The sharper the corner, the longer the miter; on an exact reversal the normals
  // cancel out, and the fallback of 1 avoids a division by zero.
  const cosine = (x * a.x + y * a.y) / length || 1;
  return { x: x / length, y: y / length, length: 1 / cosine };
}

/** Of a vertex's numbers. */
const SIZES = [
  ['position', 3],
  ['lineNormal', 2],
  ['lineMiter', 1],
  ['lineDistance', 1],
] as const;

/** A path with two vertices at each point, which the shader draws apart. */
export class LineGeometry extends BufferGeometry {
  private count = 0;

  constructor(points: Point2[] = [], closed = false) {
    super();
    this.update(points, closed);
  }

  update(path: Point2[], closed = false): void {
    // The first point is repeated at the end, so a closed path of 4 corners has 5 points and its
    // last segment needs no special case.
    const points = closed ? [...path, path[0]!] : path;
    const count = points.length;
    if (count !== this.count) this.allocate(count);
    const { position, lineNormal, lineMiter, lineDistance } = this.attributes as Record<
      string,
      BufferAttribute
    >;
    points.forEach((point, i) => {
      const last = count - 1;
      // In a closed path the first and last points are the same place, so the neighbours skip the
      // repeated one; both ends get the same joint and meet without a gap.
      const before = i > 0 ? points[i - 1]! : closed ? points[last - 1]! : point;
      const after = i < last ? points[i + 1]! : closed ? points[1]! : point;
      const joint = miterAt(before, point, after);
      for (const side of [0, 1]) {
        const vertex = i * 2 + side;
        position!.setXYZ(vertex, point[0], point[1], 0);
        lineNormal!.setXY(vertex, joint.x, joint.y);
        lineMiter!.setX(vertex, side ? joint.length : -joint.length);
        // Counts points, not length: in a path of 5 points the third has 0.5, however long the
        // segments are.
        lineDistance!.setX(vertex, i / last);
      }
    });
    for (const attribute of [position, lineNormal, lineMiter, lineDistance]) attribute!.needsUpdate = true;
    this.computeBoundingSphere();
  }

  private allocate(count: number): void {
    // Kept so that `update` can refill the same arrays as long as the number of points stays the
    // same.
    this.count = count;
    // What the graphics card holds for the former path.
    this.dispose();
    for (const [name, size] of SIZES) {
      this.setAttribute(name, new BufferAttribute(new Float32Array(count * 2 * size), size));
    }
    const index: number[] = [];
    // Each segment joins two pairs of vertices with two triangles: the first takes 0, 1, 2 and 2,
    // 1, 3. Five points make 10 vertices and 24 indices.
    for (let at = 0; at < (count - 1) * 2; at += 2) index.push(at, at + 1, at + 2, at + 2, at + 1, at + 3);
    this.setIndex(index);
  }
}

/** A thick line through points; its `mask`, `thickness`, `opacity` and `color` can be changed while it lives. */
export function createLine(points: Point2[], options: LineOptions = {}): Mesh<LineGeometry, ShaderMaterial> {
  const mesh = new Mesh(new LineGeometry(points, options.closed), new ShaderMaterial(LineShader(options)));
  // The bounding sphere knows only the path, not the width added in the shader, so culling by it
  // could drop a line that is still partly in view.
  mesh.frustumCulled = false;
  return mesh;
}

export type StrokeRect = Mesh<LineGeometry, ShaderMaterial> & {
  lastWidth: number;
  lastHeight: number;
  updateSize(width: number, height: number): void;
};

/**
 * The order of the corners matters: it turns the normals inwards. At 100 by 50 with a thickness of
 * 2, the corner (50, -25) gets its inner vertex at (48, -23).
 */
const cornersOf = (width: number, height: number): Point2[] => [
  [-width / 2, -height / 2],
  [width / 2, -height / 2],
  [width / 2, height / 2],
  [-width / 2, height / 2],
];

/** The outline of a rectangle; it lies inside its size. */
export function strokeRect(options: LineOptions = {}): StrokeRect {
  const thickness = options.thickness ?? window.devicePixelRatio;
  // `closed` and `thickness` come after the options, so a caller cannot open the outline.
  const line = createLine(cornersOf(1, 1), { transparent: true, ...options, closed: true, thickness });
  const rect = Object.assign(line, {
    lastWidth: 1,
    lastHeight: 1,
    updateSize(width: number, height: number) {
      // Cheap to call on each resize: an unchanged size leaves the buffers alone, and a changed
      // one refills them, as the number of corners is constant.
      if (width === rect.lastWidth && height === rect.lastHeight) return;
      rect.lastWidth = width;
      rect.lastHeight = height;
      line.geometry.update(cornersOf(width, height), true);
    },
  });
  return rect;
}
