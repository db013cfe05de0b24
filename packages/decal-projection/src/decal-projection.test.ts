/*
 * Throws pictures onto meshes of a few points and compares the attributes that were written. Each
 * test adds meshes and projectors to a factory, and `update()` then does the work. The positions
 * are chosen so that the results can be worked out by hand.
 */
import { BufferAttribute, BufferGeometry, Mesh, Object3D } from 'three';
import { expect, test } from 'vitest';
import { UVProjectionFactory } from './index';

function createMesh(points: number[]): Mesh {
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new BufferAttribute(new Float32Array(points), 3));
  return new Mesh(geometry);
}

const valuesOf = (mesh: Mesh, name: string) =>
  [...mesh.geometry.attributes[name]!.array].map((value) => Math.round(value * 1000) / 1000);

test('vertices take their place in the picture, also under a scene that is scaled and moved', () => {
  const scene = new Object3D();
  scene.scale.setScalar(0.5);
  scene.position.set(3, 0, 0);
  const mesh = createMesh([0, 0, 0, 0, 1, 0, 0, 0, -9]);
  scene.add(mesh);
  const factory = new UVProjectionFactory(scene);
  factory.addMesh(mesh);
  factory.createProjector({ position: [0, 0, 2], target: [0, 0, 0], fov: 90, far: 4, bottom: 0.5 });
  factory.update();
  // The third point is 11 away, beyond far 4, so it stays unmarked.
  expect(valuesOf(mesh, 'decalsMask')).toEqual([1, 1, 0]);
  // At distance 2 and fov 90, half the picture's height is 2, so the point at y 1 lies a quarter
  // below its top. Only the upper half is thrown: v = 1 - 0.25 * 0.5 = 0.875.
  expect(valuesOf(mesh, 'uv')).toEqual([0.5, 0.75, 0.5, 0.875, 0, 0]);
  // The same car in another quality: its tree is built anew.
  scene.clear();
  const next = createMesh([0, 1, 0]);
  scene.add(next);
  factory.addMesh(next);
  factory.update();
  expect(valuesOf(next, 'uv')).toEqual([0.5, 0.875]);
});

test('the last projector has the first choice, and a new mesh is projected alone', () => {
  const scene = new Object3D();
  const mesh = createMesh([0, 0, 0]);
  scene.add(mesh);
  const factory = new UVProjectionFactory(scene);
  factory.addMesh(mesh);
  const options = {
    position: [0, 0, 2] as [number, number, number],
    target: [0, 0, 0] as [number, number, number],
  };
  factory.createProjector(options);
  factory.createProjector({ ...options, left: 0.5 });
  factory.update();
  // The last projector throws the right half: u = 0.5 * 0.5 + 0.5 = 0.75.
  expect(valuesOf(mesh, 'uv')).toEqual([0.75, 0.5]);
  expect(valuesOf(mesh, 'decalsProjector')).toEqual([2]);
  // A reset would wipe out the 7, so it shows whether the second update touched this mesh.
  mesh.geometry.attributes.decalsMask!.array[0] = 7;
  const other = createMesh([0, 0, 0]);
  scene.add(other);
  factory.addMesh(other);
  factory.update();
  expect(valuesOf(mesh, 'decalsMask')).toEqual([7]);
  expect(valuesOf(other, 'uv')).toEqual([0.75, 0.5]);
});

test('a projector that looks straight down has its picture turned as it was told', () => {
  const scene = new Object3D();
  const mesh = createMesh([-1, 0, 0, 0, 0, -1]);
  scene.add(mesh);
  const factory = new UVProjectionFactory(scene);
  factory.addMesh(mesh);
  // Looking along y, the usual up would be parallel to the view. With -x as up, -z lies to the
  // right.
  factory.createProjector({ position: [0, 2, 0], target: [0, 0, 0], up: [-1, 0, 0], fov: 90 });
  factory.update();
  expect(valuesOf(mesh, 'uv')).toEqual([0.5, 0.75, 0.75, 0.5]);
});
