import { staysSame } from '@talvino/customizer/model/appServer';
import { copy } from '@talvino/customizer/model/copy';
import { settings } from '@talvino/customizer/settings';
import { share } from '@talvino/customizer/sharing/share';
import { host } from '@talvino/host/host';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { time } from '@talvino/time';

const NOT_OWN = 'You must save your car to share its picture.';
const DATE = { dateStyle: 'full', timeStyle: 'medium' } as const;

/** Takes a picture of the car, which the user can keep or share. */
export function takePicture(controller: ViewsAndUI): void {
  const { flash, gui2d, dataProvider, alert, navigation } = controller;
  flash.flash(() => {
    const { share: shareButton, download } = gui2d.getCaptured().buttons;
    shareButton.onSelect = () => sharePicture(controller);
    download.onSelect = () => keepPicture(controller);
    shareButton.disable?.();
    download.disable?.();
    const isLastPicture = staysSame(() => shareButton.onSelect);
    dataProvider.saveRenderOfCurrentCar(false, (error) => {
      // The user would share this one for the one that was taken meanwhile.
      if (!isLastPicture()) return;
      download.enable?.();
      // The server takes pictures of the user's own cars only.
      if (error) alert(dataProvider.isCurrentCarSomeoneElses() ? NOT_OWN : error);
      else shareButton.enable?.();
    });
    navigation.go('captured', smoothly);
  });
}

/** Without the buttons that lie over the car. */
function keepPicture(controller: ViewsAndUI): void {
  const { analytics, gui2d, view, alert, onExitFrameSignal } = controller;
  analytics.report('captureImageDownload');
  if (!host.isInsideHost()) {
    alert('Download not available in test environment.');
    return;
  }
  const { scene } = gui2d;
  const captured = gui2d.getCaptured();
  captured.hide(() => {
    scene.visible = false;
    controller.renderOnce();
    // What was drawn can only be read before the frame is over.
    onExitFrameSignal.addOnce(() => {
      const name = `Talvino Customizer 2015 - ${new Date(time.now()).toLocaleString('en-US', DATE)}.png`;
      host.savePicture(view.canvas, name, (error) => {
        scene.visible = true;
        controller.renderOnce();
        const tell = () =>
          alert(error ? error.message : 'Your photo has been downloaded to your camera roll');
        // Closed meanwhile, its buttons would lie unseen over those of the next section.
        if (gui2d.getCurrent() === captured) captured.show(tell);
        else tell();
      });
    });
  });
}

function sharePicture({ analytics, navigation, alert }: ViewsAndUI): void {
  analytics.report('captureShare');
  if (!host.isInsideHost()) {
    alert('Sharing not available in test environment.');
    return;
  }
  const { subject, body } = copy.shareCopy.email[navigation.fromCustomizerOrGarage() ?? 'customizer'];
  const thing = { message: body, subject, image: share.getImageURL(true), url: settings.BASE_URL };
  host.share(thing, (_completed, error) => {
    if (error) alert(error.message);
  });
}
