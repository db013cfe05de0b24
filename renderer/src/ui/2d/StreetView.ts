/*
 * Runs the street view's screen, where the share button gives way to a bar of share targets and
 * returns when the bar closes. `toggleShare` compares the wanted state with `isShareVisible` and
 * hands over to `openShare` or `closeShare`, which chain their steps through callbacks of
 * navigation and animations. Because those waits can outlast the user's interest, the flag is set
 * first and read again before any button is hidden. Choosing a target hides the bar at once, and
 * the answer to the share attempt brings the other buttons back.
 */
import { smoothly } from '../../util/smoothly';
import type { ViewOptions } from '../controllers/GuiManager';
import { type RoundButtonData, RoundRollingIconButtonBar } from '../meshes/RoundRollingIconButtonBar';
import { closeEntry } from './round-buttons';
import { StandardFullScreenUi } from './StandardFullScreenUi';

const MARGIN_RIGHT = { mobile: 73, desktop: 23 };
const BOTTOM = 51;
/** The section without the side bar. */
const FULL = 'streetViewFull';

/** What can be done with the car in a real place. */
export class StreetView extends StandardFullScreenUi {
  /** The bar of share targets takes the place of the other buttons. */
  isShareVisible = false;
  readonly buttonBar: RoundRollingIconButtonBar;

  constructor(options: ViewOptions) {
    const { mobile } = options.controller;
    // `this` does not exist until `super` returns, so the share button gets an arrow function that
    // looks it up only when pressed.
    super({
      ...options,
      isShaded: true,
      hideHamburger: !mobile,
      hambugerIconParams: { name: 'icon-hamburger-streetview.png' },
      slotButtonText: 'CUSTOMIZER',
      slotButtonIcon: '',
      bottomRightButtons: [['share', 'icon-share.png', 0, 0.5, () => this.onSelectShare()]],
    });
    const target = (name: string): RoundButtonData => ({
      icon: `share-${name}.png`,
      dotParams: { omit: true },
      onSelect: () => this.shareWith(name),
    });
    this.buttonBar = new RoundRollingIconButtonBar({
      ...options,
      spacing: 0,
      color: 0xffffff,
      detachedAnimation: true,
      maskValue: this.animationValue,
      buttonDatas: {
        facebook: target('facebook'),
        twitter: target('twitter'),
        tumblr: target('tumblr'),
        pinterest: target('pinterest'),
        email: target('email'),
        close: closeEntry(() => this.toggleShare(), 16),
      },
    });
    this.add(this.buttonBar);
  }

  override onSelectHamburger(): void {
    this.go('streetView');
  }

  override onSelectSlotButton(): void {
    this.go('customizer');
  }

  onSelectShare(): void {
    // An error from the check leaves the buttons as they are, and the bar stays closed.
    this.controller.needs.check('carSaved', 'share your streetView', (error) => {
      if (!error) this.toggleShare();
    });
  }

  /** Opens or closes the share bar, and calls back when it stands or has gone. */
  toggleShare(callback?: () => void, isOpen = !this.isShareVisible): void {
    if (isOpen === this.isShareVisible) callback?.();
    else if (isOpen) this.openShare(callback);
    else this.closeShare(callback);
  }

  override reset(): void {
    super.reset();
    this.isShareVisible = false;
    this.buttonBar.reset();
    this.buttonBar.setAnimationValue(0);
    // Undoes the `disable` of `openShare`, which would otherwise outlive a bar that was reset
    // while open.
    this.buttons.share?.enable?.();
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    const marginRight = MARGIN_RIGHT[this.controller.mobile ? 'mobile' : 'desktop'];
    // On desktop, a width of 1000 and a bar of 400 give x = 1000 - 200 - 23 = 777, so a bar
    // centred there ends 23 before the right border.
    this.buttonBar.position.set(width - this.buttonBar.width / 2 - marginRight, height - BOTTOM, 0);
  }

  private openShare(callback?: () => void): void {
    const { mobile, navigation } = this.controller;
    // The user has already gone on.
    if (!this.animationValue.targetValue) return;
    this.isShareVisible = true;
    // Unseen, it would still take the presses beside the bar's cross.
    this.buttons.share?.disable?.();
    if (mobile) {
      navigation.go(FULL, () =>
        this.whenShown(() => {
          // Navigation and `show` may take a while, so the section is asked for here and not
          // before the wait.
          const animated = navigation.getCurrentSectionName() === FULL ? smoothly : undefined;
          this.hamburger?.hide(animated);
          this.slotButton?.hide(animated);
        }),
      );
    }
    // The bar starts to appear only after the share button has gone, and `callback` is passed on
    // to the bar's own `show`.
    this.whenShown(() => this.bottomRightButtons[0]?.hide(() => this.buttonBar.show(callback)));
  }

  /** As long as the view is still coming, it brings every button with it. */
  private whenShown(hideButtons: () => void): void {
    // The flag is read when `show` calls back, since a close or a reset during the wait must not
    // hide buttons that were just restored.
    this.show(() => {
      if (this.isShareVisible) hideButtons();
    });
  }

  private closeShare(callback?: () => void): void {
    this.isShareVisible = false;
    this.buttonBar.hide(() => {
      callback?.();
      this.buttons.share?.enable?.();
      this.bottomRightButtons[0]?.show(smoothly);
      // On desktop `openShare` left the slot button and the hamburger alone, so there is nothing
      // to restore.
      if (!this.controller.mobile) return;
      this.slotButton?.show(smoothly);
      this.hamburger?.show(smoothly);
    });
  }

  private shareWith(name: string): void {
    const { pleaseWait, share } = this.controller;
    pleaseWait.show(smoothly);
    this.buttonBar.hide(smoothly);
    share.attempt(`streetview.${name}`, (error) => {
      if (error) this.controller.alert(error);
      pleaseWait.hide(smoothly);
      // The explicit `false` matters: if the bar was closed or reset before the answer came, a
      // plain toggle would open it again.
      this.toggleShare(undefined, false);
    });
  }
}
