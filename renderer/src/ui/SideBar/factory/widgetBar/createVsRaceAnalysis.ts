/*
 * Builds a bar of three lists: the user's points, the category labels and the opponent's points.
 * The lists follow the points themselves; this code adds the colours, comparing both sides row by
 * row.
 */
import { colors } from '../../../colors';
import { WidgetBar } from '../../common/WidgetBar';
import type { BarFactoryOptions } from './BarFactoryOptions';
import { createLabelList, createPointsList, RACE_CATEGORIES } from './race-lists';

/** Both sides' points; the better one of each row shines. */
export function createVsRaceAnalysis(options: BarFactoryOptions): WidgetBar {
  const { controller, renderRegion, camera } = options;
  const { userData } = controller;
  const tools = { controller, renderRegion, camera };
  const user = createPointsList(tools, 'User', 'left');
  const labels = createLabelList(tools, {
    align: 'center',
    pivot: { x: 0.5, y: 0.5 },
    fontWeight: 'semibold',
  });
  const opponent = createPointsList(tools, 'Opponent', 'right');
  RACE_CATEGORIES.forEach(({ key }, i) => {
    const compare = () => {
      // With 250 against 10 the lead is 240 and the user's row turns blue; at 250 against 300 it
      // is -50 and the opponent's does. A tie leaves both white.
      const lead = userData.data[`${key}User`] - userData.data[`${key}Opponent`];
      user.setColor(i, lead > 0 ? colors.blueResults : colors.white);
      opponent.setColor(i, lead < 0 ? colors.blueResults : colors.white);
    };
    // Either side's change can turn the lead, so both keys run the same comparison, which sets
    // both colours and so clears the former leader.
    userData.listenTo(`${key}User`, () => compare());
    userData.listenTo(`${key}Opponent`, () => compare());
  });
  return new WidgetBar({
    heightMin: 130,
    heightMax: 500,
    heightPriority: 8,
    ...options,
    widgets: [user, labels, opponent],
  });
}
