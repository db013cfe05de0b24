/*
 * Places two arrow buttons at the ends of a line given by points, and shows them one after the
 * other. The visibility mixin is applied in the constructor, and animationUpdate passes the
 * animation value on to both arrows and switches the hit tester. New points take effect when
 * update is called, which turns each arrow towards the other. The _changed flag gathers what has
 * to be drawn until changed() reads it.
 */
import { InterfaceObject3D } from '@talvino/engine';
import { EaseRemapper } from '@talvino/tweener';
import { type Camera, Vector3 } from 'three';
import { transformByThreePoints } from '../../contraptions/transformByThreePoints';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { InteractiveRegionButtonHitTester3 } from '../controllers/InteractiveRegionButtonHitTester3';
import { animatedMeshVisibilityStateCallbacksMixin2, type Widget } from '../controllers/visibility';
import { ArrowButton } from '../meshes/ArrowButton';
import { type PointArray, readPoints } from './placement';

/**
 * The two remappers differ in their first argument, so the arrows do not move in step.
 */
const comeLeft = EaseRemapper(0.1, 0.1);
const comeRight = EaseRemapper(0.3, 0.1);

/** Lead to the previous and the next part. */
export class Arrows extends InterfaceObject3D {
  readonly arrowLeft: ArrowButton;
  readonly arrowRight: ArrowButton;
  readonly buttonHitTester: InteractiveRegionButtonHitTester3;
  /**
   * In the order anchor, aim, roll, with the third point off the line between the arrows.
   */
  private readonly points = [new Vector3(-1, 0, 0), new Vector3(1, 0, 0), new Vector3(0, 1, 0)] as const;

  constructor({ renderRegion, camera }: { renderRegion: InteractiveRenderRegion; camera: Camera }) {
    super();
    const arrow = { size: 0.1, thickness: 0.01, alwaysOnTop: true };
    this.arrowLeft = new ArrowButton({ ...arrow, direction: 'left' });
    this.arrowRight = new ArrowButton({ ...arrow, direction: 'right' });
    this.add(this.arrowLeft, this.arrowRight);
    this.buttonHitTester = new InteractiveRegionButtonHitTester3(renderRegion, camera, [
      this.arrowLeft,
      this.arrowRight,
    ]);
    animatedMeshVisibilityStateCallbacksMixin2(this, { animationDurationIn: 4, animationDurationOut: 2 });
    this.animationUpdate();
  }

  /**
   * Just stores the points; the arrows stay where they are until update runs.
   */
  updatePointsFromArrays(points: readonly PointArray[]): void {
    readPoints(this.points, points);
  }

  updateSize(scale: number): void {
    this.arrowLeft.scale.setScalar(scale);
    this.arrowRight.scale.setScalar(scale);
  }

  update(): void {
    const [anchor, aim, roll] = this.points;
    transformByThreePoints(this.arrowLeft, anchor, aim, roll);
    // Anchor and aim change places here, so this arrow stands at the other end and faces back.
    transformByThreePoints(this.arrowRight, aim, anchor, roll, true);
    this._changed = true;
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value > 0;
    this.buttonHitTester.setState(this.visible);
    // Set before the early return, so that the frame in which the arrows vanish is drawn as well.
    this._changed = true;
    if (!this.visible) return;
    this.arrowLeft.setAnimationValue(comeLeft(value));
    this.arrowRight.setAnimationValue(comeRight(value));
  }

  /**
   * Asks both arrows before combining the answers, as || would skip the right one once the left
   * says yes. Reading also clears the own flag.
   */
  changed(): boolean {
    const left = this.arrowLeft.changed();
    const right = this.arrowRight.changed();
    const hasChanged = this._changed;
    this._changed = false;
    return left || right || hasChanged;
  }
}

/**
 * Merges with the class above, so that the compiler knows the Widget members that the class body
 * does not declare.
 */
export interface Arrows extends Widget {}
