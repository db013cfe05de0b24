/*
 * Adds the current focus and view to the controller, with the lists of names to choose from and
 * the signals that tell of changes. A change of focus or view alone fills in the other current
 * name and goes through `changeFocusAndView`, which settles the view for phones, stores both names
 * and then dispatches. The lists stay empty until the data is loaded, which brings its own names
 * or takes the defaults.
 */
import { Signal } from '@talvino/signal';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Asks for a move of the camera, at whose end a function is called. */
export type Done = (() => void) | true;

declare module '../loading/DataDecorator' {
  interface SceneSettings {
    focus?: string[];
    views?: string[];
  }
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** The part of the car that is looked at, or "default" for all of it. */
    currentFocusName: string;
    /**
     * On a phone this can be "orbitMobile" although "orbit" was asked for.
     */
    currentViewName: string;
    focusList: string[];
    viewList: string[];
    onFocusChangedSignal: Signal<[focus: string, done?: Done, force?: boolean]>;
    onViewChangedSignal: Signal<[view: string, done?: Done, force?: boolean]>;
    onFocusOrViewChangedSignal: Signal<[focus: string, view: string, done?: Done, force?: boolean]>;
    changeFocus(focus: string, done?: Done, force?: boolean): void;
    changeView(view: string, done?: Done, force?: boolean): void;
    changeFocusAndView(focus?: string, view?: string, done?: Done, force?: boolean): void;
    newFocus(name: string): boolean;
  }
}

const DEFAULT_VIEWS = ['orbit', 'grid', 'orbitMobile'];
const DEFAULT_FOCUS = [
  'badges-back',
  'body',
  'brakes-rear',
  'bumper-rear',
  'colors',
  'default',
  'exhausts',
  'foglights-lower',
  'front-splitters',
  'grilles-lower',
  'grilles-upper',
  'hood',
  'mirrors',
  'rear-valance',
  'rocker-panels',
  'side-splitters',
  'spoilers',
  'tail-lamps-upper',
  'trunk',
  'wheels',
];
/** Their editors open again when they are chosen again. */
const REOPENING: ReadonlySet<string> = new Set(['decals', 'wheels', 'colors', 'license-plates']);

/** Keeps what part of the car is looked at, and in what arrangement, and tells of every change. */
export function FocusAndViewDecorator(controller: ViewsAndUI): void {
  // Empties and fills the same array, so that references to the list stay valid when other data is
  // loaded.
  const refill = (list: string[], names: string[]) => list.splice(0, list.length, ...names);

  Object.assign(controller, {
    currentFocusName: '',
    currentViewName: '',
    focusList: [],
    viewList: [],
    onFocusChangedSignal: new Signal(),
    onViewChangedSignal: new Signal(),
    onFocusOrViewChangedSignal: new Signal(),

    changeFocus(focus, done, force) {
      const { dataProvider, userData, navigation, sideBar, supressUI } = controller;
      dataProvider.saveCarSnapshot();
      // The snapshot is saved even for this name, but focus, view and signals stay as they were.
      if (focus === 'rev-engine') return;
      // Environments have a grid of their own and never become the focus this way. With the
      // interface suppressed there is no grid to go to, and the name is handled like a part of the
      // car.
      if (focus === 'environment' && !supressUI) {
        userData.changePartsCategory('environments');
        navigation.go('customizerGrid:environments', smoothly);
        sideBar.getCustomizer().changeTitle('environments');
        return;
      }
      userData.changeFocus(focus);
      controller.changeFocusAndView(focus, controller.currentViewName, done, force);
    },

    changeView(view, done, force) {
      controller.userData.changeView(view);
      controller.changeFocusAndView(controller.currentFocusName, view, done, force);
    },

    changeFocusAndView(
      focus = controller.currentFocusName,
      wantedView = controller.currentViewName,
      done,
      force,
    ) {
      const isPhoneOrbit = controller.mobile && wantedView === 'orbit';
      // A phone gets "orbitMobile" only where the camera data has that pose for this very focus:
      // "wheels" with "orbit" becomes "orbitMobile" if `wheels.orbitMobile` exists. Without camera
      // data the wanted view stands.
      const view = isPhoneOrbit && controller.cameraData?.[focus]?.orbitMobile ? 'orbitMobile' : wantedView;
      controller.userData?.changeFocus(focus);
      controller.userData?.changeView(view);
      // Compared before the names are overwritten below, and with the settled view rather than the
      // wanted one.
      const focusChanged = force || focus !== controller.currentFocusName;
      const viewChanged = force || view !== controller.currentViewName;
      // Both names are stored before the first dispatch, so a listener that reads them from the
      // controller finds the new pair.
      controller.currentFocusName = focus;
      controller.currentViewName = view;
      // A reopening part sends this signal alone when nothing has changed: the joint signal below
      // still needs a real or forced change.
      if (focusChanged || REOPENING.has(focus)) controller.onFocusChangedSignal.dispatch(focus, done, force);
      if (viewChanged) controller.onViewChangedSignal.dispatch(view, done, force);
      if (focusChanged || viewChanged)
        controller.onFocusOrViewChangedSignal.dispatch(focus, view, done, force);
    },

    newFocus(name) {
      if (controller.focusList.includes(name)) {
        window.alert(`${name} already exists, ya dingus!`);
        return false;
      }
      controller.focusList.push(name);
      // Case is ignored, so "Trunk" would stand between "tail-lamps-upper" and "wheels".
      controller.focusList.sort((a, b) => (a.toLowerCase() < b.toLowerCase() ? -1 : 1));
      return true;
    },
  } satisfies Partial<ViewsAndUI>);

  controller.onDataLoadedSignal.add((data) => {
    // The defaults are copied, as the data keeps the list and a change to it must not reach the
    // constants. An empty list in the data is kept as it is.
    data.views ??= [...DEFAULT_VIEWS];
    data.focus ??= [...DEFAULT_FOCUS];
    refill(controller.viewList, data.views);
    refill(controller.focusList, data.focus);
  });
}
