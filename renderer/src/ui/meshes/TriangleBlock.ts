/*
 * Four triangles that meet in the centre make up a square, and each carries its own blend of two
 * colours. The chosen style supplies a mix factor for every vertex, the geometry stores these
 * beside the positions, and the shaders interpolate them across each triangle to mix the colours.
 * The output is opaque.
 */
import { BOTH_SIDES, colorWrap, InterfaceMesh } from '@talvino/engine';
import { BufferGeometry, type Color, Float32BufferAttribute, ShaderMaterial } from 'three';
import { geometryCache } from './pixel-shape';

interface TriangleBlockOptions {
  color?: Color | number;
  color2?: Color | number;
  style?: keyof typeof STYLES;
}

type Triangle = [middle: number, first: number, second: number];

/** How far each corner is from the first colour to the second: top, right, bottom, left, each clockwise. */
const STYLES = {
  gradient: [
    [0.75, 0, 0],
    [0.5, 0, 1],
    [0.25, 1, 1],
    [0.5, 1, 0],
  ],
  gradient2: [
    [0.35, 0.25, 0.5],
    [0.65, 0.5, 0.75],
    [0.35, 0.75, 0.5],
    [0.65, 0.5, 0.25],
  ],
  plain: [
    [0, 0, 0],
    [1, 1, 1],
    [0, 0, 0],
    [1, 1, 1],
  ],
} satisfies Record<string, Triangle[]>;

/**
 * Clockwise from the upper left, so that each corner and its successor span the top, right, bottom
 * and left triangle in turn. The styles are listed in that order and must stay in step with it.
 */
const CORNERS = [
  [-0.5, 0.5],
  [0.5, 0.5],
  [0.5, -0.5],
  [-0.5, -0.5],
] as const;

const fold = geometryCache((style: keyof typeof STYLES) => {
  const geometry = new BufferGeometry();
  // Twelve vertices without an index: the centre and the corners are repeated because neighbouring
  // triangles may need different factors at the same point. The remainder leads the last corner
  // back to the first.
  const places = CORNERS.flatMap((corner, i) => [[0, 0], corner, CORNERS[(i + 1) % 4]!]);
  geometry.setAttribute(
    'position',
    new Float32BufferAttribute(
      places.flatMap(([x, y]) => [x!, y!, 0]),
      3,
    ),
  );
  geometry.setAttribute('mixFactor', new Float32BufferAttribute(STYLES[style].flat(), 1));
  return geometry;
});

/** A unit square that looks folded along its diagonals. */
export class TriangleBlock extends InterfaceMesh<BufferGeometry, ShaderMaterial> {
  readonly color: Color;
  readonly color2: Color;

  constructor({ color = 0xff7f00, color2 = 0x007fff, style = 'gradient' }: TriangleBlockOptions = {}) {
    // The uniforms and the public fields hold the same Color objects, so changing a field's colour
    // in place recolours the block.
    const colors = { color: colorWrap(color), color2: colorWrap(color2) };
    const material = new ShaderMaterial({
      ...BOTH_SIDES,
      uniforms: { color: { value: colors.color }, color2: { value: colors.color2 } },
      vertexShader: /* glsl */ `
        attribute float mixFactor;
        varying float vMix;

        void main() {
          vMix = mixFactor;
          gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
        }
      `,
      fragmentShader: /* glsl */ `
        uniform vec3 color;
        uniform vec3 color2;
        varying float vMix;

        void main() {
          gl_FragColor = vec4(mix(color, color2, vMix), 1.0);
        }
      `,
    });
    super(fold(style), material);
    this.color = colors.color;
    this.color2 = colors.color2;
  }
}
