/*
 * Builds the sections for the dashboard, notifications, login, profile and saving a car. Most
 * entries only name the layers and buttons to show, while saveCar is a function and runs as an
 * action. Hooks on a few entries change user data or the password page when the user comes or
 * goes, through the controller that the table closes over.
 */
import { smoothly } from '../../../util/smoothly';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { ifStillHere } from '../ifStillHere';
import type { SectionTable } from './index';

export function accountSections(controller: ViewsAndUI): SectionTable {
  const { splash } = controller.paths;
  const backAndClose = { backButton: 'back', closeButton: 'close' };

  return {
    dashboard: { sideBar: 'dashboard', grid: 'dashboard', closeButton: 'close', splash, repeatable: true },
    dashboardNoSplash: { sideBar: 'dashboard', grid: 'dashboard', closeButton: 'close', repeatable: true },
    notifications: {
      sideBar: 'notifications',
      grid: 'notifications',
      ...backAndClose,
      needs: 'loggedIn',
      onExit() {
        const { notifications } = controller.userData;
        // The loop walks a reversed copy, so taking entries out of the live array skips none: of
        // A, B and C, removing C and then B still leaves A to be looked at.
        for (const notification of notifications.toReversed()) {
          if (!notification.justSeeToMarkAsRead) continue;
          notification.markAsRead();
          notifications.splice(notifications.indexOf(notification), 1);
        }
      },
    },
    loginOptions: { sideBar: 'login', grid: 'loginOptions', ...backAndClose },
    loginEmail: { sideBar: 'login', rightPageOverlay: 'LoginEmail', ...backAndClose },
    signUpEmail: { sideBar: 'signUp', rightPageOverlay: 'signUpEmail', ...backAndClose },
    passwordReset: {
      sideBar: 'passwordReset',
      rightPageOverlay: 'passwordReset',
      ...backAndClose,
      onExit: () => controller.rightPageOverlay.getPasswordReset().forgetEntry(),
    },
    editProfile: {
      sideBar: 'dashboard',
      rightPageOverlay: 'editEmail',
      ...backAndClose,
      onEnter: () => controller.userData.changeUserEditingProfile(true),
      onExit: () => controller.userData.changeUserEditingProfile(false),
    },
    logOut: { sideBar: 'dashboard', grid: 'dashboard', closeButton: 'splash' },

    saveCar() {
      // An action that stayed the current section could not be chosen again.
      const leadBack = ifStillHere(controller, () => controller.navigation.go('customizer', smoothly));
      // leadBack has to exist before the save starts, because ifStillHere notes the section when
      // it is made. Without an error nothing more happens here; with one, the alert comes first.
      controller.saveCurrentCar((error) => {
        if (!error) return;
        controller.alert(error);
        leadBack();
      });
    },
    saveCarUI: { sideBar: 'saveCarSection', rightPageOverlay: 'saveCar', ...backAndClose },
    editCar: { sideBar: 'saveCarSection', rightPageOverlay: 'saveCar', ...backAndClose },
    saveCarSpecial: { sideBar: 'saveCarSection', rightPageOverlay: 'saveCar', backButton: 'back' },
  };
}
