/*
 * Lays a row of buttons and the separators between them into a menu column. The work is split by
 * axis: setWidth sets every x from the column's widths, and updateLayout sets every y from the
 * room that the menu has given.
 */
import { divisionMakerMarginless } from '../../../util/division';
import { withDefaults } from '../../controllers/visibility';
import { type BarButton, ButtonBar2, type ButtonBar2Options } from '../../meshes/ButtonBar';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface SideBarButtonBarOptions<Button extends BarButton>
  extends ButtonBar2Options<Button>,
    SideBarChildOptions {
  /**
   * Shifts the buttons up or down, but not the separators.
   */
  offsetY?: number;
}

/** Buttons of their own widths, evenly spread over the column; the owner lets them be pressed. */
export class ButtonBar<Button extends BarButton = BarButton> extends ButtonBar2<Button> {
  readonly offsetY: number;

  constructor({ offsetY = 0, ...options }: SideBarButtonBarOptions<Button>) {
    super(options);
    this.offsetY = offsetY;
    sideBarChildMixin(this, withDefaults(options, { debugColor: 0xff7f00 }));
  }

  setWidth(outerWidth: number, innerWidth: number): void {
    const { buttons, separatorsArray, buttonSpacing } = this;
    // Positions are counted from the inner column's edge, so this brings them into the outer one:
    // widths of 300 and 264 add 18.
    const margin = (outerWidth - innerWidth) / 2;
    const { positions } = divisionMakerMarginless(innerWidth, buttons.length, buttonSpacing);
    buttons.forEach((button, i) => {
      button.position.x = margin + positions[i]!;
    });
    separatorsArray.forEach((separator, i) => {
      // A separator stands midway between the centres of its two neighbours, so there must be
      // fewer separators than buttons; one more would read past the last position and get NaN.
      separator.position.x = margin + (positions[i]! + positions[i + 1]!) / 2;
    });
  }

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    for (const button of this.buttons) button.position.y = y + this.offsetY;
    for (const separator of this.separatorsArray) separator.position.y = y;
    this.animationUpdate();
  }
}

// biome-ignore lint/correctness/noUnusedVariables: it must repeat the class's own parameters
export interface ButtonBar<Button extends BarButton = BarButton> extends SideBarChild {}
