/*
 * Runs the grid without drawing: a bare scene object stands in each cell, and the decorator notes
 * which item the cell was given. Each test builds a view through one helper, moves it by writing
 * the scroll offset as an owner would, and reads back names, hits and camera edges. A shared
 * counter of living cells shows whether the pool stays small and lets go of what it drops.
 */
import { Object3D, type WebGLRenderer } from 'three';
import { expect, test } from 'vitest';
import { GridView, type PooledCell } from './index';

interface Item {
  cellDecorator: 'named' | 'filler';
  name: string;
}

class Cell extends Object3D {
  static alive = 0;

  constructor() {
    super();
    Cell.alive++;
  }

  /**
   * The grid calls this whenever a cell's place or size changes, so it must exist even if it does
   * nothing.
   */
  setSize() {}

  destroy() {
    Cell.alive--;
  }
}

interface Shown extends PooledCell<Item, Cell> {
  shows?: string;
  updates?: number;
  resets?: number;
}

const list = (count: number): Item[] =>
  Array.from({ length: count }, (_, i) => ({ cellDecorator: 'named', name: `item ${i}` }));

function makeView(count: number, width = 1000, height = 600, axis: 'x' | 'y' = 'x') {
  // The counter is shared by all tests, so cells of earlier views must not count.
  Cell.alive = 0;
  const decorate = (cell: Shown) => {
    cell.setData = ({ name }) => {
      cell.shows = name;
    };
    cell.update = () => {
      cell.updates = (cell.updates ?? 0) + 1;
    };
    cell.reset = () => {
      cell.resets = (cell.resets ?? 0) + 1;
    };
  };
  const view = new GridView<Item, Shown>({
    renderer: { getPixelRatio: () => 2 } as WebGLRenderer,
    rectangle: { x: 0, y: 0, width: 100, height: 100 },
    CellClass: Cell,
    cellDecorators: { named: decorate, filler: decorate },
    spaceFillerData: { cellDecorator: 'filler', name: 'nothing' },
    scrollAxis: axis,
    gridSolverParams: { preferredCellAspectRatio: 0.75, preferredCellCount: 9 },
  });
  const rectangle = { x: 200, y: 0, width, height };
  view.setRectangle(rectangle);
  view.setData(list(count));
  // A new list alone does not lay the grid out again. This call does, and only then does the
  // list's length decide whether there is a margin.
  view.setPreferredCellCount(Math.min(9, count), true);
  view.updateCells();
  const shown = () => view.getVisibleCells().map(({ shows }) => shows);
  // The order matters: the camera follows the offset first, then the cells take the items that
  // came into view.
  const scrollTo = (value: number) => {
    view.gridLayout[axis === 'x' ? 'scrollX' : 'scrollY'] = value;
    view.onEnterFrame();
    view.updateCells();
  };
  return { view, rectangle, shown, scrollTo };
}

test('a longer list leaves room for a quarter of the next column', () => {
  const { view } = makeView(40);
  expect(view.gridSolution).toMatchObject({ rows: 3, cols: 3 });
  // Three columns and a quarter share 1000 pixels: 1000 / 3.25 = 307.69, and a quarter of that is
  // the margin.
  expect(view.gridSolution!.cellWidth).toBeCloseTo(307.69, 2);
  expect(view.gridSolution!.marginWidth).toBeCloseTo(76.92, 2);
  expect(view.cells).toHaveLength(15);
});

test('thousands of items take no more cells than forty, and each visible one shows its own', () => {
  const { view, shown, scrollTo } = makeView(2000);
  const { cellWidth } = view.gridSolution!;
  for (const columns of [0.9, 1.5, 300.2, 0]) {
    scrollTo(columns * cellWidth);
    const first = Math.floor(columns) * 3;
    expect(shown()).toEqual(shown().map((_, i) => `item ${first + i}`));
    // Cells are found by index modulo pool size, so a pool that is too small would give one cell
    // to two visible items.
    expect(new Set(view.getVisibleCells()).size).toBe(shown().length);
  }
  expect(Cell.alive).toBe(15);
});

test('beyond both ends stand fillers, which cannot be hit', () => {
  const { view, shown, scrollTo } = makeView(10);
  const { cellWidth } = view.gridSolution!;
  expect(view.getCellUnderPosition(200 + cellWidth / 2, 300)).toMatchObject({ index: 1, y: 0.5 });
  // The region's edge itself does not count as inside.
  expect(view.getCellUnderPosition(200, 300)).toBeUndefined();
  scrollTo(-cellWidth / 2);
  expect(shown().slice(0, 4)).toEqual(['nothing', 'nothing', 'nothing', 'item 0']);
  expect(view.getCellUnderPosition(210, 300)).toBeUndefined();
  scrollTo(cellWidth);
  // Two and a half columns on, after one of scroll, is column 3. Its middle row would be item 10,
  // but the list ends with 9.
  expect(view.getCellUnderPosition(200 + cellWidth * 2.5, 300)).toBeUndefined();
});

test('what fits does not follow a drag sideways, neither for the eye nor for the finger', () => {
  const { view, scrollTo } = makeView(9);
  const { left } = view.getCamera();
  scrollTo(-100);
  expect(view.getCamera().left).toBe(left);
  // Were the scroll of -100 counted, this point, 50 pixels in, would lie left of the first column
  // and hit nothing.
  expect(view.getCellUnderPosition(250, 100)?.index).toBe(0);
});

test('rows run right, then down, and the scene points upwards', () => {
  const { view, shown, scrollTo } = makeView(40, 800, 600, 'y');
  const { cellHeight, cols } = view.gridSolution!;
  const second = view.getCellRectangleOfIndex(cols + 1);
  expect(second.x).toBe(200 + 800 / cols);
  // Item 4 of three columns is in the second row, and its y is that of its lower edge, counted
  // from the bottom.
  expect(second.y).toBeCloseTo(600 - 2 * cellHeight, 6);
  scrollTo(cellHeight * 2);
  expect(shown()[0]).toBe(`item ${cols * 2}`);
  expect(view.getCamera().top).toBeCloseTo(600 - cellHeight * 2, 6);
});

test('the item that stood first stays first in another size', () => {
  const { view, rectangle, shown, scrollTo } = makeView(400);
  scrollTo(view.gridSolution!.cellWidth * 7.4);
  Object.assign(rectangle, { width: 600, height: 900 });
  view.setRectangle(rectangle);
  view.updateCells();
  const { rows, cellWidth } = view.gridSolution!;
  // Column 7 of three rows began with item 21. With five rows that item stands in the column that
  // begins with 20, and the scroll moves to that column's edge.
  expect(shown()[0]).toBe(`item ${Math.floor(21 / rows) * rows}`);
  expect((view.gridLayout.scrollX / cellWidth) % 1).toBeCloseTo(0, 6);
});

test('another class replaces every cell and frees the former ones', () => {
  const { view } = makeView(40);
  const former = [...view.cells];
  // The subclass is needed because the same class again would change nothing.
  view.setCellClass(class extends Cell {});
  expect(view.cells).toHaveLength(former.length);
  expect(view.cells.filter((cell) => former.includes(cell))).toEqual([]);
  expect(Cell.alive).toBe(former.length);
});

test('it changes with the scroll, not with the last tremble of it', () => {
  const { view, scrollTo } = makeView(40);
  // Laying out has already moved the camera, so the first answer is used up here.
  view.changed();
  expect(view.changed()).toBe(false);
  scrollTo(0.06);
  expect(view.changed()).toBe(false);
  // The distance is measured from the last place the camera took, still 0, so two steps of 0.06
  // add up to more than 0.1.
  scrollTo(0.12);
  expect(view.changed()).toBe(true);
  expect(view.changed()).toBe(false);
});

test('a closed region makes no cells, and the list comes back with it', () => {
  const { view, rectangle, shown } = makeView(40);
  // With no width the layout is left as it was, so the pool keeps its 15 cells and the scroll its
  // place.
  view.setRectangle(Object.assign(rectangle, { width: 0 }));
  view.updateCells();
  expect(Cell.alive).toBe(15);
  view.setRectangle(Object.assign(rectangle, { width: 1000 }));
  view.updateCells();
  expect(shown()[0]).toBe('item 0');
});
