/*
 * Builds the bar that lists the race categories beside the user's points, with a profile widget in
 * front unless it is turned off.
 */
import { ProfileWidget } from '../../common/ProfileWidget';
import { WidgetBar } from '../../common/WidgetBar';
import type { BarFactoryOptions } from './BarFactoryOptions';
import { createLabelList, createPointsList } from './race-lists';

export interface RaceAnalysisOptions extends BarFactoryOptions {
  showProfileWidget?: boolean;
}

/** What the user has got points for. */
export function createSinglePlayerRaceAnalysis({
  showProfileWidget = true,
  ...options
}: RaceAnalysisOptions): WidgetBar {
  const { controller, renderRegion, camera } = options;
  const tools = { controller, renderRegion, camera };
  const lists = [
    createLabelList(tools, { timeRemapDelay: 0.15, timeRemapDuration: 0.7 }),
    createPointsList(tools, 'User', 'right', { timeRemapDelay: 0.4, timeRemapDuration: 0.6 }),
  ];
  // A function, so that no profile widget is made when none is shown.
  const profile = () =>
    new ProfileWidget({ ...tools, margin: { x: 0, y: 0 }, animationDuration: 2, timeRemapDuration: 0.6 });
  return new WidgetBar({
    heightMin: 130,
    heightMax: 500,
    heightPriority: 8,
    ...options,
    widgets: showProfileWidget ? [profile(), ...lists] : lists,
  });
}
