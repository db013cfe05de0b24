/*
 * Builds the track's meshes: road, walls, masts, bridges, signs and halos. The cars drive towards
 * -x, from `from` down to `to`, with the left side at +z. Long surfaces are ribbons whose pattern
 * repeats along the track, while small things take one flat colour from a spot in the picture. All
 * picture coordinates come from the `strips` that drawPicture fills, so the rows there and the
 * meshes here must change together.
 */
import type { Vec2, Vec3 } from '../../geometry/vector';
import { openLand } from '../meshes/openLand';
import { joinMeshes, makeDome, makeQuad, type PictureMesh } from '../meshes/panoramaMeshes';
import type { SceneParts } from '../meshes/scene';
import { haloSize, heightOfRow, strips } from './drawPicture';
import { finish, masts, settings, target, track } from './settings';

const { height: ground, walls, from, to, period } = track;
/** The road is laid in pieces, so that none is much longer than one sees. */
const PIECE = 89;
const FIELD = 230;
/** What hangs before something else needs so much air: from a hundred metres the camera tells no smaller distances apart. */
const CLEAR = 0.25;
/** The cars' noses are so far ahead of the place that the race counts with. */
const NOSE = 2;

const towardsDriver: Vec3 = [1, 0, 0];
const up: Vec3 = [0, 1, 0];

/** One spot of the picture for all corners. */
type Patch = [Vec2, Vec2, Vec2, Vec2];
const patch = (u: number, row: number): Patch => {
  const uv: Vec2 = [u, heightOfRow(row)];
  return [uv, uv, uv, uv];
};
const steel = patch(0.5, strips.steel.from + 4);
/**
 * Lamps fill only the first 128 of 4096 columns; 0.012 is column 49, well inside.
 */
const lampWhite = patch(0.012, strips.lamp.from + 4);
/**
 * Nine of the wall's 80 rows down is 0.89 of its height, within the painted band from 0.83 to
 * 0.95. Red and white take turns along the wall, so 0.5 must also fall on a red block.
 */
const redBand = patch(0.5, strips.wall.from + 9);

/** A strip along the track between two lines, each with its own place across the picture. */
interface Ribbon {
  /**
   * Rows are those of the picture, counted from its top.
   */
  sides: [a: { y: number; z: number; row: number }, b: { y: number; z: number; row: number }];
  normal: Vec3;
}

/**
 * Cuts each ribbon into quads no longer than PIECE, the last one ending exactly at `to`. The
 * picture's place follows from x alone, so neighbouring pieces share it at their joint and the
 * pattern runs on. It leaves the range from 0 to 1, so the picture has to repeat sideways.
 */
function layAlong(ribbons: Ribbon[]): PictureMesh[] {
  const meshes: PictureMesh[] = [];
  for (let start = from; start > to; start -= PIECE) {
    const end = Math.max(to, start - PIECE);
    for (const {
      sides: [a, b],
      normal,
    } of ribbons)
      meshes.push(
        makeQuad(
          [
            [start, a.y, a.z],
            [end, a.y, a.z],
            [end, b.y, b.z],
            [start, b.y, b.z],
          ],
          [
            [-start / period, heightOfRow(a.row)],
            [-end / period, heightOfRow(a.row)],
            [-end / period, heightOfRow(b.row)],
            [-start / period, heightOfRow(b.row)],
          ],
          normal,
        ),
      );
  }
  return meshes;
}

function makeRoad(): PictureMesh {
  // The rows run from left to right just as `paintRoad` is called for them. The fields beyond keep
  // the row of the edge they start from, which draws its colour out sideways to FIELD.
  const left = { y: ground, z: track.strip.left, row: strips.road.from };
  const right = { y: ground, z: track.strip.right, row: strips.road.to };
  return joinMeshes(
    layAlong([
      { sides: [left, right], normal: up },
      { sides: [left, { ...left, z: FIELD }], normal: up },
      { sides: [right, { ...right, z: -FIELD }], normal: up },
    ]),
  );
}

const makeWalls = (): PictureMesh[] =>
  [
    { z: walls.left, outwards: 1 },
    { z: walls.right, outwards: -1 },
  ].flatMap(({ z, outwards }) => {
    // `paintWall` fills the strip from the top down, so the foot takes the last row and the edge
    // the first. The cap on top reuses the edge's row.
    const foot = { y: ground, z, row: strips.wall.to };
    const edge = { y: ground + walls.height, z, row: strips.wall.from };
    return layAlong([
      { sides: [foot, edge], normal: [0, 0, -outwards] },
      { sides: [edge, { ...edge, z: z + 0.3 * outwards }], normal: up },
    ]);
  });

/** An upright board across the track, seen from both sides. */
const makeBoard = (x: number, [left, right]: Vec2, [low, high]: Vec2, uv: Patch): PictureMesh =>
  makeQuad(
    [
      [x, low, left],
      [x, low, right],
      [x, high, right],
      [x, high, left],
    ],
    uv,
    towardsDriver,
  );

/**
 * Two upright quads that cross, so that the post has some width from every side; it narrows to 0.6
 * at the top. `height` is a level in the scene, not a length above the ground.
 */
function makePost(x: number, z: number, height: number): PictureMesh[] {
  return [
    [0.14, 0],
    [0, 0.14],
  ].map(([alongX, alongZ]) =>
    makeQuad(
      [
        [x - alongX!, ground, z - alongZ!],
        [x + alongX!, ground, z + alongZ!],
        [x + alongX! * 0.6, height, z + alongZ! * 0.6],
        [x - alongX! * 0.6, height, z - alongZ! * 0.6],
      ],
      steel,
      towardsDriver,
    ),
  );
}

function eachMast(make: (x: number, z: number) => PictureMesh[]): PictureMesh[] {
  const meshes: PictureMesh[] = [];
  // Starts behind the cars' start, at 40, and steps the way they drive.
  for (let x = 40; x > to; x -= masts.every) for (const z of masts.z) meshes.push(...make(x, z));
  return meshes;
}

const makeMasts = () =>
  eachMast((x, z) => [
    ...makePost(x, z, masts.height),
    makeBoard(x, [z - 1.5, z + 1.5], [masts.height - 0.05, masts.height + 0.75], steel),
    ...[0, 1, 2, 3].flatMap((lamp) => {
      // Four lamps, 0.73 apart and 0.54 wide, leave gaps of 0.19. Each is made twice, CLEAR before
      // and CLEAR behind the steel, so that it shows from both sides.
      const middle = z - 1.1 + lamp * 0.73;
      return [CLEAR, -CLEAR].map((before) =>
        makeBoard(
          x + before,
          [middle - 0.27, middle + 0.27],
          [masts.height + 0.1, masts.height + 0.58],
          lampWhite,
        ),
      );
    }),
  ]);

function makeHalos(): PictureMesh {
  const radius = 4.2;
  const middle = masts.height + 0.35;
  // Rows count downwards but heights upwards, so the strip's last row is the lower edge. The
  // square is 128 by 128 pixels, the same one in which `drawAlpha` draws the glow.
  const [low, high] = [heightOfRow(strips.halo.to), heightOfRow(strips.halo.from)];
  const uv: Patch = [
    [0, low],
    [haloSize, low],
    [haloSize, high],
    [0, high],
  ];
  return joinMeshes(
    eachMast((x, z) => [
      makeBoard(x + 0.1, [z - radius, z + radius], [middle - radius, middle + radius], uv),
    ]),
  );
}

/** A white line across both lanes, a little above the road. */
function makeLine(x: number): PictureMesh {
  // Lifted by 0.015 so that the line and the road do not fight for the same depth.
  const [near, far, y] = [x + 0.15, x - 0.15, ground + 0.015];
  return makeQuad(
    [
      [near, y, walls.left - 0.8],
      [far, y, walls.left - 0.8],
      [far, y, walls.right + 0.8],
      [near, y, walls.right + 0.8],
    ],
    lampWhite,
    up,
  );
}

/** Spans the track where the half mile ends. */
function makeBridge(x: number): PictureMesh {
  // The posts stand a metre outside the walls. The coloured bands sit CLEAR nearer to the driver,
  // who comes from greater x.
  const [left, right] = [walls.left + 1, walls.right - 1];
  return joinMeshes([
    ...makePost(x, left, 8),
    ...makePost(x, right, 8),
    makeBoard(x, [left, right], [6.2, 8], steel),
    makeBoard(x + CLEAR, [left - 0.5, right + 0.5], [6.5, 7.2], redBand),
    makeBoard(x + CLEAR, [left - 0.5, right + 0.5], [7.45, 7.6], lampWhite),
  ]);
}

/** Strokes of the boards' letters, in fifths of their height: [left, right, low, high], with the width of each. */
const GLYPHS: Record<string, { width: number; strokes: [number, number, number, number][] }> = {
  '1': {
    width: 1.9,
    strokes: [
      [0.9, 1.9, 0, 5],
      [0, 0.9, 3.7, 4.6],
    ],
  },
  '2': {
    width: 3,
    strokes: [
      [0, 3, 4.1, 5],
      [2.1, 3, 2.9, 4.1],
      [0, 3, 2, 2.9],
      [0, 0.9, 0.9, 2],
      [0, 3, 0, 0.9],
    ],
  },
  '3': {
    width: 3,
    strokes: [
      [0, 3, 4.1, 5],
      [2.1, 3, 0.9, 4.1],
      [0.6, 2.1, 2.05, 2.95],
      [0, 3, 0, 0.9],
    ],
  },
  '0': {
    width: 3,
    strokes: [
      [0, 3, 4.1, 5],
      [0, 0.9, 0.9, 4.1],
      [2.1, 3, 0.9, 4.1],
      [0, 3, 0, 0.9],
    ],
  },
  m: {
    width: 4,
    strokes: [
      [0, 0.8, 0, 3.4],
      [1.6, 2.4, 0, 2.6],
      [3.2, 4, 0, 3.4],
      [0.8, 3.2, 2.6, 3.4],
    ],
  },
};
/**
 * In fifths of the letters' height too, like the strokes.
 */
const GAP = 0.7;

function write(text: string, x: number, middle: number, low: number, size: number): PictureMesh[] {
  // Each letter needs an entry in GLYPHS; one without it would throw below.
  const letters = [...text].map((letter) => GLYPHS[letter]!);
  const unit = size / 5;
  // Centres the text. Starting the sum at -GAP leaves out the gap after the last letter: "100m" is
  // 11.9 of letters and 2.1 of gaps, 14 in all, so it starts at -7. At a size of 1.1 that is 3.08
  // m, which fits the sign's 3.8 m.
  let at = -(letters.reduce((sum, { width }) => sum + width + GAP, -GAP) / 2);
  return letters.flatMap(({ width, strokes }) => {
    // Kept apart because `at` moves on to the next letter before the strokes are laid.
    const start = at;
    at += width + GAP;
    // To the right is towards -z for the driver.
    return strokes.map(([left, right, bottom, top]) =>
      makeBoard(
        x,
        [middle - (start + right) * unit, middle - (start + left) * unit],
        [low + bottom * unit, low + top * unit],
        lampWhite,
      ),
    );
  });
}

/** Boards on both sides count the last three hundred metres before the stopping line. */
function makeSign(hundreds: number): PictureMesh {
  // Greater x comes earlier on the way, so the sign for 300 m stands at `target` + 300. GLYPHS has
  // digits for 1 to 3 only.
  const x = target + 100 * hundreds;
  return joinMeshes(
    [walls.left + 2.1, walls.right - 2.1].flatMap((z) => [
      ...makePost(x, z - 1.3, 4.4),
      ...makePost(x, z + 1.3, 4.4),
      makeBoard(x + 0.05, [z - 1.9, z + 1.9], [2.3, 4.4], redBand),
      ...write(`${hundreds}00m`, x + 0.05 + CLEAR, z, 2.8, 1.1),
    ]),
  );
}

export const scene: SceneParts = {
  skyDome: {
    material: 'sky',
    make: () => makeDome({ eye: settings.eye, radius: openLand.skyRadius, bottom: -3 }),
  },
  track: { material: 'floor', make: makeRoad },
  sides: {
    material: 'sky',
    // Two lines mark the target, their middles 0.6 m apart; each is 0.3 m deep, so 0.3 m of road
    // shows between them.
    make: () =>
      joinMeshes([
        ...makeWalls(),
        ...makeMasts(),
        makeLine(-NOSE),
        makeLine(finish),
        makeLine(target - NOSE),
        makeLine(target - NOSE - 0.6),
      ]),
  },
  bridgeFinish: {
    material: 'sky',
    // The second bridge stands 8 m beyond the first of the target's lines.
    make: () => joinMeshes([makeBridge(finish), makeBridge(target - NOSE - 8)]),
  },
  sign1: { material: 'sky', make: () => makeSign(1) },
  sign2: { material: 'sky', make: () => makeSign(2) },
  sign3: { material: 'sky', make: () => makeSign(3) },
  halos: { material: 'floorAlpha', make: makeHalos },
};
