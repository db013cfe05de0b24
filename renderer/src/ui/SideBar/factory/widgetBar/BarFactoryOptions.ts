import type { Camera } from 'three';
import type { ViewsAndUI } from '../../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../../region/InteractiveRenderRegion';
import type { WidgetBarOptions } from '../../common/WidgetBar';

/** Where a page's bar stands, and how it comes. */
export interface BarFactoryOptions extends Omit<WidgetBarOptions, 'widgets'> {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
}
