/*
 * Shows one round button three quarters of the way down and passes its press on to the caption's
 * confirm. Icon and ring share one colour, which a subclass can choose.
 */
import type { Color } from 'three';
import type { ViewOptions } from '../controllers/GuiManager';
import { RoundRollingIconButtonBar } from '../meshes/RoundRollingIconButtonBar';
import { ring } from './round-buttons';
import { StandardFullScreenUi } from './StandardFullScreenUi';

/** One button under the caption that is being written. */
export class MassiveTextEditor extends StandardFullScreenUi {
  readonly buttonBar: RoundRollingIconButtonBar<'done'>;

  constructor(options: ViewOptions, color: Color | number = 0xffffff) {
    super({ ...options, hideHamburger: true, hideSlotButton: true, bottomRightButtons: [] });
    this.buttonBar = new RoundRollingIconButtonBar({
      ...options,
      color,
      dotParams: ring(color),
      buttonDatas: { done: { icon: 'icon-check.png', onSelect: () => this.onSelectDone() } },
    });
    // Added as a plain child, so the bar is in neither the buttons nor the hitAreas of the base
    // class.
    this.add(this.buttonBar);
  }

  /**
   * Looked up at each press, so an override in a subclass takes effect.
   */
  onSelectDone(): void {
    this.controller.massiveText.confirm();
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    this.buttonBar.position.set(width / 2, 0.75 * height, 0);
  }
}
