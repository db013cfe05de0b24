/*
 * Runs the assigner on a manual clock, so that the delayed warning can be checked without waiting.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { Mesh, MeshBasicMaterial } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { defaultMaterial, MaterialAssigner } from './MaterialAssigner';

afterEach(() => useTimeSource());

test('meshes whose materials are unknown are seen, and reported together once', () => {
  const clock = new ManualTime();
  useTimeSource(clock);
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const table = { chrome: new MeshBasicMaterial() };
  const assign = (materialName: string) => {
    const mesh = Object.assign(new Mesh(), { materialName });
    MaterialAssigner(mesh, table);
    return mesh.material;
  };
  expect(assign('chrome')).toBe(table.chrome);
  expect(assign('velvet')).toBe(defaultMaterial);
  clock.advance(1000);
  // An object inherits `toString`, which must not pass for a material.
  for (const name of ['toString', 'velvet']) expect(assign(name)).toBe(defaultMaterial);
  // The timer from time 0 fires at 2000 and reports both names; the one from 1000 fires at 3000
  // and finds nothing new.
  clock.advance(5000);
  expect(warn.mock.calls).toEqual([['MISSING MATERIALS: velvet, toString']]);
});
