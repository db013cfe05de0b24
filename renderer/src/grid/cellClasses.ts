/*
 * Ties the names that lists use for their cells to the classes that draw them. The two need not
 * agree: DefaultCellClass gives CoveringCell, and RadioCellClass and MovieClipCellClass share
 * RadioCell. The table is checked against CellClass but keeps its own keys, and CellClassName is
 * derived from these.
 */
import { BadgeCell } from './BadgeCell/BadgeCell';
import { BasicCell } from './BasicCell/BasicCell';
import { CarSummaryCell } from './CarSummaryCell/CarSummaryCell';
import { CoveringCell } from './common/CoveringCell';
import { DealershipCell } from './DealershipCell/DealershipCell';
import { EmptyCell } from './EmptyCell/EmptyCell';
import { GamePartCell } from './GamePartCell/GamePartCell';
import { GamePartCellLarge } from './GamePartCellLarge/GamePartCellLarge';
import { LabelledCell } from './LabelledCell/LabelledCell';
import { LeaderBoardCell } from './LeaderBoardCell/LeaderBoardCell';
import { LoginOptionCell } from './LoginOptionCell/LoginOptionCell';
import { NotificationCell } from './NotificationCell/NotificationCell';
import { PartCategoriesCell } from './PartCategoriesCell/PartCategoriesCell';
import { RadioCell } from './RadioCell/RadioCell';
import { RezeziCell } from './RezeziCell/RezeziCell';
import { StreetViewCell } from './StreetViewCell/StreetViewCell';
import type { Cell, CellRecord } from './types';
import { WinsLossesCell } from './WinsLossesCell/WinsLossesCell';

/**
 * Whoever makes a cell has only the record to give, so a class whose constructor requires a second
 * argument does not fit into the table.
 */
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
  LeaderboardCellClass: LeaderBoardCell,
  BadgeCellClass: BadgeCell,
  NotificationCellClass: NotificationCell,
  CarSummaryCellClass: CarSummaryCell,
  WinsLossesCellClass: WinsLossesCell,
  LoginOptionCellClass: LoginOptionCell,
  StreetViewResultsCellClass: StreetViewCell,
  DealershipCellClass: DealershipCell,
  PartCategoriesCellClass: PartCategoriesCell,
  RezeziCellClass: RezeziCell,
} satisfies Record<string, CellClass>;

/**
 * A new entry in the table makes its name valid here as well. This works because of "satisfies": a
 * table declared as a Record of strings would turn this type into plain string.
 */
export type CellClassName = keyof typeof cellClasses;
