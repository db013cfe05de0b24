/*
 * Describes lists as plain data: where the items come from, how the cells look, how many fit and
 * which selection member answers a choice. `showMembers` makes a `show…` member from each key and
 * passes the entry to its `showScreen`. Looks that several lists share are constants spread into
 * the entries. Items are functions, so nothing is fetched when this module loads.
 */
import type { CellData, CellDataList } from '../../../grid/types';
import type { SelectionMembers } from '../selection';
import type { ListMembers } from './lists';

/** A list by what it shows, how, and what choosing from it does. */
export interface GridScreen extends Omit<CellDataList, 'items'> {
  /**
   * Called anew each time the list is asked for, so the cells reflect the data of that moment.
   */
  items(grid: ListMembers): CellData[];
  /** How many are wanted on screen; phones may have fewer. */
  cells: number | { phone: number; other: number };
  /** A list of the name that is on the screen already is not shown anew. */
  name: string;
  /**
   * A name, not a function: it is looked up on the grid when a cell is chosen. The type admits
   * just the names of selection members, so renaming a handler without changing its entry fails to
   * compile.
   */
  select: keyof SelectionMembers;
}

const manyCells = { phone: 9, other: 12 };
const fewCells = { phone: 4, other: 6 };

/**
 * Without `as const` the axis would widen to `string`, and entries that spread this would no
 * longer fit `GridScreen`.
 */
const rows = { preferredScrollAxis: 'y' } as const;
const lowRows = { ...rows, preferredCellAspectRatio: 0.15 };
const prints = {
  CellClass: 'RezeziCellClass',
  cells: fewCells,
  preferredCellAspectRatio: 1.15,
  color: 0x000000,
} as const;
const clips = { CellClass: 'MovieClipCellClass', cells: fewCells, preferredCellAspectRatio: 1 } as const;
/**
 * Lacks `items` and `name`, which each list spreading this has to add; `satisfies` at the end of
 * the table reports one that is left out.
 */
const dealers = {
  ...rows,
  CellClass: 'DealershipCellClass',
  cells: 3,
  preferredCellAspectRatio: 0.3,
  select: 'onSelectCellDealerships',
} as const;
/**
 * The lists made from this also share the name `models`, so by the rule on `name` they count as
 * one list.
 */
const editions = {
  CellClass: 'BasicCellClass',
  cells: 1,
  name: 'models',
  select: 'onSelectCellCarModel',
} as const;

/** Every list that is always made in the same way, by the name under which sections ask for it. */
export const screens = {
  // The car.
  carSelect: { ...editions, items: (grid) => grid.getDataModels({ selectable: false }), preferredMargin: 0 },
  models: { ...editions, items: (grid) => grid.getDataModels() },
  categories: {
    // `showMembers` wraps the member made from this entry, to hide the parts counter after the
    // list is shown.
    items: (grid) => grid.getDataCategories(),
    CellClass: 'LabelledCellClass',
    cells: manyCells,
    name: 'categories',
    select: 'onSelectCellCategory',
  },
  environments: {
    // The count is the same on phones and elsewhere, unlike that of the categories.
    items: (grid) => grid.getDataEnvironments(),
    CellClass: 'LabelledCellClass',
    cells: 9,
    name: 'environments',
    select: 'onSelectCellEnvironment',
  },
  extras: {
    items: (grid) => grid.getDataExtras(),
    CellClass: 'LabelledCellClass',
    cells: 4,
    name: 'extras',
    select: 'onSelectCellExtra',
  },
  carSummary: {
    ...rows,
    // Rows scroll vertically here, and five of them are wanted on screen.
    items: (grid) => grid.getDataCarSummary(),
    CellClass: 'CarSummaryCellClass',
    cells: 5,
    preferredCellAspectRatio: 0.25,
    name: 'carSummary',
    select: 'onSelectCellCarSummary',
  },
  dealerships: { ...dealers, items: (grid) => grid.getDataDealerships(), name: 'dealerships' },
  dealershipSummary: {
    ...dealers,
    items: (grid) => grid.getDataDealershipSummary(),
    name: 'dealershipSummary',
  },

  // The user.
  dashboard: {
    items: (grid) => grid.getDataDashboard(),
    CellClass: 'LabelledCellClass',
    cells: 4,
    name: 'dashboard',
    select: 'onSelectCellDashboard',
  },
  loginOptions: {
    items: (grid) => grid.getDataLoginOptions(),
    CellClass: 'LoginOptionCellClass',
    cells: 2,
    preferredCellAspectRatio: 1.5,
    name: 'LoginOptions',
    select: 'onSelectCellLoginOptions',
  },
  garage: {
    items: (grid) => grid.getDataGarage(),
    CellClass: 'LabelledCellClass',
    cells: 6,
    name: 'garage',
    select: 'onSelectCellCar',
  },

  // The race.
  gameDashboard: {
    items: (grid) => grid.getDataGameDashboard(),
    CellClass: 'LabelledCellClass',
    cells: 4,
    name: 'gameDashboard',
    select: 'onSelectCellGameDashboard',
  },
  gameGarage: {
    items: (grid) => grid.getDataGameGarage(),
    CellClass: 'LabelledCellClass',
    cells: 6,
    name: 'garage',
    select: 'onSelectCellGameCar',
  },
  gamePartCategories: {
    // The wrapped member in `showMembers` shows this list and then sets the upgrade shop to
    // browsing.
    items: (grid) => grid.getDataGamePartCategories(),
    CellClass: 'PartCategoriesCellClass',
    cells: 9,
    name: 'gamePartCategories',
    select: 'onSelectCellGamePartCategory',
  },
  gameBadges: {
    ...lowRows,
    items: (grid) => grid.getDataGameBadges(),
    CellClass: 'BadgeCellClass',
    cells: 3,
    name: 'gameBadges',
    select: 'onSelectCellGameBadges',
  },
  gameWinsLosses: {
    ...lowRows,
    items: (grid) => grid.getDataGameWinsLosses(),
    CellClass: 'WinsLossesCellClass',
    cells: 8,
    name: 'gameWinsLosses',
    select: 'onSelectCellGameWinsLosses',
  },

  // Films, printed pictures and street views.
  garageGif: {
    // The same cars as in `garage`, but under a name of its own, so that going from one list to
    // the other brings the other cell count and handler with it.
    items: (grid) => grid.getDataGarage(),
    CellClass: 'LabelledCellClass',
    cells: fewCells,
    name: 'garageGif',
    select: 'onSelectCellCarGif',
  },
  movieClips1: {
    ...clips,
    // The three clip lists look alike and differ in their data and in where the choice goes: this
    // one fills slot 0 of the film, the next slot 1, the third the caption slot.
    items: (grid) => grid.getDataMovieClips1(),
    name: 'movieClips1',
    select: 'onSelectCellMovieClip1',
  },
  movieClips2: {
    ...clips,
    items: (grid) => grid.getDataMovieClips2(),
    name: 'movieClips2',
    select: 'onSelectCellMovieClip2',
  },
  movieClips3: {
    ...clips,
    // Its handler also stores the clip's text as the caption and may open the text editor.
    items: (grid) => grid.getDataMovieClips3(),
    name: 'movieClips3',
    select: 'onSelectCellMovieClip3',
  },
  rezeziGarage: {
    // Again the cars of the garage; the handler decides that the chosen one is used for a print.
    items: (grid) => grid.getDataGarage(),
    CellClass: 'LabelledCellClass',
    cells: 6,
    name: 'rezeziGarage',
    select: 'onSelectCellRezeziCar',
  },
  rezeziAngles: {
    ...prints,
    items: (grid) => grid.getDataRezeziAngles(),
    name: 'rezeziAngles',
    select: 'onSelectCellRezeziAngle',
  },
  rezeziEnvironments: {
    ...prints,
    // `showMembers` wraps this one too: the text settings of the chosen angle are applied before
    // the list is shown.
    items: (grid) => grid.getDataRezeziEnvironments(),
    name: 'rezeziEnvironments',
    select: 'onSelectCellRezeziEnvironment',
  },
  rezeziCaptions: {
    ...prints,
    items: (grid) => grid.getDataRezeziCaptions(),
    name: 'rezeziCaptions',
    select: 'onSelectCellRezeziCaption',
  },
  streetViewResults: {
    ...rows,
    items: (grid) => grid.getDataStreetViewResults(),
    CellClass: 'StreetViewResultsCellClass',
    cells: 5,
    preferredCellAspectRatio: 0.25,
    name: 'streetViewResults',
    select: 'onSelectCellStreetViewResults',
  },

  // No section asks for these.
  streetViewCarSelect: {
    // The handler does nothing, so the cars can be looked at but not chosen.
    items: (grid) => grid.getDataGarage(),
    CellClass: 'LabelledCellClass',
    cells: 6,
    name: 'garage',
    select: 'onSelectCellBlank',
  },
  test: {
    items: (grid) => grid.getDataTest(),
    CellClass: 'LabelledCellClass',
    cells: 6,
    name: 'test',
    select: 'onSelectCellTest',
  },
  blank: {
    // Needs no data from the grid: one blank cell fills the screen.
    items: () => [{ cellDecorator: 'blank', labels: [''] }],
    CellClass: 'LabelledCellClass',
    cells: 1,
    name: 'blank',
    select: 'onSelectCellBlank',
  },
} satisfies Record<string, GridScreen>;
