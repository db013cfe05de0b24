import type { Object3D } from 'three';
import type { ButtonOwner } from '../controllers/button-protocol';
import { createHitArea } from '../meshes/createHitArea';

/** For markers whose owners lay out the areas to press. */
export function touchable<Marker extends Object3D & ButtonOwner>(marker: Marker, size = 40): Marker {
  marker.hitArea = createHitArea(marker, size);
  marker.add(marker.hitArea);
  return marker;
}
