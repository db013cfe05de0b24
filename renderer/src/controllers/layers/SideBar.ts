/*
 * Runs a panel whose animation value, from closed to open, is turned into a width that the rest of
 * the layout follows. Each new width goes out through a signal to the controller's regions; a
 * change of the left region comes back to set the camera and the content's size. `init` has to run
 * before menus are shown or button handlers are set, since it builds the content. The render
 * loop's questions can be answered before that.
 */
import { Signal } from '@talvino/signal';
import { OrthographicCamera, Scene } from 'three';
import { RenderPass } from '../../render/RenderPass';
import { colors } from '../../ui/colors';
import type { Done, GuiAccess, GuiView } from '../../ui/controllers/GuiManager';
import { animatedMeshVisibilityStateCallbacksMixin2, type Widget } from '../../ui/controllers/visibility';
import { sideBarContentClasses } from '../../ui/SideBar/menus';
import { SideBarContent } from '../../ui/SideBar/SideBarContent';
import { capitalizeFirstLetter } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';

type Handler = (() => void) | null;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    sideBar: SideBar;
  }
}

const PICKER_GRAY = 0xf7f7f7;
const GRAY_MENUS = ['ColorPicker', 'ColorPickerDecal', 'ColorPickerWheel', 'StreetView'];
const DEPTH = 100;

/** The panel at the left, which pushes the car's view aside as it opens. */
export class SideBar {
  readonly onWidthChangedSignal = new Signal<[width: number]>();
  readonly scene = new Scene();
  /**
   * Top is 0 and bottom is the height, so y grows downwards.
   */
  readonly camera = new OrthographicCamera(0, 100, 0, 500, -DEPTH, DEPTH);
  readonly sideBarContentClasses = sideBarContentClasses;
  content!: SideBarContent;
  renderPass?: RenderPass;
  private fullWidth = 100;
  private height = 500;
  private width = 0;
  private color = colors.grayLight.hex;
  private onClose: Handler = null;
  private onBack: Handler = null;

  constructor(private readonly controller: ViewsAndUI) {
    // Has to come first in the constructor: the animation value, `show` and `hide` that the other
    // methods rely on are not defined in the class body.
    animatedMeshVisibilityStateCallbacksMixin2(this, {
      animationDurationIn: 0.5,
      animationDurationOut: 0.68,
      ease: 'easeOutExpo',
    });
    this._changed = true;
  }

  /** Builds what the bar holds, as soon as there are pointers. */
  init(withButtons: boolean): void {
    const { controller, scene, camera } = this;
    const { renderRegionLeft: region } = controller;
    this.content = new SideBarContent(region, camera, scene, controller);
    this.content.init(withButtons);
    // The content wraps the bar's own `show` and `hide`, so a reference taken before `init` would
    // bypass it.
    this.show = this.content.decorateShow(this.show);
    this.hide = this.content.decorateHide(this.hide);
    // Gives each menu its own pair of methods: a key `menu` becomes `getMenu` and `showMenu`.
    for (const key of Object.keys(sideBarContentClasses)) {
      const name = capitalizeFirstLetter(key);
      Object.assign(this, {
        [`get${name}`]: () => this.content.guiManager.getByName(key),
        [`show${name}`]: (done?: Done, keepState?: boolean) => this.content.showMenu(key, done, keepState),
      });
    }
    this.onWidthChangedSignal.add((width) => controller.onSideBarWidthChangeUpdateRegions(width));
    // The handler is looked up when the button is pressed, so it can be replaced or set to null
    // without listening anew.
    this.content.onCloseButtonSelectSignal.add(() => this.onClose?.());
    this.content.onBackButtonSelectSignal.add(() => this.onBack?.());
    this.renderPass = new RenderPass({ scene, camera, region, color: this.color });
    region.listenForChange((_x, _y, width, height) => this.onRegionChange(width, height));
    controller.setSideBarRenderPass(this.renderPass);
  }

  /** Between what the bar holds and its edges. */
  get margin(): { x: number; y: number } {
    return this.content.margin;
  }

  showByName(menu?: string | null, done?: Done): void {
    this.content.showByName(menu, done);
  }

  isShowing(menu?: string | null): boolean {
    return this.content.isShowing(menu);
  }

  isBlank(): boolean {
    return this.content?.isBlank() ?? false;
  }

  getCurrent(): GuiView | null {
    return this.content.getCurrent();
  }

  /**
   * Also true while the bar is still closing, until the value reaches 0.
   */
  isOpen(): boolean {
    return this.animationValue.value !== 0;
  }

  willOpen(menu: string | null): boolean {
    return Boolean(menu) && !this.isOpen();
  }

  /**
   * True when the menu would change the bar's state: a name while it is closed, or null while it
   * is open. A name while it is open only swaps the content.
   */
  willOpenOrClose(menu: string | null): boolean {
    return Boolean(menu) !== this.isOpen();
  }

  getFullWidth(): number {
    return this.fullWidth;
  }

  setFullWidth(width: number): void {
    this.fullWidth = width;
    this.content?.onResize(width, this.height);
    this.animationUpdate();
  }

  /**
   * The colour is kept in a field too, because the render pass does not exist before `init`, which
   * then starts with it.
   */
  setSideBarColorByName(menu: string): void {
    this.color = GRAY_MENUS.includes(menu) ? PICKER_GRAY : colors.white.hex;
    if (this.renderPass) this.renderPass.color = this.color;
    this._changed = true;
  }

  setOnCloseButtonSelect(handler: Handler, animated?: boolean, sanctioned?: boolean): void {
    requireSanction(sanctioned);
    this.content.setCloseButtonState(Boolean(handler), animated);
    this.onClose = handler;
  }

  setOnBackButtonSelect(handler: Handler, animated?: boolean, sanctioned?: boolean): void {
    requireSanction(sanctioned);
    this.content.setBackButtonState(Boolean(handler), animated);
    this.onBack = handler;
  }

  /**
   * At a value of 0.5 and a full width of 300 the bar is 150 wide. The signal goes out only for a
   * new width, so the call from `onRegionChange` does not set off another round of region updates.
   */
  animationUpdate(): void {
    const { value } = this.animationValue;
    this._changed = true;
    const width = value * this.fullWidth;
    if (width !== this.width) {
      this.width = width;
      this.onWidthChangedSignal.dispatch(width);
    }
  }

  /**
   * Asking resets the bar's own mark, so one caller per frame should ask. The content is asked
   * first, as a short-circuit would skip it whenever the bar itself has changed.
   */
  changed(): boolean {
    const contentChanged = this.content?.changed() ?? false;
    const hasChanged = this._changed;
    this._changed = false;
    return hasChanged || contentChanged;
  }

  /**
   * A bar that has just reached width 0 stays visible until `changed` is asked, which leaves room
   * for a last drawing.
   */
  isVisible(): boolean {
    return this.width > 0 || this._changed;
  }

  private onRegionChange(width: number, height: number): void {
    const { camera, fullWidth } = this;
    // Compared before the camera and the height take their new values. During the animation only
    // the width differs, and the content need not be laid out again.
    const isOtherSize = camera.right !== fullWidth || height !== this.height;
    this.height = height;
    camera.right = fullWidth;
    // The content is laid out for the open bar; while that opens, its right-hand part shows.
    camera.left = fullWidth - width;
    camera.bottom = height;
    camera.updateProjectionMatrix();
    if (isOtherSize) this.content.onResize(fullWidth, height);
    this.animationUpdate();
  }
}

/**
 * Merges with the class to tell the type checker of members that are added at run time; it
 * produces no code.
 */
export interface SideBar extends Widget, GuiAccess<typeof sideBarContentClasses> {}

/**
 * Throws before the button or the handler has been touched, so a refused call leaves both as they
 * were.
 */
function requireSanction(sanctioned?: boolean): void {
  if (sanctioned) return;
  throw new Error(
    "Not sanctioned. Only the NavigationDecorator should reassign this. Please add the relevant section to navigatorDecorator's navs.",
  );
}
