/*
 * Brings meshes into the form that drawing needs. decodeGeometry weaves separate attribute lists
 * into one array of STRIDE numbers a vertex, while listMeshes and listMeshesIn call each other to
 * flatten a tree of nodes into a list. The geometry names in that list tell a caller which files
 * to decode.
 */
import { readGeometry } from '@talvino/binary-geometry';
import type { SceneHierarchy, SceneRecord } from '../../shared/scene-hierarchy';

/** Numbers of a vertex, and where each kind begins. */
export const STRIDE = 9;
export const POSITION = 0;
export const NORMAL = 3;
/**
 * Shade takes a single number, so the two of UV end exactly at STRIDE.
 */
export const SHADE = 6;
export const UV = 7;

/** Triangles whose vertices hold all their numbers side by side. */
export interface Geometry {
  vertices: Float32Array;
  index: Uint32Array;
}

export function decodeGeometry(file: Buffer): Geometry {
  const attributes = readGeometry(file);
  const [position, normal, color, uv, index] = ['position', 'normal', 'color', 'uv', 'index'].map(
    (name) => attributes.get(name)!,
  );
  // The count comes from the positions alone; the other attributes must be there and cover as many
  // vertices.
  const count = position!.length / 3;
  const vertices = new Float32Array(count * STRIDE);
  for (let i = 0; i < count; i++) {
    const at = i * STRIDE;
    for (let k = 0; k < 3; k++) {
      vertices[at + POSITION + k] = position![3 * i + k]!;
      vertices[at + NORMAL + k] = normal![3 * i + k]!;
    }
    // Only the first channel of the colour is kept, as brightness.
    vertices[at + SHADE] = color![3 * i]!;
    vertices[at + UV] = uv![2 * i]!;
    vertices[at + UV + 1] = uv![2 * i + 1]!;
  }
  return { vertices, index: Uint32Array.from(index!) };
}

export interface NamedMesh {
  name: string;
  material: string;
  geometry: string;
}

/** The meshes of a node and of all below it. */
export function listMeshes(name: string, node: SceneRecord): NamedMesh[] {
  const { material, geometry, children = {} } = node;
  // A node lacking material or geometry gives no mesh itself, but its children are still listed.
  return [...(material && geometry ? [{ name, material, geometry }] : []), ...listMeshesIn(children)];
}

export const listMeshesIn = (hierarchy: SceneHierarchy): NamedMesh[] =>
  Object.entries(hierarchy).flatMap(([name, node]) => listMeshes(name, node));
