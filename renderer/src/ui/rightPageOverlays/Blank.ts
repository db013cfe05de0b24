/*
 * Fills the page layer with an empty view whose animation is very short.
 */
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import type { PageOptions } from './PageBase';

/** No page. */
export class Blank extends AnimatedObject3D {
  constructor({ controller }: PageOptions) {
    super({ controller, animationDuration: 0.05 });
  }
}
