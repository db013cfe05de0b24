/*
 * Ties a button hit tester to a widget's children and to how far it is shown. Adding or removing a
 * child also enters or withdraws its `hitArea`, and an animation update switches the tester on or
 * off by the current value. Disposal switches it off before the tree is freed.
 */
import type { Camera, Object3D } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { ButtonOwner } from '../controllers/button-protocol';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import type { VisibilitySettings, WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';

export interface HitTestingOptions extends WidgetOptions {
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
  /** Of its buttons, among all in the region. */
  priority?: number;
}

/** Its buttons work while it is almost fully shown. */
const SHOWN = 0.9;

export class AnimatedHitTestingObject3D extends AnimatedObject3D {
  readonly interactiveHitTester: InteractiveRegionButtonHitTester2;

  constructor(options: HitTestingOptions, own?: VisibilitySettings) {
    super(options, own);
    const { renderRegion, camera, priority } = options;
    this.interactiveHitTester = new InteractiveRegionButtonHitTester2(renderRegion, camera, [], priority);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The base constructor may get here before the tester exists, hence the `?.`. A value of
    // exactly 0.9 still counts as off.
    this.interactiveHitTester?.setState(this.animationValue.value > SHOWN);
  }

  override add(...children: Object3D[]): this {
    super.add(...children);
    // Looks at the direct children alone: a button deeper in a child's tree is not entered here.
    for (const { hitArea } of children as ButtonOwner[]) if (hitArea) this.interactiveHitTester.add(hitArea);
    return this;
  }

  override remove(...children: Object3D[]): this {
    super.remove(...children);
    for (const { hitArea } of children as ButtonOwner[])
      if (hitArea) this.interactiveHitTester.remove(hitArea);
    return this;
  }

  override dispose(): void {
    this.interactiveHitTester.setState(false);
    super.dispose();
  }
}
