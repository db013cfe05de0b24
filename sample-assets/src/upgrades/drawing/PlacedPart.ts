/*
 * Brings a mesh into camera space and works out the perspective that fits it into a box of pixels.
 * The constructor turns all vectors, measures the turned part, pushes it away from the camera at
 * the origin, and derives the focal length and picture size from its outline. Afterwards project
 * maps camera space to pixels, and lookThrough goes back from a pixel to a direction. Positions
 * end up relative to the camera, so code that wants them relative to the part's middle has to add
 * distance to z.
 */
import { add, normalize, scale, subtract, type Vec3 } from '../../geometry/vector';
import type { View } from '../design';
import type { PartMesh } from '../solids/Solid';

const RADIANS = Math.PI / 180;
const MARGIN = 4;

/** Distance of the camera, in half diagonals of the part. */
const DISTANCE = 4.5;

/** A part as the camera sees it, which looks along -z, and as large as just fits into a box of pixels. */
export class PlacedPart {
  readonly vertexCount: number;
  readonly triangleCount: number;
  readonly positions: Float32Array;
  readonly normals: Float32Array;
  readonly tangents: Float32Array;
  readonly uvs: Float32Array;
  readonly index: Uint32Array;
  readonly materials: Uint16Array;
  readonly solids: Uint16Array;
  readonly axes: ([point: Vec3, direction: Vec3] | undefined)[];
  readonly centreLine?: [Vec3, Vec3];
  /** Half of its diagonal. */
  readonly reach: number;
  /**
   * From the camera to the middle of the part, which lies at z = -distance.
   */
  readonly distance: number;

  /** Of the picture, with a margin. */
  readonly width: number;
  readonly height: number;
  /** Pixels for each unit at distance 1. */
  private readonly focal: number;
  private readonly middle: { x: number; y: number };

  /**
   * The order matters: the bounds need turned positions, the centre needs the bounds, and the
   * focal length needs positions that are already moved.
   */
  constructor(mesh: PartMesh, view: View, box: { width: number; height: number }) {
    this.vertexCount = mesh.uvs.length / 2;
    this.triangleCount = mesh.materials.length;
    this.uvs = Float32Array.from(mesh.uvs);
    this.index = Uint32Array.from(mesh.index);
    this.materials = Uint16Array.from(mesh.materials);
    this.solids = Uint16Array.from(mesh.solids);

    const turn = createTurn(view.from);
    const turnAll = (vectors: number[]) => {
      const turned = new Float32Array(vectors.length);
      for (let i = 0; i < vectors.length; i += 3)
        turned.set(turn([vectors[i]!, vectors[i + 1]!, vectors[i + 2]!]), i);
      return turned;
    };
    this.positions = turnAll(mesh.positions);
    this.normals = turnAll(mesh.normals);
    this.tangents = turnAll(mesh.tangents);

    const low: Vec3 = [Infinity, Infinity, Infinity];
    const high: Vec3 = [-Infinity, -Infinity, -Infinity];
    this.positions.forEach((value, i) => {
      low[i % 3] = Math.min(low[i % 3]!, value);
      high[i % 3] = Math.max(high[i % 3]!, value);
    });
    // Taken from the box along the camera's axes, so it changes with the view. No vertex is
    // farther than this from the box's middle; with the default distance all of them stay at least
    // 3.5 reaches in front of the camera.
    this.reach = Math.hypot(...subtract(high, low)) / 2;
    this.distance = (view.far ?? DISTANCE) * this.reach;
    const centre = add(scale(add(low, high), 0.5), [0, 0, this.distance]);
    const move = (point: Vec3) => subtract(turn(point), centre);
    // Points are turned and moved, directions just turned. A missing axis stays undefined, which
    // keeps the indices those of mesh.axes.
    this.axes = mesh.axes.map((axis) => axis && [move(axis[0]), normalize(turn(axis[1]))]);
    this.centreLine = view.axis?.map(move) as [Vec3, Vec3] | undefined;

    let [left, right, bottom, top] = [Infinity, -Infinity, Infinity, -Infinity];
    const { positions } = this;
    for (let i = 0; i < positions.length; i += 3) {
      for (let k = 0; k < 3; k++) positions[i + k]! -= centre[k]!;
      // Dividing by the depth gives the outline at distance 1. It must be measured for each
      // vertex, because perspective makes near parts larger than the box's own size suggests.
      const x = positions[i]! / -positions[i + 2]!;
      const y = positions[i + 1]! / -positions[i + 2]!;
      left = Math.min(left, x);
      right = Math.max(right, x);
      bottom = Math.min(bottom, y);
      top = Math.max(top, y);
    }
    // The tighter side decides. An outline 0.4 wide and 0.2 high in a box of 800 by 600 allows
    // 2000 and 3000, so 2000 is used and the picture is about 808 by 408 with its margins.
    this.focal = Math.min(box.width / (right - left), box.height / (top - bottom));
    this.width = Math.ceil((right - left) * this.focal) + 2 * MARGIN;
    this.height = Math.ceil((top - bottom) * this.focal) + 2 * MARGIN;
    // The pixel where the line of sight lands, which need not be the picture's centre. The left
    // and top extremes fall exactly on the margin.
    this.middle = { x: MARGIN - left * this.focal, y: MARGIN + top * this.focal };
  }

  /** On the picture, and 1 / distance. */
  project([x, y, z]: Vec3): Vec3 {
    // Points in front of the camera have negative z, so this is positive and grows as they come
    // closer. z must not be 0.
    const nearness = -1 / z;
    const scaled = this.focal * nearness;
    return [this.middle.x + x * scaled, this.middle.y - y * scaled, nearness];
  }

  /** What lies there at distance 1: to the right and upwards. */
  lookThrough(column: number, row: number): { x: number; y: number } {
    // Undoes project up to depth: multiplied by a point's distance along the line of sight, the
    // result is its x and y again.
    return { x: (column - this.middle.x) / this.focal, y: (this.middle.y - row) / this.focal };
  }
}

function createTurn([yaw, pitch, roll = 0]: View['from']): (vector: Vec3) => Vec3 {
  const [cosYaw, cosPitch, cosRoll] = [yaw, pitch, roll].map((angle) => Math.cos(angle * RADIANS)) as Vec3;
  const [sinYaw, sinPitch, sinRoll] = [yaw, pitch, roll].map((angle) => Math.sin(angle * RADIANS)) as Vec3;
  // Yaw about y, then pitch about x, then roll about z. Positive yaw brings the +x side towards
  // the camera, and a pitch of 90 turns [0, 1, 0] into [0, 0, 1], a view from above. Lengths are
  // kept, so normals and tangents can go through it too.
  return ([x, y, z]) => {
    const across = x * cosYaw - z * sinYaw;
    const deep = x * sinYaw + z * cosYaw;
    const above = y * cosPitch - deep * sinPitch;
    return [
      across * cosRoll - above * sinRoll,
      across * sinRoll + above * cosRoll,
      y * sinPitch + deep * cosPitch,
    ];
  };
}
