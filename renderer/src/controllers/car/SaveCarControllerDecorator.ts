import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

type Callback = (failure?: string) => void;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Saves the car, or leads to where it gets its name first. */
    saveCurrentCar(callback: Callback): void;
    deleteCurrentCar(callback: (ok: boolean) => void): void;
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
        navigation.go('customizer');
      });
    });
  };

  /** A car that is new, or someone else's, needs a name of its own. */
  const askForName = (reason: string, callback: Callback) => {
    controller.sideBar.getSaveCarSection().setDeleteState(false);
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

  controller.deleteCurrentCar = (callback) => {
    const car = controller.Renderer.currentCar;
    if (car?.deleteCar) car.deleteCar(callback);
    else callback(false);
  };
}
