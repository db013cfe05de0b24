import { expoIn } from '@talvino/eases';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { shareFairly } from '../../util/division';
import { assertNumber } from '../../util/small-helpers';
import type { HitArea } from '../controllers/button-protocol';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import type { ColumnItem, Margin, MenuItem, MenuParams } from './types';

/** Each child moves during this share of the column's way. */
const SLIDE = 0.5;

/** Children one below the other, who share the height and slide in one after the other. */
export abstract class ColumnBase extends AnimatedObject3D {
  readonly controller: ViewsAndUI;
  readonly margin: Margin;
  readonly initY: number;
  readonly items: ColumnItem[] = [];
  /** What can be tapped while the column is fully shown; its owner may add to it. */
  readonly hitAreas: HitArea[] = [];
  readonly interactiveHitTester: InteractiveRegionButtonHitTester2;
  protected lastAnimationValue = 0;

  constructor(
    params: MenuParams,
    protected fullWidth: number,
    protected fullHeight: number,
  ) {
    super(params);
    const { controller, margin, renderRegion, camera, priority } = params;
    this.controller = controller;
    // Pages fit theirs to the screen.
    this.margin = { ...margin };
    this.initY = params.initY ?? (controller.mobile ? 40 : 47);
    this.interactiveHitTester = new InteractiveRegionButtonHitTester2(
      renderRegion,
      camera,
      this.hitAreas,
      priority,
    );
  }

  /** At the end, or right after another; one that is not there puts it first. */
  override add(item: ColumnItem, after?: ColumnItem): this {
    super.add(item);
    const { items, interactiveHitTester } = this;
    items.splice(after ? items.indexOf(after) + 1 : items.length, 0, item);
    if (item.hitArea) {
      interactiveHitTester.add(item.hitArea);
      if (item.startClosed) interactiveHitTester.remove(item.hitArea);
    }
    if (this.fullWidth) item.setWidth?.(this.fullWidth, this.innerWidth);
    item.setAnimationValue?.(item.startClosed ? 0 : 1);
    this.updateLayout();
    return this;
  }

  override remove(...items: ColumnItem[]): this {
    super.remove(...items);
    for (const item of items) {
      const at = this.items.indexOf(item);
      if (at !== -1) this.items.splice(at, 1);
      if (item.hitArea) this.interactiveHitTester.remove(item.hitArea);
    }
    return this;
  }

  reset(): void {
    for (let i = this.items.length - 1; i >= 0; i--) this.items[i]!.reset?.();
  }

  abstract updateLayout(): void;

  override onEnterFrame(): void {
    // From the last one, since a child may take itself out.
    for (let i = this.onEnterFrameItems.length - 1; i >= 0; i--) this.onEnterFrameItems[i]?.onEnterFrame();
    if (this.items.some(({ _changedHeight }) => _changedHeight)) this.updateLayout();
    for (const item of this.items) item._changedHeight = false;
  }

  protected get innerWidth(): number {
    return this.fullWidth - 2 * this.margin.x;
  }

  protected resize(width: number, height: number): void {
    this.fullWidth = width;
    this.fullHeight = height;
    for (const item of this.items) item.setWidth?.(width, this.innerWidth);
    this.animationUpdate();
    this.updateLayout();
  }

  /** Every item gets its least height, and by its priority what is left, as far as it can grow. */
  protected stack(items: readonly MenuItem[]): void {
    const { fullWidth, fullHeight, initY } = this;
    const least = items.reduce((sum, { heightMin }) => sum + assertNumber(heightMin), 0);
    const shares = shareFairly(
      fullHeight - initY - least,
      items.map(({ heightRange }) => assertNumber(heightRange)),
      items.map(({ heightPriority }) => heightPriority),
    );
    let y = initY;
    items.forEach((item, i) => {
      item.fairShare = shares[i]!;
      item.height = assertNumber(item.heightMin + item.fairShare);
      item.onResize?.(fullWidth, fullHeight);
      item.position.y = y;
      item.updateLayout();
      y += item.height + this.gapBelow(item);
    });
    this._changed = true;
  }

  protected gapBelow(_item: MenuItem): number {
    return 0;
  }

  /** The first item comes first, from the left; the last one leaves first, to the right. */
  protected slide(item: ColumnItem, i: number): void {
    const { animationValue, lastAnimationValue, fullWidth } = this;
    const { value } = animationValue;
    const last = this.items.length - 1;
    const delay = last ? (1 - SLIDE) * (1 - i / last) : 0;
    const away = expoIn(Math.min(1, Math.max(0, (1 - value - delay) / SLIDE)));
    item.position.x = away * (value > lastAnimationValue ? -fullWidth : fullWidth);
  }
}
