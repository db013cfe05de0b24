import { PlainCell } from './placeholders/PlainCell';
import type { Cell, CellRecord } from './types';

export type CellClass = new (cell: CellRecord) => Cell;

/** What draws the cells of a list, by the name that the list gives. */
export const cellClasses = {
  DefaultCellClass: PlainCell,
  BasicCellClass: PlainCell,
  LabelledCellClass: PlainCell,
  EmptyCellClass: PlainCell,
  RadioCellClass: PlainCell,
  MovieClipCellClass: PlainCell,
  GamePartCellClass: PlainCell,
  GamePartCellLargeClass: PlainCell,
  LeaderboardCellClass: PlainCell,
  BadgeCellClass: PlainCell,
  NotificationCellClass: PlainCell,
  CarSummaryCellClass: PlainCell,
  WinsLossesCellClass: PlainCell,
  LoginOptionCellClass: PlainCell,
  StreetViewResultsCellClass: PlainCell,
  DealershipCellClass: PlainCell,
  PartCategoriesCellClass: PlainCell,
  RezeziCellClass: PlainCell,
} satisfies Record<string, CellClass>;

export type CellClassName = keyof typeof cellClasses;
