/*
 * Builds two pages around the same comparison widget. The first follows a race just driven and
 * adds a score overview and buttons for going home or racing alone; the second shows a former race
 * and has neither. Both take their proportions from resultsAspect and turn the page's slide off,
 * so that the children animate by their own timings.
 */
import { smoothly } from '../../util/smoothly';
import { HorizontalSlotButtonBar2 } from '../SideBar/common/HorizontalSlotButtonBar2';
import { PageBreak } from '../SideBar/common/PageBreak';
import { createScoreOverview } from '../SideBar/factory/widgetBar/createScoreOverview';
import { stamps } from '../SideBar/stamps';
import { PageBase, type PageOptions } from './PageBase';
import { resultsAspect } from './RaceAnalysis';

/**
 * Spread first into each button, which then adds its own text, delay and action.
 */
const BUTTON = { sizeMin: 80, sizeMax: 500, timeRemapDuration: 0.3 };

/** How the user and the opponent of a challenge have raced. */
export class RaceAnalysisComparative extends PageBase {
  constructor(options: PageOptions) {
    super({ ...options, slideAnimation: false, initY: 0, idealAspect: resultsAspect(options.margin) });
    const { controller, renderRegion, camera, margin } = options;
    const tools = { controller, renderRegion, camera };
    const goTo = (section: string) => () => controller.navigation.go(section, smoothly);
    // The bar's own delay and duration add up to 0.7 + 0.3 = 1. Within it HOME runs from 0.2 to
    // 0.5 and SOLO RACE from 0.4 to 0.7, so they overlap.
    const buttons = new HorizontalSlotButtonBar2({
      controller,
      height: 40,
      marginTop: 0,
      marginBottom: 0,
      childSpacing: margin.x,
      timeRemapDelay: 0.7,
      timeRemapDuration: 0.3,
      buttonData: [
        { ...BUTTON, text: 'HOME', timeRemapDelay: 0.2, onSelect: goTo('gameCarSummary') },
        { ...BUTTON, text: 'SOLO RACE', timeRemapDelay: 0.4, onSelect: goTo('game') },
      ],
    });
    this.hitAreas.push(...buttons.hitAreas);

    this.add(new PageBreak({ thickness: 0, height: margin.x }));
    this.add(createScoreOverview({ ...tools, height: 38, timeRemapDelay: 0.2, timeRemapDuration: 0.3 }));
    this.add(new PageBreak({ thickness: 0, heightPriority: 1, heightMin: 34 }));
    // The stamp receives the page as its target instead of returning a widget to add. Its place
    // between the two breaks therefore decides where the comparison stands in the column.
    stamps.stampComparativeAnalysisWidget({ ...tools, target: this });
    this.add(new PageBreak({ thickness: 0, heightPriority: 1, heightMin: 22 }));
    this.add(buttons);
    this.add(new PageBreak({ thickness: 0, height: margin.x }));
  }
}

/** The same of a former race, from the list of wins and losses. */
export class RaceAnalysisComparativeWinsLosses extends PageBase {
  constructor(options: PageOptions) {
    super({ ...options, slideAnimation: false, initY: 0, idealAspect: resultsAspect(options.margin) });
    const { controller, renderRegion, camera } = options;
    this.add(new PageBreak({ thickness: 0, heightPriority: 5 }));
    // The page has no buttons, so it adds no hit areas of its own; larger priorities and a visible
    // break are passed instead of the defaults used above.
    stamps.stampComparativeAnalysisWidget({
      controller,
      renderRegion,
      camera,
      target: this,
      pointsHeightPriority: 11,
      spacePriority: 8,
      pageBreakThickness: 1,
    });
    this.add(new PageBreak({ thickness: 0, heightPriority: 4 }));
  }
}
