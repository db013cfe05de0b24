/*
 * Runs the part widget's decorator against a fake controller and stubbed pieces, and checks what
 * it shows, names and opens. Each test starts with fresh signals and an empty widget; the data
 * signal is dispatched in the setup because the decorator listens for focus changes only after
 * that. From there the tests steer it through focus and part changes and read the animation values
 * or the recorded calls.
 */
import { Signal } from '@talvino/signal';
import { beforeEach, expect, test, vi } from 'vitest';
import { animatedMeshVisibilityStateCallbacksMixin2, type Widget } from '../../ui/controllers/visibility';
import type { ViewsAndUI } from '../ViewsAndUI';
import { PartWidgetDecorator } from './PartWidgetDecorator';

/** The pieces need fonts and a screen; here only what they are told counts. */
function createPiece(own: object) {
  const piece = { updatePointsFromArrays() {}, updateSize() {}, update() {}, ...own } as object as Widget;
  animatedMeshVisibilityStateCallbacksMixin2(piece);
  return piece;
}
// These mocks use plain functions because the decorator calls them with `new`, which an arrow
// function does not allow. The object they return takes the place of the new instance.
vi.mock('../../ui/part-widget/InfoPanel', () => ({
  InfoPanel: function InfoPanel() {
    return createPiece({ updateText() {}, closeButton: {}, viewAllButton: {} });
  },
}));
vi.mock('../../ui/part-widget/Arc', () => ({
  Arc: function Arc() {
    return createPiece({ setDotCount() {}, changeIndicatorIndex: vi.fn() });
  },
}));
vi.mock('../../ui/part-widget/Arrows', () => ({
  Arrows: function Arrows() {
    // Both handlers must exist, as the decorator wraps them and calls the old one first.
    return createPiece({ arrowLeft: { onSelect() {} }, arrowRight: { onSelect() {} } });
  },
}));

let controller: ViewsAndUI;
const look = (focus: string, view = 'orbit', done?: () => void) => {
  // The names are set before the dispatch because the widget's update reads them from the
  // controller, not from the signal's arguments.
  Object.assign(controller, { currentFocusName: focus, currentViewName: view });
  controller.onFocusOrViewChangedSignal.dispatch(focus, view, done);
};
const shown = () => {
  const { arc, arrows } = controller.partWidget;
  return [arc!.animationValue.value, arrows!.animationValue.value];
};

beforeEach(() => {
  const fake = {
    mobile: false,
    view: {},
    gui2d: {},
    sceneGui3d: { add() {} },
    navigation: { go: vi.fn() },
    userData: { changeCurrentPartFocus: vi.fn() },
    dataProvider: {
      getPartIndexInCategory: () => 1,
      getPartCountInCategory: () => 3,
      getCuratedPartNamesByCategory: () => ['none', 'wide'],
    },
    updateCameraSpaceInfoPanelPoints() {},
    onDataLoadedSignal: new Signal(),
    onFocusOrViewChangedSignal: new Signal(),
    onPartChangedSignal: new Signal(),
  };
  controller = fake as object as ViewsAndUI;
  PartWidgetDecorator(controller);
  const partWidgets = { default: { orbit: { a: false } } };
  controller.onDataLoadedSignal.dispatch({ partWidgets } as object as Parameters<
    typeof controller.onDataLoadedSignal.dispatch
  >[0]);
});

test('the widget stands at once, or comes slowly where the camera moves', () => {
  look('wheels');
  expect(shown()).toEqual([1, 1]);
  look('default');
  expect(shown()).toEqual([0, 0]);
  // With a callback the pieces start to animate, so their values are still 0 right after the call;
  // without one they jump to 1.
  look('wheels', 'orbit', () => {});
  expect(shown()).toEqual([0, 0]);
});

test('a grid leaves the widget as it was', () => {
  look('wheels');
  look('default', 'grid');
  expect(shown()).toEqual([1, 1]);
});

test('only body kits have names, and only the part that is looked at moves the dot', () => {
  look('body-kits');
  // The fake index 1 picks 'wide' from the list, which is published in capitals.
  expect(controller.userData.changeCurrentPartFocus).toHaveBeenLastCalledWith('WIDE');
  // Looking at the body kits has already moved the dot, so that call is cleared before counting.
  const moveDot = vi.mocked(controller.partWidget.arc!.changeIndicatorIndex).mockClear();
  controller.onPartChangedSignal.dispatch('wheels-custom-material', -1);
  controller.onPartChangedSignal.dispatch('body-kits', 0);
  // The custom wheel material is dropped at once; only the body kit's index 0 reaches the arc,
  // with a callback for a smooth move.
  expect(moveDot.mock.calls).toEqual([[0, expect.any(Function)]]);
  look('mirrors-alternate');
  expect(controller.userData.changeCurrentPartFocus).toHaveBeenLastCalledWith('');
  controller.partWidget.infoPanel!.viewAllButton.onSelect!();
  expect(controller.navigation.go).toHaveBeenCalledWith('customizerGrid:mirrors', expect.any(Function));
});
