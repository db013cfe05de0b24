import { Cover } from '../../ui/meshes/Cover';
import type { ViewsAndUI } from '../ViewsAndUI';

/** A dark cover over everything while the device is held upright. */
export class RotateYourDevice extends Cover {
  constructor(_controller: ViewsAndUI) {
    super({ opacity: 0.75 });
  }

  onResize(x: number, y: number, width: number, height: number): void {
    this.position.set(x + width / 2, y + height / 2, 200);
    this.scale.set(width, height, 1);
  }
}
