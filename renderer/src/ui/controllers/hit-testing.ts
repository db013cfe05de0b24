import { type Camera, type Intersection, OrthographicCamera, Vector3 } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { HitArea } from './button-protocol';

export const modes = { MOUSE: 0, TOUCH: 1 } as const;
export type Mode = (typeof modes)[keyof typeof modes];

/** Pointer ids that can reach a tester: fingers take the lowest free ones, the mouse has 10. */
export const POINTER_SLOTS = 21;
export const DEFAULT_PRIORITY = 10;
/** Of what lies over other buttons in the same region. */
export const OVERLAY_PRIORITY = 20;
/** Of the race's menu, which can come up over each of those. */
export const PAUSE_PRIORITY = 30;

/** Pixels that a finger may slide and still have tapped: so far the pointers themselves tell of a tap. */
export const TAP_DISTANCE = 5;

/** How far a pointer has slid, in pixels; places are in the region's clip space. */
export const slideOf = (
  { width, height }: InteractiveRenderRegion,
  from: { x: number; y: number },
  x: number,
  y: number,
): number => Math.hypot(((x - from.x) * width) / 2, ((y - from.y) * height) / 2);

/**
 * A finger reaches a button by going down, the mouse by moving. That a finger goes up is never kept from others: they
 * may have heard it come down.
 */
export const pointerSignals = (region: InteractiveRenderRegion, isTouch: boolean) =>
  isTouch
    ? {
        start: region.onPointerClipSpaceDownSignal,
        monitor: region.onPointerClipSpaceDragSignal,
        end: region.onPointerClipSpaceUpSignal,
      }
    : {
        start: region.onPointerClipSpaceMoveSignal,
        monitor: region.onPointerClipSpaceMoveSignal,
        end: region.onPointerClipSpaceSelectSignal,
      };

const place = new Vector3();

/** Of several hits, the one whose middle is nearest to the pointer on screen. */
export function nearestOnScreen(
  hits: Intersection[],
  x: number,
  y: number,
  camera: Camera,
): Intersection | undefined {
  let nearest: Intersection | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const hit of hits) {
    hit.object.getWorldPosition(place).project(camera);
    // The pointer counts downwards, the camera upwards.
    const distance = (place.x - x) ** 2 + (place.y + y) ** 2;
    if (distance >= least) continue;
    least = distance;
    nearest = hit;
  }
  return nearest;
}

/** In a flat layer the front one wins, in space the one that the finger means. */
export function chooseHit(hits: Intersection[], x: number, y: number, camera: Camera): HitArea | undefined {
  const hit =
    hits.length < 2 || camera instanceof OrthographicCamera ? hits[0] : nearestOnScreen(hits, x, y, camera);
  return hit?.object as HitArea | undefined;
}
