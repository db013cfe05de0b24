import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

/** Shows nothing but the room that a menu gives it. */
export class HeightTestBlock extends AnimatedObject3D {
  constructor(options: SideBarChildOptions) {
    super(options);
    sideBarChildMixin(this, { ...options, debug: true });
  }

  setWidth(_outerWidth: number, _innerWidth: number): void {}

  updateLayout(): void {}
}

export interface HeightTestBlock extends SideBarChild {}
