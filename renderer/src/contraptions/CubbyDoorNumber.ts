/*
 * Paints a two-digit number on a small plate, taking rim, digits and grit from the door's own
 * texture. The constructor turns the number into cells of that texture, the vertex shader moves
 * the plate by the door's uniform, and the fragment shader picks rim, tens or units for each
 * pixel.
 */
import { InterfaceMesh } from '@talvino/engine';
import { type IUniform, MultiplyBlending, PlaneGeometry, ShaderMaterial, type Texture, Vector4 } from 'three';

/**
 * One geometry serves all numbers, so an owner frees only the material.
 */
const plane = new PlaneGeometry(1, 1);

/** Where a digit stands in the door's picture, which has five columns of two. */
const cellOf = (digit: number): [column: number, row: number] => [Math.floor(digit / 2), digit % 2];

/**
 * What rises above height 1.3 is cropped, not squeezed, because `place` moves down by the part cut
 * off. The top edge gets there at `anim` 0.4 and the lower one at 0.9, when nothing is left. The
 * sum of the cell offsets shifts the grit, so that many numbers look differently worn.
 */
const vertexShader = /* glsl */ `
  uniform vec4 numberOffsets;
  uniform float anim;
  varying vec2 vUv;
  varying vec2 vOutline;
  varying vec2 vGrit;
  varying vec2 vTens;
  varying vec2 vUnits;

  void main() {
    vUv = uv;
    // The plate rises with the door, and ends where that vanishes.
    float risen = position.y + 2.0 * anim;
    float height = min(risen, 1.3);
    vec2 place = vec2(uv.x, uv.y - (risen - height));
    vOutline = place * vec2(0.33, 0.19) + vec2(0.6666, 0.0);
    vGrit = vOutline - vec2(0.333 + 0.03 * dot(numberOffsets, vec4(1.0)), 0.0);
    vec2 digit = place * vec2(0.6, 0.17);
    vTens = digit + vec2(-0.1 + 0.195 * numberOffsets.x, 0.351 - 0.17 * numberOffsets.y);
    vUnits = digit + vec2(-0.26 + 0.195 * numberOffsets.z, 0.351 - 0.17 * numberOffsets.w);
    vec3 onDoor = vec3(position.x, height, position.z) * vec3(0.2, 0.4, 1.0) + vec3(0.38, -0.2, 0.0);
    gl_Position = projectionMatrix * modelViewMatrix * vec4(onDoor, 1.0);
  }
`;

/**
 * The result is inverted and multiplied onto the door: paint of 0 gives 1 and leaves the door as
 * it is, bright paint darkens it.
 */
const fragmentShader = /* glsl */ `
  uniform sampler2D map;
  varying vec2 vUv;
  varying vec2 vOutline;
  varying vec2 vGrit;
  varying vec2 vTens;
  varying vec2 vUnits;

  void main() {
    vec2 fromMiddle = abs(vUv - 0.5);
    bool isRim = fromMiddle.x > 0.3 || fromMiddle.y > 0.32;
    vec2 place = isRim ? vOutline : vUv.x < 0.5 ? vTens : vUnits;
    // Where the places jump, smaller pictures would mix in what lies beside the digits.
    vec3 paint = textureLod(map, place, 0.0).rgb * textureLod(map, vGrit, 0.0).rgb;
    gl_FragColor = vec4(1.0 - paint, 1.0);
  }
`;

interface CubbyDoorNumberOptions {
  texture: Texture;
  /** How far the door is open. */
  animUniform: IUniform<number>;
  /**
   * A whole number from 0 to 99. 27 gives cells (1, 0) and (3, 1); 7 is painted with a leading
   * zero; 100 would ask for a sixth column.
   */
  doorNumber: number;
}

/** The number painted on a door, dark on whatever the door shows. */
export class CubbyDoorNumber extends InterfaceMesh<PlaneGeometry, ShaderMaterial> {
  constructor({ texture, animUniform, doorNumber }: CubbyDoorNumberOptions) {
    super(
      plane,
      new ShaderMaterial({
        uniforms: {
          numberOffsets: {
            value: new Vector4(...cellOf(Math.floor(doorNumber / 10)), ...cellOf(doorNumber % 10)),
          },
          anim: animUniform,
          map: { value: texture },
        },
        vertexShader,
        fragmentShader,
        blending: MultiplyBlending,
        premultipliedAlpha: true,
        transparent: true,
      }),
    );
    this.position.z = 0.15;
  }
}
