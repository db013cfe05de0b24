import type { AssetKind } from '../../AssetKind';
import { makeShadowPlane } from '../../car/CarParts';
import { encodeMesh } from '../../shared/mesh';
import { carShadow, geometryFile } from '../meshes/scene';

const FILE = geometryFile(carShadow.carShadow.geometry);

/** Apart from the surroundings that show it, so that a change to the car does not make them anew. */
export const shadowOfCar: AssetKind = {
  name: 'surroundings-car-shadow',
  stage: 'first',
  module: import.meta.url,
  files: () => [FILE],
  make(write) {
    const { mesh, uv } = makeShadowPlane();
    write(FILE, encodeMesh({ ...mesh, uv }));
  },
};
