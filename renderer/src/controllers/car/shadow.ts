import type { Object3D } from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';

/** A part of the car's tree, for places whose ground has no shadow of its own. */
const SHADOW = 'shadowPlane';

export function showShadow(controller: ViewsAndUI, done?: (shadow?: Object3D) => void): void {
  const { car } = controller;
  // Before it has come: whoever leaves meanwhile hides it again.
  car.showByName(SHADOW);
  car.loadByName(SHADOW, true, undefined, () => {
    // It may come when the car has already been drawn.
    controller._view3dChanged = true;
    done?.(car.getObjectByName(SHADOW));
  });
}

export const hideShadow = ({ car }: ViewsAndUI): void => car.hideByName(SHADOW);
