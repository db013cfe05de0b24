import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { type BufferGeometry, MeshBasicMaterial } from 'three';
import type { HitArea } from '../../controllers/button-protocol';
import { Quad } from '../../meshes/Quad';

export interface HitAreaOptions {
  /** Of the icon on screen; its geometry is 2 units wide. */
  size: number;
  /** Added to its width and height, in pixels. */
  hitAreaPaddingX?: number;
  hitAreaPaddingY?: number;
}

/** Behind the icon, so that it can light up when it is touched. */
const DEPTH = 5;

/** What fingers find of a line icon, in the icon's own units. */
export function getHitArea(
  geometry: BufferGeometry,
  { size, hitAreaPaddingX = 10, hitAreaPaddingY = 10 }: HitAreaOptions,
): HitArea {
  if (!geometry.boundingBox) geometry.computeBoundingBox();
  const { min, max } = geometry.boundingBox!;
  const unit = size / 2;
  const hitArea = new Quad(
    makeMaterial(MeshBasicMaterial, {
      ...BOTH_SIDES,
      color: 0xffffff,
      transparent: true,
      opacity: 0,
      // Unseen, it must not hide what is drawn after it.
      depthWrite: false,
    }),
  );
  hitArea.position.set((min.x + max.x) / 2, (min.y + max.y) / 2, -DEPTH);
  hitArea.rotation.x = Math.PI;
  hitArea.scale.set(max.x - min.x + hitAreaPaddingX / unit, max.y - min.y + hitAreaPaddingY / unit, 1);
  return hitArea;
}
