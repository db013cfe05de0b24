import { NoConnectionIcon } from '../../ui/meshes/waiting/NoConnectionIcon';
import { PleaseWait } from '../../ui/meshes/waiting/PleaseWait';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Waiting for a server, a share or a position; covers everything. */
    pleaseWait: PleaseWait;
    /** Parts of the car are changing. */
    pleaseWait2: PleaseWait;
    /** There is no connection. */
    pleaseWait3: NoConnectionIcon;
  }
}

const DEPTH = 150;
const FILL_GRAY = 0xb3b3b3;
/** Distances of the connection sign from the upper right corner: below the cross of pages, beside a race's results. */
const CORNER = { x: 30, y: 97 };

export function PleaseWaitDecorator(controller: ViewsAndUI): void {
  const { renderRegionFull: full, renderRegionRight: right, sceneFullOverlay2d: scene } = controller;
  controller.pleaseWait = new PleaseWait({ controller, renderRegion: full, radius: 11 });
  controller.pleaseWait2 = new PleaseWait({
    controller,
    renderRegion: full,
    radius: 22,
    curtain: false,
    colorRing: 0xffffff,
    colorRingFill: FILL_GRAY,
  });
  controller.pleaseWait3 = new NoConnectionIcon({ controller, renderRegion: full, radius: 22 });
  scene.add(controller.pleaseWait, controller.pleaseWait2, controller.pleaseWait3);

  full.listenForChange((_x, _y, width, height) => {
    controller.pleaseWait.position.set(width / 2, height / 2, DEPTH);
    controller.pleaseWait.setSize(width, height);
  });
  right.listenForChange((x, y, width, height) => {
    controller.pleaseWait2.position.set(x + width / 2, y + height / 2, DEPTH);
    controller.pleaseWait2.setSize(width, height);
    controller.pleaseWait3.position.set(x + width - CORNER.x, y + CORNER.y, DEPTH);
    controller.pleaseWait3.setSize(width, height);
  });
}
