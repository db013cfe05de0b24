/*
 * Starts invisible and leaves showing and hiding to a mixin; its own hooks do nothing.
 */
import { InterfaceObject3D } from '@talvino/engine';
import { animatedMeshVisibilityStateCallbacksMixin2, type Widget } from '../controllers/visibility';

/** A layer's empty view. */
export class Blank extends InterfaceObject3D {
  constructor() {
    super();
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, {}, { animationDuration: 0.05 });
  }

  onResize(): void {}

  reset(): void {}

  onEnterFrame(): void {}
}

/**
 * Merged with the class above, so that it passes as a Widget in type checks.
 */
export interface Blank extends Widget {}
