import { AnimatedQuadFade } from '../meshes/AnimatedQuad';

const DEPTH = -1;

/** Dims what a page stands on, before the rest of the page comes. */
export class DarkCover extends AnimatedQuadFade {
  constructor() {
    super({ color: 0x000000, opacity: 0.8, timeRemapDuration: 0.3 });
    this.position.z = DEPTH;
  }

  fill(width: number, height: number): void {
    this.position.set(width / 2, height / 2, DEPTH);
    this.setWidth(width);
    this.setHeight(height);
  }
}
