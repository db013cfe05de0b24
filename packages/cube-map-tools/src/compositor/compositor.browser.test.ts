/*
 * Draws small cubes with a real WebGL renderer and reads the pixels back. The table checks single
 * operations against values worked out by hand. The last test sends one signal through a chain of
 * nodes and compares all six faces, which would show faces that changed places.
 */
import { Signal } from '@talvino/signal';
import { CubeTexture, DataTexture, WebGLRenderer } from 'three';
import { expect, test } from 'vitest';
import { CubeMapCompositor } from './Compositor';
import type { CubeNode } from './CubeNode';
import type { RenderNode } from './RenderNode';

const renderer = new WebGLRenderer();
const make = new CubeMapCompositor(renderer);

/** A cube whose faces have one colour each. */
function cube(...faces: [r: number, g: number, b: number, a: number][]): CubeNode {
  // Fewer than six colours are repeated round the faces, so a single one fills the whole cube.
  const images = Array.from({ length: 6 }, (_, i) => {
    const color = Uint8Array.from(faces[i % faces.length]!);
    const face = new DataTexture(color, 1, 1);
    face.needsUpdate = true;
    return face;
  });
  const texture = new CubeTexture(images as never);
  texture.needsUpdate = true;
  return { texture, updateSignal: new Signal() };
}

function look({ cube: { target } }: RenderNode, face = 0): number[] {
  const pixel = new Uint8Array(4);
  renderer.readRenderTargetPixels(target, 128, 128, 1, 1, pixel, face);
  return [...pixel];
}

const half = cube([128, 64, 0, 255]);
// Multiply by hand: 51 is 0.2, and 0.2 * (1 + 2 * 128 / 255) is 0.4, or 102; where b is 0, 51
// stays.
test.each([
  ['Multiply', () => make.Multiply(cube([51, 51, 51, 51]), cube([128, 0, 255, 0])), [102, 51, 153, 51]],
  ['MultiplyScalar, where 0 is no scalar', () => make.MultiplyScalar(half, 0), [255, 128, 0, 255]],
  ['Sub', () => make.Sub(half, cube([28, 64, 10, 255])), [100, 0, 0, 0]],
  ['DecodeFakeHdri', () => make.DecodeFakeHdri(cube([30, 10, 0, 254])), [60, 20, 0, 255]],
])('%s', (_name, build, expected) => {
  const node = build();
  node.update(true);
  for (const [i, value] of look(node).entries()) expect(Math.abs(value - expected[i]!)).toBeLessThan(3);
});

test('every face stays where it was, through one pass or many', () => {
  const colors = [10, 50, 90, 130, 170, 210].map(
    (value) => [value, 0, 0, 255] as [number, number, number, number],
  );
  const input = cube(...colors);
  const copied = make.MultiplyScalar(input, 1);
  // A `PingPong` has no `cube` to look into, so a multiplication by 1 copies its result into a
  // node that has one.
  const blurred = make.MultiplyScalar(make.SuperMultisampleBlur(copied, 0.01, 2), 1);
  input.updateSignal.dispatch();
  for (const node of [copied, blurred]) {
    for (const [face, [value]] of colors.entries())
      expect(Math.abs(look(node, face)[0]! - value)).toBeLessThan(3);
  }
});
