/*
 * Carries a round or flattened section along a path into a solid. makeRings gives each path point
 * a frame: the direction ahead, two directions across, a radius and the length so far. addTube
 * sets vertices round each ring, joins neighbouring rings with quads and closes the ends with a
 * disc or, for a pipe, a rim between the walls. Surfaces and ends add vertices of their own, as
 * their normals differ where they meet.
 */
import {
  add,
  addScaled,
  cross,
  distance,
  dot,
  normalize,
  scale,
  subtract,
  type Vec3,
} from '../../geometry/vector';
import type { PartNode } from '../design';
import { followPath, refinePath } from './path';
import type { Solid } from './Solid';

/** One section of the tube. */
interface Ring {
  at: Vec3;
  ahead: Vec3;
  /** Two directions across. */
  up: Vec3;
  side: Vec3;
  radius: number;
  /** Length of the tube up to here. */
  along: number;
}

/** Points on a wave of a hose. */
const RIB_STEPS = 8;

function makeRings(path: NonNullable<PartNode['tube']>, { radius = 0, smooth, ribs }: PartNode): Ring[] {
  const points = followPath(path, smooth);
  // Ribs need closer points than the path may have: a rib length of 0.4 asks for one at least
  // every 0.05.
  const line = ribs ? refinePath(points, ribs[0] / RIB_STEPS) : points;
  const radii = [radius].flat();
  let up: Vec3 | undefined;
  let along = 0;
  return line.map(({ at, share }, i) => {
    const before = line[Math.max(0, i - 1)]!;
    const ahead = normalize(subtract((line[i + 1] ?? line[i]!).at, before.at));
    // Any direction across will do to start with. A nearly upright path takes x instead of y,
    // since the cross product would otherwise come close to zero.
    up ??= normalize(cross(ahead, Math.abs(ahead[1]) < 0.9 ? [0, 1, 0] : [1, 0, 0]));
    // Carried on from the ring before, less its part along the new direction. Chosen anew for each
    // ring, it could flip and twist the tube, so the rings must be made in order.
    up = normalize(addScaled(up, ahead, -dot(up, ahead)));
    along += distance(at, before.at);

    // Radii are spread evenly over the path: of three, share 0.75 gives place 1.5, halfway between
    // the second and the third.
    const place = share * (radii.length - 1);
    const k = Math.min(radii.length - 1, Math.floor(place));
    const next = radii[k + 1] ?? radii[k]!;
    const plain = radii[k]! + (next - radii[k]!) * (place - k);
    // The second number of `ribs` is the full depth, so the radius swings by half of it either
    // way, starting at its widest.
    const wave = ribs ? ribs[1] * Math.cos((along / ribs[0]) * 2 * Math.PI) * 0.5 : 0;
    return { at, ahead, up, side: cross(ahead, up), radius: plain + wave, along };
  });
}

/** A round section carried along a path. With a `wall` it is a pipe with open ends. */
export function addTube(solid: Solid, path: NonNullable<PartNode['tube']>, node: PartNode): void {
  const { wall, steps = 24, flat = 1 } = node;
  const rings = makeRings(path, node);
  // One more than the steps: the last angle meets the first in place but has its own length round
  // the tube.
  const angles = Array.from({ length: steps + 1 }, (_, k) => (k / steps) * 2 * Math.PI);
  const across = ({ up, side }: Ring, x: number, y: number) => add(scale(up, x), scale(side, y));
  const tangentAt = (ring: Ring, angle: number) => across(ring, -Math.sin(angle), Math.cos(angle));
  const join = (from: number[], to: number[]) => {
    for (let k = 0; k < steps; k++) solid.addQuad(from[k]!, from[k + 1]!, to[k + 1]!, to[k]!);
  };

  const addSurface = (inset: number, facing: number) => {
    const rows = rings.map((ring, i) => {
      const before = rings[Math.max(0, i - 1)]!;
      const after = rings[i + 1] ?? ring;
      // Where the tube widens, normals lean back towards its start. Rings with no length between
      // them divide by 1.
      const slope = (after.radius - before.radius) / (after.along - before.along || 1);
      return angles.map((angle) => {
        const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
        const radius = ring.radius - inset;
        // `flat` moves to the other axis here, as the normal of an ellipse needs: a section
        // squeezed along `side` has normals that turn towards `side`.
        const normal = addScaled(across(ring, cos * flat, sin), ring.ahead, -slope);
        return solid.addVertex(
          add(ring.at, across(ring, cos * radius, sin * flat * radius)),
          scale(normal, facing),
          tangentAt(ring, angle),
          angle * ring.radius,
          ring.along,
        );
      });
    });
    for (let i = 1; i < rows.length; i++) join(rows[i - 1]!, rows[i]!);
  };
  const addEnd = (ring: Ring, facing: number) => {
    const circle = (radius: number) =>
      angles.map((angle) =>
        solid.addVertex(
          add(ring.at, across(ring, Math.cos(angle) * radius, Math.sin(angle) * radius * flat)),
          scale(ring.ahead, facing),
          tangentAt(ring, angle),
          angle * radius,
          radius,
        ),
      );
    // Without a wall the inner circle shrinks to the centre, and the rim becomes a full disc.
    join(circle(ring.radius), circle(wall ? ring.radius - wall : 0));
  };

  addSurface(0, 1);
  if (wall) addSurface(wall, -1);
  addEnd(rings[0]!, -1);
  addEnd(rings.at(-1)!, 1);
}
