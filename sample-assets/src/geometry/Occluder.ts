/*
 * Tells how far a ray gets before it meets a mesh. The constructor copies the triangles and halves
 * them repeatedly, which gives a binary tree of boxes in flat arrays; the mesh is not needed
 * afterwards. `follow` walks the tree with a stack and passes over boxes that the ray misses or
 * that begin beyond the nearest hit so far. `isNear` is a cheaper question that looks at the
 * outermost box alone.
 */
import { positionOf, type TriangleMesh } from './TriangleMesh';

const LEAF = 4;

/** Triangles in a tree of boxes, to find quickly what a ray meets. */
export class Occluder {
  /** Six numbers a box: the least and the greatest x, y and z. */
  private readonly boxes: Float32Array;
  /** Two numbers a box: the boxes inside it, or for a leaf the first triangle as -1 - n, and the one after the last. */
  private readonly links: Int32Array;
  /** Nine numbers a triangle: a corner and the two edges from there. */
  private readonly triangles: Float32Array;
  /**
   * Shared by all calls of `follow`. Each level of the tree leaves at most one box waiting, and
   * halving by count keeps the levels few, so 96 places are plenty.
   */
  private readonly stack = new Int32Array(96);

  constructor(mesh: TriangleMesh) {
    const count = mesh.index.length / 3;
    const corners = new Float32Array(count * 9);
    mesh.index.forEach((vertex, i) => {
      corners.set(positionOf(mesh, vertex), 3 * i);
    });
    const middles = new Float32Array(count * 3);
    // These are sums of three corners, so three times the true middles; they serve only for
    // sorting, where the factor does not matter.
    for (let i = 0; i < count; i++)
      for (let k = 0; k < 3; k++)
        middles[3 * i + k] = corners[9 * i + k]! + corners[9 * i + 3 + k]! + corners[9 * i + 6 + k]!;
    const order = new Uint32Array(count).map((_, i) => i);
    const boxes: number[] = [];
    const links: number[] = [];
    const build = (from: number, to: number): number => {
      // Both lists get their entry before the children are built, so one number fits both and the
      // root is box 0.
      const box = links.length / 2;
      const low = [Infinity, Infinity, Infinity];
      const high = [-Infinity, -Infinity, -Infinity];
      // Each box begins as a leaf. The first link is negative even for triangle 0, so it cannot be
      // taken for a box number: triangles 4 to 7 give -5 and 8.
      links.push(-1 - from, to);
      for (let i = from; i < to; i++)
        for (let k = 0; k < 9; k++) {
          const value = corners[9 * order[i]! + k]!;
          if (value < low[k % 3]!) low[k % 3] = value;
          if (value > high[k % 3]!) high[k % 3] = value;
        }
      boxes.push(...low, ...high);
      if (to - from <= LEAF) return box;
      const sizes = high.map((value, k) => value - low[k]!);
      const axis = sizes.indexOf(Math.max(...sizes));
      // `subarray` shares its memory with `order`, so this sorts the range in place, along the
      // longest side of the box.
      order.subarray(from, to).sort((a, b) => middles[3 * a + axis]! - middles[3 * b + axis]!);
      // Halving by count leaves neither side empty, even when all middles coincide, so the
      // recursion ends: 9 triangles become 4 and 5.
      const middle = (from + to) >> 1;
      links[2 * box] = build(from, middle);
      links[2 * box + 1] = build(middle, to);
      return box;
    };
    build(0, count);
    this.boxes = Float32Array.from(boxes);
    this.links = Int32Array.from(links);
    this.triangles = new Float32Array(count * 9);
    // Stored in the order of the tree, so that the triangles of a leaf lie side by side.
    order.forEach((triangle, i) => {
      for (let k = 0; k < 9; k++)
        this.triangles[9 * i + k] =
          corners[9 * triangle + k]! - (k < 3 ? 0 : corners[9 * triangle + (k % 3)]!);
    });
  }

  /** Whether anything can lie within reach of a point. */
  isNear(x: number, y: number, z: number, reach: number): boolean {
    // Takes the first six numbers, the root box. For an empty mesh it runs from Infinity to
    // -Infinity, and nothing is near.
    const [x0, y0, z0, x1, y1, z1] = this.boxes as unknown as [
      number,
      number,
      number,
      number,
      number,
      number,
    ];
    return (
      x > x0 - reach && x < x1 + reach && y > y0 - reach && y < y1 + reach && z > z0 - reach && z < z1 + reach
    );
  }

  /** How far a ray gets, at most `far`. */
  follow(x: number, y: number, z: number, dx: number, dy: number, dz: number, far: number): number {
    const { boxes, links, triangles, stack } = this;
    const [ix, iy, iz] = [1 / dx, 1 / dy, 1 / dz];
    let reach = far;
    let top = 1;
    stack[0] = 0;
    while (top) {
      const box = stack[--top]!;
      const b = 6 * box;
      const x1 = (boxes[b]! - x) * ix;
      const x2 = (boxes[b + 3]! - x) * ix;
      const y1 = (boxes[b + 1]! - y) * iy;
      const y2 = (boxes[b + 4]! - y) * iy;
      const z1 = (boxes[b + 2]! - z) * iz;
      const z2 = (boxes[b + 5]! - z) * iz;
      const enter = Math.max(Math.min(x1, x2), Math.min(y1, y2), Math.min(z1, z2));
      const leave = Math.min(Math.max(x1, x2), Math.max(y1, y2), Math.max(z1, z2));
      // A ray along a face of the box can give NaN here, from zero times Infinity. NaN fails all
      // three tests, so such a box is searched and not skipped.
      if (leave < 0 || enter > leave || enter > reach) continue;
      const first = links[2 * box]!;
      const second = links[2 * box + 1]!;
      if (first >= 0) {
        stack[top++] = first;
        stack[top++] = second;
        continue;
      }
      for (let t = 9 * (-1 - first); t < 9 * second; t += 9) {
        const ux = triangles[t + 3]!;
        const uy = triangles[t + 4]!;
        const uz = triangles[t + 5]!;
        const vx = triangles[t + 6]!;
        const vy = triangles[t + 7]!;
        const vz = triangles[t + 8]!;
        const hx = dy * vz - dz * vy;
        const hy = dz * vx - dx * vz;
        const hz = dx * vy - dy * vx;
        const determinant = ux * hx + uy * hy + uz * hz;
        // Near zero the ray runs parallel to the triangle. The sign is ignored, so triangles are
        // met from both sides.
        if (Math.abs(determinant) < 1e-12) continue;
        const sx = x - triangles[t]!;
        const sy = y - triangles[t + 1]!;
        const sz = z - triangles[t + 2]!;
        // `u` and `v` are the shares of the two edges at the meeting point, which is inside if
        // neither is negative and their sum is at most 1.
        const u = (sx * hx + sy * hy + sz * hz) / determinant;
        if (u < 0 || u > 1) continue;
        const qx = sy * uz - sz * uy;
        const qy = sz * ux - sx * uz;
        const qz = sx * uy - sy * ux;
        const v = (dx * qx + dy * qy + dz * qz) / determinant;
        if (v < 0 || u + v > 1) continue;
        const distance = (vx * qx + vy * qy + vz * qz) / determinant;
        // Measured in lengths of the direction, so it is a true distance only for a direction of
        // length 1. A smaller `reach` also rules out more boxes.
        if (distance > 0 && distance < reach) reach = distance;
      }
    }
    return reach;
  }
}
