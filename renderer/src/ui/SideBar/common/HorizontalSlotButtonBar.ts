import { divisionMakerMarginless } from '../../../util/division';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { SlotButton } from '../../meshes/SlotButton';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface HorizontalSlotButtonBarOptions extends SideBarChildOptions {
  buttonsArray: SlotButton[];
}

/** Equally wide buttons side by side, which come and go with the bar and also by themselves. */
export class HorizontalSlotButtonBar extends AnimatedObject3D {
  readonly buttonsArray: SlotButton[];
  readonly buttonSpacing = 14;

  constructor({ buttonsArray, ...options }: HorizontalSlotButtonBarOptions) {
    super(options);
    this.buttonsArray = buttonsArray;
    for (const button of buttonsArray) {
      // The bar only covers what a button shows: which of them are shown is their owner's choice.
      button.detachedAnimation = true;
      button.animationValue.setMaskValue(this.animationValue);
      button.setAnimationValue(1);
    }
    this.add(...buttonsArray);
    sideBarChildMixin(this, options);
  }

  setWidth(outerWidth: number, innerWidth: number): void {
    const { buttonsArray, buttonSpacing } = this;
    const { positions, unitSize } = divisionMakerMarginless(innerWidth, buttonsArray.length, buttonSpacing);
    buttonsArray.forEach((button, i) => {
      button.setWidth(unitSize);
      button.position.x = (outerWidth - innerWidth) / 2 + positions[i]!;
    });
  }

  updateLayout(): void {
    for (const button of this.buttonsArray) button.position.y = this.marginTop + this.subHeight / 2;
  }

  reset(): void {
    for (const button of this.buttonsArray) button.reset();
  }
}

export interface HorizontalSlotButtonBar extends SideBarChild {}
