/*
 * Makes the caption editor black and moves its button from the lower middle to the right edge.
 */
import { colors } from '../colors';
import type { ViewOptions } from '../controllers/GuiManager';
import { MassiveTextEditor } from './MassiveTextEditor';
import { PRINT_MARGIN } from './RezeziPreview';

/** The same beside the print, whose ground is white. */
export class RezeziTextEditor extends MassiveTextEditor {
  constructor(options: ViewOptions) {
    super(options, colors.black);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    const { done } = this.buttonBar.buttonsObject;
    // Replaces the place that super has just set: a button 50 wide in a width of 1000 goes to 1000
    // - 25 - 32 = 943.
    this.buttonBar.position.set(width - done.width / 2 - PRINT_MARGIN, height / 2, 0);
  }
}
