import type { Color, Object3D } from 'three';
import { ColumnBase } from '../SideBar/ColumnBase';
import type { ColumnItem, MenuItem, MenuParams } from '../SideBar/types';

export interface PageOptions extends MenuParams {
  /** The column is no wider than this share of its height, and stands in the middle. */
  idealAspect?: number;
  maxMarginX?: number;
  /** False lets the children come and go each in its own way. */
  slideAnimation?: boolean;
}

export type PageItem = ColumnItem & {
  /** The page's slide leaves it alone. */
  doNotSlide?: boolean;
  /** Placed by its pivot in the item's room. */
  title?: Object3D & { pivot?: { y: number } };
};

const isStacked = (item: PageItem): item is PageItem & MenuItem => item.heightMin !== undefined;

/** A page beside the side bar. What declares a height is stacked; the page itself places the rest. */
export class PageBase extends ColumnBase {
  declare readonly items: PageItem[];
  /** Of the cover behind the page; none without an opacity. */
  bgColor?: Color;
  bgOpacity?: number;
  private readonly ownMarginX: number;
  private readonly idealAspect?: number;
  private readonly maxMarginX: number;
  private readonly slideAnimation: boolean;

  constructor(options: PageOptions) {
    super(options, 0, 0);
    this.ownMarginX = this.margin.x;
    this.idealAspect = options.idealAspect;
    this.maxMarginX = options.maxMarginX ?? Number.POSITIVE_INFINITY;
    this.slideAnimation = options.slideAnimation ?? true;
    this.fitMargin(options.renderRegion.width, options.renderRegion.height);
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    this.fitMargin(width, height);
    this.resize(width, height);
  }

  setHeight(height: number): void {
    this.fullHeight = height;
    this.updateLayout();
  }

  override updateLayout(): void {
    if (!this.fullWidth) return;
    const stacked = this.items.filter(isStacked);
    this.stack(stacked);
    for (const item of stacked) {
      const { title, height } = item;
      // Fields place theirs by themselves.
      if (title?.pivot && title.parent === item) title.position.y = height * title.pivot.y;
    }
  }

  override animationUpdate(): void {
    const { value } = this.animationValue;
    this.interactiveHitTester.setState(value === 1);
    if (this.slideAnimation) {
      this.items.forEach((item, i) => {
        if (item.doNotSlide) return;
        this.slide(item, i);
        item.visible = !item.hidden && value !== 0;
        item.setAnimationValue?.(item.visible ? 1 : 0);
      });
    } else {
      super.animationUpdate();
    }
    for (const { interactiveHitTester } of this.items) interactiveHitTester?.setState(value > 0.5);
    this._changed = true;
    this.lastAnimationValue = value;
  }

  private fitMargin(width: number, height: number): void {
    const spare = this.idealAspect === undefined ? 0 : width - height * this.idealAspect;
    this.margin.x = Math.min(this.maxMarginX, Math.max(this.ownMarginX, spare / 2));
  }
}
