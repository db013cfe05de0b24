/*
 * Holds the side bar's menus and its two buttons, and joins the switching of menus to the opening
 * and closing of the bar. The functions that move the bar come in through decorateShow and
 * decorateHide, which wrap them and keep the wrapped forms for showMenu and showByName. The field
 * wanted holds the menu last asked for, and it tells a finished hide whether the content may be
 * cleared. Button presses leave as signals.
 */
import { InterfaceObject3D } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import type { Camera, Object3D } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { capitalizeFirstLetter } from '../../util/text-case';
import { colors } from '../colors';
import { type Done, GuiManager, type GuiView } from '../controllers/GuiManager';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { AnimatedQuadFade } from '../meshes/AnimatedQuad';
import { SlotButton } from '../meshes/SlotButton';
import { sideBarContentClasses } from '../SideBar/menus';

type Move = (done?: Done) => void;
type Handler = (() => void) | null;

const BUTTON_Y = 18;
/** Room above the menus for the two buttons. */
const HEADER = 32;

/** Stands in for what the side bar holds: its menus, and the buttons that close it and lead back. */
export class SideBarContent {
  readonly margin = { x: 18, y: 18 };
  readonly onCloseButtonSelectSignal = new Signal();
  readonly onBackButtonSelectSignal = new Signal();
  /** Hides what the opening bar has not uncovered yet. */
  readonly coverUpQuad = new AnimatedQuadFade({ color: colors.grayLight, opacity: 1, alignX: 0, alignY: 1 });
  readonly guiManager: GuiManager<typeof sideBarContentClasses>;
  /**
   * Moved down by the header, so onResize takes the same amount off the height given to the menus.
   */
  private readonly root = new InterfaceObject3D();
  private readonly hitTester: InteractiveRegionButtonHitTester2;
  private closeButton?: SlotButton;
  private backButton?: SlotButton;
  /**
   * Until they are decorated, show and hide simply report that they are done.
   */
  private show: Move = (done) => done?.();
  private hide: Move = (done) => done?.();
  /**
   * What was last asked for, which may differ from what is drawn while the bar moves; null from
   * the moment a hide begins.
   */
  private wanted: string | null = null;

  constructor(
    region: InteractiveRenderRegion,
    camera: Camera,
    scene: Object3D,
    private readonly controller: ViewsAndUI,
  ) {
    this.root.position.y = HEADER;
    scene.add(this.root);
    this.hitTester = new InteractiveRegionButtonHitTester2(region, camera);
    this.hitTester.setState(true);
    this.guiManager = new GuiManager(this.root, sideBarContentClasses, [
      { controller, Renderer: controller.Renderer, renderRegion: region, camera, margin: this.margin },
    ]);
    this.coverUpQuad.setAnimationValue(1);
    this.coverUpQuad.position.z = 50;
    scene.add(this.coverUpQuad);
  }

  init(withButtons: boolean, scene: Object3D): void {
    if (!withButtons) return;
    // The buttons are made once the fonts are ready, so they may be missing for a while; the other
    // methods allow for that.
    this.controller.onFontsReadySignal.addOnce(() => {
      this.closeButton = this.makeButton('close', this.onCloseButtonSelectSignal, scene);
      this.backButton = this.makeButton('back', this.onBackButtonSelectSignal, scene);
    });
  }

  decorateShow(show: Move): Move {
    this.show = (done) => {
      // With the interface suppressed the bar stays as it is, but done is still called so that
      // whoever waits can go on.
      if (this.controller.supressUI) done?.();
      else show(done);
    };
    // Kept and returned, so that the caller and showMenu use the same wrapped function.
    return this.show;
  }

  /**
   * Clears the menu after the bar has closed, so it stays in view on the way out. Without a
   * callback there is no end to wait for, and it is cleared right after hide is called.
   */
  decorateHide(hide: Move): Move {
    this.hide = (done) => {
      this.wanted = null;
      hide(
        done &&
          (() => {
            // A menu asked for during the closing has set wanted again and must not be wiped out.
            if (!this.wanted) this.guiManager.showBlank();
            done();
          }),
      );
      if (!done) this.guiManager.showBlank();
    };
    return this.hide;
  }

  showMenu(key: string, done?: Done): void {
    const { sideBar } = this.controller;
    // Read before anything is started, since it decides who gets the callback: the opening of a
    // closed bar, or the change of menu in an open one. That way done is passed on once.
    const isClosed = !sideBar.isOpen();
    this.wanted = key;
    sideBar.setSideBarColorByName(capitalizeFirstLetter(key));
    if (isClosed) {
      this.guiManager.showByName(key);
      this.show(done);
    } else {
      this.guiManager.showByName(key, done);
    }
  }

  showByName(key: string | null, done?: Done): void {
    if (key) this.showMenu(key, done);
    else this.hide(done);
  }

  isShowing(key: string | null): boolean {
    // An empty key and null both ask whether no menu is wanted.
    return (key || null) === this.wanted;
  }

  isBlank(): boolean {
    return this.guiManager.isShowing('blank') || this.guiManager.isShowing(null);
  }

  getCurrent(): GuiView | null {
    return this.guiManager.getCurrent();
  }

  onResize(width: number, height: number): void {
    this.guiManager.onResize(0, 0, width, height - HEADER);
    this.coverUpQuad.setWidth(width);
    // Positions are centres: at width 320, a button 60 wide goes to 320 - 30 - 8 = 282, which
    // leaves 8 at the edge. The back button mirrors this on the left.
    this.closeButton?.position.setX(width - this.closeButton.getWidth() / 2 - 8);
    this.backButton?.position.setX(this.backButton.getWidth() / 2 + 8);
  }

  changed(): boolean {
    // The three are asked separately, because a chain of || would stop at the first yes.
    const menu = this.guiManager.changed();
    const close = this.closeButton?.changed() ?? false;
    const back = this.backButton?.changed() ?? false;
    return menu || close || back;
  }

  setCloseButtonState(handler: Handler, animated?: boolean): void {
    this.setButton(this.closeButton, handler, animated);
  }

  setBackButtonState(handler: Handler, animated?: boolean): void {
    this.setButton(this.backButton, handler, animated);
  }

  private setButton(button: SlotButton | undefined, handler: Handler, animated?: boolean): void {
    // The handler serves as a flag for showing the button; presses go out through the signals. An
    // empty callback asks for the animated change.
    button?.animationValue.changeState(Boolean(handler), animated ? () => {} : undefined);
  }

  private makeButton(text: string, signal: Signal, scene: Object3D): SlotButton {
    const button = new SlotButton({
      controller: this.controller,
      text: text.toUpperCase(),
      paddingX: 8,
      paddingY: 6,
      animationDuration: 0.3,
    });
    button.position.set(0, BUTTON_Y, 5);
    button.onSelect = () => signal.dispatch();
    this.hitTester.add(button.hitArea);
    scene.add(button);
    return button;
  }
}
