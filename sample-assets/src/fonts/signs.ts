/*
 * Draws outlines in ems for a few signs, with y rising from the baseline. `drawSign` picks a box
 * or an arrow by code and takes the line thickness from the face's minus and the height from its
 * capitals. Any other code gives undefined.
 */
import type { Vec2 } from '../geometry/vector';
import type { Face, Outline } from './Face';

const MINUS = '\u2212';
const BOXES = [0x25a1, 0xfffd];
const BOX_WIDTH = 0.5;
const BOX_SPACE = 0.07;
/** Turn an arrow that points to the right. */
const ARROWS: Record<number, (point: Vec2) => Vec2> = {
  8592: ([x, y]) => [-x, -y],
  // A quarter turn: the tip at (1, 0) moves to (0, 1), which is up.
  8593: ([x, y]) => [-y, x],
  8594: (point) => point,
  8595: ([x, y]) => [y, -x],
};
const ARROW_LENGTH = 0.56;
const ARROW_SPACE = 0.06;
const HEAD = 0.19;

const rectangle = (left: number, bottom: number, right: number, top: number): Vec2[] => [
  [left, bottom],
  [left, top],
  [right, top],
  [right, bottom],
];

/**
 * The inner rectangle runs the other way round, so that its winding cancels the outer one and
 * leaves a hole.
 */
function drawBox(line: number, height: number): Outline {
  const right = BOX_SPACE + BOX_WIDTH;
  return {
    advance: BOX_WIDTH + 2 * BOX_SPACE,
    contours: [
      rectangle(BOX_SPACE, 0, right, height),
      rectangle(BOX_SPACE + line, line, right - line, height - line).reverse(),
    ],
  };
}

function drawArrow(line: number, height: number, turn: (point: Vec2) => Vec2): Outline {
  // The barb's end goes this far both across and up, which makes it as wide as the line: 0.1 gives
  // 0.071 each way.
  const slant = (line * Math.SQRT2) / 2;
  const neck = ARROW_LENGTH - line * 1.3;
  const barb = ARROW_LENGTH - HEAD;
  const upper: Vec2[] = [
    [0, line / 2],
    [neck, line / 2],
    [barb - slant, HEAD],
    [barb, HEAD + slant],
  ];
  // Reversed, so that the contour runs on from the tip back to the tail.
  const lower = upper.map(([x, y]): Vec2 => [x, -y]).reverse();
  const points = [...upper, [ARROW_LENGTH, 0] as Vec2, ...lower].map(([x, y]) =>
    turn([x - ARROW_LENGTH / 2, y]),
  );
  // The points lie evenly around 0, so the largest x is half the width after turning. An arrow to
  // the right has 0.28, and so an advance of 0.68.
  const half = Math.max(...points.map(([x]) => x));
  return {
    advance: 2 * (half + ARROW_SPACE),
    contours: [points.map(([x, y]) => [x + half + ARROW_SPACE, y + height / 2])],
  };
}

/** Arrows, and the box for what has no letter: the font files lack them. Their lines are as thick as a minus. */
export function drawSign(face: Face, code: number): Outline | undefined {
  const isBox = BOXES.includes(code);
  const turn = ARROWS[code];
  if (!isBox && !turn) return undefined;
  const { bottom, top } = face.reach(MINUS);
  return turn ? drawArrow(top - bottom, face.capHeight, turn) : drawBox(top - bottom, face.capHeight);
}
