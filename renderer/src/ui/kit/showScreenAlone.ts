import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { smoothly } from '../../util/smoothly';
import { fullOverlayClasses, guiClasses, guiTop2Classes, guiTopClasses } from '../2d/views';
import { pageClasses } from '../rightPageOverlays/pages';
import { sideBarContentClasses } from '../SideBar/menus';
import { tutorialClasses } from '../tutorials/tutorials';

/** Every screen of the app, by the member of the controller that shows it. */
export const screens = {
  sideBar: Object.keys(sideBarContentClasses),
  rightPageOverlay: Object.keys(pageClasses),
  gui2d: Object.keys(guiClasses),
  guiTop2d: Object.keys(guiTopClasses),
  guiTop2d2: Object.keys(guiTop2Classes),
  fullOverlay2d: Object.keys(fullOverlayClasses),
  tutorials: Object.keys(tutorialClasses),
};

export type ScreenLayer = keyof typeof screens;

const nothing = () => {};

/** Takes everything else off the car, and shows one screen with what the app knows of a new user. */
export function showScreenAlone(controller: ViewsAndUI, layer: ScreenLayer, name: string): void {
  controller.gui2d.showBlank();
  controller.hideHotSpots(true);
  if (layer === 'tutorials') controller.tutorials.attempt(name, nothing, { force: true });
  else controller[layer].showByName(name, smoothly);
}
