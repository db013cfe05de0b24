import { BasicCell } from './BasicCell/BasicCell';
import { CarSummaryCell } from './CarSummaryCell/CarSummaryCell';
import { CoveringCell } from './common/CoveringCell';
import { EmptyCell } from './EmptyCell/EmptyCell';
import { GamePartCell } from './GamePartCell/GamePartCell';
import { GamePartCellLarge } from './GamePartCellLarge/GamePartCellLarge';
import { LabelledCell } from './LabelledCell/LabelledCell';
import { LoginOptionCell } from './LoginOptionCell/LoginOptionCell';
import { PartCategoriesCell } from './PartCategoriesCell/PartCategoriesCell';
import { PlainCell } from './placeholders/PlainCell';
import { RadioCell } from './RadioCell/RadioCell';
import { RezeziCell } from './RezeziCell/RezeziCell';
import { StreetViewCell } from './StreetViewCell/StreetViewCell';
import type { Cell, CellRecord } from './types';
import { WinsLossesCell } from './WinsLossesCell/WinsLossesCell';

export type CellClass = new (cell: CellRecord) => Cell;

/** What draws the cells of a list, by the name that the list gives. */
export const cellClasses = {
  DefaultCellClass: CoveringCell,
  BasicCellClass: BasicCell,
  LabelledCellClass: LabelledCell,
  EmptyCellClass: EmptyCell,
  RadioCellClass: RadioCell,
  MovieClipCellClass: RadioCell,
  GamePartCellClass: GamePartCell,
  GamePartCellLargeClass: GamePartCellLarge,
  LeaderboardCellClass: PlainCell,
  BadgeCellClass: PlainCell,
  NotificationCellClass: PlainCell,
  CarSummaryCellClass: CarSummaryCell,
  WinsLossesCellClass: WinsLossesCell,
  LoginOptionCellClass: LoginOptionCell,
  StreetViewResultsCellClass: StreetViewCell,
  DealershipCellClass: PlainCell,
  PartCategoriesCellClass: PartCategoriesCell,
  RezeziCellClass: RezeziCell,
} satisfies Record<string, CellClass>;

export type CellClassName = keyof typeof cellClasses;
