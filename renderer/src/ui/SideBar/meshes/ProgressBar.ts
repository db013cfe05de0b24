/*
 * Draws a row of equal bars and blends each between two colours as the step changes. Two
 * animations work side by side: a bar's actionValue sets its colour, while the widget's own
 * animationValue sets the opacity of the whole row. Bars get their places and widths only when
 * layOut runs, which setWidth calls.
 */
import { BOTH_SIDES, makeMaterial, setMaterialOpacity } from '@talvino/engine';
import { Color, type Material, MeshBasicMaterial } from 'three';
import { divisionMakerMarginless } from '../../../util/division';
import { GsapValue } from '../../controllers/GsapValue';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { PageBreak } from './PageBreak';

export interface ProgressBarOptions extends WidgetOptions {
  numBars: number;
  thickness?: number;
}

const INACTIVE = new Color(0xcfcfcf);
const ACTIVE = new Color(0xd53d23);

class Bar extends PageBreak {
  readonly actionValue: GsapValue;

  constructor(thickness: number) {
    // Each bar needs a material of its own, since onUpdate recolours it in place and a shared one
    // would light all the bars together.
    const material = makeMaterial(MeshBasicMaterial, {
      ...BOTH_SIDES,
      color: INACTIVE.clone(),
      transparent: true,
    });
    super({ thickness, material });
    this.actionValue = new GsapValue({
      durationIn: 0.5,
      easeIn: 'easeInExpo',
      durationOut: 0.5,
      easeOut: 'easeOutExpo',
      onUpdate: (share) => {
        material.color.lerpColors(INACTIVE, ACTIVE, share);
        this._changed = true;
      },
    });
  }
}

/** One bar for each step of a wizard; those up to the current one are lit. */
export class ProgressBar extends AnimatedObject3D {
  readonly barSpacing = 7;
  readonly barArray: Bar[];

  constructor({ numBars, thickness = 12, ...options }: ProgressBarOptions) {
    super(options);
    this.barArray = Array.from({ length: numBars }, () => new Bar(thickness));
    this.add(...this.barArray);
    this.setStep(0, true);
  }

  /**
   * Steps count from 0 and the current one is included: with 4 bars, step 1 lights bars 0 and 1. A
   * step of -1 lights none, and one past the end lights them all.
   */
  setStep(step: number, immediate = false): void {
    this.barArray.forEach(({ actionValue }, i) => {
      if (immediate) actionValue.setValue(i <= step ? 1 : 0);
      else actionValue.changeState(i <= step);
    });
  }

  setWidth(width: number): void {
    this.layOut(0, width);
  }

  /**
   * The base constructor may ask before barArray is assigned, hence the fallback to an empty list.
   */
  override animationUpdate(): void {
    super.animationUpdate();
    for (const { material } of this.barArray ?? [])
      setMaterialOpacity(material as Material, this.animationValue.value);
  }

  /**
   * The middle is added to each position, so a subclass can shift the whole row; setWidth leaves
   * it at 0.
   */
  protected layOut(middle: number, width: number): void {
    const { barArray, barSpacing } = this;
    const { positions, unitSize } = divisionMakerMarginless(width, barArray.length, barSpacing, true);
    barArray.forEach((bar, i) => {
      bar.position.x = middle + positions[i]!;
      bar.setWidth(unitSize);
    });
  }
}
