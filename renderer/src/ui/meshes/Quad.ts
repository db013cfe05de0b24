import { BOTH_SIDES, InterfaceMesh, makeMaterial } from '@talvino/engine';
import { type BufferGeometry, type Material, MeshBasicMaterial } from 'three';
import { planeGeometry } from '../../util/plane-geometry';

const plain = (color: number) =>
  makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color, opacity: 0.5, transparent: true });

let quadMaterial: MeshBasicMaterial | undefined;
let uvQuadMaterial: MeshBasicMaterial | undefined;

/** A flat rectangle whose scale is its size; its origin lies at a share of its width and height. */
export class Quad<Surface extends Material = Material> extends InterfaceMesh<BufferGeometry, Surface> {
  constructor(material?: Surface, alignX = 0.5, alignY = 0.5, unique = false) {
    quadMaterial ??= plain(0x00ff00);
    super(planeGeometry(alignX, alignY, unique), material ?? (quadMaterial as Material as Surface));
  }

  getWidth(): number {
    return this.scale.x;
  }

  getHeight(): number {
    return this.scale.y;
  }
}

/** A quad whose texture coordinates are its own and may be changed. */
export class UVQuad<Surface extends Material = Material> extends Quad<Surface> {
  constructor(material?: Surface, alignX = 0.5, alignY = 0.5) {
    uvQuadMaterial ??= plain(0xffffff);
    super(material ?? (uvQuadMaterial as Material as Surface), alignX, alignY, true);
  }
}
