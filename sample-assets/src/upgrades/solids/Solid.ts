import type { Vec3 } from '../../geometry/vector';
import type { Matrix } from './placement';

/** Triangles of all solids of a part. */
export class PartMesh {
  readonly positions: number[] = [];
  readonly normals: number[] = [];
  /** Along u. */
  readonly tangents: number[] = [];
  readonly uvs: number[] = [];
  readonly index: number[] = [];
  /** Of each triangle. */
  readonly materials: number[] = [];
  readonly solids: number[] = [];
  /** What each solid was turned about on a lathe, if it was: a point, and a direction. */
  readonly axes: ([point: Vec3, direction: Vec3] | undefined)[] = [];
}

/** One solid in the making, in coordinates of its own. */
export class Solid {
  constructor(
    private readonly mesh: PartMesh,
    readonly matrix: Matrix,
    private readonly material: number,
  ) {}

  addVertex([x, y, z]: Vec3, normal: Vec3, tangent: Vec3, u: number, v: number): number {
    const { mesh, matrix: m } = this;
    for (let row = 0; row < 12; row += 4) {
      mesh.positions.push(m[row]! * x + m[row + 1]! * y + m[row + 2]! * z + m[row + 3]!);
      mesh.normals.push(m[row]! * normal[0] + m[row + 1]! * normal[1] + m[row + 2]! * normal[2]);
      mesh.tangents.push(m[row]! * tangent[0] + m[row + 1]! * tangent[1] + m[row + 2]! * tangent[2]);
    }
    mesh.uvs.push(u, v);
    return mesh.uvs.length / 2 - 1;
  }

  addTriangle(a: number, b: number, c: number): void {
    const { mesh } = this;
    mesh.index.push(a, b, c);
    mesh.materials.push(this.material);
    mesh.solids.push(mesh.axes.length - 1);
  }

  addQuad(a: number, b: number, c: number, d: number): void {
    this.addTriangle(a, b, c);
    this.addTriangle(a, c, d);
  }

  /** A piece of it that stands elsewhere. */
  at(matrix: Matrix): Solid {
    return new Solid(this.mesh, matrix, this.material);
  }
}
