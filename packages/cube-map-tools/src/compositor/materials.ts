/*
 * Turns an operation's name into a shader material that computes one cube map from one or two
 * others. The table holds a GLSL body and the default numbers of each operation. `createMaterial`
 * puts the body into a common frame, which samples `a` and, if wanted, `b`, and declares a float
 * uniform for each number. The uniforms stay open to change: render nodes swap `cubeMap` and
 * `PingPong` sets `blurStrength` between passes, without a new material.
 */
import { type CubeTexture, DoubleSide, ShaderMaterial } from 'three';

export interface Operation {
  /** Numbers that the operation takes, with their values unless it is told others. */
  numbers?: Record<string, number>;
  /**
   * Without it `b` is not declared, and a body that names it does not compile.
   */
  takesTwo?: boolean;
  /** Sets `result` from `a`, the first cube in this direction, and `b`, the second. */
  body: string;
}

/**
 * The share of each of six samples, so that an even colour keeps its brightness.
 */
const SIXTH = 0.16666;

/** Six directions round this one, turned about each axis of the world. */
const aroundEachAxis = (angle: string, each: (sample: string) => string) =>
  ['vec3(1.0, 0.0, 0.0)', 'vec3(0.0, 1.0, 0.0)', 'vec3(0.0, 0.0, 1.0)']
    .flatMap((axis) => [angle, `-${angle}`].map((turn) => `turned(direction, ${axis}, ${turn})`))
    .map((sample) => each(`textureCube(cubeMap, ${sample})`))
    .join('\n');

/**
 * Compares channel by channel, so a result can mix the channels of different samples. Where b's
 * red is 0, all six samples fall on the direction itself, and the colour stays.
 */
const extreme = (choose: 'min' | 'max'): Operation => ({
  takesTwo: true,
  numbers: { blurStrength: 0.03 },
  body: `
    float reach = blurStrength * b.r;
    result = vec4(${choose === 'min' ? '1e6' : '-1e6'});
    ${aroundEachAxis('reach', (sample) => `result = ${choose}(result, ${sample});`)}`,
});

export const operations = {
  Add: { takesTwo: true, body: 'result = a + b;' },
  Sub: { takesTwo: true, body: 'result = a - b;' },
  Multiply: {
    takesTwo: true,
    numbers: { strength: 2, offset: 1 },
    body: 'result = a * (offset + strength * b);',
  },
  MultiplyScalar: { numbers: { scalar: 2 }, body: 'result = scalar * a;' },
  Saturation: {
    numbers: { saturation: 2 },
    body: `
    float grey = (a.r + a.g + a.b) / 3.0;
    result = vec4(grey + (a.rgb - grey) * saturation, a.a);`,
  },
  DecodeFakeHdri: { body: 'result = vec4(a.rgb * ((1.0 - a.a) * 255.0 + 1.0), 1.0);' },
  MultisampleBlur: {
    numbers: { blurStrength: 0.03, brightness: SIXTH },
    body: `
    result = vec4(0.0);
    ${aroundEachAxis('blurStrength', (sample) => `result += ${sample};`)}
    result *= brightness;`,
  },
  MultisampleMaximumVariedStrength: extreme('max'),
  MultisampleMinimumVariedStrength: extreme('min'),
} satisfies Record<string, Operation>;

export type OperationName = keyof typeof operations;

/**
 * The box stands round the origin, so a place on it is also the direction from there; a cube
 * lookup does not care about its length.
 */
const vertexShader = /* glsl */ `
  varying vec3 vPlace;

  void main() {
    vPlace = (modelMatrix * vec4(position, 1.0)).xyz;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }
`;

/** Draws an operation onto the inside of a box; the place on the box is the direction that it works on. */
export function createMaterial(
  name: OperationName,
  inputs: [a: CubeTexture, b?: CubeTexture],
  options: Record<string, number | undefined> = {},
): ShaderMaterial {
  const { numbers = {}, takesTwo = false, body }: Operation = operations[name];
  // Only `flipX` and the names that the operation lists are read from the options; others are
  // ignored.
  const uniforms = Object.entries({ flipX: 1, ...numbers }).map(([key, value]) => [
    key,
    // 0 counts as not given.
    { value: options[key] || value },
  ]);
  return new ShaderMaterial({
    name,
    side: DoubleSide,
    uniforms: {
      ...Object.fromEntries(uniforms),
      cubeMap: { value: inputs[0] },
      ...(takesTwo && { cubeMap2: { value: inputs[1] } }),
    },
    vertexShader,
    fragmentShader: /* glsl */ `
      uniform samplerCube cubeMap;
      ${takesTwo ? 'uniform samplerCube cubeMap2;' : ''}
      ${uniforms.map(([key]) => `uniform float ${key};`).join('\n')}
      varying vec3 vPlace;

      vec3 turned(vec3 direction, vec3 axis, float angle) {
        return direction * cos(angle) + cross(axis, direction) * sin(angle)
          + axis * dot(axis, direction) * (1.0 - cos(angle));
      }

      void main() {
        vec3 direction = vPlace * vec3(flipX, 1.0, 1.0);
        vec4 a = textureCube(cubeMap, direction);
        ${takesTwo ? 'vec4 b = textureCube(cubeMap2, direction);' : ''}
        vec4 result;
        ${body}
        gl_FragColor = result;
      }
    `,
  });
}
