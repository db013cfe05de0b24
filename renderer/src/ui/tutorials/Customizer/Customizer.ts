/*
 * Leads from the page of call-outs to the zoom and rotate gestures. `start`, handed to the START
 * button's timed select, shows the gestures, and their end calls `onComplete`, which the owner may
 * replace at any time before, since it is looked up only then.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { autoTimedButtonSelectDecorator } from '../../../util/autoTimedButtonSelectDecorator';
import { smoothly } from '../../../util/smoothly';
import { GuiSwitcher } from '../../meshes/GuiSwitcher';
import { Interactions, isLeft } from '../common/Interactions';
import { Rotate, Zoom } from '../common/steps';
import { ButtonDescriptions } from './ButtonDescriptions';

const START_LIGHTS_UP = 5000;
const START = 6000;

class Gestures extends Interactions {
  constructor({ controller }: { controller: ViewsAndUI }) {
    super({ controller, guiClasses: { zoom: Zoom, rotate: Rotate } });
  }
}

const guiClasses = { ButtonDescriptions, Interactions: Gestures };

/** The customiser's buttons, then the gestures that move the camera. */
export class Customizer extends GuiSwitcher<typeof guiClasses> {
  onComplete = (): void => {};

  constructor({ controller }: { controller: ViewsAndUI }) {
    super({ controller, guiClasses, detachedAnimation: true });
    const { startButton } = this.getButtonDescriptions();
    autoTimedButtonSelectDecorator(startButton, () => this.start(), START, START_LIGHTS_UP);
  }

  private start(): void {
    // A start that comes once the tutorial is on its way out must not bring up the gestures.
    if (isLeft(this)) return;
    // So far it was the last to come; now it goes with the others and not before them.
    const { startButton } = this.getButtonDescriptions();
    // Drops the button's late, short share of the animation for the whole of it.
    startButton.animationValue.initTimeRemap({ timeRemapDelay: 0, timeRemapDuration: 1 });
    this.showInteractions(smoothly);
    this.getInteractions().onComplete = () => this.onComplete();
  }
}
