import type { GridLayout } from '@talvino/grid-layout-solver';

export interface Rectangle {
  x: number;
  y: number;
  width: number;
  height: number;
}

export type ScrollAxis = 'x' | 'y';

/** The solver's layout, after the margins have been taken off. */
export interface GridSolution extends GridLayout {
  /** The part of the rectangle that whole cells fill. */
  innerWidth: number;
  innerHeight: number;
  marginWidth: number;
  marginHeight: number;
}

interface Scroll {
  scrollX: number;
  scrollY: number;
}

interface Size {
  width: number;
  height: number;
}

export interface CellIntersection {
  /** Place within the cell, from 0 to 1. */
  x: number;
  y: number;
  index: number;
}

/** Where the items of a list stand. Places are counted downwards from the rectangle's upper left corner. */
export interface CellPositioner {
  getCellRectangleOfIndex(solution: GridSolution, index: number): Rectangle;
  /** Fills the list that it is given, so that scrolling makes none. */
  getVisibleIndices(scroll: Scroll, size: Size, solution: GridSolution, into?: number[]): number[];
  /** The point is one of the drawing surface. */
  getCellIntersectionUnderPosition(
    scroll: Scroll,
    rectangle: Rectangle,
    solution: GridSolution,
    pointX: number,
    pointY: number,
  ): CellIntersection;
  getPoolSize(solution: GridSolution): number;
  /** The first item of the column or row that is nearest to the scroll offset. */
  getIndexOfScroll(solution: GridSolution, scroll: number): number;
  setScrollFromIndex(scroll: Scroll, solution: GridSolution, index: number): void;
}

/** Columns or rows that the pool holds beyond those of a full screen: one cut off at either side. */
const SPARE_LINES = 2;

const wrap = (value: number, count: number) => ((value % count) + count) % count;

/** All items of the lines from `first` to before `end`. */
function collect(first: number, end: number, lineLength: number, into: number[] = []): number[] {
  into.length = 0;
  for (let index = first * lineLength; index < end * lineLength; index++) into.push(index);
  return into;
}

const rectangleOf = ({ cellWidth, cellHeight }: GridSolution, column: number, row: number): Rectangle => ({
  x: column * cellWidth,
  y: row * cellHeight,
  width: cellWidth,
  height: cellHeight,
});

/** `findIndex` tells which item stands in a column and row. */
const intersect =
  (
    findIndex: (solution: GridSolution, column: number, row: number) => number,
  ): CellPositioner['getCellIntersectionUnderPosition'] =>
  ({ scrollX, scrollY }, { x, y }, solution, pointX, pointY) => {
    const column = (pointX - x + scrollX) / solution.cellWidth;
    const row = (pointY - y + scrollY) / solution.cellHeight;
    const index = findIndex(solution, Math.floor(column), Math.floor(row));
    return { x: column % 1, y: row % 1, index };
  };

/** Items run down, then right. */
export const horizontalScroll: CellPositioner = {
  getCellRectangleOfIndex: (solution, index) =>
    rectangleOf(solution, Math.floor(index / solution.rows), wrap(index, solution.rows)),
  getVisibleIndices: ({ scrollX }, { width }, { cellWidth, rows }, into) =>
    collect(Math.floor(scrollX / cellWidth), Math.ceil((scrollX + width) / cellWidth), rows, into),
  getCellIntersectionUnderPosition: intersect(({ rows }, column, row) => row + column * rows),
  getPoolSize: ({ cols, rows }) => (cols + SPARE_LINES) * rows,
  getIndexOfScroll: ({ cellWidth, rows }, scroll) => Math.trunc(scroll / cellWidth + 0.5) * rows,
  setScrollFromIndex(scroll, { cellWidth, rows }, index) {
    scroll.scrollX = cellWidth * Math.trunc(index / rows);
  },
};

/** Items run right, then down. */
export const verticalScroll: CellPositioner = {
  getCellRectangleOfIndex: (solution, index) =>
    rectangleOf(solution, wrap(index, solution.cols), Math.floor(index / solution.cols)),
  getVisibleIndices: ({ scrollY }, { height }, { cellHeight, cols }, into) =>
    collect(Math.floor(scrollY / cellHeight), Math.ceil((scrollY + height) / cellHeight), cols, into),
  getCellIntersectionUnderPosition: intersect(({ cols }, column, row) => column + row * cols),
  getPoolSize: ({ cols, rows }) => cols * (rows + SPARE_LINES),
  getIndexOfScroll: ({ cellHeight, cols }, scroll) => Math.trunc(scroll / cellHeight + 0.5) * cols,
  setScrollFromIndex(scroll, { cellHeight, cols }, index) {
    scroll.scrollY = cellHeight * Math.trunc(index / cols);
  },
};
