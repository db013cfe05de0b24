/*
 * Fetches a scene's hierarchy file, builds a tree of empty objects from it and swaps single
 * objects for meshes when their geometry is loaded, and back when it is unloaded. A geometry
 * request goes from `loadGeometryOf` through `geometryRecieved`, `build` and the extra step to
 * `integrateGeometry`, which serves the objects waiting under the same key. The tables by geometry
 * path share that key, and a node's `loadStatus` tells where it stands. Loading another scene
 * first clears the old one; the request slots, the file format and the halt after a fault are
 * shared by all trees.
 */
import { meshesOf, registerMesh, unregisterMesh } from '@talvino/engine';
import { type BufferGeometry, Mesh, MeshBasicMaterial, Object3D, ObjectLoader } from 'three';
import { DeferredLoads } from './DeferredLoads';
import { type FormatHelper, json } from './formatHelpers';
import {
  estimateShare,
  GeometryRequests,
  type ProgressReport,
  type Request,
  type RequestFunction,
} from './GeometryRequests';
import {
  loadGeometryResults,
  type SceneMesh,
  type SceneNode,
  type SceneNodeFields,
  statuses,
  withDescendants,
} from './SceneNode';

type OnProgress = (event: ProgressReport) => void;
type Done = () => void;

/** One object of the tree as the hierarchy file describes it, in the engine's own format. */
interface NodeRecord {
  material?: string;
  geometry?: string;
  quaternion?: [number, number, number, number];
  children?: Record<string, NodeRecord>;
}

/** Hooks of a tree; each is kept as a field, and may be replaced while the tree loads. */
interface Hooks {
  onMeshComplete(mesh: SceneMesh): void;
  /** Runs between making a geometry and showing it. */
  extraGeometryStep(geometry: BufferGeometry, next: Done): void;
  onMeshDestroy(mesh: SceneMesh): void;
  /**
   * Tells that the tree is built, or why not; geometries are loaded apart from it.
   */
  onComplete(error?: Error): void;
  onProgress(share: number): void;
}

export interface SceneLoadOptions extends Partial<Hooks> {
  /** Of the hierarchy file, without its ending. */
  path?: string;
  geometryPath?: string;
  targetParent?: Object3D;
  debugLevel?: number;
}

const HIERARCHY_ENDING = '.hierarchy.json';
const NOT_FOUND = 'notFound';

/** Shared by all trees, so that they share the slots, too. */
const requests = new GeometryRequests();
const deferred = new DeferredLoads(requests);
/**
 * A halt stops every tree, not just the one in which the fault arose.
 */
const program: { format: FormatHelper; halted: boolean } = { format: json, halted: false };

/** A mesh stays invisible until the assigner gives it a material. */
const noMaterial = new MeshBasicMaterial({ visible: false });

/**
 * Names with `notFound` in them share one key within their group: `car/doors/notFound_2` is kept
 * as `car/doors/notFound`, and the last one stored wins.
 */
const keyOf = (nodePath: string) => {
  const cut = nodePath.lastIndexOf('/') + 1;
  return nodePath.slice(cut).includes(NOT_FOUND) ? nodePath.slice(0, cut) + NOT_FOUND : nodePath;
};

/** Builds a scene's tree of empty objects, and turns them into meshes when their geometry is asked for. */
export class SceneTreeLoader {
  static readonly statuses = statuses;

  pathBase = '';
  path = '';
  geometryPath = '';
  targetParent?: Object3D;
  /**
   * Made by the first hierarchy that arrives and kept for later ones; undefined until then.
   */
  root!: Object3D;
  /**
   * Holds the object now in the tree: each swap between object and mesh stores the newcomer again.
   */
  readonly objectsByPath: Record<string, SceneNode> = {};
  readonly geometries: Record<string, BufferGeometry> = {};
  readonly meshesUsingGeometriesByGeometryPaths: Record<string, SceneMesh[]> = {};
  /**
   * A list stands here from the request until its geometry is shown or given up, or until its last
   * object stops waiting.
   */
  readonly objectsWaitingForGeometriesByGeometryPaths: Record<string, SceneNode[]> = {};
  readonly loadersByGeometryPaths: Record<string, Request> = {};
  debugLevel = 0;
  initd = false;
  onMeshComplete!: Hooks['onMeshComplete'];
  extraGeometryStep!: Hooks['extraGeometryStep'];
  onMeshDestroy!: Hooks['onMeshDestroy'];
  onComplete?: Hooks['onComplete'];
  onProgress!: Hooks['onProgress'];
  private readonly objectReader = new ObjectLoader();
  /** Counts the trees that were asked for: what began with one says nothing about the next. */
  loadNumber = 0;

  /**
   * To be set before geometry is asked for: the ending is read again when the answer comes, to get
   * the key back from the URL.
   */
  static setFormatHelper<Body>(helper: FormatHelper<Body>): void {
    program.format = helper as FormatHelper;
  }

  static setMaxConcurrentXhr(count: number): void {
    requests.maxConcurrentXhr = count;
  }

  static setXhrPooling(isOn: boolean): void {
    requests.pooling = isOn;
  }

  static setXhrDebugLevel(level: number): void {
    requests.debugLevel = level;
  }

  static setXhrModule(request: RequestFunction): void {
    requests.requestFunction = request;
  }

  constructor(options?: SceneLoadOptions) {
    if (options) this.load(options);
  }

  /** True after a fault that leaves no tree to be trusted. */
  protected get halted(): boolean {
    return program.halted;
  }

  load(options: SceneLoadOptions): void {
    if (this.halted) return;
    // Must come before the fields below are set: unloading builds its keys from the old
    // `geometryPath` and tells the old `onMeshDestroy`.
    const waiting = this.initd ? this.clear() : [];
    this.initd = true;
    const { path = '', debugLevel = 0 } = options;
    const cut = path.lastIndexOf('/') + 1;
    this.pathBase = path.slice(0, cut);
    this.path = path.slice(cut);
    this.geometryPath = options.geometryPath ?? '';
    this.targetParent = options.targetParent;
    this.debugLevel = debugLevel;
    const log = (text: string, ...details: unknown[]) => this.log(1, text, ...details);
    this.onMeshComplete = options.onMeshComplete ?? ((mesh) => log('MESH COMPLETE', mesh.name));
    this.onMeshDestroy = options.onMeshDestroy ?? ((mesh) => log('MESH DESTROYED', mesh.name));
    this.onComplete = options.onComplete ?? (() => log('LOAD COMPLETE'));
    this.onProgress = options.onProgress ?? ((share) => log('LOAD PROGRESS:', share));
    this.extraGeometryStep =
      options.extraGeometryStep ??
      ((_geometry, next) => {
        log('GEOMETRY COMPLETE');
        next();
      });

    const number = ++this.loadNumber;
    let share = 0;
    requests.request<Record<string, NodeRecord>>(
      {
        uri: path + HIERARCHY_ENDING,
        contentType: json.contentType,
        parser: (body) => json.parse(body) as Record<string, NodeRecord>,
      },
      (progress) => {
        share = estimateShare(progress, share);
        this.onProgress(share);
      },
      (error, value, url) => {
        if (number === this.loadNumber) this.hierarchyRecieved(error, value, url);
      },
    );
    // Told only now, so that a callback which asks for another scene finds the new load under way.
    for (const done of waiting) done();
  }

  readonly hierarchyRecieved = (
    error: Error | null,
    hierarchy: Record<string, NodeRecord> | undefined,
    url: string,
  ): void => {
    if (this.halted) return;
    let failure = error;
    try {
      // Paths in the tree begin with the URL up to the ending: `scenes/car.hierarchy.json` with an
      // entry `door` gives `scenes/car/door`.
      if (hierarchy) this.buildTree(hierarchy, url.slice(0, url.indexOf(HIERARCHY_ENDING)));
    } catch (caught) {
      failure = caught as Error;
    }
    if (failure) console.error(`The scene ${url} could not be loaded:`, failure.message);
    this.finish(failure ?? undefined);
  };

  private buildTree(hierarchy: Record<string, NodeRecord>, base: string): void {
    this.root ??= new Object3D();
    this.root.clear();
    for (const [name, record] of Object.entries(hierarchy))
      this.root.add(this.createObject(record, `${base}/${name}`));
    this.targetParent?.add(this.root);
  }

  createObject(record: NodeRecord, nodePath: string): SceneNode {
    // These are kept from the reader: here `children` is a record by name and `geometry` a file
    // name, not what three's own format has in these places.
    const { children = {}, geometry, material, quaternion, ...own } = record;
    const node = this.objectReader.parse({ object: own }) as SceneNode;
    Object.assign(node, {
      path: nodePath,
      name: nodePath.slice(nodePath.lastIndexOf('/') + 1),
      materialName: material,
      geometryName: geometry,
      loadStatus: geometry === undefined ? statuses.LOAD_UNAVAILABLE : statuses.LOAD_AVAILABLE,
    } satisfies Partial<SceneNodeFields> & { name: string });
    this.storeObject(nodePath, node);
    for (const [name, child] of Object.entries(children))
      node.add(this.createObject(child, `${nodePath}/${name}`));
    if (quaternion) node.quaternion.fromArray(quaternion);
    return node;
  }

  storeObject(nodePath: string, node: SceneNode): void {
    this.objectsByPath[keyOf(nodePath)] = node;
  }

  /**
   * Answers how the load stands, or false when there is nothing to start. Of four wheels with one
   * geometry, given a free slot, the first gets LOAD_STARTED and the others ALREADY_LOADING, so
   * the file is fetched once.
   */
  loadGeometryOf(node: SceneNode, onProgress: OnProgress = () => {}, onComplete?: Done): number | false {
    const { LOAD_AVAILABLE, LOAD_DEFERRED, LOADING } = statuses;
    if (this.halted || (node.loadStatus !== LOAD_AVAILABLE && node.loadStatus !== LOAD_DEFERRED))
      return false;
    const key = `${this.geometryPath}/${node.geometryName}`;
    const geometry = this.geometries[key];
    // `onComplete` is not called on this way, the result tells the caller. A node that was
    // deferred still has the callback of its first call, and `show` runs that.
    if (geometry) {
      this.log(2, 'reusing geometry', key);
      this.show(node, geometry, key);
      deferred.advance();
      return loadGeometryResults.ALREADY_LOADED;
    }
    // Set before the ways part, since a joining, a deferred and a starting node all need it.
    node.geometryLoadCompleteCallback = onComplete;
    const waiting = this.objectsWaitingForGeometriesByGeometryPaths[key];
    if (waiting) {
      waiting.push(node);
      node.loadStatus = LOADING;
      deferred.advance();
      return loadGeometryResults.ALREADY_LOADING;
    }
    if (!requests.hasFreeSlot) {
      // The entry holds all that is needed to call this method again, which is why a deferred
      // status passes the check above.
      deferred.enqueue({ loader: this, node, onProgress, onComplete });
      node.loadStatus = LOAD_DEFERRED;
      return loadGeometryResults.LOAD_DEFERRED;
    }
    this.log(2, 'requesting geometry', key);
    this.objectsWaitingForGeometriesByGeometryPaths[key] = [node];
    const { fileExt, contentType, responseType, parse } = program.format;
    const request = requests.request(
      { uri: `${key}.${fileExt}`, contentType, responseType, parser: parse },
      onProgress,
      this.geometryRecieved,
    );
    if (request) this.loadersByGeometryPaths[key] = request;
    node.loadStatus = LOADING;
    deferred.advance();
    return loadGeometryResults.LOAD_STARTED;
  }

  readonly geometryRecieved = (error: Error | null, body: unknown, url: string): void => {
    if (this.halted) return;
    const { fileExt, unpack } = program.format;
    // Undoes how `loadGeometryOf` made the URI: `models/wheel.json` gives `models/wheel`.
    const key = url.slice(0, url.lastIndexOf(`.${fileExt}`));
    // The request is over; while the body is unpacked, `stopWaiting` finds nothing to abort.
    delete this.loadersByGeometryPaths[key];
    if (error || !unpack) this.build(error, body, key);
    else unpack(body, (failure, unpacked) => this.build(failure, unpacked, key));
    deferred.advance();
  };

  private build(error: Error | null, body: unknown, key: string): void {
    let geometry: BufferGeometry | undefined;
    let failure = error;
    try {
      if (!error) geometry = program.format.buildGeometry(body);
    } catch (caught) {
      failure = caught as Error;
    }
    if (geometry) {
      const ready = geometry;
      ready.name = key;
      this.extraGeometryStep(ready, () => {
        // The extra step may take its time. If all who waited were unloaded meanwhile, their list
        // is gone and the geometry has no user.
        if (this.objectsWaitingForGeometriesByGeometryPaths[key]) this.integrateGeometry(ready, key);
        else {
          this.log(2, 'No meshes to receive geomerty', key);
          ready.dispose();
        }
      });
    } else {
      this.giveUp(key, failure!);
    }
  }

  integrateGeometry(geometry: BufferGeometry, key: string): void {
    if (this.halted) return;
    // Entered before anyone is told, so that a callback asking for the same geometry is served at
    // once.
    this.geometries[key] = geometry;
    this.meshesUsingGeometriesByGeometryPaths[key] = [];
    const waiting = this.objectsWaitingForGeometriesByGeometryPaths[key] ?? [];
    // A callback may unload others that wait here, or the whole tree: they leave this very list.
    for (let node = waiting.pop(); node; node = waiting.pop()) this.show(node, geometry, key);
    // Callbacks may have started a new request under this key, whose list must stay.
    if (this.objectsWaitingForGeometriesByGeometryPaths[key] === waiting)
      delete this.objectsWaitingForGeometriesByGeometryPaths[key];
    // No mesh came of it, as when all waiting objects had left the tree. If a callback already let
    // the geometry go, the entry is missing and nothing is freed twice.
    if (this.meshesUsingGeometriesByGeometryPaths[key]?.length === 0) this.forget(geometry, key);
  }

  /**
   * Takes a node back to where it can be loaded again; the callback of a pending load is dropped
   * without a call. An imposter just leaves the tree.
   */
  unloadGeometryOf(node: SceneNode): void {
    if (this.halted) return;
    const key = `${this.geometryPath}/${node.geometryName}`;
    switch (node.loadStatus) {
      case statuses.IMPOSTER:
        node.removeFromParent();
        return;
      case statuses.LOADED:
        this.unloadMesh(node as SceneMesh, key);
        return;
      case statuses.LOAD_DEFERRED:
        deferred.cancel(node);
        break;
      case statuses.LOADING:
        this.stopWaiting(node, key);
        break;
      default:
        return;
    }
    node.loadStatus = statuses.LOAD_AVAILABLE;
    node.geometryLoadCompleteCallback = undefined;
  }

  /**
   * Needs a node with a parent, otherwise every tree halts; `show` sorts out the others first.
   */
  promoteObjectToMesh(node: SceneNode, geometry: BufferGeometry): SceneMesh {
    const mesh = this.replace(node, new Mesh(geometry, noMaterial) as Object3D as SceneMesh, true);
    mesh.loadStatus = statuses.LOADED;
    registerMesh(mesh);
    this.onMeshComplete(mesh);
    return mesh;
  }

  demoteMeshToObject(mesh: SceneMesh): SceneNode {
    const node = this.replace(mesh, new Object3D() as SceneNode, false);
    unregisterMesh(mesh);
    // The geometry is still whole here, it is freed only after this hook.
    this.onMeshDestroy(mesh);
    return node;
  }

  /** Puts another object into a node's place in the tree. */
  private replace<Next extends SceneNode>(node: SceneNode, next: Next, needsParent: boolean): Next {
    const { path, name, materialName, geometryName, visible, parent } = node;
    Object.assign(next, { path, name, materialName, geometryName, visible });
    next.position.copy(node.position);
    next.scale.copy(node.scale);
    next.quaternion.copy(node.quaternion);
    node.loadStatus = statuses.SHOULDNT_EVEN_EXIST;
    if (parent) {
      parent.remove(node);
      parent.add(next);
    } else if (needsParent) {
      program.halted = true;
      throw new Error('wtf');
    }
    // Done by hand because the copied `matrixAutoUpdate` may be off, and three would then not
    // compose the matrix itself. The children come later and need no update, as the place has not
    // changed.
    next.updateMatrix();
    next.updateMatrixWorld(true);
    next.matrixAutoUpdate = node.matrixAutoUpdate;
    // `toReversed` makes a copy, needed because `add` takes each child out of the list being
    // walked.
    for (const child of node.children.toReversed()) next.add(child);
    this.storeObject(path, next);
    if (this.root === node) this.root = next;
    return next;
  }

  private show(node: SceneNode, geometry: BufferGeometry, key: string): void {
    const { geometryLoadCompleteCallback: complete } = node;
    node.geometryLoadCompleteCallback = undefined;
    // Taken out of the tree while its file was on the way: the other loads must go on.
    if (!node.parent) {
      node.loadStatus = statuses.LOAD_AVAILABLE;
      complete?.();
      return;
    }
    const mesh = this.promoteObjectToMesh(node, geometry);
    this.meshesUsingGeometriesByGeometryPaths[key]?.push(mesh);
    complete?.();
  }

  private unloadMesh(mesh: SceneMesh, key: string): void {
    const meshes = this.meshesUsingGeometriesByGeometryPaths[key];
    if (!meshes) return;
    meshes.splice(meshes.indexOf(mesh), 1);
    const node = this.demoteMeshToObject(mesh);
    node.loadStatus = statuses.LOAD_AVAILABLE;
    // Of four meshes with one geometry the first three to go leave it alone; the fourth empties
    // the list and the geometry is disposed.
    if (!meshes.length) this.forget(mesh.geometry, key);
  }

  private forget(geometry: BufferGeometry, key: string): void {
    this.log(2, 'disposing geometry', key);
    freeGeometry(geometry);
    delete this.meshesUsingGeometriesByGeometryPaths[key];
    delete this.geometries[key];
  }

  private stopWaiting(node: SceneNode, key: string): void {
    const waiting = this.objectsWaitingForGeometriesByGeometryPaths[key];
    if (!waiting) return;
    waiting.splice(waiting.indexOf(node), 1);
    // While others wait, the download goes on; when the last one leaves, it is aborted.
    if (waiting.length) return;
    delete this.objectsWaitingForGeometriesByGeometryPaths[key];
    const request = this.loadersByGeometryPaths[key];
    delete this.loadersByGeometryPaths[key];
    if (request) requests.abort(request);
  }

  /** Calls back also when the file cannot be had. */
  private giveUp(key: string, error: Error): void {
    const waiting = this.objectsWaitingForGeometriesByGeometryPaths[key];
    if (!waiting) return;
    console.warn(`The geometry ${key} could not be loaded:`, error.message);
    // Removed before the callbacks run, so that one which tries again starts a new request instead
    // of joining this list.
    delete this.objectsWaitingForGeometriesByGeometryPaths[key];
    for (const node of waiting) {
      const { geometryLoadCompleteCallback: complete } = node;
      node.loadStatus = statuses.LOAD_AVAILABLE;
      node.geometryLoadCompleteCallback = undefined;
      complete?.();
    }
  }

  /** Takes the old tree away. What it was still waiting for never comes: answers whom to tell. */
  private clear(): Done[] {
    const waiting: Done[] = [];
    // Paths don't name every node: those that stand for missing parts share one.
    for (const object of this.root ? withDescendants(this.root) : []) {
      const node = object as SceneNode;
      if (node.loadStatus !== statuses.LOADING && node.loadStatus !== statuses.LOAD_DEFERRED) continue;
      // Read first, as unloading wipes it from the node.
      if (node.geometryLoadCompleteCallback) waiting.push(node.geometryLoadCompleteCallback);
      this.unloadGeometryOf(node);
    }
    for (const meshes of Object.values(this.meshesUsingGeometriesByGeometryPaths))
      for (const mesh of [...meshes]) this.unloadGeometryOf(mesh);
    if (this.root) {
      for (const node of withDescendants(this.root)) {
        // Reaches meshes that the table above does not hold, such as ones put into the tree from
        // outside.
        if (node instanceof Mesh) freeGeometry(node.geometry);
        if (node !== this.root) node.removeFromParent();
      }
      this.root.removeFromParent();
    }
    for (const key of Object.keys(this.objectsByPath)) delete this.objectsByPath[key];
    return waiting;
  }

  private finish(error?: Error): void {
    const { onComplete } = this;
    // Cleared before the call: the callback may load another scene, and clearing afterwards would
    // wipe that scene's hook.
    this.onComplete = undefined;
    onComplete?.(error);
  }

  protected log(level: number, ...details: unknown[]): void {
    if (this.debugLevel >= level) console.log(...details);
  }
}

function freeGeometry(geometry: BufferGeometry): void {
  // The engine's list is copied because each step unregisters a mesh. Meshes still listed for the
  // geometry leave the tree before it is disposed.
  for (const mesh of [...meshesOf(geometry)]) {
    mesh.removeFromParent();
    unregisterMesh(mesh);
  }
  geometry.dispose();
}
