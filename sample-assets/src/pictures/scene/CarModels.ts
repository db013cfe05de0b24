/*
 * Loads the meshes of a car's parts and keeps them. The constructor reads the hierarchy at once;
 * getPieces then finds the part's node in it, decodes the geometry of the meshes listed for that
 * node and stores the pieces under the mesh id, so a second request for the same id reads nothing.
 */
import { meshIdOf } from '../../catalogue/catalogue';
import { findNode, type SceneHierarchy } from '../../shared/scene-hierarchy';
import { decodeGeometry, type Geometry, listMeshes } from '../reading/Geometry';
import type { Read } from '../reading/Surrounding';

export interface CarPiece {
  category: string;
  material: string;
  geometry: Geometry;
}

const FOLDER = 'cars/talvino2015';

/** The pieces of the car by category and design; each is read when it is first asked for. */
export class CarModels {
  private readonly hierarchy: SceneHierarchy;
  private readonly pieces = new Map<string, CarPiece[]>();

  constructor(private readonly read: Read) {
    this.hierarchy = JSON.parse(read(`${FOLDER}/parts.hierarchy.json`).toString());
  }

  getPieces(category: string, design: string): CarPiece[] {
    const meshId = meshIdOf(category, design);
    let pieces = this.pieces.get(meshId);
    if (!pieces) {
      const node = findNode(this.hierarchy, meshId);
      if (!node) throw new Error(`the car has no ${meshId}`);
      pieces = listMeshes(design, node).map(({ material, geometry }) => ({
        category,
        material,
        geometry: decodeGeometry(this.read(`${FOLDER}/geometry/${geometry}.b3d.dflr`)),
      }));
      // Later callers get this same array, so geometry must be copied before it is changed.
      this.pieces.set(meshId, pieces);
    }
    return pieces;
  }
}
