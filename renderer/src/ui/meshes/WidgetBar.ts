import type { Object3D } from 'three';
import { withDefaults } from '../controllers/visibility';
import {
  type Resizable,
  ResizableAnimatedObject3D,
  type ResizableOptions,
} from './ResizableAnimatedObject3D';

export type BarWidget = Object3D &
  Resizable & {
    setWidth?(outerWidth: number, innerWidth: number): void;
    setHeight?(height: number): void;
    /** The widget's own way of taking its place, which the bar's hook stands in for. */
    originalOnResize?: Resizable['onResize'];
  };

const DEFAULT_HEIGHT = 100;

/** A row of widgets that share a width. */
export class WidgetBar extends ResizableAnimatedObject3D {
  readonly widgets: BarWidget[];
  lastOuterWidth = 0;
  lastInnerWidth = 0;
  subHeight?: number;

  constructor({ widgets = [], ...options }: ResizableOptions & { widgets?: BarWidget[] } = {}) {
    super(withDefaults(options, { childSpacing: 0 }));
    this.widgets = widgets;
    for (const widget of widgets) {
      widget.originalOnResize = widget.onResize;
      widget.onResize = (x, y, width, height) => place(widget, x, y, width, height);
      this.add(widget);
    }
  }

  setWidth(outerWidth: number, innerWidth: number): void {
    this.lastOuterWidth = outerWidth;
    this.lastInnerWidth = innerWidth;
    this.slice(innerWidth, this.subHeight ?? DEFAULT_HEIGHT);
  }

  /** Bars in a column also place their widgets in height. */
  updateLayout(): void {}

  /** A bar is laid out by its width alone. */
  override onResize(): void {}

  override onEnterFrame(): void {}

  reset(): void {}
}

function place(widget: BarWidget, x: number, y: number, width: number, height: number): void {
  widget.position.x = x;
  widget.position.y = y;
  if (widget.setWidth) {
    widget.setWidth(width, width);
  } else if (widget.originalOnResize) {
    widget.originalOnResize(x, y, width, height);
    widget.position.x -= width / 2;
  }
}
