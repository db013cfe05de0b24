import type { Mesh, Object3D } from 'three';

export const statuses = {
  /** Put beside a loaded mesh from outside the loader, with the same geometry. */
  IMPOSTER: -3,
  /** Taken out of the tree. */
  SHOULDNT_EVEN_EXIST: -2,
  /** Has no geometry, and so counts as loaded. */
  LOAD_UNAVAILABLE: -1,
  LOAD_AVAILABLE: 0,
  LOADING: 1,
  LOADED: 2,
  /** Waits for a free slot. */
  LOAD_DEFERRED: 3,
} as const;

export const loadGeometryResults = {
  LOAD_UNAVAILABLE: -1,
  ALREADY_LOADED: 0,
  LOAD_STARTED: 1,
  ALREADY_LOADING: 2,
  LOAD_DEFERRED: 3,
} as const;

/** What the loader keeps on every object of its tree. */
export interface SceneNodeFields {
  path: string;
  materialName?: string;
  /** The geometry's file name without its ending. */
  geometryName?: string;
  loadStatus: (typeof statuses)[keyof typeof statuses];
  geometryLoadCompleteCallback?: () => void;
}

export type SceneNode = Object3D & SceneNodeFields;
export type SceneMesh = Mesh & SceneNodeFields;

/** An object and all below it, gathered before anything is done to them. */
export function withDescendants(node: Object3D): SceneNode[] {
  const nodes: SceneNode[] = [];
  node.traverse((child) => nodes.push(child as SceneNode));
  return nodes;
}
