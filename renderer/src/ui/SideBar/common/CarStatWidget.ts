/*
 * Shows a sprite button with a text label, and goes to a section when pressed. Data comes in
 * through setText, setWins and setLosses, which owners hand to the user data as listeners. The
 * last two keep their count and rewrite the whole label, so they replace whatever setText has put
 * there.
 */
import type { Color } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { smoothly } from '../../../util/smoothly';
import { colors } from '../../colors';
import type { HitArea } from '../../controllers/button-protocol';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { RollingSpriteIconButton } from '../../meshes/RollingSpriteIconButton';

export interface CarStatWidgetOptions extends WidgetOptions {
  controller: ViewsAndUI;
  iconName?: string;
  iconScale?: number;
  textSize?: number;
  labelY?: number;
  color?: Color | number;
  iconSpace?: number;
}

/**
 * The touch area has this size on both sides, however small the icon is.
 */
const HIT_SIZE = 60;

/** An icon with what the player has reached below it; a press leads to more. */
export class CarStatWidget extends AnimatedObject3D {
  readonly controller: ViewsAndUI;
  readonly button: RollingSpriteIconButton;
  readonly hitArea: HitArea;
  wins = 0;
  losses = 0;
  /** The section that a press opens. */
  widgetType = '';

  constructor(options: CarStatWidgetOptions) {
    super(options);
    const { controller, iconName = 'icon-badge.png', iconScale, iconSpace = 30 } = options;
    this.controller = controller;
    this.button = new RollingSpriteIconButton({
      spriteData: controller.getSpriteData(iconName),
      postScale: iconScale,
      textSize: options.textSize,
      textColor: options.color ?? colors.darkGray,
      labelY: options.labelY,
      labelOpacity: 1,
      letterSpacing: 2,
    });
    // Centres the button in the icon's space: with a space of 30, a button 20 high moves by 5, and
    // one 50 high by -10.
    this.button.position.y = (iconSpace - this.button.height) / 2;
    // Looks onSelect and widgetType up at the time of the press, so an owner may set widgetType
    // after construction.
    this.button.onSelect = () => this.onSelect();
    this.hitArea = this.button.hitArea;
    this.hitArea.scale.set(HIT_SIZE, HIT_SIZE, 1);
    this.add(this.button);
    this.showWinsAndLosses();
  }

  /**
   * An arrow function, so it keeps its object when passed on as a bare listener.
   */
  readonly setText = (value: string | number): void => {
    this.button.label.setText(String(value));
  };

  /**
   * Wins and losses may arrive in either order; until then the missing one reads 0, as in "3W /
   * 0L".
   */
  readonly setWins = (count: number): void => {
    this.wins = count;
    this.showWinsAndLosses();
  };

  readonly setLosses = (count: number): void => {
    this.losses = count;
    this.showWinsAndLosses();
  };

  onSelect(): void {
    this.controller.navigation.go(this.widgetType, smoothly);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // Hidden at exactly 0, so a widget that is still fading stays visible.
    this.visible = this.animationValue.value !== 0;
  }

  private showWinsAndLosses(): void {
    this.setText(`${this.wins}W / ${this.losses}L`);
  }
}
