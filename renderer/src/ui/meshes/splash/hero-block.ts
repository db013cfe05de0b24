import { eases } from '../../controllers/eases';
import { AnimatedQuadScaleX } from '../AnimatedQuad';
import { AnimatedTextFadeSlideUp, type AnimatedTextOptions } from '../AnimatedTextFade';

/** The short line that parts the texts of a splash; it grows from its left or right end. */
export const createRule = (delay: number, duration = 0.3, { width = 30, alignX = 0 } = {}) =>
  new AnimatedQuadScaleX({
    width,
    height: 1,
    alignX,
    alignY: 1,
    color: 0xffffff,
    opacity: 1,
    timeRemapDelay: delay,
    timeRemapDuration: duration,
    timeRemapEase: eases.QUART_OUT,
  });

/** A text that rises into its place, which is its lower left corner. */
export const createLine = (text: string, timeRemapDelay: number, look: AnimatedTextOptions) =>
  new AnimatedTextFadeSlideUp({
    text,
    align: 'left',
    pivot: { x: 0, y: 1 },
    timeRemapDelay,
    timeRemapDuration: 0.3,
    ...look,
  });

type Stackable = { height: number; position: { y: number } };

/** Places elements one above the other, each with its lower edge on the top of the gap over the one before. */
export function stackUpwards(bottom: number, ...elements: [element: Stackable, gapAbove: number][]): void {
  let y = bottom;
  for (const [element, gapAbove] of elements) {
    // On whole pixels thin lines stay sharp.
    element.position.y = Math.round(y);
    y -= element.height + gapAbove;
  }
}
