/*
 * Fetches a geometry file and hands back a mesh with the caller's material. `load` sends the path
 * through one request queue that all instances share, lets the current format helper parse and
 * build the body, and reports through `callback`. The static setters change that queue and that
 * helper for every instance.
 */
import {
  estimateShare,
  type FormatHelper,
  GeometryRequests,
  type ProgressReport,
  type Request,
  type RequestFunction,
  statuses,
} from '@talvino/scene-loader';
import { type BufferGeometry, type Material, Mesh } from 'three';
import { customBinary } from './flatGeometry';

export interface FlatLayerOptions {
  /** The whole path of the file. */
  path: string;
  material: Material;
  callback: (error: Error | null, mesh?: Mesh) => void;
  onProgress?: (share: number) => void;
}

/** Flat layers neither wait for the scenes' files nor keep them waiting. */
const requests = new GeometryRequests();
let format: FormatHelper = customBinary as FormatHelper;

/** Loads one flat shape and makes a mesh of it. */
export class JitGeometrySvgLoader {
  static readonly statuses = statuses;
  /** The transfer, while there is one. */
  loader?: Request;
  geometry?: BufferGeometry;

  /**
   * A load that has begun keeps the helper it started with.
   */
  static setFormatHelper<Body>(helper: FormatHelper<Body>): void {
    format = helper as FormatHelper;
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

  constructor(options?: FlatLayerOptions) {
    if (options) this.load(options);
  }

  load({ path, material, callback, onProgress }: FlatLayerOptions): void {
    const { contentType, responseType, parse, fileExt, buildGeometry } = format;
    let share = 0;
    const report = (progress: ProgressReport) => {
      // The last estimate goes back in with each report.
      share = estimateShare(progress, share);
      onProgress?.(share);
    };
    this.loader = requests.request(
      { uri: path, contentType, responseType, parser: parse },
      report,
      (error, body) => {
        // Cleared before the callback, which may start another load on this object.
        this.loader = undefined;
        if (error) {
          callback(error);
          return;
        }
        let geometry: BufferGeometry;
        // Only the building is guarded: an error thrown by the callback itself must not call it a
        // second time.
        try {
          geometry = buildGeometry(body);
        } catch (failure) {
          callback(failure as Error);
          return;
        }
        // With the extension `b3d.dflr`, `a/leaf.b3d.dflr` gives the name `a/leaf`.
        geometry.name = path.slice(0, path.lastIndexOf(`.${fileExt}`));
        geometry.computeBoundingSphere();
        this.geometry = geometry;
        callback(null, new Mesh(geometry, material));
      },
    );
  }
}
