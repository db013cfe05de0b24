/*
 * Assembles a working controller on one plain object. It first gets sample data, then a row of
 * decorators each add their part to the same object, and at the end two render passes and the
 * frame handlers are connected. The order matters, as later steps read what earlier ones have put
 * there. The sample data is made once for the module and copied shallowly, so its signals and
 * nested objects are shared by the controllers made here.
 */
import { Signal } from '@talvino/signal';
import { Color, Scene } from 'three';
import { UserData } from '../../controllers/account/UserData';
import { defaultMassiveTextSettings } from '../../controllers/data-provider/captions';
import { PointerDecorator } from '../../controllers/input/PointerDecorator';
import { FontDecorator } from '../../controllers/loading/FontDecorator';
import { SpriteSheetDecorator } from '../../controllers/loading/SpriteSheetDecorator';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { EnterFrameDecorator } from '../../controllers/view/EnterFrameDecorator';
import { RenderDecorator } from '../../controllers/view/RenderDecorator';
import { ThreeDecorator } from '../../controllers/view/ThreeDecorator';
import { RenderRegionDecorator } from '../../region/RenderRegionDecorator';
import { RenderPass } from '../../render/RenderPass';
import { onEnterFrameVisibleAndChangedMixin } from '../../util/onEnterFrameVisibleAndChangedMixin';
import { Paths } from '../../util/Paths';
import { spriteCache } from '../../util/sprite-cache';
import { tweenerRaf } from '../../util/tween-clocks';
import { setHitTesterMode } from '../controllers/hit-testers';
import { LineArc } from '../meshes/LineArc';
import { createSampleCarPaint } from './createSampleCarPaint';

/** What the car would tell the widgets that ask for it. */
const sampleCar = {
  carPaintSwatchColor: new Color(0x2e80c9),
  onHotSpotSelectSignal: new Signal(),
  hotSpotsData: Object.fromEntries(
    ['wheels', 'mirrors', 'colors', 'spoilers', 'exhausts'].map((name) => [
      name,
      { x: 0, y: 0, z: 0, s: 1, vu: 0, vur: 1, a: true },
    ]),
  ),
  dataProvider: {
    // Gives a mix of both answers: false for "wheels" with 6 letters, true for "mirrors" with 7.
    isPartCustomized: (name: string) => name.length > 6,
    getLocalizedCategoryName: (name: string) => name.toUpperCase(),
    getDefaultMassiveTextSettings: defaultMassiveTextSettings,
    getNotificationCarImage: () => '',
    getCurrentUser: () => ({ id: '' }),
    getCarsInGarage: () => [],
  },
  streetViewUI: {
    isLeft: () => false,
    showDefaultLocationsOverlay: () => {},
    hideDefaultLocationsOverlay: () => {},
  },
  sideBar: { margin: { x: 18, y: 18 } },
  grid: {
    onCellSelectSignal: new Signal(),
    setInteractive() {},
    getScrollWholeNumber: () => 0,
    scrollToWholeNumber() {},
  },
  game: { gameplayModel: null },
  Renderer: {},
  splash: { retired: true },
  streetView: { turn() {} },
  mayChangeCar: () => true,
  ...createSampleCarPaint(),
  navigation: {
    go: (section: string) => console.log('would go to', section),
    getCurrentSectionName: () => undefined,
  },
};

/**
 * The part of the app's controller that widgets need: layers, regions, pointers, fonts and sprites, drawn by the
 * app's own rules, with the values that a new user starts with. There is no car, and navigation leads nowhere.
 */
export function createKitController(mobile: boolean): ViewsAndUI {
  const controller = {
    dontClone: true,
    mobile,
    tweener: tweenerRaf,
    spriteCache,
    paths: new Paths(),
    // The cast promises members that arrive step by step below, so the compiler does not notice
    // one that is read too early.
    view3dChanged: () => false,
  } as ViewsAndUI;
  // The object refers to itself here, so it can also be passed where options with a controller are
  // expected. UserData, next, already finds the sample data.
  Object.assign(controller, { controller }, sampleCar);
  controller.userData = new UserData(controller);
  controller.userData.changeCurrentPartFocus('PART NAME');
  // Takes no controller: the mode is not tied to this one, and a later call with another mode
  // replaces it.
  setHitTesterMode(mobile ? 'TOUCH' : 'MOUSE');
  ThreeDecorator(controller, {});
  RenderRegionDecorator(controller);
  EnterFrameDecorator(controller);
  RenderDecorator(controller);
  SpriteSheetDecorator(controller);
  PointerDecorator(controller);
  // The regions were set up before there were pointers, so they are handed over here.
  controller.setRenderRegionPointers(controller.pointers);
  FontDecorator(controller);

  // These come from the decorators above and cannot be read earlier.
  const { sceneFullOverlay2d, sceneGui3d, renderRegionFull: region, view } = controller;
  const page = onEnterFrameVisibleAndChangedMixin(new Scene());
  // Both layers cover the same full region, and clearColor is off so that a layer does not wipe
  // what was drawn before it.
  const layer = (scene: Scene) => new RenderPass({ scene, region, clearColor: false });
  const gui2d = layer(page);
  const fullOverlay2d = layer(sceneFullOverlay2d);
  controller.setRightPageOverlayRenderPass(gui2d);
  controller.setFullOverlay2dRenderPass(fullOverlay2d);
  // Object.assign returns its target, so tutorials is gui2d itself with a signal added, not a
  // third layer.
  Object.assign(controller, {
    gui2d,
    fullOverlay2d,
    tutorials: Object.assign(gui2d, { onShowGuiSignal: new Signal() }),
  });
  // The method is taken off its scene, so the scene goes along as its context.
  for (const scene of [sceneGui3d, page, sceneFullOverlay2d])
    controller.onEnterFrameSignal.add(scene.onEnterFrame, scene);
  // Two units in front of the origin, as KitPageContent expects for its space.
  view.camera.position.set(0, 0, 2);
  view.camera.rotation.set(0, 0, 0);
  LineArc.setDevicePixelRatio(window.devicePixelRatio);
  // Resolution and pixel ratio are static on LineArc, so arcs everywhere follow the region that
  // changed last.
  region.listenForChange((_x, _y, width, height) => LineArc.setResolution(width, height));
  return controller;
}
