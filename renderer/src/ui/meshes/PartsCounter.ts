/*
 * Shows a part count twice, as a number in a label and as lit squares in a grid, above or below a
 * thin line. The count comes from a listener on the user data that the constructor registers, and
 * setPartCount writes it to both places. The owner gives the width through setWidth.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { WidgetOptions } from '../controllers/visibility';
import { GridIcon } from '../icons/GridIcon';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedQuad } from './AnimatedQuad';
import { AnimatedTextFade } from './AnimatedTextFade';

export interface PartsCounterOptions extends WidgetOptions {
  controller: ViewsAndUI;
  height?: number;
}

const COLOR = 0x808080;
const COLUMNS = 12;
const ROWS = 3;
const ICON_WIDTH = 48;

/** Says how many parts there are to choose from, with a square for each. */
export class PartsCounter extends AnimatedObject3D {
  readonly underLine = new AnimatedQuad({ height: 1, animationMode: 'scaleY', timeRemapDuration: 0.5 });
  readonly label = new AnimatedTextFade({
    size: 12,
    align: 'right',
    pivot: { x: 1, y: 0.5 },
    color: COLOR,
    timeRemapDelay: 0.5,
    timeRemapDuration: 0.5,
  });
  readonly gridIcon = new GridIcon({
    unitsX: COLUMNS,
    unitsY: ROWS,
    material: makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: COLOR, transparent: true }),
  });
  /** Of the squares, how many are lit. */
  currentCount = COLUMNS * ROWS;

  constructor({ controller, height = 40, ...options }: PartsCounterOptions) {
    // The defaults stand before the caller's options, which therefore win. The controller was
    // taken out of those options above and has to be handed back.
    super({ animationDurationIn: 0.75, animationDurationOut: 0.35, ...options, controller });
    this.underLine.position.y = height / 4;
    this.gridIcon.scale.setScalar(ICON_WIDTH);
    this.add(this.underLine, this.label, this.gridIcon);
    controller.userData.listenToPartCountInCategory((count) => this.setPartCount(count));
  }

  setPartCount(count: number): void {
    const { quads } = this.gridIcon;
    // A count beyond the grid lights the whole of it, while the label keeps the true number: 50
    // lights 36 squares and reads 50 ITEMS.
    this.currentCount = Math.min(count, quads.length);
    quads.forEach((quad, i) => {
      quad.active = i < this.currentCount;
    });
    this.gridIcon.animationUpdate();
    this.label.setText(`${count} ITEM${count === 1 ? '' : 'S'}`);
    this._changed = true;
  }

  /**
   * The origin is the middle: at a width of 300 the label's right end is at 150 and the icon at
   * -126, half its own width in from the left edge at -150.
   */
  setWidth(width: number): void {
    this.underLine.setWidth(width);
    this.label.position.x = width / 2;
    this.gridIcon.position.x = (ICON_WIDTH - width) / 2;
    this._changed = true;
  }
}
