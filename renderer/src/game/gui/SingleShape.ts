import type { Object3D } from 'three';
import { MultiB3d, type MultiB3dOptions } from '../../contraptions/MultiB3d';

/** A set of shapes of which one shows at a time; at first none. */
export class SingleShape extends MultiB3d {
  onlyVisibleChild?: Object3D;

  constructor(options: MultiB3dOptions) {
    super({ ...options, zSpacing: 0, startsHidden: true });
  }

  /** Hides the former shape, and shows the layer of this name, if there is one. */
  showOnly(name?: string): void {
    const shape = name === undefined ? undefined : this.getObjectByName(name);
    if (shape === this.onlyVisibleChild) return;
    if (this.onlyVisibleChild) this.onlyVisibleChild.visible = false;
    if (shape) shape.visible = true;
    this.onlyVisibleChild = shape;
  }
}
