import type { ViewOptions } from '../controllers/GuiManager';
import { StandardFullScreenUi } from './StandardFullScreenUi';

/** What can be done with the car. */
export class Customizer extends StandardFullScreenUi {
  constructor(options: ViewOptions) {
    super({ ...options, isShaded: true });
  }
}
