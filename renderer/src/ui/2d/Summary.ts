/*
 * Sets up the standard full-screen view with a SUMMARY slot button, a longer entrance and no
 * bottom-right buttons.
 */
import type { ViewOptions } from '../controllers/GuiManager';
import { StandardFullScreenUi } from './StandardFullScreenUi';

export class Summary extends StandardFullScreenUi {
  constructor(options: ViewOptions) {
    super({
      ...options,
      animationDurationIn: 4,
      slotButtonText: 'SUMMARY',
      slotButtonMarginBottom: 30,
      bottomRightButtons: [],
    });
  }
}
