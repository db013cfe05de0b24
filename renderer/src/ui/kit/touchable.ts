import type { Object3D } from 'three';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { Quad } from '../meshes/Quad';

/** For markers whose owners lay out the areas to press. */
export function touchable<Marker extends Object3D & ButtonOwner>(marker: Marker, size = 40): Marker {
  const hitArea: HitArea = new Quad();
  hitArea.visible = false;
  hitArea.scale.set(size, size, 1);
  hitArea.button = marker;
  marker.hitArea = hitArea;
  marker.add(hitArea);
  return marker;
}
