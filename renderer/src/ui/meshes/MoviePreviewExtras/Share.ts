/*
 * Lays out a row of share targets with a close button at its end. The constructor picks the
 * entries of TARGETS that suit the device and turns them into buttons whose delays stagger their
 * entrance; a press ends in a call on gifMaker. The hit tester is on while the animation value is
 * above one half and closing is false. close sets that flag and hands over to the rendered view,
 * and reset has to clear it before the row can be used again.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { smoothly } from '../../../util/smoothly';
import { ring, whiteCross } from '../../2d/round-buttons';
import { eases } from '../../controllers/eases';
import type { ViewOptions } from '../../controllers/GuiManager';
import { InteractiveRegionButtonHitTester2 } from '../../controllers/InteractiveRegionButtonHitTester2';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { ButtonBar } from '../ButtonBar';
import { RollingSpriteIconButton } from '../RollingSpriteIconButton';
import { RoundRollingIconButton2 } from '../RoundRollingIconButton';

interface Target {
  key: string;
  spriteName: string;
  /**
   * Gets gifMaker as an argument, because the table is built when the module loads and has no
   * controller at hand.
   */
  share(gifMaker: ViewsAndUI['gifMaker']): void;
  /**
   * Left out, it hides the target on phones: of the seven, four remain there.
   */
  isOnPhones?: boolean;
}

const TARGETS: Target[] = [
  {
    key: 'facebook',
    spriteName: 'share-facebook.png',
    share: (gifMaker) => gifMaker.onSelectShareFacebook(),
    isOnPhones: true,
  },
  {
    key: 'twitter',
    spriteName: 'share-twitter.png',
    share: (gifMaker) => gifMaker.onSelectShareTwitter(),
    isOnPhones: true,
  },
  {
    key: 'tumblr',
    spriteName: 'share-tumblr.png',
    share: (gifMaker) => gifMaker.onSelectShareTumblr(),
    isOnPhones: true,
  },
  {
    key: 'pinterest',
    spriteName: 'share-pinterest.png',
    share: (gifMaker) => gifMaker.onSelectSharePinterest(),
    isOnPhones: true,
  },
  { key: 'email', spriteName: 'share-email.png', share: (gifMaker) => gifMaker.onSelectShareEmail() },
  {
    key: 'download',
    spriteName: 'share-download.png',
    share: (gifMaker) => gifMaker.onSelectShareDownload(),
  },
  { key: 'link', spriteName: 'gif-link.png', share: (gifMaker) => gifMaker.onSelectShareLink() },
];

const FIRST_DELAY = 0.2;
const DELAY_STEP = 0.1;
const DURATION = 0.2;
/**
 * Ends at 0.8 + 0.2 = 1. With seven targets the last one also has a delay of 0.2 + 6 * 0.1 = 0.8,
 * and so comes in together with the close button.
 */
const CLOSE_DELAY = 0.8;
const CLOSE_LOWER = 5;
const BOTTOM = 100;
const USABLE = 0.5;
/** The screen for which the bar is made on phones. */
const PHONE = { width: 667, height: 375 };

/** Whom a film can be shared with. */
export class Share extends AnimatedObject3D {
  /** Closed for good until it is shown again. */
  closing = false;
  readonly buttonBar: ButtonBar;
  private readonly hitTester: InteractiveRegionButtonHitTester2;
  private readonly controller: ViewsAndUI;

  constructor(options: ViewOptions & WidgetOptions) {
    super(options, { animationDuration: 0.5, detachedAnimation: true });
    const { controller, renderRegion } = options;
    this.controller = controller;
    const { mobile } = controller;
    // Filters before it numbers, so that the delays have no gaps: on phones they are 0.2, 0.3, 0.4
    // and 0.5.
    const targets = TARGETS.filter(({ isOnPhones }) => isOnPhones || !mobile).map(
      ({ key, spriteName, share }, i) => {
        const button = new RollingSpriteIconButton({
          spriteData: controller.getSpriteData(spriteName),
          labelString: key,
          textSize: mobile ? 7 : 9,
          postScale: mobile ? 0.9 : 1.7,
          timeRemapDelay: FIRST_DELAY + DELAY_STEP * i,
          timeRemapDuration: DURATION,
          timeRemapEase: eases.QUART_OUT,
        });
        // Looks gifMaker up at the moment of the press, not while the button is built.
        button.onSelect = () => share(controller.gifMaker);
        return button;
      },
    );
    const close = new RoundRollingIconButton2({
      renderRegion,
      icon: whiteCross(),
      dotParams: ring(0xffffff, 16),
      timeRemapDelay: CLOSE_DELAY,
      timeRemapDuration: DURATION,
    });
    close.position.y = CLOSE_LOWER;
    close.onSelect = () => this.close();
    this.buttonBar = new ButtonBar([...targets, close], { spacing: 35 });
    this.hitTester = new InteractiveRegionButtonHitTester2(
      renderRegion,
      controller.gui2d.camera,
      this.buttonBar.hitAreas,
    );
    this.add(this.buttonBar);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The flag cuts presses off on the way out, while the value is still above one half.
    this.hitTester.setState(!this.closing && this.animationValue.value > USABLE);
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    this.buttonBar.position.set(width / 2, height - BOTTOM, 0);
    // The smaller ratio wins: at 844 by 390 the width gives 1.27 and the height 1.04, so the scale
    // is 1.04. Elsewhere the scale is left alone.
    if (this.controller.mobile) {
      // The film is as high as the screen, and the bar must stay within it on a long one, too.
      this.buttonBar.scale.setScalar(Math.min(width / PHONE.width, height / PHONE.height));
    }
    this._changed = true;
  }

  reset(): void {
    this.closing = false;
    this.buttonBar.reset();
  }

  private close(): void {
    // Set before the switch, so that an animation update which the switch brings about already
    // sees it.
    this.closing = true;
    this.controller.gui2d.getMoviePreview().extras.showRendered(smoothly);
  }
}
