/*
 * Keeps a marker and a hit area for each hot spot in the loaded settings and decides frame by
 * frame which markers show. Loaded data replaces the whole set; after that the common switch,
 * setHotSpotsState, and the flag a of a spot both have to agree. The frame signal drives evaluate,
 * which counts down while the camera rests, then shows the spots that face the viewer and offers
 * their hit areas to the tester. Selecting a marker comes back as a signal and changes the focus.
 */
import { Signal } from '@talvino/signal';
import { Mesh, MeshBasicMaterial, SphereGeometry } from 'three';
import type { HitArea } from '../../ui/controllers/button-protocol';
import { InteractiveRegionButtonHitTesterClosest } from '../../ui/controllers/InteractiveRegionButtonHitTesterClosest';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';
import { createHotSpotMesh, type HotSpot, type HotSpotData } from './createHotSpotMesh';

type Done = () => void;
/** A function, or true, asks for markers that come and go smoothly. */
type Animate = Done | boolean;
type HotSpotSignal = Signal<[hotSpot: HotSpot]>;

declare module '../loading/DataDecorator' {
  interface SceneSettings {
    hotSpots?: Record<string, Partial<HotSpotData>>;
  }
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Set once a car has been shown. */
    readyForHotSpots?: boolean;
    hotSpotsByName: Record<string, HotSpot>;
    hotSpots: HotSpot[];
    /**
     * The settings' own object once data has loaded, so filled-in defaults and changes of a are
     * written into the settings.
     */
    hotSpotsData: Record<string, HotSpotData>;
    hotSpotsAreVisible: number;
    onHotSpotCreateSignal: HotSpotSignal;
    onHotSpotDeleteSignal: HotSpotSignal;
    onHotSpotShowSignal: HotSpotSignal;
    onHotSpotHideSignal: HotSpotSignal;
    onHotSpotSelectSignal: Signal<[name: string, done: Done]>;
    setHotSpotsState(isOn: boolean, animate?: Animate): void;
    showHotSpots(animate?: Animate): void;
    hideHotSpots(animate?: Animate): void;
    getHotSpotsState(): boolean;
    setHotSpotState(name: string, isOn: boolean): void;
    getHotSpotState(name: string): boolean;
    hotSpotsChanged(): boolean;
    hotSpotsVisible(): boolean;
  }
}

const DEFAULTS: HotSpotData = { x: 0, y: 0.5, z: 0, s: 0.1, vu: 0.5, vur: 0.25, a: false };
const HIT_RADIUS = 0.2;
/** Frames that the camera must have stood still. */
const SETTLING = { afterSwitch: 14, afterMove: 24 };

/** Markers on the car that lead to its parts; they show while the camera rests and looks at them. */
export function HotSpotsDecorator(controller: ViewsAndUI): void {
  const { renderRegionRightFramedSquare: region, view, sceneGui3d: scene } = controller;
  // Shared by all hit areas, which is why remove disposes of the marker alone.
  const sphere = new SphereGeometry(HIT_RADIUS, 12, 6);
  const hitMaterial = new MeshBasicMaterial({
    color: 0xffffff,
    opacity: 0.2,
    transparent: true,
    depthTest: false,
  });
  /** Hit areas of the markers that show now; the tester reads this very list. */
  const selectable: HitArea[] = [];
  const hitTester = new InteractiveRegionButtonHitTesterClosest(region, view.camera, selectable);
  // The car can be turned wherever a finger takes it.
  hitTester.tapsOnly = controller.mobile;
  let isOn = false;
  let framesToSettle = 0;

  // Fills gaps in place and keeps what is set, also 0 and false, since the test is for undefined.
  // A spot without a stays hidden until setHotSpotState turns it on.
  const conform = (name: string): HotSpotData => {
    const record = (controller.hotSpotsData[name] ?? {}) as Partial<HotSpotData>;
    for (const [key, value] of Object.entries(DEFAULTS))
      if (record[key as keyof HotSpotData] === undefined) Object.assign(record, { [key]: value });
    controller.hotSpotsData[name] = record as HotSpotData;
    return record as HotSpotData;
  };

  const create = (name: string): HotSpot => {
    const data = conform(name);
    const hotSpot = createHotSpotMesh({ data, name, controller, renderRegion: region, active: isOn });
    const hitArea: HitArea = new Mesh(sphere, hitMaterial);
    hitArea.visible = false;
    hitArea.position.copy(hotSpot.position);
    hitArea.button = hotSpot;
    hotSpot.hitArea = hitArea;
    controller.hotSpotsByName[name] = hotSpot;
    controller.hotSpots.push(hotSpot);
    scene.add(hotSpot, hitArea);
    controller.onHotSpotCreateSignal.dispatch(hotSpot);
    return hotSpot;
  };

  // Changes the list in place, because the tester was given this array and would not see a new
  // one. Asking twice for the same thing does nothing, so evaluate may call it in each frame.
  const setSelectable = (hitArea: HitArea, isSelectable: boolean) => {
    const at = selectable.indexOf(hitArea);
    if (isSelectable && at === -1) selectable.push(hitArea);
    else if (!isSelectable && at !== -1) selectable.splice(at, 1);
  };

  const remove = (name: string) => {
    const hotSpot = controller.hotSpotsByName[name];
    if (!hotSpot) throw new Error(`cannot delete hotspot: ${name}. Does not exist`);
    scene.remove(hotSpot, hotSpot.hitArea!);
    hotSpot.dispose();
    setSelectable(hotSpot.hitArea!, false);
    delete controller.hotSpotsByName[name];
    controller.hotSpots.splice(controller.hotSpots.indexOf(hotSpot), 1);
    // Listeners hear of it last, when the marker is disposed of and gone from both collections.
    controller.onHotSpotDeleteSignal.dispatch(hotSpot);
  };

  const facesViewer = ({ vu, vur, a }: HotSpotData) => {
    // The rail is a loop of length 1, so whole turns are taken off: vu 0.95 seen from u 0.05 gives
    // 0.9, which is 0.1 from the nearest whole number and within a vur of 0.25. The result is at
    // most 0.5, so a larger vur shows the spot from everywhere.
    const away = vu - controller.workingViewData.u;
    return a && Math.abs(away - Math.round(away)) < vur;
  };

  const evaluate = (animate?: Animate) => {
    const done = animate ? smoothly : undefined;
    if (controller.cameraChanged) framesToSettle = SETTLING.afterMove;
    framesToSettle--;
    controller.hotSpotsAreVisible = 0;
    for (const hotSpot of controller.hotSpots) {
      // Where the animation is heading; comparing with it keeps show and hide from being started
      // again in each frame.
      const { targetValue } = hotSpot.animationValue;
      if (isOn && framesToSettle <= 0) {
        const isShown = facesViewer(hotSpot.data);
        if (isShown && targetValue !== 1) hotSpot.show(done);
        else if (!isShown && targetValue !== 0) hotSpot.hide(done);
        setSelectable(hotSpot.hitArea!, isShown);
      } else if (targetValue !== 0) {
        hotSpot.hide(done);
      }
      if (hotSpot.visible) controller.hotSpotsAreVisible++;
    }
  };

  Object.assign(controller, {
    hotSpotsByName: {},
    hotSpots: [],
    hotSpotsData: {},
    hotSpotsAreVisible: 0,
    onHotSpotCreateSignal: new Signal(),
    onHotSpotDeleteSignal: new Signal(),
    onHotSpotShowSignal: new Signal(),
    onHotSpotHideSignal: new Signal(),
    onHotSpotSelectSignal: new Signal(),

    setHotSpotsState(wanted, animate) {
      const { preloading } = controller;
      // A callback is answered here, where nothing has to change; further down, animate counts
      // merely as a wish for smoothness.
      if (wanted === isOn && !preloading) {
        if (typeof animate === 'function') animate();
        return;
      }
      // isOn stays as it was, so the caller has to ask again once a car has been shown.
      if (!controller.readyForHotSpots) return;
      // Preloading turns any wish into off, which is why the check above lets even a repeated wish
      // through.
      isOn = wanted && !preloading;
      for (const hotSpot of controller.hotSpots) hotSpot.active = isOn;
      framesToSettle = SETTLING.afterSwitch;
      hitTester.setState(isOn);
      // Hiding starts within this call; showing has to wait, as the countdown has just been set.
      evaluate(animate);
    },
    showHotSpots: (animate) => controller.setHotSpotsState(true, animate),
    hideHotSpots: (animate) => controller.setHotSpotsState(false, animate),
    getHotSpotsState: () => isOn,

    setHotSpotState(name, wanted) {
      const hotSpot = controller.hotSpotsByName[name] ?? create(name);
      if (wanted) hotSpot.show();
      else hotSpot.hide();
      hotSpot.hitArea!.visible = wanted;
      // The signals tell of changes of a; a repeated call shows or hides the marker again but
      // stays silent.
      if (hotSpot.data.a === wanted) return;
      hotSpot.data.a = wanted;
      (wanted ? controller.onHotSpotShowSignal : controller.onHotSpotHideSignal).dispatch(hotSpot);
    },
    getHotSpotState: (name) => controller.hotSpotsByName[name]?.data.a ?? false,
    hotSpotsChanged() {
      let hasChanged = false;
      // There is no early exit: changed() is called on all markers, even after one has said yes.
      for (const hotSpot of controller.hotSpots) if (hotSpot.changed()) hasChanged = true;
      return hasChanged;
    },
    hotSpotsVisible: () => controller.hotSpots.some(({ visible }) => visible),
  } satisfies Partial<ViewsAndUI>);

  controller.onDataLoadedSignal.add((data) => {
    for (const name of Object.keys(controller.hotSpotsByName)) remove(name);
    data.hotSpots ??= {};
    controller.hotSpotsData = data.hotSpots as Record<string, HotSpotData>;
    for (const name of Object.keys(data.hotSpots)) create(name);
  });
  controller.onHotSpotSelectSignal.add((name, done) => controller.changeFocus(name, done));
  controller.onEnterFrameSignal.add(() => evaluate(true));
}
