import { drawCar } from './drawCar';
import { loadPicture, type Picture } from './pictures';
import { requireKeys, withPicture } from './withPicture';

/** What the user is choosing: first an angle, then what is behind the car, then words. */
const SECTIONS = { angle: 0, caption: 2 };

/** The car before a picture, as it may be printed. */
export const rezezi = withPicture<Picture>(
  (cell) => {
    const { controller } = cell;
    const { environment, massiveText, dataProvider, paths, userData } = controller;
    let urls: string[] = [];

    return {
      setData({ url, notFoundImagePath, focusName }) {
        if (!url) throw new Error('This cell is missing an image url.');
        requireKeys({ focusName });
        const section = userData.data.rezeziSectionId;
        urls = [
          section === SECTIONS.angle ? `${paths.assets}images/white.jpg` : url,
          notFoundImagePath ?? `${paths.assets}images/notFound.jpg`,
        ];
        cell.object3D.content?.setPencil?.(section === SECTIONS.caption && cell.index === 0);
      },
      load: (done) => loadPicture(urls, done),
      draw(picture) {
        const hall = controller.getGarageObjects().filter(({ visible }) => visible);
        environment.hide();
        for (const object of hall) object.visible = false;
        const hasCaption = userData.data.rezeziSectionId === SECTIONS.caption;
        if (hasCaption) massiveText.changeText(dataProvider.getRezeziCaptions()[cell.index]);
        // Only out of sight: a cell that is late must not take away the words that were chosen meanwhile.
        else massiveText.setVisible(false);
        drawCar(cell, () => controller.changeCameraToFocusAndView(cell.focusName!, 'orbit'), { picture });
        picture?.dispose();
        massiveText.setVisible(true);
        for (const object of hall) object.visible = true;
        environment.show();
      },
    };
  },
  { isStaggered: false },
);
