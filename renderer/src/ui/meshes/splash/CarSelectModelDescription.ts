/*
 * Shows two lines about an engine, a rule and two lines of small print as one block whose texts
 * follow userData. The constructor builds the elements from the present texts, stacks them from
 * the bottom upwards and then listens for changes, which CarSelectModelWidget causes when an
 * edition is chosen.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { createLine, createRule, stackUpwards } from './hero-block';

/** An edition's engine and the small print. Its origin is its lower left corner. */
export class CarSelectModelDescription extends AnimatedObject3D {
  constructor({ userData, ...options }: WidgetOptions & { userData: ViewsAndUI['userData'] }) {
    super(options);
    const { carEngineDescription, carEngineDescription2, carEngineDisclaimer, carEngineDisclaimer2 } =
      userData.data;
    const title = createLine(carEngineDescription, 0.7, { size: 20, weight: 'light' });
    const subtitle = createLine(carEngineDescription2, 0.5, { size: 14, weight: 'bold', opacity: 0.65 });
    const rule = createRule(0.1);
    const smallPrint = { size: 7, weight: 'light', opacity: 0.65 };
    const disclaimer = createLine(carEngineDisclaimer, 0.15, smallPrint);
    const disclaimer2 = createLine(carEngineDisclaimer2, 0, { ...smallPrint, lineHeight: 7 });
    // The first entry is the lowest. If disclaimer2 is 7 high, it stands at -10 and disclaimer at
    // -10 - (7 + 2) = -19.
    stackUpwards(-10, [disclaimer2, 2], [disclaimer, 8], [rule, 16], [subtitle, 7], [title, 0]);
    this.add(title, subtitle, rule, disclaimer, disclaimer2);

    userData.listenToCarEngineDescription((text) => title.changeText(text));
    userData.listenToCarEngineDescription2((text) => subtitle.changeText(text));
    userData.listenToCarEngineDisclaimer((text) => disclaimer.changeText(text));
    userData.listenToCarEngineDisclaimer2((text) => disclaimer2.changeText(text));
  }
}
