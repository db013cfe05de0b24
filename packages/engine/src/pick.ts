import {
  type Camera,
  type Intersection,
  type Object3D,
  OrthographicCamera,
  Raycaster,
  Vector2,
  Vector3,
} from 'three';

const raycaster = new Raycaster();
const point = new Vector2();
const end = new Vector3();

/**
 * What lies under a point of clip space (y upwards), the nearest first. Invisible objects are hit like others;
 * children are not looked at.
 */
export function pick(x: number, y: number, camera: Camera, objects: Object3D[]): Intersection[] {
  camera.updateMatrixWorld();
  if (camera instanceof OrthographicCamera) {
    // The ray begins where the layer does: much of an interface stands in front of its camera's own plane.
    const { origin, direction } = raycaster.ray;
    origin.set(x, y, -1).unproject(camera);
    end.set(x, y, 1).unproject(camera);
    direction.subVectors(end, origin).normalize();
    raycaster.camera = camera;
  } else {
    raycaster.setFromCamera(point.set(x, y), camera);
  }
  return raycaster.intersectObjects(objects, false);
}
