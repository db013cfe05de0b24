import { type BufferAttribute, CameraHelper, Matrix4, type Mesh, PerspectiveCamera, Vector3 } from 'three';

export interface UVProjectorOptions {
  /** In the frame of what it hangs under, as the target; both can also be set later, as with any camera. */
  position?: [x: number, y: number, z: number];
  target?: [x: number, y: number, z: number];
  /** What counts as upwards in the picture. */
  up?: [x: number, y: number, z: number];
  fov?: number;
  /** Of the whole picture. */
  aspect?: number;
  near?: number;
  far?: number;
  /** The part of the picture that is thrown, in shares from its upper left corner. */
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  flipX?: boolean;
  /** Draws where the picture is thrown. */
  debug?: boolean;
}

/** Beyond the picture's edges, vertices still count, so that triangles at the edge are whole. */
const MARGIN = 1.2;

const place = new Vector3();
const toClip = new Matrix4();

/** Throws a part of a picture onto meshes, by writing where each vertex lies in it. */
export class UVProjector extends PerspectiveCamera {
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
  readonly flipX: boolean;
  readonly debugView?: CameraHelper;

  /** `mark` tells this projector's vertices from those of others. */
  constructor(
    options: UVProjectorOptions,
    readonly mark: number,
  ) {
    const { left = 0, right = 1, top = 0, bottom = 1, aspect, fov, near, far } = options;
    const width = right - left;
    const height = bottom - top;
    super(fov || 30, ((aspect || 1) * width) / height, near || 0.5, far || 3);
    this.left = left;
    this.top = top;
    this.width = width;
    this.height = height;
    this.flipX = options.flipX ?? false;
    const { position = [0, 0, 0], target, up = [0, 1, 0] } = options;
    this.position.set(...position);
    this.up.set(...up);
    if (target) {
      toClip.lookAt(this.position, place.set(...target), this.up);
      this.quaternion.setFromRotationMatrix(toClip);
    }
    if (options.debug) {
      this.debugView = new CameraHelper(this);
      // It hangs beside the projector, not in the world.
      this.debugView.matrix = this.matrix;
    }
  }

  updateProjector(meshes: Iterable<Mesh>): void {
    this.updateWorldMatrix(true, false);
    this.updateProjectionMatrix();
    for (const mesh of meshes) {
      // Inverted here: a camera's own inverse leaves out the scale of what it hangs under.
      toClip.copy(this.matrixWorld).invert().premultiply(this.projectionMatrix).multiply(mesh.matrixWorld);
      this.createUVs(mesh, toClip);
    }
  }

  /** The first projector to claim a vertex keeps it. */
  createUVs({ geometry }: Mesh, matrix: Matrix4): void {
    const { position, uv, decalsMask, decalsProjector } = geometry.attributes as Record<
      string,
      BufferAttribute
    >;
    for (let i = 0; i < position!.count; i++) {
      if (decalsMask!.array[i]) continue;
      place.fromBufferAttribute(position!, i).applyMatrix4(matrix);
      if (Math.abs(place.x) >= MARGIN || Math.abs(place.y) >= MARGIN || Math.abs(place.z) >= 1) continue;
      const u = (0.5 * place.x + 0.5) * this.width + this.left;
      const v = 1 - ((0.5 - 0.5 * place.y) * this.height + this.top);
      uv!.setXY(i, this.flipX ? 1 - u : u, v);
      decalsMask!.array[i] = 1;
      decalsProjector!.array[i] = this.mark;
    }
  }
}
