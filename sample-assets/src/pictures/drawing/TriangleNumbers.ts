import type { MeshRange } from '../scene/MeshSet';

/** Numbers the triangles of some meshes, one after another. */
export class TriangleNumbers<Mesh extends MeshRange> {
  readonly count: number;
  private readonly owners: Uint16Array;
  private readonly firstNumbers: number[] = [];

  constructor(private readonly meshes: Mesh[]) {
    this.count = meshes.reduce((sum, { indexCount }) => sum + indexCount / 3, 0);
    this.owners = new Uint16Array(this.count);
    let number = 0;
    meshes.forEach(({ indexCount }, i) => {
      this.firstNumbers.push(number);
      this.owners.fill(i, number, number + indexCount / 3);
      number += indexCount / 3;
    });
  }

  getMesh(number: number): Mesh {
    return this.meshes[this.owners[number]!]!;
  }

  /** The place of its first corner in the index. */
  getTriangle(number: number): number {
    const owner = this.owners[number]!;
    return this.meshes[owner]!.firstIndex + (number - this.firstNumbers[owner]!) * 3;
  }
}
