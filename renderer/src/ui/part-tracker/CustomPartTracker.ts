import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { smoothly } from '../../util/smoothly';
import type { GsapValue } from '../controllers/GsapValue';
import type { WidgetOptions } from '../controllers/visibility';
import { GuiSwitcher } from '../meshes/GuiSwitcher';
import { Full } from './Full';
import { Mini } from './Mini';

/** What the switcher makes its views of. */
export interface TrackerView {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  maskValue: GsapValue;
}

const guiClasses = { mini: Mini, full: Full };

export interface CustomPartTrackerOptions extends WidgetOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
}

/** Sums up what the user has changed on the car; a touch shows where. */
export class CustomPartTracker extends GuiSwitcher<typeof guiClasses> {
  constructor(options: CustomPartTrackerOptions) {
    super({ ...options, guiClasses });
    this.getMini().onSelect = () => this.showFull(smoothly);
    this.showMini();
  }
}
