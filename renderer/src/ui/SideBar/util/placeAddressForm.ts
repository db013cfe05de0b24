import { Vector3 } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';

const HEIGHT = 30;
/** Room for the compass beside it. */
const RIGHT = 54;

/** Keeps a field of the page over the menu's own one, while the menu can be seen. */
export function placeAddressForm(element: HTMLElement, controller: ViewsAndUI): void {
  const { sideBar } = controller;
  const line = new Vector3();
  let lastShare = -1;
  let lastWidth = 0;
  element.id = 'street-view-form';
  Object.assign(element.style, {
    position: 'absolute',
    height: `${HEIGHT}px`,
    boxSizing: 'border-box',
    border: 'none',
    // Hides the field below.
    background: '#f7f7f7',
  });
  // What is touched here is not the menu behind.
  for (const event of ['mousedown', 'touchstart', 'touchend']) {
    element.addEventListener(event, (press) => press.stopPropagation(), { passive: true });
  }
  document.body.append(element);
  controller.onEnterFrameSignal.add(() => {
    const fullWidth = sideBar.getFullWidth();
    const menu = sideBar.isShowing('streetView') ? sideBar.getStreetView() : undefined;
    const share = menu ? sideBar.animationValue.value * menu.animationValue.value : 0;
    if (share === lastShare && fullWidth === lastWidth) return;
    lastShare = share;
    lastWidth = fullWidth;
    menu?.locationInputPanel.underline.getWorldPosition(line);
    const { x } = sideBar.margin;
    Object.assign(element.style, {
      left: `${x - (1 - sideBar.animationValue.value) * fullWidth}px`,
      top: `${line.y - HEIGHT - 1}px`,
      width: `${fullWidth - 2 * x - RIGHT}px`,
      opacity: String(share),
      visibility: share ? 'visible' : 'hidden',
    });
  });
}
