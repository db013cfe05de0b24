/*
 * Fits a row of slot buttons into a menu column. The parent class spreads the buttons over the
 * inner width, then this class moves them all by one common distance so that the row stands in the
 * middle of the outer width. Their height follows from the margins and the room of the row, plus a
 * fixed offset.
 */
import { withDefaults } from '../../controllers/visibility';
import {
  HorizontalSlotButtonBar,
  type HorizontalSlotButtonBarOptions,
} from '../../meshes/HorizontalSlotButtonBar';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface HorizontalSlotButtonBar2Options extends HorizontalSlotButtonBarOptions, SideBarChildOptions {
  offsetY?: number;
}

/** Buttons that share the column's width, each within its own limits. */
export class HorizontalSlotButtonBar2 extends HorizontalSlotButtonBar {
  readonly offsetY: number;

  constructor({ offsetY = 0, ...options }: HorizontalSlotButtonBar2Options) {
    super(options);
    this.offsetY = offsetY;
    sideBarChildMixin(this, withDefaults(options, { debugColor: 0xff7f00 }));
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    super.setWidth(innerWidth);
    // Buttons at their greatest width leave room, which belongs to both sides.
    const { position: first, hitArea: firstArea } = this.buttons[0]!;
    const { position: last, hitArea: lastArea } = this.buttons.at(-1)!;
    // Half way between the left edge of the first hit area and the right edge of the last. With
    // centres at 30 and 90 and areas 40 wide, the edges are 10 and 110 and the middle is 60, so in
    // a column 200 wide each button moves by 40.
    const middle = (first.x - firstArea.scale.x / 2 + last.x + lastArea.scale.x / 2) / 2;
    for (const button of this.buttons) button.position.x += outerWidth / 2 - middle;
  }

  updateLayout(): void {
    for (const button of this.buttons) button.position.y = this.marginTop + this.subHeight / 2 + this.offsetY;
    this.animationUpdate();
  }
}

export interface HorizontalSlotButtonBar2 extends SideBarChild {}
