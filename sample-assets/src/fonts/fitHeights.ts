import type { Face, Outline } from './Face';

/** A flat part of an outline: the upper or lower side of a bar, or the end of a bow. */
interface Edge {
  isTop: boolean;
  y: number;
  length: number;
  left: number;
  right: number;
}
/** A height in ems, and the height in pixels that it moves to. */
type Knot = [height: number, pixels: number];

/** Steeper than this a line is no edge. */
const FLAT = 0.18;
const SHORTEST_EDGE = 0.02;
/** Edges this close are one. */
const SAME_EDGE = 0.02;
/** Edges this close to a common height of all letters belong to it. */
const SAME_HEIGHT = 0.018;
const THICKEST_BAR = 0.2;
/** A letter may be pressed together by this much to keep its middle bar sharp. */
const STRONGEST_PRESS = 0.45;

function findEdges({ contours }: Outline): Edge[] {
  let area = 0;
  const lines: { y: number; low: number; high: number; left: number; right: number; direction: number }[] =
    [];
  for (const contour of contours) {
    contour.forEach(([x0, y0], i) => {
      const [x1, y1] = contour[(i + 1) % contour.length]!;
      area += x0 * y1 - x1 * y0;
      if (Math.abs(y1 - y0) >= FLAT * Math.abs(x1 - x0)) return;
      lines.push({
        y: (y0 + y1) / 2,
        low: Math.min(y0, y1),
        high: Math.max(y0, y1),
        left: Math.min(x0, x1),
        right: Math.max(x0, x1),
        direction: Math.sign(x1 - x0),
      });
    });
  }
  lines.sort((a, b) => a.y - b.y);
  const topDirection = area < 0 ? 1 : -1;
  const edges: Edge[] = [];
  for (const isTop of [true, false]) {
    let edge: Edge | undefined;
    let last = 0;
    for (const line of lines) {
      if ((line.direction === topDirection) !== isTop) continue;
      const y = isTop ? line.high : line.low;
      if (!edge || line.y - last > SAME_EDGE) {
        edge = { isTop, y, length: 0, left: line.left, right: line.right };
        edges.push(edge);
      }
      last = line.y;
      edge.length += line.right - line.left;
      edge.left = Math.min(edge.left, line.left);
      edge.right = Math.max(edge.right, line.right);
      edge.y = isTop ? Math.max(edge.y, y) : Math.min(edge.y, y);
    }
  }
  return edges.filter(({ length }) => length > SHORTEST_EDGE);
}

function isBar(top: Edge, bottom: Edge): boolean {
  const thickness = top.y - bottom.y;
  const overlap = Math.min(top.right, bottom.right) - Math.max(top.left, bottom.left);
  return (
    thickness > 0 &&
    thickness < THICKEST_BAR &&
    Math.min(top.length, bottom.length) > 0.05 &&
    overlap > 0.4 * Math.min(top.right - top.left, bottom.right - bottom.left)
  );
}

/** Pairs the sides of bars, thinnest first. Each side belongs to one bar. */
function findBars(edges: Edge[]): [bottom: Edge, top: Edge][] {
  const pairs: [Edge, Edge][] = [];
  for (const top of edges)
    if (top.isTop)
      for (const bottom of edges) if (!bottom.isTop && isBar(top, bottom)) pairs.push([bottom, top]);
  pairs.sort((a, b) => a[1].y - a[0].y - (b[1].y - b[0].y));
  const used = new Set<Edge>();
  return pairs.filter((pair) => {
    if (pair.some((edge) => used.has(edge))) return false;
    for (const edge of pair) used.add(edge);
    return true;
  });
}

/** Thick bars end near a pixel's edge, or leave a shade that can be seen. */
function fitThickness(pixels: number): number {
  const whole = Math.floor(pixels);
  const rest = pixels - whole;
  if (whole < 1 || rest < 0.16 || rest >= 0.84) return pixels;
  return whole + (rest < 0.5 ? 0.16 : 0.84);
}

/** Straight between the knots, and unchanged in scale outside. */
function stretch(y: number, knots: Knot[], size: number): number {
  if (!knots.length) return y * size;
  const next = knots.findIndex(([height]) => y <= height);
  if (next <= 0) {
    const [height, pixels] = knots.at(next)!;
    return pixels + (y - height) * size;
  }
  const [a, fromPixels] = knots[next - 1]!;
  const [b, toPixels] = knots[next]!;
  return fromPixels + ((y - a) / (b - a)) * (toPixels - fromPixels);
}

const inOrder = (knots: Knot[]): Knot[] =>
  knots.sort((a, b) => a[0] - b[0]).filter(([height], i) => i === 0 || height - knots[i - 1]![0] > 1e-4);

const isTooTight = (knots: Knot[], size: number): boolean =>
  knots.some(
    ([height, pixels], i) =>
      i > 0 && pixels - knots[i - 1]![1] < (height - knots[i - 1]![0]) * size * STRONGEST_PRESS,
  );

/** Heights that all letters share, and that lie on whole pixels. */
const commonHeights = (face: Face): number[] => [
  face.reach('p').bottom,
  0,
  face.reach('x').top,
  face.reach('H').top,
];

/**
 * Moves heights in ems to pixels such that bars and bows fill whole rows: small letters stay sharp.
 * Everything between them is stretched in proportion.
 */
export function fitHeights(face: Face, outline: Outline, size: number): (y: number) => number {
  const heights = commonHeights(face);
  const common = ({ y }: Edge) => heights.find((height) => Math.abs(height - y) <= SAME_HEIGHT);
  const fit = (height: number) => Math.round(height * size);
  const edges = findEdges(outline);
  const bars = findBars(edges);
  const knots: Knot[] = [];
  const middleBars: { bottom: number; top: number; thickness: number }[] = [];
  for (const [bottom, top] of bars) {
    const thickness = fitThickness((top.y - bottom.y) * size);
    const below = common(bottom);
    const above = common(top);
    if (below !== undefined) knots.push([bottom.y, fit(below)], [top.y, fit(below) + thickness]);
    else if (above !== undefined) knots.push([bottom.y, fit(above) - thickness], [top.y, fit(above)]);
    else middleBars.push({ bottom: bottom.y, top: top.y, thickness });
  }
  const sides = new Set(bars.flat());
  for (const edge of edges) {
    const height = sides.has(edge) ? undefined : common(edge);
    if (height !== undefined) knots.push([edge.y, fit(height)]);
  }
  let fitted = inOrder(knots);
  const usual = heights.map((height): Knot => [height, fit(height)]);
  for (const { bottom, top, thickness } of middleBars) {
    const around = fitted.length ? fitted : usual;
    const centre = (stretch(bottom, around, size) + stretch(top, around, size)) / 2;
    const row = Math.floor(centre);
    const low =
      thickness <= 1
        ? Math.min(Math.max(centre - thickness / 2, row), row + 1 - thickness)
        : Math.round(centre - thickness / 2);
    const next = inOrder([...fitted, [bottom, low], [top, low + thickness]]);
    if (!isTooTight(next, size)) fitted = next;
  }
  return (y) => stretch(y, fitted, size);
}
