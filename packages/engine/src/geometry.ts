import { Box3, type BufferAttribute, type BufferGeometry, type Mesh, Sphere, Vector3 } from 'three';

/** Every mesh that shows a geometry, also those made outside the scene loader. */
const meshes = new WeakMap<BufferGeometry, Set<Mesh>>();

export function registerMesh(mesh: Mesh): void {
  const known = meshes.get(mesh.geometry) ?? new Set();
  meshes.set(mesh.geometry, known.add(mesh));
}

export function unregisterMesh(mesh: Mesh): void {
  meshes.get(mesh.geometry)?.delete(mesh);
}

export const meshesOf = (geometry: BufferGeometry): ReadonlySet<Mesh> => meshes.get(geometry) ?? new Set();

/** The element index counts as one more attribute, named "index". */
export function getAttribute(geometry: BufferGeometry, name: string): BufferAttribute | undefined {
  return name === 'index'
    ? (geometry.index ?? undefined)
    : (geometry.getAttribute(name) as BufferAttribute | undefined);
}

export function setAttribute(geometry: BufferGeometry, name: string, attribute: BufferAttribute): void {
  if (name === 'index') geometry.setIndex(attribute);
  else geometry.setAttribute(name, attribute);
}

/** Bounds for shapes whose size only the shader knows: they are never taken to be out of sight. */
export function fixBounds<G extends BufferGeometry>(geometry: G, radius: number): G {
  geometry.boundingBox = new Box3(new Vector3().setScalar(-radius), new Vector3().setScalar(radius));
  geometry.boundingSphere = new Sphere(new Vector3(), radius);
  geometry.computeBoundingBox = () => {};
  geometry.computeBoundingSphere = () => {};
  return geometry;
}
