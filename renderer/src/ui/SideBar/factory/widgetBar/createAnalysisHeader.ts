/*
 * Builds the bar that sets the user's name against the opponent's, with "VS" between them.
 * Listeners on the user data write first and last names into the two name widgets, so later
 * changes of name reach the bar without building it again.
 */
import { AnimatedObject3D } from '../../../meshes/AnimatedObject3D';
import { AnimatedTextFadeSlideUp } from '../../../meshes/AnimatedTextFade';
import { NameWidget } from '../../../meshes/NameWidget';
import { HorizontalSeperator } from '../../common/HorizontalSeperator';
import { WidgetBar } from '../../common/WidgetBar';
import type { BarFactoryOptions } from './BarFactoryOptions';

const SIZES = { sizeMin: 10, sizeMax: 600 };
const BASELINE = 18;

/** The user's name against the opponent's. */
export function createAnalysisHeader(options: BarFactoryOptions): WidgetBar {
  const { userData } = options.controller;
  const user = new NameWidget({ ...SIZES, align: 'left', pivot: { x: 0 } });
  const opponent = new NameWidget({ ...SIZES, align: 'right', pivot: { x: 1 } });
  userData.listenToUserNameFirst((name) => user.setFirstName(name));
  userData.listenToUserNameLast((name) => user.setLastName(name));
  userData.listenToOpponentNameFirst((name) => opponent.setFirstName(name));
  userData.listenToOpponentNameLast((name) => opponent.setLastName(name));

  const text = new AnimatedTextFadeSlideUp({
    text: 'VS',
    size: 24,
    weight: 'extralight',
    pivot: { x: 0.5, y: 1 },
  });
  // The offset sits on the text inside a wrapper, because the bar's updateLayout overwrites the y
  // of its direct widgets.
  text.position.y = BASELINE;
  // The plain object gets sizeMin and sizeMax like the name widgets, so that it can stand in the
  // bar as one.
  const versus = Object.assign(new AnimatedObject3D().add(text), SIZES);
  const space = () => new HorizontalSeperator({ thickness: 0 });
  return new WidgetBar({ height: 31, ...options, widgets: [user, space(), versus, space(), opponent] });
}
