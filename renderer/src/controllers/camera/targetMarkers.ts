import { type Camera, Mesh, MeshBasicMaterial, SphereGeometry, type Vector3 } from 'three';
import { hasUrlParameter } from '../../util/url-parameters';

const createMarker = () =>
  new Mesh(
    new SphereGeometry(0.06),
    new MeshBasicMaterial({ color: 0xffff00, opacity: 0.5, transparent: true, depthTest: false }),
  );

/** Shows developers the points that the camera frames. The answer brings the markers to where these are now. */
export function createTargetMarkers(camera: Camera, targets: readonly Vector3[]): () => void {
  if (!hasUrlParameter('debugCamera')) return () => {};
  const markers = targets.map(createMarker);
  camera.parent?.add(...markers);
  return () =>
    markers.forEach((marker, i) => {
      marker.position.copy(targets[i]!);
    });
}
