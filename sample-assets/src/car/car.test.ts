/*
 * Has the generator make the cars once, for the asset called `car-check`, and tests the files that
 * come out. Every test reads them from the shared `folder`, which is set before the first test
 * runs. `readCar` flattens a car's hierarchy into a list of meshes and hands out a reader that
 * decodes a geometry on demand.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { readGeometry } from '@talvino/binary-geometry';
import { beforeAll, expect, test } from 'vitest';
import { makeOnly } from '../generator';
import type { SceneHierarchy, SceneRecord } from '../shared/scene-hierarchy';

interface Mesh extends SceneRecord {
  /** Group, part and mesh. */
  path: string[];
}

let folder: string;
/**
 * A node with a geometry is listed before its children, and nodes that only group others add
 * nothing but their name to the path.
 */
const listMeshes = (nodes: SceneHierarchy, path: string[] = []): Mesh[] =>
  Object.entries(nodes).flatMap(([name, node]) => [
    ...(node.geometry ? [{ ...node, path: [...path, name] }] : []),
    ...listMeshes(node.children ?? {}, [...path, name]),
  ]);
const readCar = (name: string) => {
  const read = (file: string) => readFileSync(join(folder, 'cars', name, file));
  const meshes = listMeshes(JSON.parse(read('parts.hierarchy.json').toString()));
  return { meshes, readMesh: ({ geometry }: Mesh) => readGeometry(read(`geometry/${geometry}.b3d.dflr`)) };
};

beforeAll(async () => {
  folder = await makeOnly(['car-check']);
});

test('painted panels are fine enough for decals', () => {
  const { meshes, readMesh } = readCar('talvino2015');
  let longest = 0;
  for (const mesh of meshes.filter(({ material }) => material === 'carPaint')) {
    const attributes = readMesh(mesh);
    const [index, position] = [attributes.get('index')!, attributes.get('position')!];
    const along = (a: number, b: number, axis: number) =>
      position[3 * index[a]! + axis]! - position[3 * index[b]! + axis]!;
    for (let t = 0; t < index.length; t++) {
      // The next corner within the same triangle: corner 3 leads to 4, 4 to 5, and 5 back to 3, so
      // each side is measured once per triangle.
      const next = t % 3 === 2 ? t - 2 : t + 1;
      longest = Math.max(longest, Math.hypot(along(t, next, 0), along(t, next, 1), along(t, next, 2)));
    }
  }
  expect(longest).toBeLessThan(0.051);
});

test('the race can merge all meshes of one material', () => {
  const { meshes, readMesh } = readCar('talvino2015-low-poly');
  /** By material, group and part. */
  const corners: Record<string, Record<string, Record<string, number>>> = {};
  for (const mesh of meshes) {
    const [group, part = ''] = mesh.path as [string, string?];
    corners[mesh.material!] ??= {};
    corners[mesh.material!]![group] ??= {};
    const parts = corners[mesh.material!]![group]!;
    parts[part] = (parts[part] ?? 0) + readMesh(mesh).get('index')!.length;
  }
  // Of each group only the heaviest part counts, as if one part were shown at a time: parts of 300
  // and 500 corners in one group and 200 in another make 700. A merged mesh uses no more vertices
  // than it has corners, so below 2 ** 16 corners 16-bit indices suffice.
  const heaviest = Object.values(corners).map((groups) =>
    Object.values(groups).reduce((sum, parts) => sum + Math.max(...Object.values(parts)), 0),
  );
  expect(Math.max(...heaviest)).toBeLessThan(2 ** 16);
});

test('every wheel mesh belongs to one wheel', () => {
  const { meshes, readMesh } = readCar('talvino2015-low-poly');
  for (const mesh of meshes.filter(({ path }) => /^(wheels|tires|brakes)/.test(path[0]!))) {
    const position = readMesh(mesh).get('position')!;
    const isRear = mesh.path[2]!.startsWith('rear');
    const isLeft = /^\w+-left/.test(mesh.path[2]!);
    // Positions are x, y, z in turn: x must be positive just for rear wheels, z just for left
    // ones, and y is free. One vertex across the middle fails the mesh.
    expect(
      position.every((value, i) =>
        i % 3 === 0 ? value > 0 === isRear : i % 3 === 1 || value > 0 === isLeft,
      ),
    ).toBe(true);
  }
});
