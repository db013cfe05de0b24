/*
 * Sets buttons in a row, with thin lines between them if wanted. Both bars measure once, in the
 * constructor, through `layOut`, which hands every button its middle and returns the total;
 * buttons that change their width later are not moved. `ButtonBar` passes its value to buttons and
 * lines itself, while `ButtonBar2` leaves that to the lists of `AnimatedObject3D`.
 */
import { InterfaceObject3D, setMaterialOpacity } from '@talvino/engine';
import type { Object3D } from 'three';
import { type PivotedQuad, quad } from '../2d/quad';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedQuad } from './AnimatedQuad';

export interface BarOptions extends WidgetOptions {
  /** Between buttons, and outside the first and last one. */
  spacing?: number;
  /** Thin lines between the buttons. */
  separators?: boolean;
  separatorYOffset?: number;
}

/** What a bar can hold. */
export type BarButton = Object3D &
  Pick<Widget, 'setAnimationValue' | 'changed'> &
  ButtonOwner & { width: number; hitArea: HitArea; reset?(): void; onEnterFrame?(): void };

const SEPARATOR_HEIGHT = 12.5;
const SEPARATOR_OPACITY = 0.2;

/** Lays things of known width side by side around 0, and answers with the whole width. */
function layOut<B extends { width: number }>(
  buttons: B[],
  spacing: number,
  place: (button: B, middle: number, width: number) => void,
): number {
  // Starts from one spacing, so that there is one more gap than there are buttons. Widths 40 and
  // 60 with spacing 20 give 160: the cursor starts at -60 and the middles are -40 and 30. Without
  // buttons the width is a single spacing.
  const total = buttons.reduce((sum, { width }) => sum + width + spacing, spacing);
  let cursor = spacing - total / 2;
  for (const button of buttons) {
    place(button, cursor + button.width / 2, button.width);
    cursor += button.width + spacing;
  }
  return total;
}

/** Buttons of known width in a row. */
export class ButtonBar extends InterfaceObject3D {
  readonly width: number;
  readonly separatorsArray: PivotedQuad[] = [];
  /**
   * Picked once at construction, so a button that gets an `onEnterFrame` later is not called.
   */
  readonly buttonsWithOnEnterFrameArray: BarButton[];
  readonly hitAreas: HitArea[];

  constructor(
    readonly buttonsArray: BarButton[],
    options: BarOptions = {},
  ) {
    super();
    const { spacing = 20, separators = false, separatorYOffset = 0 } = options;
    this.add(...buttonsArray);
    this.hitAreas = buttonsArray.map(({ hitArea }) => hitArea);
    this.buttonsWithOnEnterFrameArray = buttonsArray.filter(({ onEnterFrame }) => onEnterFrame);
    this.width = layOut(buttonsArray, spacing, (button, middle, width) => {
      button.position.x = middle;
      // The last button has no gap after it that needs a line.
      if (!separators || button === buttonsArray.at(-1)) return;
      const line = quad({ width: 1, height: SEPARATOR_HEIGHT, color: 0xffffff, interactive: false });
      // The middle of the gap: half a button and half a spacing on from the button's middle.
      line.position.set(middle + width / 2 + spacing / 2, separatorYOffset, 0);
      this.separatorsArray.push(line);
      this.add(line);
    });
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    // Brings buttons and lines to the starting value, so it must follow the layout that makes the
    // lines.
    this.animationUpdate();
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this._changed = true;
    this.visible = value !== 0;
    for (const button of this.buttonsArray) {
      button.setAnimationValue(value);
      // Set after the value is passed on, so the bar has the last word on whether its buttons are
      // visible.
      button.visible = value > 0.00001;
    }
    // The lines are plain quads without a shown value, so their opacity is worked out here; it
    // reaches 0.2 when the bar is fully shown.
    for (const { material } of this.separatorsArray) setMaterialOpacity(material, SEPARATOR_OPACITY * value);
  }

  reset(): void {
    for (const button of this.buttonsArray) button.reset?.();
  }

  onEnterFrame(): void {
    for (const button of this.buttonsWithOnEnterFrameArray) button.onEnterFrame?.();
  }

  changed(): boolean {
    let result = false;
    // Goes on after the first yes, because asking can clear a button's mark; one left out would
    // report its change again later.
    for (const button of this.buttonsArray) if (button.changed()) result = true;
    return result;
  }

  enableButtons(): void {
    for (const button of this.buttonsArray) button.enable?.();
  }

  disableButtons(): void {
    for (const button of this.buttonsArray) button.disable?.();
  }
}

export interface ButtonBar extends Widget {}

export interface ButtonBar2Options<Button extends BarButton = BarButton> extends BarOptions {
  buttons?: Button[];
  seperatorHeight?: number;
  verticalLayout?: boolean;
}

/** The same as a composite widget, which can also stack its buttons. */
export class ButtonBar2<Button extends BarButton = BarButton> extends AnimatedObject3D {
  readonly width: number;
  readonly buttons: Button[];
  readonly separatorsArray: AnimatedQuad[] = [];
  readonly hitAreas: HitArea[];
  readonly buttonSpacing: number;

  constructor(options: ButtonBar2Options<Button> = {}) {
    super(options);
    const { buttons = [], spacing = 20, separators = false, verticalLayout = false } = options;
    const { seperatorHeight = SEPARATOR_HEIGHT, separatorYOffset = 0 } = options;
    this.buttons = buttons;
    this.buttonSpacing = spacing;
    this.hitAreas = buttons.map(({ hitArea }) => hitArea);
    this.add(...buttons);
    this.width = layOut(buttons, spacing, (button, middle, width) => {
      // When stacked, the middles run along y, and half the width as x lines up the left edges at
      // 0.
      if (verticalLayout) button.position.set(width / 2, middle, button.position.z);
      else button.position.x = middle;
      if (!separators || button === buttons.at(-1)) return;
      // An animated quad, unlike the lines of `ButtonBar`: `add` files it with the buttons, so it
      // gets the bar's value and grows in height without further code here.
      const line = new AnimatedQuad({ width: 1, height: seperatorHeight, animationMode: 'scaleY' });
      const between = middle + width / 2 + spacing / 2;
      line.position.set(verticalLayout ? width / 2 : between, verticalLayout ? between : separatorYOffset, 0);
      this.separatorsArray.push(line);
      this.add(line);
    });
  }

  reset(): void {}

  override onEnterFrame(): void {}
}
