import { MathUtils, Matrix4, PerspectiveCamera } from 'three';

/** A part of a square view, in shares of its side; y counts downwards. */
export interface ViewWindow {
  x: number;
  y: number;
  width: number;
  height: number;
}

export type FramedCamera = PerspectiveCamera & {
  /** What of its square view the camera shows; without one it sees by its own aspect. */
  viewWindow: ViewWindow | null;
  /** Lets the camera see by its own aspect although there is a window. */
  forcePerspective: boolean;
  setRoll(angle: number): void;
};

/** Lets a camera turn about its line of sight, and show a window of its view. */
export function cameraRollFrustum(camera: PerspectiveCamera): FramedCamera {
  const roll = new Matrix4();
  let angle = 0;
  const framed: FramedCamera = Object.assign(camera, {
    viewWindow: null,
    forcePerspective: false,
    setRoll(wanted: number) {
      if (wanted !== angle) roll.makeRotationZ(wanted);
      angle = wanted;
      framed.updateProjectionMatrix();
    },
  });
  framed.updateProjectionMatrix = () => {
    const { viewWindow: part, near, far, projectionMatrix } = framed;
    if (part && !framed.forcePerspective) {
      const half = near * Math.tan(MathUtils.degToRad(framed.fov / 2));
      const side = 2 * half;
      projectionMatrix.makePerspective(
        part.x * side - half,
        (part.x + part.width) * side - half,
        half - part.y * side,
        half - (part.y + part.height) * side,
        near,
        far,
        framed.coordinateSystem,
      );
    } else {
      PerspectiveCamera.prototype.updateProjectionMatrix.call(framed);
    }
    if (angle) projectionMatrix.multiply(roll);
    framed.projectionMatrixInverse.copy(projectionMatrix).invert();
  };
  return framed;
}
