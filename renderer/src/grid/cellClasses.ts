import { BasicCell } from './BasicCell/BasicCell';
import { CoveringCell } from './common/CoveringCell';
import { GamePartCell } from './GamePartCell/GamePartCell';
import { GamePartCellLarge } from './GamePartCellLarge/GamePartCellLarge';
import { LabelledCell } from './LabelledCell/LabelledCell';
import { PartCategoriesCell } from './PartCategoriesCell/PartCategoriesCell';
import { PlainCell } from './placeholders/PlainCell';
import { RadioCell } from './RadioCell/RadioCell';
import { RezeziCell } from './RezeziCell/RezeziCell';
import type { Cell, CellRecord } from './types';

export type CellClass = new (cell: CellRecord) => Cell;

/** What draws the cells of a list, by the name that the list gives. */
export const cellClasses = {
  DefaultCellClass: CoveringCell,
  BasicCellClass: BasicCell,
  LabelledCellClass: LabelledCell,
  EmptyCellClass: PlainCell,
  RadioCellClass: RadioCell,
  MovieClipCellClass: RadioCell,
  GamePartCellClass: GamePartCell,
  GamePartCellLargeClass: GamePartCellLarge,
  LeaderboardCellClass: PlainCell,
  BadgeCellClass: PlainCell,
  NotificationCellClass: PlainCell,
  CarSummaryCellClass: PlainCell,
  WinsLossesCellClass: PlainCell,
  LoginOptionCellClass: PlainCell,
  StreetViewResultsCellClass: PlainCell,
  DealershipCellClass: PlainCell,
  PartCategoriesCellClass: PartCategoriesCell,
  RezeziCellClass: RezeziCell,
} satisfies Record<string, CellClass>;

export type CellClassName = keyof typeof cellClasses;
