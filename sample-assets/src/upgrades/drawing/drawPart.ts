/*
 * Builds a part's mesh, places it before the eye and averages several slightly shifted renderings
 * of it into one picture of light and cover. Each pass projects the vertices, finds the nearest
 * triangle for each pixel, shades the pixels through one shared `Spot`, draws lines over them and
 * adds its share to the sum. The centre line is tested at the end against the depths that the last
 * pass left behind.
 */
import { mix, type Vec3 } from '../../geometry/vector';
import { design, findPart, forTier, type PartNode, type View } from '../design';
import { buildPart } from '../solids/buildPart';
import { drawLines } from './drawLines';
import { halton, Lights } from './Lights';
import { MaterialTable } from './materials';
import { PlacedPart } from './PlacedPart';
import { rasterize, type Sight } from './rasterize';
import { Spot } from './Spot';

/**
 * In pixels of the drawing; the ends may lie outside it.
 */
export type Line = [x0: number, y0: number, x1: number, y1: number];

/** A part alone, on nothing. */
export interface PartDrawing {
  width: number;
  height: number;
  /** Light, not yet as it is shown; three for each pixel. */
  colours: Float32Array;
  /** How much of each pixel the part covers. */
  cover: Float32Array;
  /** The pieces of its centre line that it does not hide. */
  centreLine: Line[];
}

/** Draws a part as large as the full picture needs it. Tier 0 is the first one without its materials. */
export function drawPart(name: string, tier: number): PartDrawing {
  const { pictures, studio, pieces } = design;
  const { passes, shadow, full } = pictures;
  const description = findPart(name);
  const shownTier = tier || 1;
  const table = new MaterialTable(name, shownTier, tier === 0);
  // Building the mesh is what fills the table, through `numberOf`. The array itself stays the
  // same, so `Spot` and `drawLines` find each material under the number that its triangles carry.
  const mesh = buildPart(forTier<PartNode[]>(description.nodes, shownTier), pieces, table.numberOf);
  const view = forTier<View>(description.camera, shownTier);
  // Both sides of the box are multiples of this one length, which comes from the height of the
  // full picture.
  const unit = full.size[1] * (view.size ?? 1);
  const part = new PlacedPart(mesh, view, { width: full.box[0] * unit, height: full.box[1] * unit });

  const { width, height, vertexCount, positions } = part;
  const size = width * height;
  const picture = { width, height, nearness: new Float32Array(size), triangles: new Int32Array(size) };
  const normals = new Float32Array(size * 3);
  const colours = new Float32Array(size * 3);
  const drawing = { width, height, colours: new Float32Array(size * 3), cover: new Float32Array(size) };
  const sight: Sight = {
    x: new Float32Array(vertexCount),
    y: new Float32Array(vertexCount),
    nearness: new Float32Array(vertexCount),
  };
  const lights = new Lights(part, studio, shadow);
  const spot = new Spot(part, table.materials);

  for (let pass = 0; pass < passes; pass++) {
    lights.aim(pass, passes);
    // Each pass looks through another point of the pixels, which smooths the edges.
    const shift = { x: halton(pass + 1, 2) - 0.5, y: halton(pass + 1, 3) - 0.5 };
    for (let i = 0, k = 0; i < vertexCount; i++, k += 3) {
      const [x, y, nearness] = part.project([positions[k]!, positions[k + 1]!, positions[k + 2]!]);
      sight.x[i] = x + shift.x;
      sight.y[i] = y + shift.y;
      sight.nearness[i] = nearness;
    }
    // Nearness is one over distance, so 0 is infinitely far and anything in front of the eye beats
    // it. The -1 marks pixels that no triangle covers. Without both resets, the last pass would
    // show through.
    picture.nearness.fill(0);
    picture.triangles.fill(-1);
    rasterize(part.index, sight, picture);

    for (let at = 0; at < size; at++) {
      const triangle = picture.triangles[at]!;
      if (triangle < 0) continue;
      const column = at % width;
      const row = (at - column) / width;
      // The vertices were moved by `shift`, so the way back to the unmoved view subtracts it: with
      // a shift of 0.25, the middle of column 10 looks through 10.25.
      const { x, y } = part.lookThrough(column + 0.5 - shift.x, row + 0.5 - shift.y);
      spot.moveTo(triangle, x, y, 1 / picture.nearness[at]!);
      normals[at * 3] = spot.nx;
      normals[at * 3 + 1] = spot.ny;
      normals[at * 3 + 2] = spot.nz;
      lights.shine(spot, noiseAt(column, row, pass), colours, at * 3);
    }
    // Lines compare each pixel with its neighbours, so all normals of the pass have to be there
    // first. Bare pixels keep old normals, which `drawLines` does not read.
    drawLines(part, table.materials, studio.lines, { picture, normals, colours });
    for (let at = 0; at < size; at++) {
      if (picture.triangles[at]! < 0) continue;
      // A pixel that is covered in 4 of 16 passes ends with a cover of 0.25. Its colour is summed
      // in the same way and is thus already multiplied by the cover.
      drawing.cover[at]! += 1 / passes;
      for (let k = at * 3; k < at * 3 + 3; k++) drawing.colours[k]! += colours[k]! / passes;
    }
  }
  return { ...drawing, centreLine: part.centreLine ? findOpen(part, part.centreLine, picture) : [] };
}

/** Irrational steps never repeat: neighbours get numbers that lie far apart. */
function noiseAt(column: number, row: number, pass: number): { x: number; y: number } {
  // Both results lie from -0.5 up to but not including 0.5. Column 1, row 0, pass 0 gives about
  // 0.25 and 0.07.
  const x = column * 0.7548776662 + row * 0.569840291 + pass * 0.6180339887;
  const y = column * 0.569840291 + row * 0.7548776662 + pass * 0.3819660113;
  return { x: x - Math.floor(x) - 0.5, y: y - Math.floor(y) - 0.5 };
}

/** A line runs on beyond its two points, by twice their distance. */
const LINE_STEPS = 1500;

function findOpen(
  part: PlacedPart,
  [from, to]: [Vec3, Vec3],
  { width, height, nearness }: { width: number; height: number; nearness: Float32Array },
): Line[] {
  const isOpen = ([x, y, near]: Vec3) => {
    const [column, row] = [Math.floor(x), Math.floor(y)];
    const isOutside = column < 0 || row < 0 || column >= width || row >= height;
    // Beyond the picture nothing hides the line. That test has to come before the lookup, as a
    // column outside would read a pixel of another row.
    return near > 0 && (isOutside || near > nearness[row * width + column]!);
  };
  const lines: Line[] = [];
  let isDrawing = false;
  for (let i = 0; i <= LINE_STEPS; i++) {
    // Runs from -2 to 3: step 600 is `from` and step 900 is `to`, which leaves twice their
    // distance on either side.
    const point = part.project(mix(from, to, -2 + (5 * i) / LINE_STEPS));
    const wasDrawing = isDrawing;
    isDrawing = isOpen(point);
    if (!isDrawing) continue;
    // A straight line stays straight in the picture, so an unbroken run needs just its two ends,
    // and each further point replaces the second one. A hidden point ends the run, and the next
    // open one starts a new line.
    if (wasDrawing) lines.at(-1)!.splice(2, 2, point[0], point[1]);
    else lines.push([point[0], point[1], point[0], point[1]]);
  }
  return lines;
}
