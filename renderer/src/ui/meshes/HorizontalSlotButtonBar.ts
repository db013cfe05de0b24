/*
 * Builds a row of slot buttons and lets the base class divide a width among them. setWidth is the
 * way in: slice works out the shares, and each button's onResize takes its place and width from
 * there.
 */
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { HitArea } from '../controllers/button-protocol';
import { withDefaults } from '../controllers/visibility';
import { ResizableAnimatedObject3D, type ResizableOptions } from './ResizableAnimatedObject3D';
import { SlotButton, type SlotButtonOptions } from './SlotButton';

export interface SlotButtonData extends Omit<SlotButtonOptions, 'controller'> {
  controller?: ViewsAndUI;
  onSelect?: () => void;
  sizeMin?: number;
  sizeMax?: number;
}

export interface HorizontalSlotButtonBarOptions extends ResizableOptions {
  controller: ViewsAndUI;
  buttonData: SlotButtonData[];
  spacing?: number;
}

const HEIGHT = 100;

/** Slot buttons that share a given width. */
export class HorizontalSlotButtonBar extends ResizableAnimatedObject3D {
  readonly buttons: SlotButton[];
  readonly hitAreas: HitArea[];
  readonly buttonSpacing: number;

  constructor(options: HorizontalSlotButtonBarOptions) {
    super(withDefaults(options, { childSpacing: 24 }));
    this.buttonSpacing = options.spacing ?? 20;
    // The size limits and onSelect are split off because they belong on the finished button, not
    // among its constructor options.
    this.buttons = options.buttonData.map(({ onSelect, sizeMin, sizeMax, ...data }) => {
      // A controller in the button's own data comes later in the spread and so wins over the
      // bar's.
      const button = new SlotButton({ controller: options.controller, ...data });
      Object.assign(button, { sizeMin, sizeMax, sizePriority: 1 });
      if (onSelect) button.onSelect = onSelect;
      // Ignores the height: only place and width are passed on.
      button.onResize = (x, y, width) => {
        button.position.x = x;
        button.position.y = y;
        button.setWidth(width);
      };
      return button;
    });
    this.hitAreas = this.buttons.map(({ hitArea }) => hitArea);
    this.add(...this.buttons);
  }

  setWidth(width: number): void {
    this.slice(width, HEIGHT);
  }

  /** Only its width lays it out. */
  override onResize(): void {}

  /**
   * Left empty on purpose of the override: the base class's work per frame does not run for the
   * bar.
   */
  override onEnterFrame(): void {}

  reset(): void {}
}
