/** A scene as the app's scene loader reads it: objects by name, each with its children. */
export type SceneHierarchy = Record<string, SceneRecord>;

export interface SceneRecord {
  type: 'Object3D';
  material?: string;
  /** Name of the geometry's file, without its ending. */
  geometry?: string;
  children?: SceneHierarchy;
}

/** One mesh of a scene, and where in its tree it hangs. */
export interface ScenePiece {
  path: string[];
  material: string;
  geometry: string;
}

/** The tree that holds all the pieces. A path without a piece of its own becomes a plain object. */
export function createHierarchy(pieces: ScenePiece[], plain: string[][] = []): SceneHierarchy {
  const root: SceneHierarchy = {};
  const nodeAt = (path: string[]): SceneRecord => {
    let level = root;
    let node: SceneRecord | undefined;
    for (const name of path) {
      if (node) level = node.children ??= {};
      node = level[name] ??= { type: 'Object3D' };
    }
    return node!;
  };
  for (const path of plain) nodeAt(path);
  for (const { path, material, geometry } of pieces) Object.assign(nodeAt(path), { material, geometry });
  return root;
}

/** The node at a path of names, joined by "/". */
export function findNode(hierarchy: SceneHierarchy, path: string): SceneRecord | undefined {
  const [name = '', ...rest] = path.split('/');
  const node = hierarchy[name];
  return rest.length ? node?.children && findNode(node.children, rest.join('/')) : node;
}
