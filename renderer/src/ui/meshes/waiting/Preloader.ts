/*
 * Plays a loading screen from coming in, through progress, to a wipe under which the scenes can
 * change. `open` resets the state and shows the widget, `setProgress2(1)` starts the wipe, and the
 * wipe's two callbacks hide the parts, tell the caller and hide the whole. `animationUpdate`
 * passes the value on to the parts, and the flags `covering` and `animatingOut` tell how far the
 * wipe has come.
 */
import { InterfaceObject3D } from '@talvino/engine';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { smoothly } from '../../../util/smoothly';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
  withDefaults,
} from '../../controllers/visibility';
import type { PixelShapeOptions } from '../pixel-shape';
import { RoundedRectangleLineWithPreroll } from '../RoundedRectangleLine';
import { Text } from '../Text';
import { Curtain, CurtainSplitWipe } from './Curtain';
import { DashDotRing } from './DashDotRing';
import { DualRing } from './DualRing';

type Callback = () => void;

export interface PreloaderOptions extends WidgetOptions, PixelShapeOptions {
  controller: ViewsAndUI;
  radius?: number;
}

/** The loading screen: it tints the view, shows progress, and wipes over the change of scenes. */
export class Preloader extends InterfaceObject3D {
  readonly dualRing: DualRing;
  readonly dashDotRing: DashDotRing;
  readonly curtain: Curtain;
  readonly curtainWipe: CurtainSplitWipe;
  readonly roundedRectangleLine: RoundedRectangleLineWithPreroll;
  onStart?: Callback;
  onCovered?: Callback;
  onComplete?: Callback;
  /** The wipe has begun. */
  covering = false;
  /** The wipe hides everything. */
  animatingOut = false;
  lastVisible = false;
  private label?: Text;

  constructor(options: PreloaderOptions) {
    super();
    const { controller, renderRegion, radius = 100 } = options;
    this.dualRing = new DualRing({ renderRegion, radius: 100, radius2: 97 });
    // With the default radius the rays end at 90, inside the dual ring, whose inner edge is at 97.
    this.dashDotRing = new DashDotRing({ renderRegion, radius: radius - 10 });
    this.curtain = new Curtain();
    this.curtainWipe = new CurtainSplitWipe({ controller, animationDurationOut: 1 });
    // Large enough to cover the region though it sweeps from corner to corner.
    this.curtainWipe.scale.set(2.5, 2.5, 1);
    this.curtainWipe.rotation.z = Math.PI / 4;
    this.roundedRectangleLine = new RoundedRectangleLineWithPreroll({
      renderRegion,
      width: 80,
      height: 80,
      radius: 10,
      thickness: 10,
      cornerifyInner: 0.57,
      cornerifyOuter: 0.8,
    });
    // The depths set the layers: tint at 1, rings at 3, and the wipe at 5 in front of them, so
    // that it can cover them.
    this.curtain.position.z = 1;
    this.dualRing.position.z = 3;
    this.dashDotRing.position.z = 3;
    this.curtainWipe.position.z = 5;
    this.roundedRectangleLine.position.z = 5;
    this.add(this.dualRing, this.dashDotRing, this.curtain, this.curtainWipe, this.roundedRectangleLine);
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      withDefaults(options, {
        animationDurationIn: 1,
        animationDurationOut: 1.1,
      }),
    );
  }

  initText(): void {
    const text = new Text({ text: 'please wait...', size: 12, weight: 'light', pivot: { x: 0.5, y: 0 } });
    text.position.set(0, 120, 10);
    this.label = text;
    this.add(text);
  }

  open(onStart?: Callback, onCovered?: Callback, onComplete?: Callback): void {
    this.onStart = onStart;
    this.onCovered = onCovered;
    this.onComplete = onComplete;
    this.covering = false;
    this.animatingOut = false;
    this.setProgress2(0);
    this.show(onStart);
    // From the former run it still stands at the end.
    this.dashDotRing.setAnimationValue(0);
    // The rays play twice, 1.5 s each: the callback sets them back to 0 after the first run, for a
    // second `show` from 1 would have no way to go. Then they stand at 1.
    this.dashDotRing.show(() => {
      this.dashDotRing.setAnimationValue(0);
      this.dashDotRing.show(smoothly);
    });
  }

  setProgress2(progress: number): void {
    this.roundedRectangleLine.setProgress(progress);
    this.roundedRectangleLine.visible = progress !== 0;
    // Only exactly 1 starts the wipe, so 0.999 does not. `covering` keeps a repeated 1 from
    // starting it again, until `open` clears the flag.
    if (progress !== 1 || this.covering) return;
    this.covering = true;
    this.curtainWipe.play(
      () => {
        // The flag comes before the update, which reads it, and both come before `onCovered`, so
        // the loading parts are already hidden when the caller's code runs.
        this.animatingOut = true;
        this.animationUpdate();
        this.onCovered?.();
      },
      () => {
        this.onComplete?.();
        this.hide();
      },
    );
  }

  setSize(width: number, height: number): void {
    this.curtain.setSize(width, height);
    this.curtainWipe.setSize(width, height);
  }

  /** Also true once after it has gone, so that it is wiped off the screen. */
  changed(): boolean {
    const result = this.lastVisible || this.visible;
    this.lastVisible = this.visible;
    return result;
  }

  onEnterFrame(): void {
    if (this.visible) this.dualRing.onEnterFrame();
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value > 0;
    // Once covered, the parts get 0 while the widget keeps its own value: it must stay visible,
    // for the wipe is its child and still has to play out.
    const shown = this.animatingOut ? 0 : value;
    this.roundedRectangleLine.setAnimationValue(shown);
    this.dualRing.setAnimationValue(shown);
    // It plays at its own pace, and would go on over the new scene.
    this.dashDotRing.visible = shown > 0;
    this.curtain.setAnimationValue(shown);
    if (this.label) this.label.visible = shown > 0;
  }
}

export interface Preloader extends Widget {}
