import { clamp, type Vec2 } from '../../geometry/vector';
import type { Corner } from '../design';

/** Where a bevel wider than a corner's rounding meets itself. */
interface Tip {
  corner: Vec2;
  /** How far it moves in for each unit of bevel. */
  move: Vec2;
  rounding: number;
}

export interface OutlinePoint {
  x: number;
  y: number;
  /** Outwards, for an outline that runs against the clock. */
  nx: number;
  ny: number;
  /** Length of the line up to here. */
  along: number;
  tip?: Tip;
}

/** A short straight piece. Its neighbours have normals of their own, so that edges can be sharp or round. */
export type OutlinePiece = [from: OutlinePoint, to: OutlinePoint];

interface RingPoint {
  x: number;
  y: number;
  /** On a rounded corner. */
  normal?: Vec2;
  /** The next piece belongs to the same corner. */
  bends?: boolean;
  tip?: Tip;
}

const LEAST_TURN = 0.02;
const LEAST_LENGTH = 1e-7;
/** Radians for each step of a rounding; large ones show their corners. */
const stepOf = (radius: number) => (radius > 0.08 ? 0.16 : 0.42);

/** `before` and `after` are the neighbours; the rounding never takes more than half of the way to them. */
function roundCorner([x, y]: Corner, before: Corner, after: Corner, radius: number): RingPoint[] {
  const [ax, ay, bx, by] = [before[0] - x, before[1] - y, after[0] - x, after[1] - y];
  const [toBefore, toAfter] = [Math.hypot(ax, ay), Math.hypot(bx, by)];
  if (radius <= 0 || toBefore < 1e-9 || toAfter < 1e-9) return [{ x, y }];
  const turn = Math.acos(clamp(-(ax * bx + ay * by) / (toBefore * toAfter), -1, 1));
  if (turn < LEAST_TURN) return [{ x, y }];

  const half = Math.tan(turn / 2);
  const cut = Math.min(radius * half, toBefore * 0.499, toAfter * 0.499);
  const rounding = cut / half;
  const side = Math.sign(ax * by - ay * bx) || 1;
  const normal: Vec2 = [(side * ay) / toBefore, (-side * ax) / toBefore];
  const centre: Vec2 = [
    x + (ax / toBefore) * cut - normal[0] * rounding,
    y + (ay / toBefore) * cut - normal[1] * rounding,
  ];
  const start = Math.atan2(normal[1], normal[0]);

  const [ux, uy] = [by / toAfter - ay / toBefore, ax / toBefore - bx / toAfter];
  const factor = 2 / (ux * ux + uy * uy);
  const tip: Tip | undefined =
    side < 0 ? { corner: [x, y], move: [ux * factor, uy * factor], rounding } : undefined;

  const steps = clamp(Math.ceil(turn / stepOf(rounding)), 1, 12);
  return Array.from({ length: steps + 1 }, (_, i) => {
    const angle = start - (side * turn * i) / steps;
    const [nx, ny] = [Math.cos(angle), Math.sin(angle)];
    return {
      x: centre[0] + nx * rounding,
      y: centre[1] + ny * rounding,
      normal: [nx, ny],
      bends: i < steps,
      tip,
    };
  });
}

/** Turns corners into short pieces. Those without a radius of their own are rounded over `edge`. */
export function drawOutline(corners: Corner[], isClosed: boolean, edge = 0): OutlinePiece[] {
  const count = corners.length;
  const ring = corners.flatMap((corner, i): RingPoint[] => {
    const isEnd = !isClosed && (i === 0 || i === count - 1);
    if (isEnd) return [{ x: corner[0], y: corner[1] }];
    return roundCorner(
      corner,
      corners[(i + count - 1) % count]!,
      corners[(i + 1) % count]!,
      corner[2] ?? edge,
    );
  });
  const pieces: OutlinePiece[] = [];
  let along = 0;
  for (let i = 0; i < (isClosed ? ring.length : ring.length - 1); i++) {
    const from = ring[i]!;
    const to = ring[(i + 1) % ring.length]!;
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    const length = Math.hypot(dx, dy);
    if (length < LEAST_LENGTH) continue;
    const straight: Vec2 = [dy / length, -dx / length];
    /** On a rounded corner that of the arc, on the side where the piece has its own. */
    const normalOf = ({ normal }: RingPoint): Vec2 => {
      if (!from.bends || !from.normal || !normal) return straight;
      const side = from.normal[0] * straight[0] + from.normal[1] * straight[1] < 0 ? -1 : 1;
      return [normal[0] * side, normal[1] * side];
    };
    const point = (at: RingPoint, distance: number): OutlinePoint => {
      const [nx, ny] = normalOf(at);
      return { x: at.x, y: at.y, nx, ny, along: distance, tip: at.tip };
    };
    pieces.push([point(from, along), point(to, along + length)]);
    along += length;
  }
  return pieces;
}
