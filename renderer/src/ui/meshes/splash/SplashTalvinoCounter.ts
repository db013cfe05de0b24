/*
 * Shows a short rule, the number of customised cars and a line of text below it, aligned to the
 * right, and updates the number when userData reports a total. The parts come in from top to
 * bottom, the last from 0.6 to 1.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { prettyNumberString } from '../../../util/text-case';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { AnimatedTextFade, type AnimatedTextOptions } from '../AnimatedTextFade';
import { createRule, stackUpwards } from './hero-block';

/** How many cars have been customised. Its origin is its lower right corner. */
export class SplashTalvinoCounter extends AnimatedObject3D {
  constructor({ userData, ...options }: WidgetOptions & { userData: ViewsAndUI['userData'] }) {
    super(options);
    const line = (text: string, timeRemapDelay: number, look: AnimatedTextOptions) =>
      new AnimatedTextFade({
        text,
        align: 'right',
        pivot: { x: 1, y: 1 },
        timeRemapDelay,
        timeRemapDuration: 0.4,
        ...look,
      });
    const rule = createRule(0, 0.4, { width: 45, alignX: 1 });
    const counter = line('0', 0.3, { size: 15, weight: 'bold' });
    const description = line('TALVINOS CUSTOMIZED SO FAR.', 0.6, { size: 13, weight: 'light' });
    stackUpwards(-3, [description, 10], [counter, 19], [rule, 0]);
    this.add(rule, counter, description);
    // Until a total arrives the line keeps its 0, whose height has already served for the
    // stacking.
    userData.listenToTotalTalvinosCustomized((total) => counter.setText(prettyNumberString(total)));
  }
}
