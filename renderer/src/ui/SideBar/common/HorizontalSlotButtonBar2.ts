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
    for (const button of this.buttons) button.position.x += outerWidth / 2;
  }

  updateLayout(): void {
    for (const button of this.buttons) button.position.y = this.marginTop + this.subHeight / 2 + this.offsetY;
    this.animationUpdate();
  }
}

export interface HorizontalSlotButtonBar2 extends SideBarChild {}
