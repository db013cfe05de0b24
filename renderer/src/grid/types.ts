import type { CellObject, GridItem, PooledCell } from '@talvino/grid-view';
import type { Color, OrthographicCamera } from 'three';
import type { CarPart } from '../car-types';
import type { MovieMakerClip } from '../controllers/data-provider/scenery';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../region/InteractiveRenderRegion';
import type { GsapValue } from '../ui/controllers/GsapValue';
import type { CellClassName } from './cellClasses';

type Done = () => void;

/**
 * What brings an item into a cell. Car, camera and scene are not in the items: a decorator finds them through the
 * cell's controller.
 */
export type CellDecoratorName =
  'blank' | 'textOnly' | 'jpeg' | 'rezezi' | 'JitGeometry' | 'category' | 'decal' | 'movieClip';

/** A label that is empty, 0 or false is not shown. */
export type CellLabels = readonly (string | number | boolean)[];

/** One entry of a list; `Source` is what it was made of, for the select handler. */
export interface CellData<Source = unknown> extends GridItem<CellDecoratorName> {
  name?: string;
  labels?: CellLabels;
  /** The selection frame moves to it when it is chosen. */
  selectable?: boolean;
  selected?: boolean;
  data?: Source;
  index?: number;

  /** Pictures. */
  url?: string;
  notFoundImagePath?: string;
  /** The picture was painted with room for its title, which needs no shade behind it. */
  titleStandsFree?: boolean;

  /** Camera pose from which the car is seen. */
  focusName?: string;
  part?: CarPart;
  /** For a part that has none of its own. */
  meshId?: string | null;
  decal?: CarPart;
  clip?: MovieMakerClip;
}

/** What entries of the catalogue and sections are known by. */
export interface Slugged {
  slug: string;
  locked?: boolean;
}

/** A list, and how it wants to be shown. */
export interface CellDataList<Source = unknown> {
  items: CellData<Source>[];
  CellClass: CellClassName;
  /** Height / width. */
  preferredCellAspectRatio?: number;
  preferredScrollAxis?: 'x' | 'y';
  /** How much of the next column or row shows, in cells. */
  preferredMargin?: number;
  /** Of the selection frame. */
  color?: number;
}

/** The object that draws one cell of the pool. It covers itself while what it shows changes. */
export interface Cell extends CellObject {
  readonly states: { readonly HIDDEN: number; readonly COVERED: number; readonly VISIBLE: number };
  readonly modes: { readonly NORMAL: number; readonly GRIDSWAP: number };
  /** GRIDSWAP while one list takes the place of another. */
  mode: number;
  /** Moves there and calls back; without a callback it jumps. */
  setState(state: number, callback?: Done): void;
  /** 1 while the pointer is over the cell. */
  readonly rollOverValue: GsapValue;
  readonly content?: CellContent;
  /** Copies the picture that is ready to be transferred. */
  update?(): void;
  setTriangleBlock?(isOn: boolean): void;
  setCellColor?(color: Color | number | undefined): void;
  setRadioCircleState?(isOn: boolean): void;
  /** False leaves an empty place. */
  actuallyVisible?: boolean;
}

/** What a covered cell has under its cover; cells that draw themselves have none. */
export interface CellContent {
  setLabels?(labels: CellLabels | undefined): void;
  setData?(item: CellData): void;
  setImageUrl?(url: string): void;
  setPencil?(isOn: boolean): void;
  setRadioCircleState?(isOn: boolean): void;
  onRollOverValueChange?(value: number): void;
  /** Above 1 the picture is cut closer. */
  imageScale?: number;
  /** Height / width of the picture; without it, it has the cell's shape. */
  pictureAspect?: number;
}

/** One cell of the pool. The decorator of the item that it shows puts its operations and state on it. */
export interface CellRecord<Source = unknown> extends PooledCell<CellData, Cell> {
  readonly controller: ViewsAndUI;
  readonly region: InteractiveRenderRegion;
  /** The grid's own. */
  readonly camera: OrthographicCamera;

  selectable?: boolean;
  selected?: boolean;
  /** The item's `data`; for items that are only text, the item itself. */
  data?: Source;
  focusName?: string;
  part?: CarPart;
  decal?: CarPart;
  clip?: MovieMakerClip;

  /**
   * Forgets what is still on its way for this cell: from then on it must not touch the car or the cell. The grid
   * runs it when the list is left, before the car gets its own parts back; decorators run what the one before them
   * has left.
   */
  cleanUp?: Done;

  /** Set by the grid: to be called once, and cleared, when the cell has been revealed. */
  onShowCallback?: Done;
  /** Set by the grid when the list is shown without animation; cleared by who minds it. */
  nextStateChangeInstant?: boolean;
}

export interface CellDecorator {
  (cell: CellRecord): void;
  /** A new list of about so many cells comes: they start one after the other. */
  resetStaggerIndex?(count: number): void;
}

/** A dealer: four lines of text, then whether body, colour and wheels match. */
export interface DealerCell {
  labels: (string | boolean)[];
  url: string;
  phone?: string;
  data?: { latitude: number; longitude: number; phone: string; url?: string };
}
