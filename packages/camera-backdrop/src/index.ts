import { BOTH_SIDES } from '@talvino/engine';
import {
  type Camera,
  Mesh,
  MeshBasicMaterial,
  NearestFilter,
  PlaneGeometry,
  type Texture,
  Vector3,
} from 'three';

interface Pair {
  x: number;
  y: number;
}

export interface BackdropOptions {
  repeat?: Pair;
  offset?: Pair;
  /** Lets the plane reach as far as a view that lies this much further right and down, in shares of the view. */
  shift?: Pair;
}

/** In front of the far plane, where it is not cut off. */
const DEPTH = 0.9999;

const corner = new Vector3();

/** The outer one of a view's side and the same side of the moved view. */
const reach = (side: number, shift: number) =>
  side < 0 ? Math.min(side, side + shift) : Math.max(side, side + shift);

/** A picture that fills what a camera sees at the moment, behind everything else. */
export class AbsoluteBackgroundSprite extends Mesh<PlaneGeometry, MeshBasicMaterial> {
  constructor(texture: Texture, camera: Camera, { repeat, offset, shift }: BackdropOptions = {}) {
    super(new PlaneGeometry(2, 2), new MeshBasicMaterial({ ...BOTH_SIDES, map: texture }));
    texture.minFilter = NearestFilter;
    texture.magFilter = NearestFilter;
    if (repeat) texture.repeat.copy(repeat);
    if (offset) texture.offset.copy(offset);
    // It may have been shown before, filtered otherwise.
    texture.needsUpdate = true;

    const position = this.geometry.attributes.position!;
    for (let i = 0; i < position.count; i++) {
      corner.fromBufferAttribute(position, i);
      corner.x = reach(corner.x, 2 * (shift?.x ?? 0));
      corner.y = reach(corner.y, -2 * (shift?.y ?? 0));
      corner.z = DEPTH;
      position.setXYZ(i, ...corner.unproject(camera).toArray());
    }
    this.geometry.computeBoundingSphere();
  }

  /** The texture stays its owner's. */
  override dispose(): void {
    super.dispose();
    this.geometry.dispose();
    this.material.dispose();
  }
}
