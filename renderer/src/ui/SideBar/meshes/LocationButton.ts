import { Color } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { GsapValue } from '../../controllers/GsapValue';
import { createHitArea } from '../../meshes/createHitArea';
import type { Sprite } from '../../meshes/Sprite';
import type { TitleOptions } from './BaseTitle';
import { Title } from './Title';

export interface LocationButtonOptions extends TitleOptions {
  controller: ViewsAndUI;
  /** Between the column's edge and the text; the icon stands in it. */
  paddingX?: number;
  /** Of the icon, while the place is chosen or touched. */
  colorActive?: Color | number;
  iconSpriteName?: string;
}

/** A place to go to, marked by an icon that lights up. */
export class LocationButton extends Title implements ButtonOwner {
  readonly locationIcon: Sprite;
  readonly hitArea: HitArea;
  readonly paddingX: number;
  /** Of the icon at the moment. */
  readonly color: Color;
  readonly colorPassive: Color;
  readonly colorActive: Color;
  readonly activeValue = new GsapValue({
    durationIn: 0.1,
    durationOut: 0.3,
    onUpdate: (share) => {
      this.color.lerpColors(this.colorPassive, this.colorActive, share);
      this._changed = true;
    },
  });
  isOver = false;
  isActive = false;
  onSelect?: () => void;

  constructor(options: LocationButtonOptions) {
    const { controller, fontSize = 12, color = 0x00ff00, colorActive = 0xff0000 } = options;
    const { iconSpriteName = 'location-icon.png', paddingX = 30 } = options;
    super({ text: 'location name', align: 'left', pivot: { x: 0, y: 0.5 }, ...options, fontSize, color });
    this.paddingX = paddingX;
    this.colorPassive = new Color(color);
    this.colorActive = new Color(colorActive);
    this.color = this.colorPassive.clone();
    this.locationIcon = controller.createSpriteFading(iconSpriteName, { color: this.color });
    this.hitArea = createHitArea(this, 1, 2 * fontSize);
    this.add(this.locationIcon, this.hitArea);
  }

  override animationUpdate(): void {
    // The base class asks before there is an icon.
    this.locationIcon?.setAnimationValue(this.animationValue.value);
    super.animationUpdate();
  }

  setActive(isActive: boolean): void {
    this.isActive = isActive;
    this.lightUp();
  }

  onOver(): void {
    this.isOver = true;
    this.lightUp();
  }

  onOut(): void {
    this.isOver = false;
    this.lightUp();
  }

  onPress(): void {}

  private lightUp(): void {
    this.activeValue.changeState(this.isActive || this.isOver);
  }
}
