/*
 * Drives the scroll offset by hand, each update standing for one frame. Twenty cells of 100 make a
 * list of 2000, so in a view of 325 the offset ends at 1675, or at 1775 with the gutter.
 */
import { expect, test } from 'vitest';
import { type TouchScrollOptions, TouchScrollPhysics } from './index';

const make = (options: TouchScrollOptions = {}) =>
  new TouchScrollPhysics({ totalCells: 20, cellSize: 100, viewSize: 325, gutterSize: 100, ...options });
const run = (physics: TouchScrollPhysics, frames = 200) => {
  for (let i = 0; i < frames; i++) physics.update();
  return physics.value;
};
const drag = (physics: TouchScrollPhysics, ...positions: number[]) => {
  physics.start(positions[0]!);
  for (const position of positions.slice(1)) {
    physics.move(position);
    physics.update();
  }
};

test('the list follows the finger, runs on after it, and a new touch stops it', () => {
  const physics = make();
  drag(physics, 300, 290, 265, 255);
  expect(physics.value).toBe(45);
  // The last movements were -10, -25 and -10. The fastest becomes the momentum: 45 + 25 = 70, then
  // friction leaves 22.5, which gives 92.5.
  physics.end();
  physics.update();
  expect(physics.value).toBe(70);
  physics.update();
  expect(physics.value).toBe(92.5);
  physics.start(200);
  expect(run(physics)).toBe(92.5);
});

test.each([
  { from: 149, to: 100 },
  { from: 150, to: 200 },
  { from: -80, to: 0 },
  { from: 1740, to: 1675 },
  // The end lies three quarters into a cell: no place to hover round, but one to rest at.
  { from: 1660, to: 1675 },
])('a list let go at $from comes to rest at $to', ({ from, to }) => {
  const physics = make({ dipToClosestCell: true });
  physics.value = from;
  // Each frame covers a tenth of the remaining way, so after 200 frames practically nothing is
  // left of it.
  expect(run(physics)).toBeCloseTo(to, 3);
  const resting = physics.value;
  physics.update();
  expect(Math.abs(physics.value - resting)).toBeLessThan(0.01);
});

test('a drag beyond an end loses strength, and stops at the end of the gutter', () => {
  const physics = make();
  physics.value = -50;
  // Already 50 into a gutter of 100, the drag keeps half its strength: 20 becomes 10.
  drag(physics, 0, 20);
  expect(physics.value).toBe(-60);
  physics.value = 1775;
  drag(physics, 0, -500);
  expect(physics.value).toBe(1775);
});

test.each([0, 100])(
  'a list that became shorter stays at its end in a drag, with a gutter of %i',
  (gutterSize) => {
    const physics = make({ gutterSize });
    physics.value = 1600;
    // Five cells make 500, so the end moves to 500 - 325 = 175, far below the current value.
    physics.totalCells = 5;
    physics.updateSize();
    drag(physics, 0, -40);
    expect(physics.value).toBe(175 + gutterSize);
  },
);

test('a closed view leaves the value a number', () => {
  // Rounding to a cell of size 0 would divide 0 by 0 and yield NaN.
  expect(run(make({ cellSize: 0, viewSize: 0, dipToClosestCell: true }))).toBe(0);
});

test('nothing moves without a start', () => {
  const physics = make();
  physics.move(50);
  physics.end();
  expect(run(physics)).toBe(0);
});
