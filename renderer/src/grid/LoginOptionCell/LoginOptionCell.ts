import { colorWrap } from '@talvino/engine';
import { Color } from 'three';
import { colors } from '../../ui/colors';
import { RowCell } from '../common/RowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** How far the panel goes towards white under the pointer. */
const BRIGHTENING = 0.25;

/** A way to log in, on a panel of its own colour. */
export class LoginOptionCell extends RowCell<Content> {
  private readonly restColor: Color = new Color(colors.gray);
  private readonly panelColor: Color;

  constructor(cell: CellRecord) {
    const color = new Color(colors.gray);
    super(cell, new Content(cell), { color, animationDuration: 1 });
    this.panelColor = color;
  }

  setCellColor(color: Color | number = colors.gray): void {
    this.restColor.copy(colorWrap(color));
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The base class asks before this one has got its fields.
    this.panelColor?.lerpColors(this.restColor, colors.white, BRIGHTENING * this.rollOverValue.value);
  }
}
