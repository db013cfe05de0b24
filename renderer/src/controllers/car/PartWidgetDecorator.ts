/*
 * Keeps the layout of the part widget for each focus and view, and drives its panel, arc and
 * arrows from it. Loaded settings supply the table of layouts; a change of focus or view then
 * picks a record, fills its gaps, copies it to a working record and updates the pieces from that.
 * The update writes the working values back to the stored record, so changes made to the working
 * record last. Part changes take a shorter way: they publish the part's name and, if the part is
 * in view, move the arc's dot.
 */
import { Signal } from '@talvino/signal';
import { Arc } from '../../ui/part-widget/Arc';
import { Arrows } from '../../ui/part-widget/Arrows';
import { InfoPanel } from '../../ui/part-widget/InfoPanel';
import type { ThreePoints } from '../../ui/part-widget/placement';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Where the part widget's pieces stand for one focus and view; each by three points. */
export interface PartWidgetData {
  /** Whether the widget shows. */
  a: boolean;
  /**
   * The info panel's own switch and points. It shows only when this switch and the widget's are
   * both on.
   */
  ip: { a: boolean; pp: ThreePoints };
  /**
   * The first entry gives the arc its points and size, the second the arrows theirs.
   */
  ps: { a: { cc: ThreePoints; s: number }; b: { pp: ThreePoints; s: number } };
}

/**
 * The points are not made partial: a record has all three of them or none, so a gap can be filled
 * with a whole row.
 */
type DeepPartial<T> = { [Key in keyof T]?: T[Key] extends ThreePoints ? T[Key] : DeepPartial<T[Key]> };
type PartWidgetTable = Record<string, Record<string, DeepPartial<PartWidgetData>>>;

declare module '../loading/DataDecorator' {
  interface SceneSettings {
    partWidgets?: PartWidgetTable;
  }
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Made when a part is first looked at. */
    partWidget: { infoPanel?: InfoPanel; arc?: Arc; arrows?: Arrows };
    partWidgetsData: PartWidgetTable;
    /**
     * This is the very record in the table, not a copy, and null until the first focus or view
     * change.
     */
    currentPartWidgetData: PartWidgetData | null;
    workingPartWidgetData: PartWidgetData;
    onRequestPreviousPartSignal: Signal;
    onRequestNextPartSignal: Signal;
    retreiveConformedPartWidgetData(focus?: string, view?: string): PartWidgetData;
    copyPartWidgetDataOver(target: PartWidgetData, source: PartWidgetData): void;
    getPartWidgetVisibility(focus: string, view: string): boolean;
    setPartWidgetVisibility(focus: string, view: string, isOn: boolean): void;
    updatePartWidget(animate?: boolean): void;
  }
}

/**
 * Each call makes new arrays, which matters because points are later overwritten in place. A
 * height of 0.3 gives a shallow bow: the ends at 0.3 and the middle at 0.4.
 */
const row = (y: number): ThreePoints => [
  [-0.3, y, 0],
  [0, y + 0.1, 0],
  [0.3, y, 0],
];
const ARROW_DELAY = 400;
/**
 * In these views an update returns early and leaves the pieces as they were.
 */
const FREE_VIEWS: ReadonlySet<string> = new Set(['grid', 'garage']);
const ALTERNATE = '-alternate';

const categoryOf = (focus: string) => (focus === 'mirrors-alternate' ? 'mirrors' : focus);

/** Fills in what a record leaves out, in place. */
function conform(record: DeepPartial<PartWidgetData>): PartWidgetData {
  record.a ??= true;
  record.ip ??= {};
  record.ip.a ??= true;
  record.ip.pp ??= row(0);
  record.ps ??= {};
  record.ps.a ??= {};
  record.ps.a.cc ??= row(0.3);
  // A size of 0 is replaced by 1 as well, whereas the switches above keep a stored false.
  record.ps.a.s ||= 1;
  record.ps.b ??= {};
  record.ps.b.pp ??= row(0.6);
  record.ps.b.s ||= 1;
  return record as PartWidgetData;
}

/**
 * Writes number by number into the target's own arrays, so that the stored and working records
 * never come to share points. The target must therefore have its points already.
 */
function copyPoints(target: ThreePoints, source: ThreePoints): void {
  source.forEach((point, i) => {
    point.forEach((value, k) => {
      target[i]![k] = value;
    });
  });
}

/** Names the part that the camera looks at, shows its place among its kind, and leads to its neighbours. */
export function PartWidgetDecorator(controller: ViewsAndUI): void {
  // These are read once, so they must be on the controller before the decorator runs.
  const { renderRegionRightFramedSquare: renderRegion, view, mobile } = controller;
  let isShown = false;
  let isFirstLoad = true;

  const create = () => {
    const { gui2d, sceneGui3d, navigation } = controller;
    const camera = mobile ? gui2d.camera : view.camera;
    const infoPanel = new InfoPanel({ controller, renderRegion, camera });
    const arc = new Arc({ renderRegion });
    const arrows = new Arrows({ renderRegion, camera: view.camera });
    // On mobile the panel lives in the flat interface with that camera; the arc and arrows stand
    // in the 3D scene either way.
    (mobile ? gui2d.scene : sceneGui3d).add(infoPanel);
    sceneGui3d.add(arc, arrows);
    for (const [arrow, signal] of [
      [arrows.arrowLeft, controller.onRequestPreviousPartSignal],
      [arrows.arrowRight, controller.onRequestNextPartSignal],
    ] as const) {
      // The arrow's own handler is kept and called with the arrow as `this`, before the neighbour
      // is requested.
      const select = arrow.onSelect;
      arrow.onSelect = () => {
        select.call(arrow);
        signal.dispatch();
      };
      Object.assign(arrow, { rateLimit: true, onSelectDelay: ARROW_DELAY });
    }
    infoPanel.closeButton.onSelect = () => navigation.go('customizer', smoothly);
    infoPanel.viewAllButton.onSelect = () => {
      const focus = controller.currentFocusName;
      // Cuts the ending off, so that 'mirrors-alternate' opens 'customizerGrid:mirrors'.
      const category = focus.includes(ALTERNATE) ? focus.slice(0, -ALTERNATE.length) : focus;
      navigation.go(`customizerGrid:${category}`, smoothly);
    };
    controller.partWidget = { infoPanel, arc, arrows };
  };

  /** Only body kits are known by names of their own. */
  const publishPartName = (focus: string, index: number) => {
    const category = categoryOf(focus);
    const names = controller.dataProvider.getCuratedPartNamesByCategory(category);
    const name = category === 'body-kits' ? names[index] : undefined;
    controller.userData.changeCurrentPartFocus((name ?? '').toUpperCase());
  };

  const place = (focus: string, viewName: string, animate: boolean) => {
    // The three pieces are made together, so the panel's presence stands for all of them.
    if (!controller.partWidget.infoPanel) create();
    const data = controller.retreiveConformedPartWidgetData(focus, viewName);
    controller.currentPartWidgetData = data;
    // This must come before the update, which copies the working record back into the current one.
    // Otherwise the layout of the previous focus would overwrite this one's.
    controller.copyPartWidgetDataOver(controller.workingPartWidgetData, data);
    if (focus !== 'default') controller.partWidget.infoPanel!.updateText(focus);
    controller.updatePartWidget(animate);
  };

  Object.assign(controller, {
    partWidget: {},
    partWidgetsData: {},
    currentPartWidgetData: null,
    workingPartWidgetData: conform({}),
    onRequestPreviousPartSignal: new Signal(),
    onRequestNextPartSignal: new Signal(),

    // Missing records are added to the table, so that later calls get the same object. An unknown
    // part starts with its widget on, 'default' with it off. Without a focus the caller gets a
    // loose record that is stored nowhere.
    retreiveConformedPartWidgetData(focus, viewName = 'orbit') {
      if (!focus) return conform({});
      const { partWidgetsData } = controller;
      partWidgetsData[focus] ??= {};
      const views = partWidgetsData[focus];
      // Only a part has neighbours, and others of its kind.
      views[viewName] ??= { a: focus !== 'default' };
      return conform(views[viewName]);
    },
    copyPartWidgetDataOver(target, source) {
      target.a = source.a;
      target.ip.a = source.ip.a;
      copyPoints(target.ip.pp, source.ip.pp);
      copyPoints(target.ps.a.cc, source.ps.a.cc);
      copyPoints(target.ps.b.pp, source.ps.b.pp);
      target.ps.a.s = source.ps.a.s;
      target.ps.b.s = source.ps.b.s;
    },
    getPartWidgetVisibility: (focus, viewName) =>
      controller.retreiveConformedPartWidgetData(focus, viewName).a,
    // Switches the pieces directly, without animation, and does nothing to pieces that are not
    // made yet. The panel also heeds its own switch.
    setPartWidgetVisibility(focus, viewName, isOn) {
      const data = controller.retreiveConformedPartWidgetData(focus, viewName);
      const { infoPanel, arc, arrows } = controller.partWidget;
      data.a = isOn;
      if (infoPanel) infoPanel.visible = isOn && data.ip.a;
      if (arc) arc.visible = isOn;
      if (arrows) arrows.visible = isOn;
    },

    updatePartWidget(animate) {
      const { infoPanel, arc, arrows } = controller.partWidget;
      if (!infoPanel || !arc || !arrows || FREE_VIEWS.has(controller.currentViewName)) return;
      const { workingPartWidgetData: data, currentPartWidgetData: stored } = controller;
      const done = animate ? smoothly : undefined;
      if (stored) controller.copyPartWidgetDataOver(stored, data);
      const hasPanel = data.a && data.ip.a;
      if (hasPanel) {
        // Has to run before the next line, which on mobile reads the camera-space points.
        controller.updateCameraSpaceInfoPanelPoints();
        infoPanel.updatePointsFromArrays(mobile ? controller.cameraSpaceInfoPanelPoints : data.ip.pp);
      }
      // The panel changes smoothly even when the update is not animated; only the arc and arrows
      // follow that choice.
      infoPanel.animationValue.changeState(hasPanel, smoothly);
      // Remembered for the part-change listener below, which moves the dot only while the widget
      // is on.
      isShown = data.a;
      if (data.a) {
        const category = categoryOf(controller.currentFocusName);
        const { dataProvider } = controller;
        const index = dataProvider.getPartIndexInCategory(category);
        arc.updatePointsFromArrays(data.ps.a.cc);
        arc.updateSize(data.ps.a.s);
        arc.setDotCount(dataProvider.getPartCountInCategory(category));
        arc.changeIndicatorIndex(index);
        arrows.updatePointsFromArrays(data.ps.b.pp);
        arrows.updateSize(data.ps.b.s);
        arrows.update();
        publishPartName(category, index);
      }
      for (const piece of [arc, arrows]) {
        if (data.a) piece.show(done);
        else piece.hide(done);
      }
    },
  } satisfies Partial<ViewsAndUI>);

  controller.onDataLoadedSignal.add((data) => {
    // A new table is hung into the loaded settings, so records added later become part of them.
    data.partWidgets ??= {};
    controller.partWidgetsData = data.partWidgets;
    // Data may load again, and then only the table is replaced; a second listener would place the
    // widget twice per change.
    if (isFirstLoad && !controller.ignorePartWidget) {
      controller.onFocusOrViewChangedSignal.add((focus, viewName, done) =>
        place(focus, viewName, Boolean(done)),
      );
    }
    isFirstLoad = false;
  });
  controller.onPartChangedSignal.add((category, index) => {
    if (category === 'wheels-custom-material') return;
    publishPartName(category, index);
    // The name is published in either case, but the dot moves only for the category in view. A
    // focus on 'mirrors-alternate' answers to 'mirrors'.
    if (isShown && categoryOf(controller.currentFocusName) === category)
      controller.partWidget.arc?.changeIndicatorIndex(index, smoothly);
  });
}
