/*
 * An undrawn quad, stretched over its region, that is its own hit area and its own button; the
 * owner must replace onSelect, since the one here throws.
 */
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { Quad } from './Quad';

/** Takes a tap anywhere in its region. */
export class FullRegionInvisibleButton extends Quad implements ButtonOwner {
  readonly hitArea: HitArea = this;
  readonly button: ButtonOwner = this;

  constructor() {
    super();
    this.visible = false;
  }

  onPress(): void {}

  onOver(): void {}

  onOut(): void {}

  onSelect(): void {
    throw new Error('You should atleast provide an onSelect.');
  }

  onResize(width: number, height: number): void {
    this.position.set(width / 2, height / 2, 0);
    this.scale.set(width, height, 1);
  }
}
