import { time } from '@talvino/time';
import { hashCar } from '../../util/hashes';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

type Callback = (failure?: string) => void;

/** Milliseconds in which no one reads a warning: a finger that taps twice must not cost the car. */
const DOUBLE_TAP = 500;
/** Milliseconds after which the user may have forgotten a warning: the next try gets a new one. */
const REMEMBERED = 60_000;

const lossWarning = (button?: string): string[] =>
  button
    ? [
        "If you don't save your car, you'll lose your changes.",
        `Tap '${button}' again to continue, or hit 'Save'.`,
      ]
    : ["You will lose your customizations if you don't save your car!\nTry again to continue."];

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Saves the car, or leads to where it gets its name first. */
    saveCurrentCar(callback: Callback): void;
    deleteCurrentCar(callback: (ok: boolean) => void): void;
    /** Whether the car may be lost as it is now. The first try only warns; the warning names the button, if any. */
    mayLoseCar(button?: string): boolean;
    /** The same where another car comes: it may take the place of one without unsaved changes at once. */
    mayChangeCar(button?: string): boolean;
  }
}

export function SaveCarControllerDecorator(controller: ViewsAndUI): void {
  const saveOwnCar = (callback: Callback) => {
    const { dataProvider, navigation } = controller;
    controller.alert('Saving your car..');
    dataProvider.saveCurrentCar((error) => {
      if (error) {
        callback(error);
        return;
      }
      console.log('Done saving your car.');
      controller.changeFocusAndView('default', 'orbit');
      dataProvider.saveRenderOfCurrentCarToImage(() => {
        callback();
        // At once, its buttons would stay away when a view of another section has taken their place.
        navigation.go('customizer', smoothly);
      });
    });
  };

  /** A car that is new, or someone else's, needs a name of its own. */
  const askForName = (reason: string, callback: Callback) => {
    controller.navigation.go('editCar', smoothly);
    callback(reason);
  };

  controller.saveCurrentCar = (callback) => {
    const { needs, dataProvider, pleaseWait, analytics, Renderer } = controller;
    const finish: Callback = (failure) => {
      pleaseWait.hide(smoothly);
      callback(failure);
    };
    pleaseWait.show(smoothly);
    needs.check('loggedIn', 'save your car', (error) => {
      if (error) {
        finish(error);
        return;
      }
      const isSaved = Boolean(Renderer.currentCar?.id);
      analytics.data.customizer.saveType = isSaved ? 'from existing' : 'from scratch';
      if (!isSaved) askForName('Your car is new and must be given a name.', finish);
      else if (dataProvider.isCurrentCarSomeoneElses())
        askForName('Your should rename this car to make it your own.', finish);
      else saveOwnCar(finish);
    });
  };

  /** The car that the user was warned about: its parts are its own, and change with it. */
  let warned: { parts?: object; look?: string; at: number } = { at: 0 };
  controller.mayLoseCar = (button) => {
    const car = controller.Renderer.currentCar;
    if (!car) return true;
    const { parts } = car;
    const look = hashCar(car);
    const now = time.now();
    const age = now - warned.at;
    if (parts === warned.parts && look === warned.look && age < REMEMBERED) {
      if (age <= DOUBLE_TAP) return false;
      // Where the way on needs a login, the car is still there: the next button that would cost it warns again.
      warned = { at: 0 };
      return true;
    }
    warned = { parts, look, at: now };
    for (const line of lossWarning(button)) controller.alert(line);
    return false;
  };

  controller.mayChangeCar = (button) =>
    !controller.Renderer.currentCar?.hasCarChanged() || controller.mayLoseCar(button);

  controller.deleteCurrentCar = (callback) => {
    const car = controller.Renderer.currentCar;
    if (car?.deleteCar) car.deleteCar(callback);
    else callback(false);
  };
}
