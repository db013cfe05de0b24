/*
 * Turns a profile of radius and height round the y axis; each piece becomes a band of quads with
 * its own vertices and normals, so edges can stay sharp.
 */
import type { Vec3 } from '../../geometry/vector';
import type { Corner, PartNode } from '../design';
import { drawOutline, type OutlinePoint } from './outline';
import type { Solid } from './Solid';

/** A profile turned round the y axis, open at both ends. u is the way round where it is widest. */
export function addLathe(solid: Solid, profile: Corner[], { edge = 0.012, steps }: PartNode): void {
  const widest = Math.max(...profile.map(([radius]) => radius));
  // Wider parts get more steps: a radius of 0.2 gives 46.
  const count = steps ?? Math.round(28 + widest * 90);
  for (const piece of drawOutline(profile, false, edge)) {
    let last: number[] = [];
    // Runs to `count` itself: the last pair lies on the first but has the full way round as its u.
    for (let i = 0; i <= count; i++) {
      const angle = (i / count) * 2 * Math.PI;
      const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
      const around = (radius: number, height: number): Vec3 => [radius * cos, height, -radius * sin];
      const next = piece.map(({ x, y, nx, ny, along }: OutlinePoint) =>
        solid.addVertex(around(x, y), around(nx, ny), [-sin, 0, -cos], angle * widest, along),
      );
      if (i) solid.addQuad(last[0]!, next[0]!, next[1]!, last[1]!);
      last = next;
    }
  }
}
