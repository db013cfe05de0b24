/*
 * Lays a dark cover over the whole region with two arrows in the middle, and takes the touches
 * meant for what lies behind. The animation value of the widget fades it and switches the shield
 * on or off, while a second value, `rotationValue`, turns the arrows. `onEnterFrame` counts frames
 * and starts a half turn after each pause. `onResize` must run before the first showing, as
 * nothing else in the class gives the cover and the hit area their size.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { GsapValue } from '../../controllers/GsapValue';
import { InteractiveRegionButtonHitTesterClosest } from '../../controllers/InteractiveRegionButtonHitTesterClosest';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { AnimatedQuadFade } from '../AnimatedQuad';
import { ArrowArc } from '../ArrowArc';
import { createHitArea } from '../createHitArea';

const DEPTH = 200;
/** Frames from one half turn to the next. */
const PAUSE = 200;

/** Covers everything while the device is held upright; two arrows turn now and then. */
export class RotateYourDevice extends AnimatedObject3D {
  private readonly cover = new AnimatedQuadFade({ color: 0x000000, opacity: 0.75 });
  private readonly arrows: ArrowArc[];
  private readonly rotationValue: GsapValue;
  readonly hitArea = createHitArea(this);
  private readonly shield: InteractiveRegionButtonHitTesterClosest;
  private delay = 0;

  constructor(controller: ViewsAndUI) {
    super({ controller }, { animationDuration: 0.25 });
    // The arrows come last, when the cover is well on its way: one from 0.75 to 0.9 of the value,
    // the other from 0.85 to 1.
    this.arrows = [0.75, 0.85].map(
      (timeRemapDelay, i) =>
        new ArrowArc({
          renderRegion: controller.renderRegionFull,
          size: 25,
          radius: 37.5,
          thickness: 7.5,
          opacity: 1,
          angle: i * Math.PI,
          timeRemapDelay,
          timeRemapDuration: 0.15,
        }),
    );
    this.rotationValue = new GsapValue({
      easeIn: 'easeInOutExpo',
      easeOut: 'easeInOutExpo',
      // From 0 to 1 the first arrow turns from 0 to π and the second from π to 2π.
      onUpdate: (value) => {
        this.arrows.forEach((arrow, i) => {
          arrow.angle = (value + i) * Math.PI;
        });
      },
    });
    this.position.z = DEPTH;
    this.add(this.cover, ...this.arrows, this.hitArea);
    this.shield = new InteractiveRegionButtonHitTesterClosest(
      controller.renderRegionTop,
      controller.fullOverlay2d.camera,
      [this.hitArea],
    );
  }

  /**
   * The base constructor asks for an update before `shield` is assigned, hence the `?.`.
   */
  override animationUpdate(): void {
    super.animationUpdate();
    // What is covered must not be pressed.
    this.shield?.setState(this.animationValue.value > 0);
  }

  override onEnterFrame(): void {
    // The first call starts a turn at once; the next 200 only count down.
    if (this.delay-- > 0) return;
    this.delay = PAUSE;
    // After half a turn the arrows have changed places: their jump back cannot be seen.
    this.rotationValue.show(() => this.rotationValue.setValue(0));
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    this.cover.position.set(width / 2, height / 2, 0);
    this.cover.scale.set(width, height, 1);
    this.hitArea.position.set(width / 2, height / 2, 0);
    this.hitArea.scale.set(width, height, 1);
    for (const arrow of this.arrows) arrow.position.set(width / 2, height / 2, 10);
    this._changed = true;
  }
}
