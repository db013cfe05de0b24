/*
 * Builds the grid view and hands each cell the controller, the region to draw in and the camera as
 * default parameters.
 */
import { GridView, type Rectangle } from '@talvino/grid-view';
import { cellDecorators } from '../../grid/cellDecorators';
import type { CellData, CellRecord } from '../../grid/types';
import type { ViewsAndUI } from '../ViewsAndUI';

export type AppGridView = GridView<CellData, CellRecord>;

/** The view that draws every list, with cells that know the app. */
export function createGridView(controller: ViewsAndUI, rectangle: Rectangle): AppGridView {
  const defaultCellParams: Partial<CellRecord> = { controller, region: controller.renderRegionRight };
  const view: AppGridView = new GridView<CellData, CellRecord>({
    renderer: controller.view.renderer,
    rectangle,
    cellDecorators,
    defaultCellParams,
    spaceFillerData: { cellDecorator: 'blank', labels: [''] },
    gridSolverParams: { preferredCellAspectRatio: 0.75, preferredCellCount: 9 },
  });
  // The camera exists only once the view does, so it is added afterwards to the same object that
  // the constructor was given.
  Object.assign(defaultCellParams, { camera: view.getCamera() });
  return view;
}
