/*
 * Checks which grid the solver picks for a region and how it rates it. Both weights stay at 1, so
 * 2 is a perfect score.
 */
import { expect, test } from 'vitest';
import { GridLayoutSolver } from './index';

// In 600 × 900, five rows of two make cells of 300 × 180. Their shape, 0.6 against 0.75, gives
// 0.8, and 9 wanted of 10 gives 0.9: 1.7 together.
test.each([
  { width: 800, height: 600, wanted: 9, rows: 3, cols: 3, score: 2 },
  { width: 1000, height: 600, wanted: 9, rows: 3, cols: 3, score: 1.8 },
  { width: 600, height: 900, wanted: 9, rows: 5, cols: 2, score: 1.7 },
  { width: 800, height: 600, wanted: 3, rows: 2, cols: 2, score: 1.75 },
  { width: 800, height: 600, wanted: 1, rows: 1, cols: 1, score: 2 },
])('$width × $height for $wanted cells', ({ width, height, wanted, rows, cols, score }) => {
  const solver = new GridLayoutSolver({ preferredCellAspectRatio: 0.75, preferredCellCount: wanted });
  const layout = solver.solve({ width, height });
  expect(layout).toMatchObject({ rows, cols, cellCount: rows * cols });
  expect(layout.score).toBeCloseTo(score, 2);
  expect(layout.cellWidth * cols).toBeCloseTo(width, 9);
  expect(layout.cellHeight * rows).toBeCloseTo(height, 9);
});

test('one cell too few may win on shape, where that is allowed', () => {
  const solver = new GridLayoutSolver({ preferredCellCount: 10, preferredCellAspectRatio: 0.75 });
  expect(solver.solve({ width: 800, height: 600 }).cellCount).toBeGreaterThanOrEqual(10);
  // Until here 3 × 3 gets nothing for its count. Now it has 0.9 + 1 and beats 4 × 4 with 0.625 +
  // 1.
  solver.setFitAll(false);
  expect(solver.solve({ width: 800, height: 600 }).cellCount).toBe(9);
});

test.each([
  { width: 0, height: 375 },
  { width: 0, height: 0 },
])('a region of $width × $height has a layout too', (region) => {
  // Sides below 1 count as 1, so nothing is divided by zero.
  const { rows, cols, cellWidth, cellHeight } = new GridLayoutSolver().solve(region);
  expect(rows * cols).toBeGreaterThanOrEqual(12);
  expect(cellWidth * cellHeight).toBeGreaterThan(0);
});
