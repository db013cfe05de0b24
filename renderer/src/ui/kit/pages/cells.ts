/*
 * Builds grid cells outside a list, doing by hand the steps that give a cell its size, labels and
 * picture. `cell` takes the class name, labels and size first and returns the function that the
 * page calls later with its tools. The cell and its record refer to each other, so the record is
 * made first, passed to the constructor and completed afterwards.
 */
import { type CellClass, type CellClassName, cellClasses } from '../../../grid/cellClasses';
import { drawPicture, loadPicture } from '../../../grid/cellDecorators/pictures';
import type { CellLabels, CellRecord } from '../../../grid/types';
import type { KitPageContent, KitTools } from '../KitPage';

/** A cell as a list would show it. */
const cell =
  (name: CellClassName, labels: CellLabels, { width = 140, height = 90, picture = 'garage' } = {}) =>
  ({ controller, renderRegion, camera }: KitTools) => {
    const { renderer } = controller.view;
    // The cast covers the missing `object3D`, which cannot exist until the constructor has had
    // this record.
    const record = { name, controller, renderer, region: renderRegion, camera, width, height } as CellRecord;
    const Class: CellClass = cellClasses[name];
    const object3D = new Class(record);
    Object.assign(record, { object3D });
    // Lists look at their cells with y pointing upwards.
    object3D.scale.set(width, -height, 1);
    // The size stays positive; only the scale is flipped.
    object3D.setSize(width, height);
    const ratio = renderer.getPixelRatio();
    // The resolution is in device pixels: a 140 × 90 cell at a pixel ratio of 2 gets 280 × 180.
    object3D.setResolution?.(width * ratio, height * ratio);
    // The optional calls let one function serve cells whose content lacks some of these setters.
    object3D.content?.setLabels?.(labels);
    object3D.content?.setPencil?.(true);
    object3D.content?.setRadioCircleState?.(true);
    const url = `${controller.paths.assets}mobile/grid-nav-${picture}.jpg`;
    // Drawing goes through the record, so `object3D` has to be in it before this callback runs.
    loadPicture([url], (loaded) => drawPicture(record, loaded));
    return object3D;
  };

/**
 * Replaces the default width and height; `picture` is not given here, so it stays 'garage'.
 */
const row = { width: 230, height: 50 };
const highRow = { width: 400, height: 110 };

export const cells: KitPageContent = {
  background: 0x404040,
  rows: [
    {
      title: 'PICTURES',
      share: 1.2,
      examples: {
        LabelledCell: cell('LabelledCellClass', ['CUSTOMIZE\nNEW CAR'], { picture: 'customizer' }),
        RadioCell: cell('RadioCellClass', []),
        RezeziCell: cell('RezeziCellClass', [], { picture: 'race' }),
        PartCategoriesCell: cell('PartCategoriesCellClass', ['SPARK PLUGS']),
      },
    },
    {
      title: 'UPGRADES AND LOGINS',
      share: 1.2,
      examples: {
        GamePartCell: cell('GamePartCellClass', ['silver series', 12500]),
        GamePartCellLarge: cell('GamePartCellLargeClass', ['silver series']),
        LoginOptionCell: cell('LoginOptionCellClass', ['LOGIN USING\nEMAIL']),
        EmptyCell: cell('EmptyCellClass', ['NO RESULTS']),
      },
    },
    {
      title: 'ROWS',
      examples: {
        BadgeCell: cell('BadgeCellClass', ['FIRST RACE', 'Race for the first time.'], row),
        NotificationCell: cell('NotificationCellClass', ['Ann likes it'], row),
        CarSummaryCell: cell('CarSummaryCellClass', ['WHEELS', 'Concept Part', 'Star'], row),
        WinsLossesCell: cell('WinsLossesCellClass', ['W', 'Tomas Okafor', '5,000'], row),
      },
    },
    {
      title: 'HIGH ROWS',
      share: 1.5,
      examples: {
        LeaderBoardCell: cell(
          'LeaderboardCellClass',
          ['12.', 'Tomas Okafor', 125000, 900, '12 / 3'],
          highRow,
        ),
        DealershipCell: cell(
          'DealershipCellClass',
          ['Harbour Motors', '12 Pier Road', 'Port Elm, OR 97001', '(541) 555-0134', true, true, true],
          highRow,
        ),
      },
    },
  ],
};
