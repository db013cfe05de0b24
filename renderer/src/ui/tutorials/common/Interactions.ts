/*
 * Runs a tutorial as a chain of steps. Whenever a step is shown it is given an `onComplete`, which
 * shows the next one or, after the last, hides the whole and then calls this object's own
 * `onComplete`. `isLeft` breaks the chain once the tutorial, or something that holds it, is on its
 * way out.
 */
import type { Object3D } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { smoothly } from '../../../util/smoothly';
import type { GuiClasses, GuiView } from '../../controllers/GuiManager';
import type { Widget } from '../../controllers/visibility';
import { GuiSwitcher } from '../../meshes/GuiSwitcher';
import { TouchyDot } from '../../meshes/TouchyDot';
import type { StepOptions, Template } from './Template';

export type StepClasses = Record<string, new (options: StepOptions) => Template>;

export interface InteractionsOptions {
  controller: ViewsAndUI;
  guiClasses: StepClasses;
  /** Rings in the middle, behind the gestures. */
  ringsVisible?: boolean;
}

/** Whether a part's tutorial was left in the middle: what comes next would take the touches where the user is now. */
export function isLeft(part: Object3D): boolean {
  // Goes from the part up to the root, since hiding any ancestor takes the part along. Objects
  // without an animation value are passed over.
  for (let at: (Object3D & Partial<Widget>) | null = part; at; at = at.parent)
    if (at.animationValue?.targetValue === 0) return true;
  return false;
}

/** Shows steps one after another, each when the one before is over, and then goes. */
export class Interactions extends GuiSwitcher<GuiClasses> {
  onComplete = (): void => {};
  readonly rings?: TouchyDot;

  constructor({ controller, guiClasses, ringsVisible = true }: InteractionsOptions) {
    if (!guiClasses) throw new Error('You must provide guiClasses.');
    const renderRegion = controller.renderRegionRight;
    super({ controller, guiClasses, renderRegion, animationDuration: 1, detachedAnimation: true });
    // Five steps give 4; a single step gives 0, so its end is at once the end of all.
    const last = Object.keys(guiClasses).length - 1;
    this.onShowGuiSignal.add((view: GuiView) => {
      (view as Template).onComplete = () => {
        // A step may finish while everything is fading; then neither the next step nor
        // `onComplete` follows.
        if (isLeft(this)) return;
        if (view.classIndex === last) this.hide(() => this.onComplete());
        else this.showNextGui(smoothly);
      };
    });
    if (!ringsVisible) return;
    this.rings = new TouchyDot({
      renderRegion,
      radius: 30,
      radius2: 29,
      radius3: 20,
      radius4: 10,
      opacity: 0.15,
      radiusGrowth: 0.1,
    });
    this.add(this.rings);
  }

  override changed(): boolean {
    const hasStepChanged = super.changed();
    // Without rings the left side is undefined and the steps' answer counts alone.
    return this.rings?.changed() || hasStepChanged;
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    this.rings?.position.set(width / 2, height / 2, -1);
  }
}
