/*
 * A horizontal drag over the render region is turned into two movements at once: the knob of the
 * dashed slider moves along, and the street view turns. The animation value governs the input.
 * Once it passes the halfway mark, the region's pointer signals are connected and the close button
 * can be hit; when it falls back, both are switched off again. One finger owns a drag from its
 * press to its release, and every drag event is measured from the one before. Selecting the close
 * button navigates to the full street view.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { smoothly } from '../../../util/smoothly';
import { ring, whiteCross } from '../../2d/round-buttons';
import { eases } from '../../controllers/eases';
import type { ViewOptions } from '../../controllers/GuiManager';
import { InteractiveRegionButtonHitTester2 } from '../../controllers/InteractiveRegionButtonHitTester2';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { Cover } from '../Cover';
import { RoundRollingIconButton2 } from '../RoundRollingIconButton';
import { DashedSlider } from './DashedSlider';

const BOTTOM = { mobile: 60, desktop: 120 };
/** Behind all that the slider is made of. */
const COVER_DEPTH = -20;
/**
 * Strictly above this the slider takes input: at 0.5 exactly it is still off, both while appearing
 * and while leaving.
 */
const USABLE = 0.5;

/** Turns the car in its place: a finger drawn across the whole region turns it once round. */
export class CloseSlider extends AnimatedObject3D {
  /** The share of the region's width that takes the knob along its whole track. */
  readonly sliderScale = 0.5;
  /**
   * Region x of the owning finger at its last press or drag event, so it moves along during a
   * drag.
   */
  lastXClick = 0;
  /** Others are ignored until it is up. */
  private finger?: number;
  interactive = false;
  readonly dashedSlider: DashedSlider;
  readonly cover: Cover;
  readonly closeButton: RoundRollingIconButton2;
  private readonly hitTester: InteractiveRegionButtonHitTester2;
  private readonly controller: ViewsAndUI;
  private readonly region: InteractiveRenderRegion;

  constructor(options: ViewOptions) {
    super(options, { animationDuration: 0.3 });
    const { controller, renderRegion, camera } = options;
    this.controller = controller;
    this.region = renderRegion;
    this.dashedSlider = new DashedSlider({
      renderRegion,
      timeRemapDelay: 0.25,
      timeRemapDuration: 0.5,
      timeRemapEase: eases.QUINT_OUT,
    });
    this.cover = new Cover({
      material: makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0x000000, transparent: true }),
      timeRemapDuration: 0.25,
      timeRemapEase: eases.QUINT_OUT,
    });
    this.closeButton = new RoundRollingIconButton2({
      renderRegion,
      icon: whiteCross(),
      dotParams: ring(0xffffff),
    });
    this.closeButton.onSelect = () => controller.navigation.go('streetViewFull', smoothly);
    // The tester is handed the button's hit area, so the button has to be made first.
    this.hitTester = new InteractiveRegionButtonHitTester2(renderRegion, camera, [this.closeButton.hitArea]);
    this.add(this.cover, this.dashedSlider, this.closeButton);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const isUsable = this.animationValue.value > USABLE;
    this.setInteractivity(isUsable);
    this.hitTester.setState(isUsable);
  }

  setInteractivity(isOn: boolean): void {
    // animationUpdate calls this with the same value many times over; without this return the
    // handlers would be added anew on each update.
    if (isOn === this.interactive) return;
    this.interactive = isOn;
    const { onPointerDownSignal, onPointerDragSignal, onPointerUpSignal } = this.region;
    // A drag may be under way when the signals are disconnected, and its release would then go
    // unheard. Forgetting the finger here keeps it from blocking the next press.
    this.finger = undefined;
    if (isOn) {
      onPointerDownSignal.add(this.begin);
      onPointerDragSignal.add(this.drag);
      onPointerUpSignal.add(this.end);
    } else {
      onPointerDownSignal.remove(this.begin);
      onPointerDragSignal.remove(this.drag);
      onPointerUpSignal.remove(this.end);
    }
  }

  /** The knob begins in the middle again; the car stays as it was turned. */
  reset(): void {
    this.dashedSlider.setX(0.5);
    this.closeButton.reset();
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    const bottom = BOTTOM[this.controller.mobile ? 'mobile' : 'desktop'];
    this.closeButton.position.set(width / 2, height - bottom, 0);
    this.cover.position.set(width / 2, height / 2, COVER_DEPTH);
    this.cover.scale.set(width, height, 1);
    this.dashedSlider.setWidth(width / 2);
    this.dashedSlider.position.set(width / 2, height / 2, 0);
    this._changed = true;
  }

  private readonly begin = (x: number, _y: number, id: number): void => {
    // Compared with undefined, not tested for truth, so that a pointer with id 0 counts as a
    // finger too.
    if (this.finger !== undefined) return;
    this.finger = id;
    this.lastXClick = x;
  };

  private readonly end = (_x: number, _y: number, id: number): void => {
    if (id === this.finger) this.finger = undefined;
  };

  private readonly drag = (x: number, _y: number, id: number): void => {
    if (id !== this.finger) return;
    const { width } = this.region;
    const moved = x - this.lastXClick;
    this.lastXClick = x;
    // In a region 800 wide, a step of 200 moves the knob by 200 / (800 * 0.5) = 0.5 of its track
    // and turns the view by a quarter, 2π * 200 / 800. A drag over the full width thus takes the
    // knob twice round and back to where it began.
    this.dashedSlider.moveX(moved / (width * this.sliderScale));
    this.controller.streetView.turn((2 * Math.PI * moved) / width);
  };
}
