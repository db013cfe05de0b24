/*
 * Draws arrows on a test screen and reads pixels back to find where tips, arms, shafts and heads
 * stand. The drawing tests set the animation value by hand; the last test draws nothing and moves
 * test time on instead, reading the arrow's own position. One screen is made before the tests and
 * shared by those that draw.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { TestScreen } from '../../testing/screen';
import { useTestTime } from '../../testing/time';
import { Arrow, Arrow2 } from './Arrow';
import { ArrowButton } from './ArrowButton';
import { ArrowLong } from './ArrowLong';

const { pass } = useTestTime();
let screen: TestScreen;
beforeAll(() => {
  screen = new TestScreen();
});
afterAll(() => screen.dispose());

/** Seen at the height of the tip, and half way down an arm. */
test.each<[string, () => Arrow | Arrow2, tip: number[], arm: number[]]>([
  ['has its tip at its origin', () => new Arrow2({ thickness: 0.2 }), [-4, 4], [-14, -6]],
  ['points left', () => new Arrow2({ thickness: 0.2, direction: 'left' }), [-4, 4], [6, 14]],
  ['stands on its arms', () => new Arrow2({ thickness: 0.2, alignment: 'left' }), [16, 24], [6, 14]],
  ['ends in points', () => new Arrow2({ thickness: 0.2, sharpEdges: true }), [-4, 4], [-12, -8]],
  ['of the older kind is centred', () => new Arrow({ thickness: 0.2 }), [4, 12], [-6, 2]],
  [
    'of the older kind points left',
    () => new Arrow({ thickness: 0.2, direction: 'left' }),
    [-12, -4],
    [-2, 6],
  ],
])('an arrow %s', (_what, make, tip, arm) => {
  const arrow = make();
  arrow.setAnimationValue(1);
  // A thickness of 0.2 becomes 0.2 * 40 = 8 pixels along the tip's row, as from -4 to 4.
  arrow.scale.setScalar(40);
  // The older kind is seen from the front only, and fronts face away where y goes downwards.
  arrow.rotation.x = Math.PI;
  screen.draw(arrow);
  // The tip's row has to yield its two edges first and the arm's row the next two, because they
  // are compared by index. A missing edge turns into NaN, which fails the comparison as well.
  const edges = [...screen.edgesOfRow(), ...screen.edgesOfRow(10)];
  // Slanted edges lie between pixels.
  const misses = [...tip, ...arm].map((edge, i) => Math.abs(edges[i]! - edge));
  expect(Math.max(...misses)).toBeLessThanOrEqual(1);
});

test('the head of a long arrow comes when its shaft stands', () => {
  const arrow = new ArrowLong({ length: 40, size: 20, thickness: 4, opacity: 1 });
  // The point (35, 5) lies off the shaft, which reaches only 2 pixels to either side of its line,
  // so it is lit by the head alone.
  const seen = [0.375, 0.75, 1].map((value) => {
    arrow.setAnimationValue(value);
    screen.draw(arrow);
    return { shaft: [screen.isLit(10, 0), screen.isLit(30, 0)], head: screen.isLit(35, 5) };
  });
  expect(seen).toEqual([
    { shaft: [true, false], head: false },
    { shaft: [true, true], head: false },
    { shaft: [true, true], head: true },
  ]);
});

test('a chosen arrow darts away, and comes back to where the pointer holds it', () => {
  const button = new ArrowButton();
  const { arrow } = button;
  button.setAnimationValue(1);
  button.onOver();
  pass(200);
  button.onSelect();
  const seen = Array.from({ length: 45 }, () => {
    pass(10);
    return { x: arrow.position.x, visible: arrow.visible };
  });
  expect(seen.some(({ visible }) => !visible)).toBe(true);
  expect(seen.at(-1)).toEqual({ x: 0.025, visible: true });
  // Samples taken while the arrow is hidden do not count. Seen places on both sides of 0.025 show
  // that it leaves on one side and returns from the other.
  const places = seen.filter(({ visible }) => visible).map(({ x }) => x);
  expect([Math.max(...places) > 0.025, Math.min(...places) < 0.025]).toEqual([true, true]);
});
