import { BufferAttribute, type Mesh, type Object3D } from 'three';
import { deepMatrixUpdate } from './deepMatrixUpdate';
import { UVProjector, type UVProjectorOptions } from './UVProjector';

const OWN_ATTRIBUTES = { uv: 2, decalsMask: 1, decalsProjector: 1 };

/** Keeps the meshes that pictures are thrown on, and the projectors that throw them. */
export class UVProjectionFactory {
  readonly uvProjectors: UVProjector[] = [];
  private readonly meshes = new Set<Mesh>();
  private readonly dirty = new Set<Mesh>();

  /** Projectors hang under the scene, and move with it. */
  constructor(public scene?: Object3D) {}

  addMesh(mesh: Mesh): void {
    if (this.meshes.has(mesh)) return;
    this.meshes.add(mesh);
    this.dirty.add(mesh);
    const { attributes } = mesh.geometry;
    const { count } = attributes.position!;
    for (const [name, size] of Object.entries(OWN_ATTRIBUTES)) {
      if (!attributes[name])
        mesh.geometry.setAttribute(name, new BufferAttribute(new Float32Array(count * size), size));
    }
  }

  removeMesh(mesh: Mesh): void {
    this.meshes.delete(mesh);
    this.dirty.delete(mesh);
  }

  removeAllMeshes(): void {
    this.meshes.clear();
    this.dirty.clear();
  }

  createProjector(options: UVProjectorOptions): UVProjector {
    const projector = new UVProjector(options, (this.uvProjectors.at(-1)?.mark ?? 0) + 1);
    this.uvProjectors.push(projector);
    this.hang(projector);
    return projector;
  }

  destroyProjector(projector: UVProjector): void {
    const at = this.uvProjectors.indexOf(projector);
    if (at === -1) return;
    this.uvProjectors.splice(at, 1);
    projector.removeFromParent();
    projector.debugView?.removeFromParent();
    projector.debugView?.dispose();
  }

  /** Takes everything off a mesh that was thrown on it. */
  resetUVs(mesh: Mesh): void {
    deepMatrixUpdate(mesh);
    for (const name of Object.keys(OWN_ATTRIBUTES)) {
      const attribute = mesh.geometry.attributes[name] as BufferAttribute;
      attribute.array.fill(0);
      attribute.needsUpdate = true;
    }
  }

  /** Projects onto the meshes that have come since the last time, or onto all. */
  update(force = false): void {
    const targets = force ? this.meshes : this.dirty;
    for (const mesh of targets) this.resetUVs(mesh);
    // The last one first: where pictures overlap, it wins.
    for (const projector of this.uvProjectors.toReversed()) {
      this.hang(projector);
      projector.updateProjector(targets);
    }
    this.dirty.clear();
  }

  /** A scene that was emptied for other meshes has lost its projectors too. */
  private hang(projector: UVProjector): void {
    if (!this.scene || projector.parent === this.scene) return;
    this.scene.add(projector);
    if (projector.debugView) this.scene.add(projector.debugView);
  }
}
