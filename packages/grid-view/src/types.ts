import type { Object3D, WebGLRenderer } from 'three';
import type { Rectangle } from './positioners';

/** What draws a cell. Its own unit square, from -0.5 to 0.5, is laid over the cell's rectangle. */
export interface CellObject extends Object3D {
  /** In units of the scene, which are layout pixels. */
  setSize(width: number, height: number): void;
  /** In pixels of the device. */
  setResolution?(width: number, height: number): void;
  /** Frees what the cell holds on the GPU. */
  destroy(): void;
  /** Whether it must be drawn anew; asking clears the answer. */
  changed?(): boolean;
}

export interface GridItem<DecoratorName extends string = string> {
  /** Name of what brings the item into a cell. */
  cellDecorator: DecoratorName;
}

/** One cell of the pool, and what the decorator of the item that it shows has put on it. */
export interface PooledCell<Item = unknown, Cell extends CellObject = CellObject> extends Rectangle {
  name: string;
  readonly renderer: WebGLRenderer;
  readonly resolutionWidth: number;
  readonly resolutionHeight: number;
  readonly object3D: Cell;
  /** Place in the list of the item that it shows; far outside until it has one. */
  index: number;
  /** Set when the cell got another item or place; cleared by the decorators that ask for it. */
  needsUpdate?: boolean;
  /** The decorator that it got last: cells keep it as long as their items name the same one. */
  initdCellDecorator?: unknown;
  setData?(item: Item): void;
  /** Runs in every frame in which the cell is on screen. */
  update?(): void;
  /** Runs when the cell moved or changed its size. */
  reset?(): void;
}
