import { BOTH_SIDES, fixBounds } from '@talvino/engine';
import type { BufferGeometry, ShaderMaterialParameters } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';

/** Shapes that keep their size in pixels around the place of their object, wherever the camera stands. */
export interface PixelShapeOptions {
  /** Whose pixels the shape is measured in. */
  renderRegion?: InteractiveRenderRegion;
}

const BOUNDS = 10;

export function requireRegion({ renderRegion }: PixelShapeOptions): InteractiveRenderRegion {
  if (!renderRegion) throw new Error('You must provide a renderRegion to which this object belongs.');
  return renderRegion;
}

/** Vertices are offsets on screen, so their extent says nothing about what the camera sees. */
export const fixPixelBounds = <G extends BufferGeometry>(geometry: G): G => fixBounds(geometry, BOUNDS);

export const flatSurface = {
  ...BOTH_SIDES,
  transparent: true,
} satisfies ShaderMaterialParameters;

/** Keeps one geometry for each set of numbers that describes one. */
export function geometryCache<G extends BufferGeometry, P extends unknown[]>(
  build: (...parameters: P) => G,
): (...parameters: P) => G {
  const cache = new Map<string, G>();
  return (...parameters) => {
    const key = parameters.join();
    let geometry = cache.get(key);
    if (!geometry) {
      geometry = build(...parameters);
      cache.set(key, geometry);
    }
    return geometry;
  };
}
