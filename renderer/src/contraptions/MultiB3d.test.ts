/*
 * Runs `MultiB3d` against a fake transport that holds back each request's answer, so that the test
 * decides in which order layers arrive and which of them fail.
 */
import { writeGeometry } from '@talvino/binary-geometry';
import { JitGeometrySvgLoader } from '@talvino/flat-layer-loader';
import { Color, type Mesh, type MeshBasicMaterial, Vector3 } from 'three';
import { expect, test, vi } from 'vitest';
import { MultiB3d } from './MultiB3d';

/**
 * `slice` copies the bytes into a buffer of their own, so `buffer` holds the geometry and nothing
 * else.
 */
const shape = writeGeometry({ index: new Uint16Array(3), position: new Float32Array(9) }).slice().buffer;
const answers: Record<string, (body: ArrayBuffer, status?: number) => void> = {};

JitGeometrySvgLoader.setXhrModule(({ uri }, complete) => {
  // Keyed by the file name alone, the last part of the address.
  answers[uri.split('/').at(-1)!] = (body, statusCode = 200) => complete(null, { statusCode }, body);
  return { url: uri, readyState: 1, status: 0, onprogress: null, abort() {}, fail() {} };
});

test('layers lie in their order whenever they arrive, share a colour, and do without a missing one', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const onReady = vi.fn();
  const color = new Color(1, 0, 0);
  const layer = { color, renderDepth: 1 };
  const gear = new MultiB3d({
    onReady,
    layers: {
      back: { ...layer, svgFile: 'gear/back' },
      lost: { ...layer, svgFile: 'gear/lost' },
      broken: { ...layer, svgFile: 'gear/broken' },
      front: { ...layer, svgFile: 'gear/front', position: [0, -1], scale: [0.7, 1, 0.7], pivot: [5, 2] },
    },
  });
  answers['front.b3d.dflr']!(shape);
  // This one arrives with status 200, but three bytes hold no geometry; the next has a good body
  // and status 404. Both must count as answered, or `onReady` would never come.
  answers['broken.b3d.dflr']!(new ArrayBuffer(3));
  answers['lost.b3d.dflr']!(shape, 404);
  expect(onReady).not.toHaveBeenCalled();
  answers['back.b3d.dflr']!(shape);
  expect(onReady).toHaveBeenCalledOnce();
  expect(warn).toHaveBeenCalledTimes(2);

  const { front, back } = gear as MultiB3d & { front: Mesh; back: Mesh };
  expect(front.geometry.index!.count).toBe(3);
  // The pivot is negated, and z is -3 × 0.01, since `front` is the fourth layer although it
  // arrived first.
  expect(front.position).toEqual(new Vector3(-5, -2, -0.03));
  expect(front.parent!.position).toEqual(new Vector3(0, -1, -1));
  // A layer's scale is given as x, z, y, so the 1 in the middle ends up as z.
  expect(front.parent!.scale).toEqual(new Vector3(0.7, 0.7, 1));
  // Changing the caller's object must reach the material, which holds that object and no copy.
  color.setRGB(0, 1, 0);
  expect((back.material as MeshBasicMaterial).color.g).toBe(1);
});

test('no layers, no instrument', () => {
  expect(() => new MultiB3d({ layers: {} })).toThrow('You must have atleast one layer.');
});
