/*
 * Switches between two small marks, three dots and a cross, that tell whether a list is closed or
 * open. The base class is handed a table of classes whose keys match the calls
 * showPresetLocationWidget and showCloseButton, so a renamed key needs its callers renamed as
 * well. The dots are shown first, and TopLocationsButton asks for each change after that.
 */
import { timingMakerOverlappedStagger } from '@talvino/tweener';
import type { Camera } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { divisionMakerMarginless } from '../../../util/division';
import { colors } from '../../colors';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { Dot2 } from '../../meshes/Dot2';
import { GuiSwitcher } from '../../meshes/GuiSwitcher';
import { CloseButton } from './CloseButton';

interface ViewOptions extends WidgetOptions {
  renderRegion: InteractiveRenderRegion;
}

const WIDTH = 18;
const DOTS = 3;
const GAP = 2;

class SmallCross extends CloseButton {
  constructor({ maskValue }: ViewOptions) {
    super({ color: colors.red, size: 8, lineThickness: 1.5, animationDuration: 0.2, maskValue });
  }
}

/** Three rings in a row. */
class PresetLocationWidget extends AnimatedObject3D {
  constructor({ renderRegion, maskValue }: ViewOptions) {
    super({ animationDuration: 0.3, maskValue });
    const { positions, unitSize } = divisionMakerMarginless(WIDTH, DOTS, GAP, true);
    // Each dot gets its own delay but the same duration, so they come in one after another and
    // overlap.
    const { delays, duration } = timingMakerOverlappedStagger(DOTS, 0.5);
    positions.forEach((x, i) => {
      // A ring is as wide as one dot's share of the row, and its hole is half as wide: a unit size
      // of 4 gives the radii 2 and 1.
      const dot = new Dot2({
        renderRegion,
        color: colors.red,
        radius: unitSize / 2,
        radius2: unitSize / 4,
        timeRemapDelay: delays[i],
        timeRemapDuration: duration,
      });
      dot.position.x = x;
      this.add(dot);
    });
  }

  /**
   * Nothing happens on these, but they have to exist: TopLocationsButton passes its pointer events
   * to whichever mark is current without asking which it is.
   */
  onOver(): void {}
  onOut(): void {}
  onPress(): void {}
}

/** The next one shown takes its place from their order. */
const guiClasses = { CloseButton: SmallCross, PresetLocationWidget };

export interface PresetLocationsWidgetOptions extends WidgetOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
}

/** Three dots promise a list; while it is open, a cross stands there. */
export class PresetLocationsWidget extends GuiSwitcher<typeof guiClasses> {
  constructor(options: PresetLocationsWidgetOptions) {
    super({ ...options, guiClasses });
    this.showPresetLocationWidget();
  }
}
