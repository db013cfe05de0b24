/*
 * Holds back presses on buttons while something is being waited for. An unseen quad with a hit
 * tester of its own covers the area given by setSize, and animationUpdate suppresses the hit
 * testers while the value is above 0. The static set is shared by all blockers and holds the
 * visible ones that wait, so that one which ends does not free the buttons too early.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { supressHitTesters } from '../../controllers/hit-testers';
import { InteractiveRegionButtonHitTesterClosest } from '../../controllers/InteractiveRegionButtonHitTesterClosest';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { AnimatedQuadFade } from '../AnimatedQuad';
import type { PixelShapeOptions } from '../pixel-shape';

export interface BlockerOptions extends WidgetOptions, PixelShapeOptions {
  controller: ViewsAndUI;
  radius?: number;
}

/** While one of these is visible, no button can be pressed. */
export class Blocker extends AnimatedObject3D implements ButtonOwner {
  /** Those that wait for something: buttons come back with the last of them, whatever else goes before. */
  private static readonly waiting = new Set<Blocker>();

  readonly hitArea: HitArea;
  readonly hitTester: InteractiveRegionButtonHitTesterClosest;

  constructor(options: BlockerOptions, name: string) {
    super(options);
    const { controller } = options;
    // One unit wide and high, so that the scale given in setSize is its size.
    this.hitArea = new AnimatedQuadFade({ width: 1, height: 1, opacity: 0 });
    this.hitArea.position.z = 5;
    this.hitArea.button = this;
    this.add(this.hitArea);
    this.hitTester = new InteractiveRegionButtonHitTesterClosest(
      controller.renderRegionFull,
      controller.fullOverlay2d.camera,
      [this.hitArea],
    );
    this.hitTester.priority = 1000;
    this.hitTester.name = name;
    this.visible = false;
  }

  /**
   * A subclass that returns false stays out of the shared set, and onEnterFrame does not renew the
   * suppression for it.
   */
  protected get waits(): boolean {
    return true;
  }

  onSelect(): void {}

  onOver(): void {}

  onOut(): void {}

  onPress(): void {}

  setSize(width: number, height: number): void {
    this.hitArea.scale.set(width, height, 1);
  }

  override animationUpdate(): void {
    this.visible = this.animationValue.value > 0;
    super.animationUpdate();
    // With A and B waiting, A's end leaves one in the set and the buttons stay off; B's end
    // empties it.
    if (this.visible && this.waits) Blocker.waiting.add(this);
    else Blocker.waiting.delete(this);
    supressHitTesters(this.visible || Blocker.waiting.size > 0);
  }

  /** A screen that is built meanwhile lets its kind of buttons be pressed again. */
  override onEnterFrame(): void {
    super.onEnterFrame();
    if (Blocker.waiting.has(this)) supressHitTesters(true);
  }
}
