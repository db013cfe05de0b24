import { LineArc } from '../../ui/meshes/LineArc';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Lines round the car keep their width in pixels. */
export function GraphicsDecorator(controller: ViewsAndUI): void {
  LineArc.setDevicePixelRatio(controller.view.renderer.getPixelRatio());
  controller.renderRegionRight.listenForChange((_x, _y, width, height) =>
    LineArc.setResolution(width, height),
  );
}
