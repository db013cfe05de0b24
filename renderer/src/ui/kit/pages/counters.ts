import { NameWidget } from '../../meshes/NameWidget';
import { PartsCounter } from '../../meshes/PartsCounter';
import { ScoreWidget } from '../../meshes/ScoreWidget';
import type { KitPageContent } from '../KitPage';

export const counters: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'COUNTERS',
      examples: {
        PartsCounter: ({ controller }) => {
          const counter = new PartsCounter({ controller });
          counter.setWidth(186);
          return counter;
        },
      },
    },
    {
      title: 'IN HEADINGS OF RACE PAGES',
      examples: {
        'NameWidget, left': () => {
          const name = new NameWidget({ firstName: 'Robin', lastName: 'Vale', pivot: { x: 0 } });
          name.setWidth(150);
          name.setHeight(21);
          return name;
        },
        ScoreWidget: ({ controller }) => {
          const score = new ScoreWidget({
            controller,
            scoreDataKey: 'totalTalvinosCustomized',
            labelParams: { text: 'TALVINOS' },
          });
          score.setHeight(21);
          return score;
        },
      },
    },
  ],
};
