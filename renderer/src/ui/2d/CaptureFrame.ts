import type { ViewOptions } from '../controllers/GuiManager';
import type { VisibilitySettings } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { CaptureBorder } from '../meshes/CaptureBorder';
import type { RoundRollingIconButton3 } from '../meshes/RoundRollingIconButton';
import { type RoundButtonData, RoundRollingIconButtonBar } from '../meshes/RoundRollingIconButtonBar';

const MARGIN = 15;
const MARGIN_BOTTOM = 60;

/** A camera's view of the car, with round buttons on the frame's lower edge. */
export class CaptureFrame<Name extends string> extends AnimatedObject3D {
  readonly hotSpotsProhibited = true;
  readonly captureBorder: CaptureBorder;
  readonly buttonBar: RoundRollingIconButtonBar<Name>;
  readonly buttons: Record<Name, RoundRollingIconButton3>;

  constructor(
    options: ViewOptions,
    buttonDatas: Record<Name, RoundButtonData>,
    borderWindow: VisibilitySettings = {},
  ) {
    super(options, { animationDuration: 1, easeIn: 'easeOutExpo', easeOut: 'easeInExpo' });
    this.captureBorder = new CaptureBorder({ spacing: MARGIN, ...borderWindow });
    this.buttonBar = new RoundRollingIconButtonBar({ ...options, buttonDatas });
    this.buttons = this.buttonBar.buttonsObject;
    this.add(this.captureBorder, this.buttonBar);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.captureBorder.visible = this.captureBorder.animationValue.value > 0;
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    const frameHeight = height - MARGIN - MARGIN_BOTTOM;
    this.buttonBar.position.set(width / 2, height - MARGIN_BOTTOM, 1);
    this.captureBorder.position.set(width / 2, MARGIN + frameHeight / 2, 0);
    this.captureBorder.setSize(width - 2 * MARGIN, frameHeight, this.buttonBar.width);
    this._changed = true;
  }

  reset(): void {
    this.buttonBar.reset();
  }
}
