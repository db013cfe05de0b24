/*
 * Drives real views with the test kit's controller and checks what a user would notice: button
 * positions, animation values, alerts and turning. Each test opens a view at 667 by 375, acts
 * through its handlers or signals, and lets time pass with `seconds` where an animation has to
 * finish. The controller is shared by the whole file, so tests that need other behaviour mostly
 * spread it into a copy and replace single members.
 */
import { expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { modelInfos } from '../../modelInfos';
import type { GuiView, ViewOptions } from '../controllers/GuiManager';
import { startTestKit } from '../kit/startTestKit';
import { CloseSlider } from '../meshes/StreetViewExtras/CloseSlider';
import { CarSelect } from './CarSelect';
import { Customizer } from './Customizer';
import { StreetView } from './StreetView';

const { controller, seconds } = startTestKit();
const options: ViewOptions = {
  controller,
  renderRegion: controller.renderRegionFull,
  camera: controller.gui2d.camera,
};

function open<View extends GuiView>(view: View): View {
  view.onResize?.(0, 0, 667, 375);
  view.show();
  return view;
}

test('an opening side bar slides over the buttons on the left, and moves those on the right', () => {
  const { hamburger, slotButton, bottomRightButtons } = open(new Customizer(options));
  const buttons = [hamburger!, slotButton!, bottomRightButtons.at(-1)!];
  const before = buttons.map(({ position }) => position.x);
  (hamburger!.parent as Customizer).onResize(200, 0, 467, 375);
  // The view's own x must drop by exactly the 200 by which the region moved: a button at 40 has to
  // end at -160.
  expect(buttons.map(({ position }, i) => position.x + 200 - before[i]!)).toEqual([0, 0, 0]);
  controller.userData.changeNotificationsTotal(3);
  // The target is checked, not the current value, so no time has to pass; three notifications
  // still mean 1, as it says shown or not.
  expect(hamburger!.notificationValue.targetValue).toBe(1);
});

// An index of -1 stands for no edition. Offsets of 0.14 from a whole number still choose one and
// 0.16 does not; 2.9 is nearer to 3 than that and yet chooses none.
test.each([
  [1.14, 1],
  [1.16, -1],
  [1.5, -1],
  [1.86, 2],
  [2.9, -1],
])('with the pictures at %f the chosen edition is %i', (scroll, index) => {
  const grid = { ...controller.grid, getScrollWholeNumber: () => scroll };
  const view = open(new CarSelect({ ...options, controller: { ...controller, grid } as ViewsAndUI }));
  // A known text set beforehand shows whether the view wrote its own: for -1 `modelInfos` has no
  // entry, and this text must survive.
  controller.userData.changeCarEngineDescription('of another car');
  view.onEnterFrame();
  seconds(1);
  expect(view.modelWidget.activeModelIndex).toBe(index);
  expect(controller.userData.data.carEngineDescription).toBe(
    modelInfos[index]?.engineInfo ?? 'of another car',
  );
  expect(view.slotButton!.animationValue.value).toBe(index < 0 ? 0 : 1);
});

test('the pictures take no touches while editions are chosen, and the next list takes them again', () => {
  // Starts as true, so the first expectation can hold only if the view itself switched the touches
  // off.
  let isInteractive = true;
  const setInteractive = (isOn: boolean) => {
    isInteractive = isOn;
  };
  const grid = { ...controller.grid, setInteractive };
  const view = open(new CarSelect({ ...options, controller: { ...controller, grid } as ViewsAndUI }));
  view.onEnterFrame();
  expect(isInteractive).toBe(false);
  view.hide(() => {});
  // The touches are expected back after a frame that follows `hide`, not from `hide` alone.
  view.onEnterFrame();
  expect(isInteractive).toBe(true);
});

test('after sharing, with or without success, the car can be shared again', () => {
  const go = vi.fn((_section: string, done: () => void) => done());
  // Each attempt leaves its callback here, so the test decides when the answer comes and whether
  // it is an error.
  const answers: ((error?: string) => void)[] = [];
  const alert = vi.fn();
  const pleaseWait = { show: vi.fn(), hide: vi.fn() };
  const phone = {
    ...controller,
    alert,
    pleaseWait,
    navigation: { go, getCurrentSectionName: () => 'streetViewFull' },
    needs: { check: (_need: string, _purpose: string, done: () => void) => done() },
    share: { attempt: (_key: string, done: () => void) => answers.push(done) },
  } as unknown as ViewsAndUI;
  const view = open(new StreetView({ ...options, controller: phone }));
  const { hamburger, slotButton, buttonBar, buttons } = view;
  // In order: hamburger, slot button, share button, bar. The first two vanish only in the mobile
  // branch of `openShare`, so the zeros below also prove that it ran.
  const shown = () =>
    [hamburger!, slotButton!, view.bottomRightButtons[0]!, buttonBar].map(
      ({ animationValue }) => animationValue.value,
    );
  // The first press comes while the view is still appearing.
  view.hide();
  view.show(() => {});
  seconds(0.7);
  // The failure comes first, so the second round shows that the share button works again after an
  // error.
  for (const error of ['No network.', undefined]) {
    buttons.share!.onSelect!();
    seconds(3);
    expect(shown()).toEqual([0, 0, 0, 1]);
    buttonBar.buttonsObject.twitter!.onSelect!();
    seconds(3);
    // By now the bar is already hidden; the answer is what brings the other three buttons back.
    answers.pop()!(error);
    seconds(3);
    expect(shown()).toEqual([1, 1, 1, 0]);
  }
  // Two attempts, one alert: success stays silent, while the waiting sign is hidden both times.
  expect(alert.mock.calls).toEqual([['No network.']]);
  expect(pleaseWait.hide).toHaveBeenCalledTimes(2);
});

test('a finger drawn across the whole region turns the car once round, and the knob wraps', () => {
  let angle = 0;
  controller.streetView.turn = (by) => {
    // Turns arrive as steps, so they are added up: the two drags together cover one region width
    // and must make 2π.
    angle += by;
  };
  const view = open(new CloseSlider(options));
  const { onPointerDownSignal, onPointerDragSignal, width } = options.renderRegion;
  onPointerDownSignal.dispatch(10, 0, 0);
  onPointerDragSignal.dispatch(10 + 0.375 * width, 0, 0);
  expect(view.dashedSlider.sliderValue).toBeCloseTo(0.25);
  onPointerDragSignal.dispatch(10 + width, 0, 0);
  expect(angle).toBeCloseTo(2 * Math.PI);
  view.hide();
  // A hidden slider must ignore the pointer, so this drag may not change the sum.
  onPointerDragSignal.dispatch(0, 0, 0);
  expect(angle).toBeCloseTo(2 * Math.PI);
});
