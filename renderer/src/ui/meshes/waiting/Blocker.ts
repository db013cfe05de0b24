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
  /** Buttons come back with the last of them: the connection's sign may go while the app still waits for a server. */
  private static readonly shown = new Set<Blocker>();

  readonly hitArea: HitArea;
  readonly hitTester: InteractiveRegionButtonHitTesterClosest;

  constructor(options: BlockerOptions, name: string) {
    super(options);
    const { controller } = options;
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
    if (this.visible) Blocker.shown.add(this);
    else Blocker.shown.delete(this);
    supressHitTesters(Blocker.shown.size > 0);
  }
}
