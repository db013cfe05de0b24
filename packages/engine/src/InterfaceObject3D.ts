import { type BufferGeometry, type Material, Mesh, Object3D } from 'three';

/**
 * Widgets keep a field `pivot` of their own, which the engine would take for its own and build into the matrix.
 * Interface objects compose their matrix from position, turn and scale alone.
 */
function composeMatrix(object: Object3D): void {
  object.matrix.compose(object.position, object.quaternion, object.scale);
  object.matrixWorldNeedsUpdate = true;
}

export class InterfaceObject3D extends Object3D {
  override updateMatrix(): void {
    composeMatrix(this);
  }
}

export class InterfaceMesh<
  Geometry extends BufferGeometry = BufferGeometry,
  Surface extends Material | Material[] = Material,
> extends Mesh<Geometry, Surface> {
  override updateMatrix(): void {
    composeMatrix(this);
  }
}
