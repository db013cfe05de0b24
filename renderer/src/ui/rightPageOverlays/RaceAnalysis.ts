/*
 * Stacks the score overview, the single-player analysis and a bar of three buttons into a column
 * with a phone's proportions. The page does not slide its children; they appear by their own
 * remapped timings, which overlap from top to bottom. RaceAnalysisSignedIn is the same page with
 * the profile widget switched on.
 */
import { smoothly } from '../../util/smoothly';
import { HorizontalSlotButtonBar2 } from '../SideBar/common/HorizontalSlotButtonBar2';
import { PageBreak } from '../SideBar/common/PageBreak';
import { createScoreOverview } from '../SideBar/factory/widgetBar/createScoreOverview';
import { createSinglePlayerRaceAnalysis } from '../SideBar/factory/widgetBar/createSinglePlayerRaceAnalysis';
import { PageBase, type PageOptions } from './PageBase';

const FLAT = { marginTop: 0, marginBottom: 0 };
const BUTTON_SIZE = { sizeMin: 80, sizeMax: 500 };

/** On every screen the results keep the shape that they have on a phone. */
export const resultsAspect = ({ x }: PageOptions['margin']): number => (500 - 2 * x) / 320;

/** What a race alone has brought, for who is not logged in. */
export class RaceAnalysis extends PageBase {
  constructor(options: PageOptions, showProfileWidget = false) {
    // With margin.x 20 the aspect is (500 - 40) / 320 = 1.4375. On a region of 768 by 320 that
    // leaves 768 - 460 = 308 to spare, so PageBase sets a side margin of 154.
    super({
      ...options,
      slideAnimation: false,
      animationDuration: 2,
      initY: 0,
      idealAspect: resultsAspect(options.margin),
    });
    const { controller, renderRegion, camera, margin } = options;
    const { navigation, userData } = controller;
    const tools = { controller, renderRegion, camera };
    const goTo = (section: string) => () => navigation.go(section, smoothly);
    // The button delays of 0, 0.2 and 0.4 stagger them from left to right; the last one ends at
    // 0.4 + 0.6 = 1.
    const buttons = new HorizontalSlotButtonBar2({
      ...FLAT,
      controller,
      height: 40,
      childSpacing: margin.x,
      timeRemapDelay: 0.4,
      timeRemapDuration: 0.6,
      buttonData: [
        { text: 'TRY AGAIN', timeRemapDuration: 0.6, ...BUTTON_SIZE, onSelect: goTo('game') },
        {
          text: 'POST CHALLENGE',
          timeRemapDelay: 0.2,
          timeRemapDuration: 0.6,
          ...BUTTON_SIZE,
          // The login state is read on each press, because it can change while the page exists.
          // goTo only returns a handler, hence the call at the end.
          onSelect: () => goTo(userData.data.userLoggedIn ? 'gamePostChallenge' : 'loginOptions')(),
        },
        {
          text: 'HOME',
          timeRemapDelay: 0.4,
          timeRemapDuration: 0.6,
          ...BUTTON_SIZE,
          onSelect: goTo('gameCarSummary'),
        },
      ],
    });
    this.hitAreas.push(...buttons.hitAreas);

    // The same measure as the side margin passed in, here and below the buttons.
    this.add(new PageBreak({ thickness: 0, height: margin.x }));
    this.add(createScoreOverview({ ...tools, height: 38, timeRemapDuration: 0.6 }));
    this.add(new PageBreak({ thickness: 0, heightPriority: 3, heightMin: 34 }));
    this.add(
      createSinglePlayerRaceAnalysis({
        ...tools,
        ...FLAT,
        showProfileWidget,
        childSpacing: margin.x,
        heightPriority: 8,
        timeRemapDelay: 0.15,
        timeRemapDuration: 0.7,
      }),
    );
    this.add(new PageBreak({ thickness: 0, heightPriority: 4, heightMin: 22 }));
    this.add(buttons);
    this.add(new PageBreak({ thickness: 0, height: margin.x }));
  }
}

/** The same with the user's picture, name and rank. */
export class RaceAnalysisSignedIn extends RaceAnalysis {
  constructor(options: PageOptions) {
    super(options, true);
  }
}
