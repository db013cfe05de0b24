/*
 * Offers three round buttons for a film: share it, edit it, or copy its link. The constructor
 * builds them into one bar and hands the bar's hit areas to a hit tester, which the animation
 * switches on and off as the buttons come and go. The work behind a press is done by gifMaker and
 * navigation.
 */
import { smoothly } from '../../../util/smoothly';
import { ring } from '../../2d/round-buttons';
import type { ViewOptions } from '../../controllers/GuiManager';
import { InteractiveRegionButtonHitTester2 } from '../../controllers/InteractiveRegionButtonHitTester2';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { ButtonBar } from '../ButtonBar';
import { RollingQuadSprite } from '../RollingQuadSprite';
import { RoundRollingIconButton2 } from '../RoundRollingIconButton';

const BOTTOM = { mobile: 70, desktop: 100 };
const USABLE = 0.5;

/** What can be done with a film. */
export class Rendered extends AnimatedObject3D {
  readonly buttonBar: ButtonBar;
  private readonly hitTester: InteractiveRegionButtonHitTester2;
  private readonly bottom: number;

  constructor(options: ViewOptions & WidgetOptions) {
    super(options, { animationDuration: 0.5, detachedAnimation: true });
    const { controller, renderRegion } = options;
    const { gifMaker, navigation } = controller;
    // Chosen once, so a later change of controller.mobile does not move the bar.
    this.bottom = BOTTOM[controller.mobile ? 'mobile' : 'desktop'];
    // Builds one button and attaches its press handler afterwards, as a property of the finished
    // object.
    const button = (text: string, spriteName: string, onSelect: () => void) =>
      Object.assign(
        new RoundRollingIconButton2({
          renderRegion,
          text,
          textParams: { size: 7 },
          icon: new RollingQuadSprite({
            spriteData: controller.getSpriteData(spriteName),
            rollAxis: 'x',
            outerWidth: 40,
            rollOffsetX: 0.05,
            rollFade: true,
            color: 0xffffff,
          }),
          dotParams: { ...ring(0xffffff), timeRemapDelay: 0.15, timeRemapDuration: 0.5 },
        }),
        { onSelect },
      );
    this.buttonBar = new ButtonBar(
      [
        button('SHARE', 'capture-share-2.png', () => gifMaker.uploadAndShare()),
        button('EDIT', 'gif-edit.png', () => navigation.go('gifMaker', smoothly)),
        button('LINK', 'gif-link.png', () => gifMaker.uploadAndCopyLinkToClipboard()),
      ],
      { spacing: 20 },
    );
    // Takes the hit areas from the bar, so the bar has to be built first.
    this.hitTester = new InteractiveRegionButtonHitTester2(
      renderRegion,
      controller.gui2d.camera,
      this.buttonBar.hitAreas,
    );
    this.add(this.buttonBar);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // Holds in both directions: at a value of 0.5 or less the buttons are switched off, whether
    // they are coming in or going out.
    this.hitTester.setState(this.animationValue.value > USABLE);
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    this.buttonBar.position.set(width / 2, height - this.bottom, 0);
    this._changed = true;
  }

  reset(): void {
    this.buttonBar.reset();
  }
}
