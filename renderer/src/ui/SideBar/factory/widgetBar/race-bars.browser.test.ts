/*
 * Tests the score overview and the two-sided race analysis in a browser, with real user data and a
 * clock under the test's control. Each test builds a bar, changes points through the user data and
 * then reads the widgets, so it covers the way from the data's listeners to what is shown.
 */
import { createPixelCamera } from '@talvino/engine';
import { beforeEach, expect, test } from 'vitest';
import { UserData } from '../../../../controllers/account/UserData';
import type { ViewsAndUI } from '../../../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../../../testing/font';
import { useTestTime } from '../../../../testing/time';
import { Paths } from '../../../../util/Paths';
import { colors } from '../../../colors';
import { ScoreWidget } from '../../../meshes/ScoreWidget';
import { ListWidget } from '../../common/ListWidget';
import { createScoreOverview } from './createScoreOverview';
import { createVsRaceAnalysis } from './createVsRaceAnalysis';

const { pass } = useTestTime();
let userData: UserData;
let tools: Parameters<typeof createScoreOverview>[0];
beforeEach(() => {
  useTestFonts(makeTestFont('Test light regular semibold'));
  const controller = {
    paths: new Paths(),
    dataProvider: { getDefaultMassiveTextSettings: () => ({}) },
  } as unknown as ViewsAndUI;
  // UserData takes the controller in its constructor and the bars read userData from the
  // controller, so it is attached afterwards.
  userData = new UserData(controller);
  controller.userData = userData;
  tools = {
    controller,
    renderRegion: new InteractiveRenderRegion(667, 375),
    camera: createPixelCamera(667, 375),
  };
});

test('a score that grows takes the room that it needs, and the bar stays where it is', () => {
  const bar = createScoreOverview(tools);
  bar.setWidth(600, 540);
  bar.position.y = 70;
  bar.setAnimationValue(1);
  const [first] = bar.widgets.filter((widget) => widget instanceof ScoreWidget);
  // The score's left edge, taking its position as the middle of sizeMin. Growth has to go to the
  // right for this to stay the same.
  const left = () => first!.position.x - first!.sizeMin / 2;
  const before = [left(), first!.sizeMin];
  // Feeds the bar's first score, which shows pointsEarnedUser; thirteen digits are sure to need
  // more room.
  userData.changePointsEarnedUser(1234567890123);
  pass(1000);
  expect(first!.score.getText()).toBe('1,234,567,890,123');
  expect(first!.sizeMin).toBeGreaterThan(before[1]!);
  expect([left(), bar.position.y]).toEqual([before[0], 70]);
});

test('the better side of each row shines, and nobody where both are equal', () => {
  userData.changeShiftingUser(10);
  userData.changeShiftingOpponent(10);
  // The filter yields user, labels and opponent in this order; the gap skips the labels.
  const [user, , opponent] = createVsRaceAnalysis(tools).widgets.filter(
    (widget) => widget instanceof ListWidget,
  );
  // Index 1 is the shifting row in RACE_CATEGORIES, the one whose points the test changes.
  const row = () => [user!, opponent!].map(({ listItems }) => listItems[1]!.title.color.getHex());
  const [shining, plain] = [colors.blueResults.hex, colors.white.hex];
  expect(row()).toEqual([plain, plain]);
  userData.changeShiftingUser(250);
  expect(row()).toEqual([shining, plain]);
  userData.changeShiftingOpponent(300);
  expect(row()).toEqual([plain, shining]);
  // The colours above are checked at once, the texts after time has passed.
  pass(1000);
  expect([user!, opponent!].map(({ listItems }) => listItems[1]!.getText())).toEqual(['250 PTS', '300 PTS']);
});
