/*
 * Lays a border and a bar of round buttons over the car and fits both to the region. Subclasses
 * supply the buttons and may give the border its own part of the animation, while presses are left
 * to the bar's hit tester.
 */
import type { ViewOptions } from '../controllers/GuiManager';
import type { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import type { VisibilitySettings } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { CaptureBorder } from '../meshes/CaptureBorder';
import type { RoundRollingIconButton3 } from '../meshes/RoundRollingIconButton';
import { type RoundButtonData, RoundRollingIconButtonBar } from '../meshes/RoundRollingIconButtonBar';

/** A camera's view of the car, with round buttons on the frame's lower edge. */
export class CaptureFrame<Name extends string> extends AnimatedObject3D {
  readonly hotSpotsProhibited = true;
  readonly borderMargin = 15;
  readonly borderMarginBottom = 60;
  readonly captureBorder: CaptureBorder;
  readonly buttonBar: RoundRollingIconButtonBar<Name>;
  readonly buttons: Record<Name, RoundRollingIconButton3>;

  constructor(
    options: ViewOptions,
    buttonDatas: Record<Name, RoundButtonData>,
    borderWindow: VisibilitySettings = {},
  ) {
    super(options, { animationDuration: 1, easeIn: 'easeOutExpo', easeOut: 'easeInExpo' });
    this.captureBorder = new CaptureBorder({ spacing: this.borderMargin, ...borderWindow });
    this.buttonBar = new RoundRollingIconButtonBar({ ...options, buttonDatas });
    this.buttons = this.buttonBar.buttonsObject;
    this.add(this.captureBorder, this.buttonBar);
  }

  get interactiveHitTester(): InteractiveRegionButtonHitTester2 {
    return this.buttonBar.interactiveHitTester;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The border has an animated value of its own, so it can still be hidden while the view around
    // it is already coming in.
    this.captureBorder.visible = this.captureBorder.animationValue.value > 0;
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    const { borderMargin, borderMarginBottom, buttonBar, captureBorder } = this;
    // At a height of 600 the frame is 600 - 15 - 60 = 525 high and its middle lies at 15 + 262.5 =
    // 277.5. Its lower edge is then at 540, which is also where the bar goes.
    const frameHeight = height - borderMargin - borderMarginBottom;
    buttonBar.position.set(width / 2, height - borderMarginBottom, 1);
    captureBorder.position.set(width / 2, borderMargin + frameHeight / 2, 0);
    captureBorder.setSize(width - 2 * borderMargin, frameHeight, buttonBar.width);
    this._changed = true;
  }

  reset(): void {
    this.buttonBar.reset();
  }
}
