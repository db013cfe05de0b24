/*
 * Builds three lines of text and a rule, stacks them and staggers their entrances through time
 * windows within one shared animation.
 */
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedTextFadeSlideUp } from './AnimatedTextFade';
import { createRule, stackUpwards } from './hero-block';

/** The race's name. Its origin is its lower left corner. */
export class GameSplashHeroText extends AnimatedObject3D {
  constructor(options: WidgetOptions = {}) {
    super(options);
    // Each line takes 0.3 of the animation from its delay on: title runs from 0.3 to 0.6 and
    // secondTitle from 0.5 to 0.8, so they overlap.
    const line = (text: string, timeRemapDelay: number, size: number, weight: string) =>
      new AnimatedTextFadeSlideUp({
        text,
        size,
        weight,
        align: 'left',
        pivot: { x: 0, y: 1 },
        timeRemapDelay,
        timeRemapDuration: 0.3,
      });
    const year = line('2015', 0, 12, 'semibold');
    const rule = createRule(0.2);
    const title = line('TALVINO', 0.3, 36, 'bold');
    const secondTitle = line('CHALLENGE', 0.5, 36, 'bold');
    stackUpwards(-24, [secondTitle, 7], [title, 16], [rule, 15], [year, 0]);
    this.add(year, rule, title, secondTitle);
  }
}
