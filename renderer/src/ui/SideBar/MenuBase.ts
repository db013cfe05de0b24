import type { Object3D } from 'three';
import type { ButtonOwner } from '../controllers/button-protocol';
import type { Widget } from '../controllers/visibility';
import { ColumnBase } from './ColumnBase';
import type { ColumnItem, MenuItem, MenuParams } from './types';

type MenuButton = Object3D & Widget & ButtonOwner;

/** A menu of the side bar: says what stands in it, from top to bottom, by adding it in its constructor. */
export class MenuBase extends ColumnBase {
  declare readonly items: MenuItem[];
  /** By name, so that others can give them something else to do. */
  readonly buttons: Record<string, MenuButton> = {};

  constructor(params: MenuParams) {
    super(params, 100, 400);
  }

  override add(item: MenuItem, after?: ColumnItem): this {
    return super.add(item, after);
  }

  addButton<Button extends MenuItem & ButtonOwner>(
    name: string,
    item: Button,
    onSelect?: () => void,
  ): Button {
    item.onSelect = onSelect;
    item.name = name;
    this.buttons[name] = item;
    this.add(item);
    return item;
  }

  onResize(width: number, height: number): void {
    this.resize(width, height);
  }

  override updateLayout(): void {
    this.stack(this.items);
    // A button that has been laid out offers itself again.
    for (const { hidden, hitArea } of this.items)
      if (hidden && hitArea) this.interactiveHitTester.remove(hitArea);
  }

  override animationUpdate(): void {
    const { value } = this.animationValue;
    this.interactiveHitTester.setState(value === 1);
    this.items.forEach((item, i) => {
      if (item.absolute) item.setAnimationValue(value === 0 ? 0 : 1);
      this.slide(item, i);
      item.visible = !item.hidden && value !== 0;
    });
    this.switchHitTesters();
    this._changed = true;
    this.lastAnimationValue = value;
  }

  override onEnterFrame(): void {
    super.onEnterFrame();
    this.switchHitTesters();
  }

  protected override gapBelow({ padding = 0 }: MenuItem): number {
    return padding;
  }

  /** Items come and go also while the menu stands. */
  private switchHitTesters(): void {
    const isShown = this.animationValue.value === 1;
    for (const { interactiveHitTester, animationValue } of this.items)
      interactiveHitTester?.setState(isShown && animationValue.value > 0.5);
  }
}
