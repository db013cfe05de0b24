/*
 * Builds the bars of race pages without a race and puts them on a PageBase of fixed width.
 * pageExample makes the page, lets a fill function put the bars in, then sizes and centres it. One
 * example adds its bars to the page itself, the other passes the page as the target of a stamp.
 */
import type { Object3D } from 'three';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { PageBase } from '../../rightPageOverlays/PageBase';
import type { BarFactoryOptions } from '../../SideBar/factory/widgetBar/BarFactoryOptions';
import { createChallengeHeader } from '../../SideBar/factory/widgetBar/createChallengeHeader';
import { createScoreOverview } from '../../SideBar/factory/widgetBar/createScoreOverview';
import { createSinglePlayerRaceAnalysis } from '../../SideBar/factory/widgetBar/createSinglePlayerRaceAnalysis';
import { stamps } from '../../SideBar/stamps';
import type { KitPageContent, KitTools } from '../KitPage';

const WIDTH = 539;

/** A page as wide as a race's results. */
const pageExample =
  (height: number, fill: (page: PageBase, tools: BarFactoryOptions) => void) =>
  (tools: KitTools): Object3D => {
    const page = new PageBase({ ...tools, margin: { x: 0, y: 0 }, initY: 0 });
    fill(page, tools);
    // Comes after fill, so the page has its bars by the time it gets its size.
    page.onResize(0, 0, WIDTH, height);
    // Moves the page back by half its size, to (-269.5, -90) for a height of 180, which puts its
    // middle at the holder's origin.
    page.position.set(-WIDTH / 2, -height / 2, 0);
    return new AnimatedObject3D().add(page);
  };

export const raceBars: KitPageContent = {
  background: 0x303030,
  rows: [
    {
      title: 'BARS OF RACE PAGES',
      share: 1.6,
      examples: {
        alone: pageExample(180, (page, tools) => {
          // The names are set before the bars are made, and stay in the controller's userData
          // afterwards.
          const { userData } = tools.controller;
          userData.changeUserNameFirst('Mara');
          userData.changeUserNameLast('Lindqvist');
          page.add(createChallengeHeader(tools));
          page.add(createScoreOverview(tools));
          page.add(createSinglePlayerRaceAnalysis({ ...tools, heightMin: 100 }));
        }),
      },
    },
    {
      title: 'AGAINST SOMEBODY',
      examples: {
        'names and points': pageExample(100, (target, tools) =>
          stamps.stampComparativeAnalysisWidget({ ...tools, target }),
        ),
      },
    },
  ],
};
