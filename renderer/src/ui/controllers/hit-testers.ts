/*
 * Switches that reach testers through static fields of their classes, so one call acts on every
 * region.
 */
import { InteractiveRegionButtonHitTester2 } from './InteractiveRegionButtonHitTester2';
import { InteractiveRegionButtonHitTester3 } from './InteractiveRegionButtonHitTester3';
import { InteractiveRegionButtonHitTesterClosest } from './InteractiveRegionButtonHitTesterClosest';

export { InteractiveRegionButtonHitTester2 as InteractiveRegionButtonHitTester } from './InteractiveRegionButtonHitTester2';

/** A tester reads the mode when it is built. */
export function setHitTesterMode(name: 'MOUSE' | 'TOUCH'): void {
  for (const Tester of [InteractiveRegionButtonHitTester2, InteractiveRegionButtonHitTesterClosest]) {
    Tester.mode = Tester.modes[name];
  }
}

/** While a blocker is up, nothing can be pressed. */
export function supressHitTesters(supressed: boolean): void {
  // Closest has a static flag of its own, so each class must be written to. It reads the flag at
  // every hit test, so a button already held is let go on release.
  InteractiveRegionButtonHitTester2.supressed = supressed;
  InteractiveRegionButtonHitTester3.supressed = supressed;
  InteractiveRegionButtonHitTesterClosest.supressed = supressed;
}

export function areHitTestersSupressed(): boolean {
  return InteractiveRegionButtonHitTester2.supressed;
}
