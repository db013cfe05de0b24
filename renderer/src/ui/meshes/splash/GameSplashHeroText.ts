/*
 * Builds a block of year, rule and two title lines: they come in from top to bottom, with delays
 * from 0 to 0.5, but are stacked from the lowest line upwards, starting 24 above the origin.
 */
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { createLine, createRule, stackUpwards } from './hero-block';

/** The race's name. Its origin is its lower left corner. */
export class GameSplashHeroText extends AnimatedObject3D {
  constructor(options: WidgetOptions = {}) {
    super(options);
    const year = createLine('2015', 0, { size: 12, weight: 'semibold' });
    const rule = createRule(0.2);
    const title = createLine('TALVINO', 0.3, { size: 36, weight: 'bold' });
    const secondTitle = createLine('CHALLENGE', 0.5, { size: 36, weight: 'bold' });
    stackUpwards(-24, [secondTitle, 7], [title, 16], [rule, 15], [year, 0]);
    this.add(year, rule, title, secondTitle);
  }
}
