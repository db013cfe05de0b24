import type { Object3D } from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';

/** A part of the car's tree, for places whose ground has no shadow of its own. */
const SHADOW = 'shadowPlane';
/** Where it is wanted: it may come when the user has left the place. */
const wanted = new WeakSet<ViewsAndUI>();

export function showShadow(controller: ViewsAndUI, done?: (shadow?: Object3D) => void): void {
  const { car } = controller;
  wanted.add(controller);
  car.loadByName(SHADOW, true, undefined, () => {
    if (wanted.has(controller)) car.showByName(SHADOW);
    // It may come when the car has already been drawn.
    controller._view3dChanged = true;
    done?.(car.getObjectByName(SHADOW));
  });
}

export function hideShadow(controller: ViewsAndUI): void {
  wanted.delete(controller);
  controller.car.hideByName(SHADOW);
}
