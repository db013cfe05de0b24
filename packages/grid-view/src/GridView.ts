import { GridLayoutSolver, type GridLayoutSolverOptions } from '@talvino/grid-layout-solver';
import { Signal } from '@talvino/signal';
import { OrthographicCamera, Scene, type WebGLRenderer } from 'three';
import {
  type CellIntersection,
  type CellPositioner,
  type GridSolution,
  horizontalScroll,
  type Rectangle,
  type ScrollAxis,
  verticalScroll,
} from './positioners';
import { setPlaneToOrthographicRectangle } from './setPlaneToOrthographicRectangle';
import type { GridItem, PooledCell } from './types';

type CellClass<Cell extends PooledCell> = new (cell: Cell) => Cell['object3D'];

export interface GridViewOptions<Item extends GridItem, Cell extends PooledCell<Item>> {
  renderer: WebGLRenderer;
  /** In pixels of the drawing surface. It stays the owner's, who passes it again after a change. */
  rectangle: Rectangle;
  /** May come later, but before the first list. */
  CellClass?: CellClass<Cell>;
  /** What brings an item into a cell, by the name that the item gives. */
  cellDecorators: Readonly<Record<Item['cellDecorator'], (cell: Cell) => void>>;
  /** Copied into every cell of the pool. */
  defaultCellParams?: Partial<Cell>;
  /** Shown beyond both ends of the list. */
  spaceFillerData: Item;
  scrollAxis?: ScrollAxis;
  gridSolverParams?: GridLayoutSolverOptions;
}

interface Hit<Cell> extends CellIntersection {
  cell: Cell;
}

/** Lies far from everything that can be seen. */
const UNBOUND = -100;
/** A scroll value that settles by less than this, in pixels, is not worth a new picture. */
const LEAST_MOVE = 0.1;
const positioners: Record<ScrollAxis, CellPositioner> = { x: horizontalScroll, y: verticalScroll };

const wrap = (value: number, count: number) => ((value % count) + count) % count;

let createdCells = 0;

/**
 * A scrolling grid that costs the same for ten items and for thousands: it holds only as many cells as the screen
 * can show, and gives those that leave it on one side to the items that come in on the other.
 */
export class GridView<Item extends GridItem, Cell extends PooledCell<Item>> {
  /** The solver also carries the scroll offsets: the owner writes the one of the scroll axis every frame. */
  readonly gridLayout: GridLayoutSolver;
  gridSolution: GridSolution;
  readonly cells: Cell[] = [];
  /** How much of the next column or row shows when the list is longer than the screen, in cells. */
  defaultMarginX = 0.25;
  defaultMarginY = 0.25;
  /** A cell has just got an item. */
  readonly onCellResetSignal = new Signal<[cell: Cell]>();

  private readonly scene = new Scene();
  private readonly camera = new OrthographicCamera(0, 1, 1, 0, -100, 100);
  private readonly renderer: WebGLRenderer;
  private readonly options: GridViewOptions<Item, Cell>;
  private rectangle: Rectangle;
  private CellClass?: CellClass<Cell>;
  private spaceFillerData: Item;
  private positioner: CellPositioner;
  private scrollAxis: ScrollAxis;
  private list: readonly Item[] = [];
  private preferredCellCount = 0;
  private preferredCellAspectRatio = 1;
  /** 0 while the whole list fits: then a drag sideways moves nothing. */
  private horizontalFactor = 0;
  private shownScrollX = 0;
  private shownScrollY = 0;
  private hasCameraMoved = true;
  private readonly visibleIndices: number[] = [];

  constructor(options: GridViewOptions<Item, Cell>) {
    this.options = options;
    this.renderer = options.renderer;
    this.rectangle = options.rectangle;
    this.CellClass = options.CellClass;
    this.spaceFillerData = options.spaceFillerData;
    this.scrollAxis = options.scrollAxis ?? 'y';
    this.positioner = positioners[this.scrollAxis];
    this.gridLayout = new GridLayoutSolver(options.gridSolverParams);
    this.gridSolution = this.solve();
  }

  /** The cells take their new items with the next `updateCells`. */
  setData(list: readonly Item[]): void {
    this.list = list;
    this.fitPool();
    for (const cell of this.cells) {
      cell.index = UNBOUND;
      cell.needsUpdate = true;
    }
  }

  setRectangle(rectangle: Rectangle): void {
    this.rectangle = rectangle;
    this.layOut();
  }

  /** Takes effect with the next layout. */
  setScrollAxis(axis: ScrollAxis): void {
    this.scrollAxis = axis;
    this.positioner = positioners[axis];
  }

  setPreferredCellCount(count: number, force = false): void {
    if (count === this.preferredCellCount && !force) return;
    this.preferredCellCount = count;
    this.gridLayout.setPreferredCellCount(count);
    this.layOut();
  }

  setPreferredCellAspectRatio(ratio: number): void {
    if (ratio === this.preferredCellAspectRatio) return;
    this.preferredCellAspectRatio = ratio;
    this.gridLayout.setPreferredCellAspectRatio(ratio);
    this.layOut();
  }

  /** Another class means other cells: the pool is made anew. */
  setCellClass(CellClass: CellClass<Cell>): void {
    if (CellClass === this.CellClass) return;
    this.CellClass = CellClass;
    const count = this.cells.length;
    while (this.cells.length) this.destroyLastCell();
    while (this.cells.length < count) this.createCell();
  }

  setSpaceFillerData(item: Item): void {
    this.spaceFillerData = item;
  }

  /** To be called in every frame in which the grid is on screen. */
  updateCells(): void {
    for (const index of this.findVisibleIndices()) {
      const cell = this.getCellOfIndex(index);
      if (cell.index !== index) this.bind(cell, index);
      cell.update?.();
    }
  }

  /** To be called in every frame, after the scroll offset has been written. */
  onEnterFrame(): void {
    const { scrollX, scrollY } = this.gridLayout;
    const distance = Math.max(Math.abs(scrollX - this.shownScrollX), Math.abs(scrollY - this.shownScrollY));
    if (distance > LEAST_MOVE) this.updateCamera();
  }

  /** True once after each change. */
  changed(): boolean {
    let hasChanged = this.hasCameraMoved;
    this.hasCameraMoved = false;
    // Every cell is asked, so that each clears its flag.
    for (const { object3D } of this.cells) if (object3D.changed?.()) hasChanged = true;
    return hasChanged;
  }

  render(): void {
    this.updateCells();
    this.renderer.render(this.scene, this.camera);
  }

  /** The point is one of the drawing surface. Beyond the ends of the list there is nothing to hit. */
  getCellUnderPosition(pointX: number, pointY: number): Hit<Cell> | undefined {
    const { rectangle, gridLayout, gridSolution, positioner } = this;
    const { x, y, width, height } = rectangle;
    const isInside = pointX > x && pointY > y && pointX < x + width && pointY < y + height;
    if (!isInside) return undefined;
    const scroll = { scrollX: gridLayout.scrollX * this.horizontalFactor, scrollY: gridLayout.scrollY };
    const hit = positioner.getCellIntersectionUnderPosition(scroll, rectangle, gridSolution, pointX, pointY);
    if (hit.index < 0 || hit.index >= this.list.length) return undefined;
    return { ...hit, cell: this.getCellOfIndex(hit.index) };
  }

  getVisibleCells(): Cell[] {
    return this.findVisibleIndices().map((index) => this.getCellOfIndex(index));
  }

  /** The cell that shows an item when that is on screen. */
  getCellOfIndex(index: number): Cell {
    return this.cells[wrap(index, this.cells.length)]!;
  }

  /** Where an item stands in the scene, whose y points upwards. */
  getCellRectangleOfIndex(index: number): Rectangle {
    const { x, y, height } = this.rectangle;
    const place = this.positioner.getCellRectangleOfIndex(this.gridSolution, index);
    place.x += x;
    place.y = y + height - place.y - place.height;
    return place;
  }

  getScene(): Scene {
    return this.scene;
  }

  getCamera(): OrthographicCamera {
    return this.camera;
  }

  private findVisibleIndices(): number[] {
    const { gridLayout, gridSolution, rectangle, visibleIndices } = this;
    if (!this.cells.length) return visibleIndices;
    return this.positioner.getVisibleIndices(gridLayout, rectangle, gridSolution, visibleIndices);
  }

  /** Finds rows and columns for the rectangle; the item that stood first stays first. */
  private layOut(): void {
    const { gridLayout, positioner, rectangle } = this;
    // A closed region keeps its cells for when it opens again.
    if (rectangle.width <= 0 || rectangle.height <= 0) return;
    const scroll = this.scrollAxis === 'x' ? gridLayout.scrollX : gridLayout.scrollY;
    const firstIndex = positioner.getIndexOfScroll(this.gridSolution, scroll);
    this.gridSolution = this.solve();
    positioner.setScrollFromIndex(gridLayout, this.gridSolution, firstIndex);
    this.fitPool();
    for (const cell of this.cells) {
      cell.needsUpdate = true;
      this.place(cell);
    }
    this.updateCamera();
  }

  private solve(): GridSolution {
    const { width, height } = this.rectangle;
    const layout = this.gridLayout.solve(this.rectangle);
    const isLonger = this.list.length > layout.cellCount;
    this.horizontalFactor = isLonger ? 1 : 0;
    const marginX = isLonger && this.scrollAxis === 'x' ? this.defaultMarginX : 0;
    const marginY = isLonger && this.scrollAxis === 'y' ? this.defaultMarginY : 0;
    // The cells shrink so far that the margin's part of a further one has room.
    const innerWidth = (width * layout.cols) / (layout.cols + marginX);
    const innerHeight = (height * layout.rows) / (layout.rows + marginY);
    return {
      ...layout,
      cellWidth: (layout.cellWidth * layout.cols) / (layout.cols + marginX),
      cellHeight: (layout.cellHeight * layout.rows) / (layout.rows + marginY),
      innerWidth,
      innerHeight,
      marginWidth: width - innerWidth,
      marginHeight: height - innerHeight,
    };
  }

  private fitPool(): void {
    const size = this.positioner.getPoolSize(this.gridSolution);
    while (this.cells.length < size) this.createCell();
    while (this.cells.length > size) this.destroyLastCell();
  }

  private createCell(): void {
    const { renderer, CellClass } = this;
    if (!CellClass) throw new Error('Please provide a CellClass when passing data to gridView.');
    const { cellWidth, cellHeight } = this.gridSolution;
    const ratio = renderer.getPixelRatio();
    createdCells++;
    const cell = {
      x: 0,
      y: 0,
      width: cellWidth,
      height: cellHeight,
      resolutionWidth: Math.trunc(cellWidth) * ratio,
      resolutionHeight: Math.trunc(cellHeight) * ratio,
      renderer,
      name: `cell${createdCells}`,
      index: UNBOUND,
      ...this.options.defaultCellParams,
    } as Cell;
    const object3D = new CellClass(cell);
    Object.assign(cell, { object3D });
    this.cells.push(cell);
    this.scene.add(object3D);
  }

  private destroyLastCell(): void {
    const object3D = this.cells.pop()!.object3D;
    this.scene.remove(object3D);
    object3D.destroy();
  }

  private bind(cell: Cell, index: number): void {
    cell.index = index;
    try {
      this.fill(cell, this.list[index] ?? this.spaceFillerData);
    } catch (error) {
      // One broken item leaves an empty place, and all others theirs.
      console.error(error);
      this.fill(cell, this.spaceFillerData);
    }
    this.place(cell);
    cell.needsUpdate = true;
    this.onCellResetSignal.dispatch(cell);
  }

  private fill(cell: Cell, item: Item): void {
    const decorate = this.options.cellDecorators[item.cellDecorator as Item['cellDecorator']];
    if (decorate !== cell.initdCellDecorator) {
      cell.initdCellDecorator = decorate;
      decorate(cell);
    }
    cell.setData?.(item);
  }

  private place(cell: Cell): void {
    const { object3D } = cell;
    const place = this.getCellRectangleOfIndex(cell.index);
    setPlaneToOrthographicRectangle(object3D, place);
    const { x, y, width, height } = place;
    if (x === cell.x && y === cell.y && width === cell.width && height === cell.height) return;
    Object.assign(cell, place);
    const ratio = this.renderer.getPixelRatio();
    object3D.setSize(width, height);
    object3D.setResolution?.(width * ratio, height * ratio);
    cell.reset?.();
  }

  private updateCamera(): void {
    const { camera, rectangle, gridLayout } = this;
    const { scrollX, scrollY } = gridLayout;
    const left = rectangle.x + scrollX * this.horizontalFactor;
    const bottom = rectangle.y - scrollY;
    camera.left = left;
    camera.right = left + rectangle.width;
    camera.top = bottom + rectangle.height;
    camera.bottom = bottom;
    camera.updateProjectionMatrix();
    this.shownScrollX = scrollX;
    this.shownScrollY = scrollY;
    this.hasCameraMoved = true;
  }
}
