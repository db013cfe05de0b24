import { RenderPass } from '../../render/RenderPass';
import type { ViewsAndUI } from '../ViewsAndUI';
import { Grid } from './Grid';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    grid: Grid;
    /** The grid hides the car: it need not be drawn. */
    view3dCovered: boolean;
  }
}

/** Puts the lists over the car. */
export function GridDecorator(controller: ViewsAndUI): void {
  const grid = new Grid(controller);
  controller.view3dCovered = false;
  controller.grid = grid;
  const scene = Object.assign(grid.scene, {
    changed: () => grid.changed(),
    isVisible: () => grid.isVisible(),
  });
  const { camera } = grid;
  controller.setGridRenderPass(
    new RenderPass({ scene, camera, region: controller.renderRegionRight, clearColor: false }),
  );
}
