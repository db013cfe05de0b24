import { withDefaults } from '../../controllers/visibility';
import type { SlotButtonOptions } from '../../meshes/SlotButton';
import { SlotButton as SlotButtonMesh } from '../meshes/SlotButton';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface SideBarSlotButtonOptions extends SlotButtonOptions, SideBarChildOptions {
  maxWidth?: number;
}

/** As wide as the column, unless it is told to stay narrower. */
export class SlotButton extends SlotButtonMesh {
  /** Holds from the next layout on. */
  maxWidth: number;

  constructor({ maxWidth = Number.POSITIVE_INFINITY, ...options }: SideBarSlotButtonOptions) {
    super(options);
    this.maxWidth = maxWidth;
    sideBarChildMixin(this, withDefaults(options, { height: 40, debugColor: 0x007fdf }));
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    this.reel.position.x = outerWidth / 2;
    this.hitArea.position.x = outerWidth / 2;
    super.setWidth(Math.min(this.maxWidth, innerWidth));
    this.updateLayout();
  }

  /** Only its width and its room lay it out. */
  override onResize(): void {}

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    this.reel.position.y = y;
    this.hitArea.position.y = y;
    this.animationUpdate();
  }
}

export interface SlotButton extends SideBarChild {}
