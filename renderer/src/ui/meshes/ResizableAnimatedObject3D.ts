/*
 * Shares a rectangle out among child objects along one axis. Adding and removing children keeps a
 * list of those that take part, and a resize moves the container, takes off the padding, asks for
 * a fair division and hands each listed child its own box through its onResize. A child that is
 * such a container does the same with its box, so layouts nest. Changing the list does not lay
 * anything out: new boxes come with the next resize or slice.
 */
import type { Object3D } from 'three';
import { divisionMakerFairShare, type FairShareItem } from '../../util/division';
import type { VisibilitySettings, WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';

export interface ResizableOptions extends WidgetOptions {
  padding?: number;
  paddingX?: number;
  paddingY?: number;
  paddingLeft?: number;
  paddingRight?: number;
  paddingTop?: number;
  paddingBottom?: number;
  /** Between neighbours. */
  childSpacing?: number;
  /** Without one, the longer side is cut. */
  sliceAxis?: 'x' | 'y';
  sizePriority?: number;
  sizeMin?: number;
  sizeMax?: number;
  /** Both limits at once. */
  size?: number;
}

/** What a container can give a place: the box's middle along the cut, and its size. */
export interface Resizable extends FairShareItem {
  onResize?(x: number, y: number, width: number, height: number): void;
  noResize?: boolean;
}

const CHILD_DEFAULTS = { sizeMin: 1, sizeMax: 2000, sizePriority: 1 };

/** Cuts its box into slices, one for each child. */
export class ResizableAnimatedObject3D extends AnimatedObject3D {
  paddingLeft: number;
  paddingRight: number;
  paddingTop: number;
  paddingBottom: number;
  childSpacing: number;
  sliceAxis?: 'x' | 'y';
  sizePriority: number;
  sizeMin: number;
  sizeMax: number;
  readonly resizableItems: (Object3D & Resizable)[] = [];

  constructor(options: ResizableOptions = {}, own?: VisibilitySettings) {
    super(options, own);
    // The narrower padding option wins over the wider one. With padding 4, paddingX 10 and
    // paddingLeft 0, the left gets 0, the right 10, the top and bottom 4.
    const { padding = 1, paddingX = padding, paddingY = padding, size } = options;
    this.paddingLeft = options.paddingLeft ?? paddingX;
    this.paddingRight = options.paddingRight ?? paddingX;
    this.paddingTop = options.paddingTop ?? paddingY;
    this.paddingBottom = options.paddingBottom ?? paddingY;
    this.childSpacing = options.childSpacing ?? 1;
    this.sliceAxis = options.sliceAxis;
    this.sizePriority = options.sizePriority ?? 1;
    // A given size beats both limits and pins the slice; otherwise it may run from 0 to 2000.
    this.sizeMin = size ?? options.sizeMin ?? 0;
    this.sizeMax = size ?? options.sizeMax ?? 2000;
  }

  override add(...children: (Object3D & Resizable)[]): this {
    super.add(...children);
    for (const child of children) {
      // A child passed over here is still in the scene but gets no slice. The last test keeps a
      // child that is added twice from taking two.
      if (!child.onResize || child.noResize || this.resizableItems.includes(child)) continue;
      // The defaults are written onto the child itself and fill gaps alone. A nested container has
      // set its own limits by now and keeps them.
      child.sizeMin ??= CHILD_DEFAULTS.sizeMin;
      child.sizeMax ??= CHILD_DEFAULTS.sizeMax;
      child.sizePriority ??= CHILD_DEFAULTS.sizePriority;
      this.resizableItems.push(child);
    }
    return this;
  }

  override remove(...children: (Object3D & Resizable)[]): this {
    super.remove(...children);
    for (const child of children) {
      const at = this.resizableItems.indexOf(child);
      if (at !== -1) this.resizableItems.splice(at, 1);
    }
    return this;
  }

  onResize(x: number, y: number, width: number, height: number): void {
    this.position.set(x, y, 1);
    this.slice(width, height);
  }

  /** Lays out the children around the container's origin, wherever that is. */
  protected slice(width: number, height: number): void {
    // Unequal padding shifts the middle of the inner box. A width of 100 with 10 on the left and 4
    // on the right leaves -40 to 46, whose middle is 3.
    const offsetX = (this.paddingLeft - this.paddingRight) / 2;
    const offsetY = (this.paddingTop - this.paddingBottom) / 2;
    const innerWidth = width - this.paddingLeft - this.paddingRight;
    const innerHeight = height - this.paddingTop - this.paddingBottom;
    // The sides are compared after padding, and a square is cut along y.
    const isAlongX = this.sliceAxis ? this.sliceAxis === 'x' : innerWidth > innerHeight;
    const { resizableItems: items, childSpacing } = this;
    const { positions, sizes } = divisionMakerFairShare(
      isAlongX ? innerWidth : innerHeight,
      items,
      childSpacing,
      true,
    );
    // Positions and sizes are matched to the items by index, so the list's order is the order on
    // screen.
    items.forEach((item, i) => {
      if (isAlongX) item.onResize?.(positions[i]! + offsetX, offsetY, sizes[i]!, innerHeight);
      else item.onResize?.(offsetX, positions[i]! + offsetY, innerWidth, sizes[i]!);
    });
    this._changed = true;
  }
}
