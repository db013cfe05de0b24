import { type BufferGeometry, type Material, Matrix4, Mesh, type Object3D } from 'three';
import { mergeGeometries } from 'three/examples/jsm/utils/BufferGeometryUtils.js';
import { groupBy } from '../../util/small-helpers';

/** What indices of 16 bits can name. */
const MAX_INDICES = 2 ** 16;

const isMesh = (object: Object3D): object is Mesh => object instanceof Mesh;

/** Makes one mesh of all of an object's own meshes that share a material, and tells of every geometry that stays. */
export function mergeByMaterial(parent: Object3D, onGeometry: (geometry: BufferGeometry) => void): void {
  const groups = groupBy(parent.children.filter(isMesh), ({ material }) => material as Material);
  for (const [material, meshes] of groups) {
    const merged = meshes.length > 1 ? merge(parent, meshes) : meshes[0]!.geometry;
    if (!merged) continue;
    onGeometry(merged);
    if (meshes.length === 1) continue;
    for (const mesh of meshes) {
      mesh.removeFromParent();
      // The numbers stay with the car's loader; the GPU needs them only once.
      mesh.geometry.dispose();
    }
    parent.add(new Mesh(merged, material));
  }
}

function merge(parent: Object3D, meshes: readonly Mesh[]): BufferGeometry | null {
  if (meshes.reduce((sum, { geometry }) => sum + (geometry.index?.count ?? 0), 0) >= MAX_INDICES) {
    console.warn('Too many triangles of the same material for one chunk... but not implemented yet.');
    return null;
  }
  const toParent = new Matrix4().copy(parent.matrixWorld).invert();
  const placed = meshes.map(({ geometry, matrixWorld }) =>
    geometry.clone().applyMatrix4(new Matrix4().multiplyMatrices(toParent, matrixWorld)),
  );
  return mergeGeometries(placed);
}
