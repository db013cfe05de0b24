/*
 * Shows the account actions that suit the user's state and swaps them when that state changes.
 * User data reports a login or a profile edit, the two flags become a number, and the number picks
 * one of three views. Each view is a bar of words, and a tap on a word navigates to its section.
 * The switcher also puts its show functions on the controller, so that other code can change the
 * view.
 */
import type { Camera } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { smoothly } from '../../../util/smoothly';
import { withDefaults } from '../../controllers/visibility';
import { GuiSwitcher } from '../../meshes/GuiSwitcher';
import { MicroTextButtonBar, type MicroTextButtonBarOptions } from '../meshes/MicroTextButtonBar';
import type { ColumnPlace, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

declare module '../../../controllers/ViewsAndUI' {
  interface ViewsAndUI {
    /** Of the dashboard that was built last. */
    showLogIn(done?: () => void): void;
    showEditLogOut(done?: () => void): void;
    showLogOut(done?: () => void): void;
  }
}

interface ViewOptions extends MicroTextButtonBarOptions {
  controller: ViewsAndUI;
}

type View = new (options: ViewOptions) => MicroTextButtonBar;

/** Words that lead to sections, the name of each by its word. */
const links = (sections: Record<string, string>, beforeLeaving?: () => void): View =>
  class extends MicroTextButtonBar {
    constructor(options: ViewOptions) {
      const { controller } = options;
      const goTo = (section: string) => () => {
        // The next user begins with a new car.
        if (section === 'logOut' && !controller.mayChangeCar('Log out')) return;
        // Comes after the check above, so that a refused logout leaves the view as it is.
        beforeLeaving?.();
        controller.navigation.go(section, smoothly);
      };
      // Keys and values of an object come in the same order, so each word gets the callback of its
      // own section.
      super({ ...options, texts: Object.keys(sections), onSelects: Object.values(sections).map(goTo) });
    }
  };

export interface LogInOutOptions extends SideBarChildOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
}

/** What can be done with the account just now. */
export class LogInOut extends GuiSwitcher<Record<'LogIn' | 'EditLogOut' | 'LogOut', View>> {
  private outerWidth = 100;
  /**
   * Matches none of the states 0 to 2, so the first report from the user data shows a view.
   */
  private state = -1;

  constructor(options: LogInOutOptions) {
    super({
      ...options,
      guiClasses: {
        LogIn: links({ 'LOG IN': 'loginOptions' }),
        EditLogOut: links({ EDIT: 'editProfile', 'LOG OUT': 'logOut' }),
        LogOut: links({ 'LOG OUT': 'logOut' }, () => this.showLogIn()),
      },
    });
    const { controller } = options;
    const { userData } = controller;
    // The view just shown has yet to be placed, so the last known width is applied again.
    this.onShowGuiSignal.add(() => this.setWidth(this.outerWidth));
    sideBarChildMixin(this, withDefaults(options, { height: 20, debugColor: 0x00afaf }));
    // These are handed over as bare functions, so they must work without being called on this
    // object.
    controller.showLogIn = this.showLogIn;
    controller.showEditLogOut = this.showEditLogOut;
    controller.showLogOut = this.showLogOut;
    userData.listenToUserLoggedIn(() => this.followAccount(userData.data));
    userData.listenToUserEditingProfile(() => this.followAccount(userData.data));
  }

  setWidth(outerWidth: number): void {
    // Kept for the views that are shown later, and stored even if there is no view at present.
    this.outerWidth = outerWidth;
    const view = this.getCurrent();
    if (view) view.position.x = outerWidth / 2;
    this.updateLayout();
  }

  /** Only its width and its room lay it out. */
  override onResize(): void {}

  updateLayout(): void {
    const view = this.getCurrent();
    if (view) view.position.y = this.marginTop + this.subHeight / 2;
  }

  private followAccount(account: { userLoggedIn: boolean; userEditingProfile: boolean }): void {
    // Logged out and not editing gives 0, logged in gives 1, and logged in while editing gives 2.
    // The list below must keep this order: log in, edit and log out, log out alone.
    const state = Number(account.userLoggedIn) + Number(account.userEditingProfile);
    // Both listeners lead here, so an unchanged state must not show the same view again.
    if (state === this.state) return;
    this.state = state;
    const show = [this.showLogIn, this.showEditLogOut, this.showLogOut][state]!;
    show(smoothly);
  }
}

export interface LogInOut extends ColumnPlace {}
