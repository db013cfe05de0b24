/*
 * Builds the keyboard on the first call of show and keeps it for later calls.
 */
import { Keyboard } from '../../ui/meshes/Keyboard';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    onScreenKeyboard: { show(done?: () => void): void; hide(done?: () => void): void };
  }
}

/** Keeps the on-screen keyboard in the lower half of the screen, once it was asked for. */
export function OnScreenKeyboardDecorator(controller: ViewsAndUI): void {
  let keyboard: Keyboard | undefined;

  const make = () => {
    const made = new Keyboard({
      renderRegion: controller.renderRegionTop,
      camera: controller.fullOverlay2d.camera,
      controller,
    });
    controller.sceneFullOverlay2d.add(made);
    controller.renderRegionFull.listenForChange((_x, _y, width, height) => {
      // A centre at 0.75 and half the height fill the lower half: with 800, from 400 to 800.
      made.position.set(width / 2, height * 0.75, 0);
      made.setSize(width, height / 2);
    });
    return made;
  };

  controller.onScreenKeyboard = {
    show(done) {
      keyboard ??= make();
      keyboard.show(done);
    },
    // Before the first show there is nothing to hide, so done is called at once.
    hide(done) {
      if (keyboard) keyboard.hide(done);
      else done?.();
    },
  };
}
