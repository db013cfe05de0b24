import { withDefaults } from '../../controllers/visibility';
import type { ResizableOptions } from '../../meshes/ResizableAnimatedObject3D';
import { type BarWidget, WidgetBar as KitWidgetBar } from '../../meshes/WidgetBar';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface WidgetBarOptions extends ResizableOptions, SideBarChildOptions {
  widgets?: BarWidget[];
  /** Where in the row the widgets' origins lie, from 0 at its top to 1. */
  centerY?: number;
}

/** Widgets side by side, which share the column's width. */
export class WidgetBar extends KitWidgetBar {
  declare subHeight: number;
  readonly centerY: number;

  constructor({ centerY = 0, ...options }: WidgetBarOptions) {
    super(options);
    this.centerY = centerY;
    sideBarChildMixin(this, withDefaults(options, { debugColor: 0xff7f00 }));
  }

  override setWidth(outerWidth: number, innerWidth: number): void {
    super.setWidth(outerWidth, innerWidth);
    for (const widget of this.widgets) widget.position.x += outerWidth / 2;
  }

  override updateLayout(): void {
    const { marginTop, subHeight } = this;
    for (const widget of this.widgets) {
      widget.position.y = marginTop + subHeight * this.centerY;
      widget.setHeight?.(subHeight);
    }
    this.animationUpdate();
  }

  /** Some widgets are columns, which lay themselves out again in their frames. */
  override onEnterFrame(): void {
    for (const item of this.onEnterFrameItems) item.onEnterFrame();
  }
}

export interface WidgetBar extends SideBarChild {}
