/*
 * Checks the tutorials on a clock that the tests move forward themselves: how steps follow one
 * another, who gets a touch, when a button presses itself, and where a text stands beside its
 * arrow. The tests share one controller, so those that listen on its region take their listener
 * off again.
 */
import { expect, test, vi } from 'vitest';
import { DEFAULT_PRIORITY } from '../controllers/hit-testing';
import { startTestKit } from '../kit/startTestKit';
import { TutorialDescription } from '../meshes/TutorialDescription';
import { Customizer } from './Customizer/Customizer';
import type { Template } from './common/Template';
import { GifMaker } from './GifMaker';
import { StreetView } from './StreetView';

const { controller, seconds } = startTestKit();

test('without a tap the steps go on by themselves; taps are faster, and a double tap ends one step only', () => {
  const tutorial = new StreetView({ controller });
  tutorial.onComplete = vi.fn();
  tutorial.show(() => {});
  const step = () => tutorial.getCurrent()?.name;
  const tap = () => (tutorial.getCurrent() as Template).fullScreenButton.onSelect();
  const freed = vi.fn();
  (tutorial.getCurrent() as Template).text1.textGeometry.addEventListener('dispose', freed);
  // The step ends itself after 4 seconds and fades for 0.25, so it is still current at 3.9, and
  // the next one has taken over at 4.4.
  seconds(3.9);
  expect(step()).toBe('RotateCar');
  seconds(0.5);
  expect(step()).toBe('PositionCar');
  tap();
  // Hits the same step, which is still fading out; it must not count for the next one.
  tap();
  seconds(0.5);
  expect(step()).toBe('RotateCamera');
  tap();
  seconds(10);
  expect(tutorial.onComplete).toHaveBeenCalledTimes(1);
  expect(tutorial.animationValue.value).toBe(0);

  tutorial.dispose();
  expect(freed).toHaveBeenCalledTimes(1);
});

test.each([
  ['between two steps', StreetView, 3.9],
  ['before the START of its gestures', Customizer, 3],
  ['in the middle of its gestures', Customizer, 9],
])('a tutorial that is left %s goes no further, and leaves the touches to others', (_when, Tutorial, age) => {
  const { renderRegionRight: region } = controller;
  const below = vi.fn();
  // Stands for the buttons below, which hear a touch after a hint at overlay priority, if that
  // lets it through.
  region.onPointerClipSpaceDownSignal.add(below, null, DEFAULT_PRIORITY);
  const tutorial = new Tutorial({ controller });
  tutorial.onResize(0, 0, region.width, region.height);
  tutorial.show(() => {});
  seconds(age);
  const step = tutorial.getCurrent()?.name;
  tutorial.updateMatrixWorld();
  tutorial.hide(() => tutorial.dispose());
  seconds(1.5);
  // Ten seconds outlast a step's 4 second timer: one left running would change the name, and a
  // button left behind would swallow touches.
  for (let i = 0; i < 10; i++) {
    region.onPointerClipSpaceDownSignal.dispatch(0.5, 0.5, 0);
    region.onPointerClipSpaceUpSignal.dispatch(0.5, 0.5, 0);
    seconds(1);
    tutorial.updateMatrixWorld();
  }
  expect([tutorial.getCurrent()?.name, below.mock.calls.length]).toEqual([step, 10]);
  region.onPointerClipSpaceDownSignal.remove(below, null);
});

test.each([
  ['a hint takes the touch before the buttons below it', StreetView, 0],
  ['the hint to tap a picture leaves the touch to it', GifMaker, 1],
])('%s', (_what, Tutorial, touches) => {
  const { renderRegionRight: region } = controller;
  const below = vi.fn();
  region.onPointerClipSpaceDownSignal.add(below, null, DEFAULT_PRIORITY);
  const tutorial = new Tutorial({ controller });
  tutorial.onResize(0, 0, region.width, region.height);
  tutorial.show(() => {});
  // Enough for the 0.5 second fade in, too short for the 4 second timer.
  seconds(1.5);
  tutorial.updateMatrixWorld();
  region.onPointerClipSpaceDownSignal.dispatch(0.5, 0.5, 0);
  expect(below).toHaveBeenCalledTimes(touches);
  region.onPointerClipSpaceDownSignal.remove(below, null);
  tutorial.hide();
});

test('START lights up before it presses itself', () => {
  const tutorial = new Customizer({ controller });
  const { startButton } = tutorial.getButtonDescriptions();
  tutorial.show(() => {});
  // Lighting up has to fall between 4.9 and 5.9 seconds, the press between 5.9 and 7.4.
  seconds(4.9);
  expect(startButton.rollOver).toBe(false);
  seconds(1);
  expect([startButton.rollOver, tutorial.getCurrent()?.name]).toEqual([true, 'ButtonDescriptions']);
  seconds(1.5);
  expect(tutorial.getCurrent()?.name).toBe('Interactions');
});

/** Letters are 10 wide and high. */
test.each([
  ['top', 0, -8, 16],
  ['top', 1, -92, 16],
  ['bottom', 0.5, -50, -26],
  ['left', 0, 16, -8],
  ['right', 0, -116, -8],
] as const)(
  'an arrow at the %s of a text, at %f of it, leaves room for the text',
  (side, sideWeight, x, y) => {
    const { label } = new TutorialDescription({
      text: 'TEN LETTER',
      size: 10,
      weight: 'bold',
      side,
      sideWeight,
    });
    const { min } = label.textGeometry.boundingBox!;
    // Lower left corner of the text, from the description's origin. Ten letters are 100 wide: at
    // the top with weight 0 the text begins at -8, with weight 1 at -92, and so ends at 8. At the
    // bottom, -26 plus the height of 10 leaves a gap of 16.
    const begin = min.clone().add(label.mesh.position).add(label.position);
    expect([begin.x, begin.y]).toEqual([expect.closeTo(x), expect.closeTo(y)]);
  },
);
