/*
 * Keeps the bar's menus and its two buttons in step with the bar itself. `showMenu` records the
 * name, opens the bar through the function given to `decorateShow`, and has the GUI manager bring
 * the menu in; closing goes through the function given to `decorateHide` and leaves a blank menu
 * behind. Until those two are called, opening and closing do no more than call `done`. A shared
 * counter lets a late callback find out that a newer request has overtaken it.
 */
import { Signal } from '@talvino/signal';
import type { Camera, Object3D } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { MultiCallback } from '../../util/MultiCallback';
import { smoothly } from '../../util/smoothly';
import { capitalizeFirstLetter } from '../../util/text-case';
import { type Done, GuiManager, type GuiView } from '../controllers/GuiManager';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { sideBarContentClasses } from './menus';
import { BackButton } from './meshes/BackButton';
import { CloseButton } from './meshes/CloseButton';
import type { LineButton } from './meshes/LineButton';
import type { Margin } from './types';

type Move = (done?: Done) => void;

/**
 * What `setEditableFields` needs of a menu's child; the title and its method may both be missing.
 */
type Child = Object3D & { title?: { setEditability?(isEditable: boolean): void } };

const BUTTON = { size: 12, hitAreaPaddingX: 50, hitAreaPaddingY: 34 };
/** In front of the menus. */
const BUTTON_DEPTH = 10;

/** What the side bar holds: one of its menus at a time, and the buttons that close it and lead back. */
export class SideBarContent {
  readonly margin: Margin = { x: 18, y: 18 };
  readonly onCloseButtonSelectSignal = new Signal();
  readonly onBackButtonSelectSignal = new Signal();
  readonly guiManager: GuiManager<typeof sideBarContentClasses>;
  closeButton?: CloseButton;
  backButton?: BackButton;
  private readonly hitTester: InteractiveRegionButtonHitTester2;
  private show: Move = (done) => done?.();
  private hide: Move = (done) => done?.();
  /** The last menu asked for; it stays so while the bar is closed. */
  private currentName: string | null = null;
  /**
   * Raised by each `showMenu` and each hide; a callback that holds a smaller number is out of
   * date.
   */
  private requests = 0;

  constructor(
    readonly region: InteractiveRenderRegion,
    readonly camera: Camera,
    readonly scene: Object3D,
    readonly controller: ViewsAndUI,
  ) {
    const { margin } = this;
    this.hitTester = new InteractiveRegionButtonHitTester2(region, camera);
    this.guiManager = new GuiManager(scene, sideBarContentClasses, [
      { controller, renderRegion: region, camera, margin },
    ]);
    controller.onEnterFrameSignal.add(this.onEnterFrame, this);
  }

  init(withButtons: boolean): void {
    // Both button fields then stay undefined, which the methods below allow for.
    if (!withButtons) return;
    this.closeButton = new CloseButton({ ...BUTTON, color: 0x656565 });
    this.backButton = new BackButton({ ...BUTTON, thickness: 1 / BUTTON.size });
    this.closeButton.onSelect = () => this.onCloseButtonSelectSignal.dispatch();
    this.backButton.onSelect = () => this.onBackButtonSelectSignal.dispatch();
    for (const button of [this.closeButton, this.backButton]) {
      button.position.set(0, this.margin.y + BUTTON.size / 2, BUTTON_DEPTH);
      // On the bar no ground lights up.
      button.hitArea.visible = false;
      this.scene.add(button);
    }
    // The close button can be pressed from the start; the back button joins the hit tester when
    // `setBackButtonState(true)` is called.
    this.setCloseButtonState(true);
  }

  /** The bar opens for the menu, which comes in when there is room for it. */
  showMenu(key: string, done?: Done, keepState?: boolean): void {
    const { guiManager, controller } = this;
    const request = ++this.requests;
    // The menu that goes stands where the new one will be touched.
    if (key !== this.currentName) this.setEditableFields(false);
    // Noted before the check for a suppressed UI, so `isShowing` knows the menu even if nothing is
    // drawn.
    this.currentName = key;
    if (controller.supressUI) {
      done?.();
      return;
    }
    controller.sideBar.setSideBarColorByName(capitalizeFirstLetter(key));
    // Read before `show` is called, because that starts to move the bar.
    const isClosed = controller.sideBar.animationValue.value === 0;
    // Otherwise the previous menu could be seen while the bar opens.
    if (isClosed) guiManager.showBlank();
    // With nobody waiting, bar and menu start together, even from a closed bar.
    if (!done) {
      this.show();
      guiManager.showByName(key, undefined, keepState);
    } else if (isClosed) {
      this.show(() => {
        // Another menu may have been asked for meanwhile.
        if (request === this.requests) guiManager.showByName(key, done, keepState);
        else done();
      });
    } else {
      // The bar is already at least partly open, so both move at once and `done` waits for the two
      // of them. Both places are reserved before either starts, so that one that ends at once is
      // not taken for the last.
      const both = new MultiCallback(done);
      both.reserveMany(2);
      this.show(both.another());
      guiManager.showByName(key, both.another(), keepState);
    }
  }

  showByName(key?: string | null, done?: Done): void {
    if (key) {
      this.showMenu(key, done);
      return;
    }
    this.hide(done);
    // Hiding keeps `currentName`, so this still finds the menu that is going and locks its fields.
    this.setEditableFields(false);
  }

  /** Without a name: whether there is no menu to be seen. */
  isShowing(key?: string | null): boolean {
    // Goes by the last request, so the answer can be true while the bar is closed.
    if (key) return key === this.currentName;
    return !this.controller.sideBar.isOpen() || !this.currentName;
  }

  isBlank(): boolean {
    return !this.currentName || this.currentName === 'blank';
  }

  getCurrent(): GuiView | null {
    return this.guiManager.getCurrent();
  }

  decorateShow(show: Move): Move {
    // The wrapped function is both kept for `showMenu` and returned, so whoever opens the bar by
    // it gets the same preparation.
    this.show = (done) => {
      if (this.controller.supressUI) {
        done?.();
        return;
      }
      this.closeButton?.reset();
      // `showMenu` has locked the old menu and stored the new name by now, so these are the new
      // menu's fields.
      this.setEditableFields(true);
      show(done);
    };
    return this.show;
  }

  decorateHide(hide: Move): Move {
    this.hide = (done) => {
      // A menu that still waits for the bar to open is given up: its callback finds a newer number
      // and just calls its own `done`.
      this.requests++;
      const conclude = () => {
        // The bar may have been opened again.
        if (!this.controller.sideBar.isOpen()) this.guiManager.showBlank();
        done?.();
      };
      // With a callback, the blank menu waits until the bar has finished closing; without one, the
      // check is made straight after the start.
      if (done) {
        hide(conclude);
      } else {
        hide();
        conclude();
      }
    };
    return this.hide;
  }

  /** Texts of a closed bar cannot be edited. */
  setEditableFields(isOn: boolean): void {
    // Before the first request there is no name to look a menu up by.
    if (!this.currentName) return;
    const menu = this.guiManager.getByName(this.currentName);
    for (const { title } of menu.children as Child[]) title?.setEditability?.(isOn);
  }

  setCloseButtonState(isVisible: boolean, animated?: boolean): void {
    this.setButtonState(this.closeButton, isVisible, animated);
  }

  setBackButtonState(isVisible: boolean, animated?: boolean): void {
    this.setButtonState(this.backButton, isVisible, animated);
  }

  onResize(width: number, height: number): void {
    // 18 + 12 / 2 = 24 is the distance of a button's middle from its edge: in a bar 222 wide, back
    // stands at 24 and close at 198.
    const edge = this.margin.x + BUTTON.size / 2;
    this.closeButton?.position.setX(width - edge);
    this.backButton?.position.setX(edge);
    this.guiManager.onResize(width, height);
  }

  /** Asks all three, so that each clears its flag. */
  changed(): boolean {
    const menu = this.guiManager.changed();
    const close = this.closeButton?.changed() ?? false;
    const back = this.backButton?.changed() ?? false;
    // The flags above are cleared even when the UI is suppressed; the answer is then false.
    return !this.controller.supressUI && (menu || close || back);
  }

  private onEnterFrame(): void {
    this.guiManager.onEnterFrame();
    // Checked on each frame because the bar moves: the two buttons take presses only while it is
    // fully open.
    this.hitTester.setState(this.controller.sideBar.animationValue.value === 1);
  }

  private setButtonState(button: LineButton | undefined, isVisible: boolean, animated?: boolean): void {
    if (!button) return;
    const done = animated ? smoothly : undefined;
    if (isVisible) {
      button.show(done);
      // The hit area changes at once while the picture may still be moving, so a button on its way
      // out can no longer be pressed.
      this.hitTester.add(button.hitArea);
    } else {
      button.hide(done);
      this.hitTester.remove(button.hitArea);
    }
  }
}
