import { estimateShare } from './GeometryRequests';
import { loadGeometryResults, type SceneNode, statuses, withDescendants } from './SceneNode';
import { SceneTreeLoader } from './SceneTreeLoader';

type Done = () => void;

const { ALREADY_LOADING, LOAD_DEFERRED, LOAD_STARTED } = loadGeometryResults;
const WAITING: readonly (number | false)[] = [ALREADY_LOADING, LOAD_DEFERRED, LOAD_STARTED];
const COMPLETE: readonly number[] = [statuses.LOADED, statuses.LOAD_UNAVAILABLE, statuses.IMPOSTER];
/** The rest of a file's progress comes when its mesh stands. */
const DOWNLOAD_SHARE = 0.99;

/**
 * A scene whose parts are loaded, shown and let go by name: the names of the objects from the top down to the
 * part. A name may stand for all that is below it, and a missing part for its group's stand-in.
 */
export class JitGeometrySceneLoader extends SceneTreeLoader {
  getObjectByName(name: string): SceneNode | undefined {
    // With the path `scenes/car` the name `door/handle` is looked up as `scenes/car/door/handle`.
    return this.halted ? undefined : this.objectsByPath[`${this.pathBase}${this.path}/${name}`];
  }

  getNameByPath(nodePath: string): string {
    return nodePath.slice(`${this.pathBase}${this.path}/`.length);
  }

  /** The stand-in for a part that does not exist, if its group has one. */
  notFound(name: string): SceneNode | undefined {
    console.log(name, 'does not exist');
    return this.getObjectByName(`${name.slice(0, name.lastIndexOf('/') + 1)}notFound`);
  }

  loadByName(name: string, recursive = false, onProgress?: (share: number) => void, onComplete?: Done): void {
    if (this.halted) return;
    const node = this.getObjectByName(name) ?? this.notFound(name);
    const shares: number[] = [];
    let completed = 0;
    const report = () => onProgress?.(shares.reduce((sum, share) => sum + share, 0) / shares.length);
    for (const target of node ? select(node, recursive) : []) {
      // Only a load that must be waited for keeps its slot; after any other result the next target
      // takes the same index.
      const slot = shares.length;
      const result = this.loadGeometryOf(
        target,
        (progress) => {
          const known = progress.loaded && estimateShare(progress, shares[slot] ?? 0);
          // Parts that join another's download get no progress of their own: with two of them on
          // one file, a known share of 0.5 gives (0.495 + 0) / 2 = 0.2475.
          shares[slot] = known * DOWNLOAD_SHARE;
          report();
        },
        () => {
          completed++;
          shares[slot] = 1;
          report();
          this.log(1, `${name}'s geometry objects loaded:`, `${completed}/${shares.length}`);
          if (completed === shares.length) onComplete?.();
        },
      );
      if (WAITING.includes(result)) shares[slot] = 0;
    }
    this.log(1, 'geometries to load:', shares.length);
    // With nothing to wait for, also for an unknown name, completion is told at once.
    if (!shares.length) onComplete?.();
  }

  unloadByName(name: string, recursive = false): void {
    const node = this.getObjectByName(name);
    if (node) for (const target of select(node, recursive)) this.unloadGeometryOf(target);
  }

  checkIfLoadedByName(name: string, recursive = false): boolean {
    const node = this.getObjectByName(name);
    if (!node) return false;
    return select(node, recursive).every((target) => {
      const isLoaded = COMPLETE.includes(target.loadStatus);
      if (!isLoaded) this.log(1, 'loaded?', target.name, target.loadStatus);
      return isLoaded;
    });
  }

  setVisibilityByName(name: string, visible: boolean, recursive = false, skipSelf = false): void {
    if (this.halted) return;
    const node = this.getObjectByName(name) ?? this.notFound(name);
    if (!node) return;
    // Visibility outlives loading and unloading, since the tree loader copies it to the object
    // that takes the part's place.
    for (const target of select(node, recursive)) if (target !== node || !skipSelf) target.visible = visible;
  }

  readonly showByName = (name: string, recursive?: boolean, skipSelf?: boolean): void =>
    this.setVisibilityByName(name, true, recursive, skipSelf);

  readonly hideByName = (name: string, recursive?: boolean, skipSelf?: boolean): void =>
    this.setVisibilityByName(name, false, recursive, skipSelf);
}

const select = (node: SceneNode, recursive: boolean) => (recursive ? withDescendants(node) : [node]);
