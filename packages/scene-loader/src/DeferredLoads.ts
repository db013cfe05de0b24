/*
 * Holds back geometry loads while GeometryRequests has no free slot. A loader enqueues what it
 * cannot start, and each call of advance starts one entry at most, so it has to be called again
 * for the next.
 */
import type { GeometryRequests, ProgressReport } from './GeometryRequests';
import type { SceneNode } from './SceneNode';

interface Loader {
  debugLevel: number;
  loadGeometryOf(
    node: SceneNode,
    onProgress?: (event: ProgressReport) => void,
    onComplete?: () => void,
  ): unknown;
}

interface Entry {
  loader: Loader;
  node: SceneNode;
  onProgress?: (event: ProgressReport) => void;
  onComplete?: () => void;
}

/** Loads that wait for a free slot. Those of one file stand together, so that they end together. */
export class DeferredLoads {
  private readonly entries: Entry[] = [];

  constructor(private readonly requests: GeometryRequests) {}

  enqueue(entry: Entry): void {
    // A newcomer goes before the first entry of its file: a second a added to a, b gives a, a, b,
    // with the new one in front.
    const at = this.entries.findIndex(({ node }) => node.geometryName === entry.node.geometryName);
    this.entries.splice(at === -1 ? this.entries.length : at, 0, entry);
  }

  advance(): void {
    if (!this.requests.hasFreeSlot) return;
    // Taken out before the load starts, so that a loader that enqueues the node again does not
    // leave it here twice.
    const entry = this.entries.shift();
    if (!entry) return;
    const { loader, node, onProgress, onComplete } = entry;
    if (loader.debugLevel >= 2) {
      console.log('undeferring', node.name);
      console.log('deferred objects remaining', this.entries.length);
    }
    loader.loadGeometryOf(node, onProgress, onComplete);
  }

  cancel(node: SceneNode): void {
    // Compares the node itself, not its file, so others that wait for the same geometry stay.
    const at = this.entries.findIndex((entry) => entry.node === node);
    if (at === -1) {
      console.warn('deferred object was already cancelled');
      return;
    }
    this.entries.splice(at, 1);
    console.log('deferred object cancelled', node.name);
  }
}
