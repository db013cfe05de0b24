/*
 * Turns a widget into something that a menu can stack, by adding height limits and wrapping the
 * widget's own `animationUpdate` and `updateLayout`. Each step of visibility scales the limits
 * and, if they changed, marks the child for a new layout. The menu then sets `height` and calls
 * `updateLayout`, which works out the height between the margins before the widget places its
 * content.
 */
import { EaseRemapper } from '@talvino/tweener';
import type { Object3D } from 'three';
import { debug } from '../../../util/debug';
import { eases, resolveEase } from '../../controllers/eases';
import { animatedMeshVisibilityStateCallbacksMixin2 } from '../../controllers/visibility';
import type { MenuItem, SideBarChild, SideBarChildOptions } from '../types';
import { addDebugQuads } from './debugQuads';

type Target = Object3D & Pick<SideBarChild, 'setWidth' | 'updateLayout'>;

/**
 * Lets a widget stand in a menu or page. Its room opens and closes with its own visibility, and it takes no taps
 * while it is hidden. Goes last in the constructor:
 *
 *     class Rule extends AnimatedObject3D {
 *       constructor(options: SideBarChildOptions) {
 *         super(options);
 *         sideBarChildMixin(this, withDefaults(options, { height: 20 }));
 *       }
 *     }
 *     interface Rule extends SideBarChild {}
 */
export function sideBarChildMixin(target: Target, options: SideBarChildOptions = {}): void {
  if (!target.setWidth) throw new Error('The target needs a setWidth(outerWidth, innerWidth)');
  if (!target.updateLayout) throw new Error('target must have an updateLayout()');
  const child = target as MenuItem;
  // `updateHeight` reads `animationValue` further down, so a widget without one gets it here.
  if (!child.animationValue) animatedMeshVisibilityStateCallbacksMixin2(child, options);

  child._heightMinFull = options.heightMin ?? options.height ?? 100;
  child._heightMaxFull = options.heightMax ?? options.height ?? 200;
  child.heightPriority = options.heightPriority ?? 1;
  child.marginTop = options.marginTop ?? 5;
  child.marginBottom = options.marginBottom ?? 5;
  child.startClosed = options.startClosed ?? false;
  child.height = child._heightMinFull;
  child.fairShare = 0;

  const { heightDelay = 0, heightDuration = 0.2, heightEase = eases.QUINT_IN_OUT } = options;
  const opening = EaseRemapper(heightDelay, heightDuration, resolveEase(heightEase));
  child.heightEaseRemapper = opening;
  const updateHeight = () => {
    // Takes the raw value, so a time window of the widget's own does not shift the room's. By
    // default the room opens within the first 0.2 of the way. At a share of 0.5, full limits of 40
    // and 60 become 20 and 30.
    const share = options.keepsRoom ? 1 : opening(child.animationValue.maskedValueRaw);
    const { heightMin, heightMax } = child;
    child.heightMin = child._heightMinFull * share;
    child.heightMax = child._heightMaxFull * share;
    child.heightRange = child.heightMax - child.heightMin;
    // On the first run the old limits are still undefined, so a new child asks for a layout at
    // once.
    if (child.heightMin !== heightMin || child.heightMax !== heightMax) child._changedHeight = true;
  };
  updateHeight();

  // These may be methods of the prototype, so they are called with the child as `this`.
  const { animationUpdate, updateLayout } = child;
  let wasShown = child.animationValue.value > 0;
  let takesTaps = true;
  const followWithHitArea = () => {
    const isShown = child.animationValue.value > 0;
    // The hit tester is touched only when the child crosses between hidden and shown, not on every
    // step.
    if (isShown === wasShown) return;
    wasShown = isShown;
    const { hitArea } = child;
    const tester = hitArea?.button?.hitTester;
    if (!tester) return;
    // A button that was switched off before stays so.
    if (!isShown) takesTaps = tester.remove(hitArea as never);
    else if (takesTaps) tester.add(hitArea as never);
  };
  child.animationUpdate = () => {
    updateHeight();
    animationUpdate.call(child);
    followWithHitArea();
  };
  child.updateLayout = () => {
    // Comes before the widget's own layout, which may place its content by `subHeight`. It can be
    // negative: a closed room of 0 with margins of 5 and 5 gives -10.
    child.subHeight = child.height - child.marginTop - child.marginBottom;
    child._changed = true;
    updateLayout.call(child);
  };

  child.setNewHeightParams = (
    marginTop = child.marginTop,
    marginBottom = child.marginBottom,
    heightMinFull = child._heightMinFull,
    heightMaxFull = child._heightMaxFull,
  ) => {
    child.marginTop = marginTop;
    child.marginBottom = marginBottom;
    child._heightMinFull = heightMinFull;
    child._heightMaxFull = heightMaxFull || heightMinFull;
    // Works out the current limits from the new full ones, at whatever share the room is open now.
    child.animationUpdate();
    // Margins alone move what stands between them.
    child._changedHeight = true;
  };
  child.getNewHeightParams = () => ({
    marginTop: child.marginTop,
    marginBottom: child.marginBottom,
    _heightMinFull: child._heightMinFull,
    _heightMaxFull: child._heightMaxFull,
  });
  // Comes last, since the tints wrap the methods set above. A `debug` of false wins over the
  // global switches.
  if (options.debug ?? (debug.ui > 0 || debug.hitTest > 0)) addDebugQuads(child, options.debugColor);
}
