import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Hands over a picture of the car as a JPEG data address. */
    captureImageData(options: object | undefined, callback: (picture: string) => void): void;
  }
}

const PICTURE_SIZE = { width: 1200, height: 600 };

/** Takes the whole view at once; the picture is as fine as the drawing surface allows. */
export function ScreenShotDecorator(controller: ViewsAndUI): void {
  controller.captureImageData = (_options, callback) => {
    controller.onExitFrameSignal.addOnce(() => {
      callback(controller.view.captureImageData({ ...PICTURE_SIZE, format: 'jpeg', encoderOptions: 1 }));
    });
  };
}
