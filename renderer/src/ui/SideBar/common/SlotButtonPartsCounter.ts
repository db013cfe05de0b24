/*
 * Switches one side-bar row between a button, a parts counter and a blank. The row remembers the
 * widths it was last given, because the current view can change between two layouts. Both a new
 * width and a newly shown view go through setWidth, which places the view and then calls
 * updateLayout for its height.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { withDefaults } from '../../controllers/visibility';
import { GuiSwitcher } from '../../meshes/GuiSwitcher';
import { PartsCounter } from '../../meshes/PartsCounter';
import type { SlotButtonOptions } from '../../meshes/SlotButton';
import { Blank } from '../meshes/Blank';
import { SlotButton } from '../meshes/SlotButton';
import type { ColumnPlace, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface SlotButtonPartsCounterOptions extends SlotButtonOptions, SideBarChildOptions {
  controller: ViewsAndUI;
}

const guiClasses = { SlotButton, PartsCounter, Blank };

/** A row that is a button, says how many parts there are, or stays empty. */
export class SlotButtonPartsCounter extends GuiSwitcher<typeof guiClasses> {
  outerWidth = 100;
  innerWidth = 100;

  constructor(options: SlotButtonPartsCounterOptions) {
    // Whichever class is shown gets the same options object as its one constructor argument.
    super({ ...options, guiClasses, classArgs: [options] });
    sideBarChildMixin(this, withDefaults(options, { height: 40, debugColor: 0x00afaf }));
    // A view that has just been shown has not been laid out by this row yet, so the last widths
    // are applied again.
    this.onShowGuiSignal.add(() => this.setWidth(this.outerWidth, this.innerWidth));
  }

  setWidth(outerWidth: number, innerWidth: number): void {
    this.outerWidth = outerWidth;
    this.innerWidth = innerWidth;
    const view = this.getCurrent();
    // Without a current view the widths are still kept for the next one.
    if (view) {
      view.position.x = outerWidth / 2;
      view.setWidth(innerWidth);
    }
    this.updateLayout();
  }

  /** Only its width and its room lay it out. */
  override onResize(): void {}

  updateLayout(): void {
    const view = this.getCurrent();
    if (view) view.position.y = this.marginTop + this.subHeight / 2;
  }
}

export interface SlotButtonPartsCounter extends ColumnPlace {}
