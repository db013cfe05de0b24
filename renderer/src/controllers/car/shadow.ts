import type { Object3D } from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';

/** A part of the car's tree, for places whose ground has no shadow of its own. */
const SHADOW = 'shadowPlane';

export function showShadow({ car }: ViewsAndUI, done?: (shadow?: Object3D) => void): void {
  car.loadByName(SHADOW, true, undefined, () => {
    car.showByName(SHADOW);
    done?.(car.getObjectByName(SHADOW));
  });
}

export const hideShadow = ({ car }: ViewsAndUI): void => car.hideByName(SHADOW);
