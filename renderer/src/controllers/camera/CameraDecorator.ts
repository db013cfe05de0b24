import {
  cameraRollFrustum,
  type FramedCamera,
  ReframingPanZoomController,
  SwipeDetector,
  type TargetPoint,
} from '@talvino/camera-controllers';
import type { SplineLoopPrism } from '@talvino/camera-rail';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import { Mesh, MeshBasicMaterial, SphereGeometry } from 'three';
import { eases } from '../../ui/controllers/eases';
import { hasUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';
import {
  type CameraPoses,
  type CameraViewData,
  completeRail,
  conformPose,
  createDefaultPoses,
  createRail,
  createTargetPoints,
  type Point,
} from './camera-data';
import { OrbitInput } from './OrbitInput';

type Done = (() => void) | true;

/** The camera goes round the car, or turns in place to look round a panorama. */
export const CameraPanModes = { RAIL: 0, PANOSPHERE: 1 } as const;
export type CameraPanMode = (typeof CameraPanModes)[keyof typeof CameraPanModes];

declare module '../loading/DataDecorator' {
  interface SceneSettings {
    cameras?: CameraPoses;
    cameraRail?: Record<string, Point[]>;
  }
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    camera: FramedCamera;
    cameraRail: SplineLoopPrism;
    cameraData: CameraPoses;
    cameraRailData: Record<string, Point[]>;
    /** The pose that the camera follows. */
    workingViewData: CameraViewData;
    cameraTargetPoints: TargetPoint[];
    targetPoints: TargetPoint[];
    /** The pose that was last applied at once; none while one is held. */
    currentCameraData: Partial<CameraViewData> | null;
    currentRailName: string;
    /** The camera moved in this frame. */
    cameraChanged: boolean;
    readonly CameraPanModes: typeof CameraPanModes;
    framingPanZoomController: ReframingPanZoomController;
    /** A finger was drawn across the car's region. */
    swipeSignal: Signal;
    getWorkingViewData(): CameraViewData;
    /** Goes to the stored pose of a focus and view; moves there when a completion, or true, is given. */
    changeCameraToFocusAndView(
      focus: string,
      view: string,
      done?: Done,
      force?: boolean,
      keepsFraming?: boolean,
    ): void;
    /** Applies a pose at once, and may hold it against others. */
    useCameraData(pose: Partial<CameraViewData>, hold?: boolean): void;
    releaseCameraHold(): void;
    retreiveConformedCameraData(focus?: string, view?: string): CameraViewData;
    reframeInstantly(): void;
    bumpCamera(): void;
    setCameraSize(width: number, height: number): void;
    changeCameraAspect(width: number, height: number): void;
    setOrbitCameraState(isOn: boolean): void;
    changeRail(name: string, isAnimated?: boolean): void;
    setCameraPanMode(mode: CameraPanMode): void;
    getCameraPanMode(): CameraPanMode;
  }
}

const MOVE = 2;
const PRIORITY = 300;
const FIRST_PAN_STRENGTH = 1.35;
/** How far a drag across the canvas turns the camera. */
const DRAG = { u: -0.16, v: 0.5 };
const WHEEL_DRAG = -0.35;
const WHEEL_HOLD = 100;
const FRAMING_MOVES = 0.01;
const EYE_HEIGHT = 1.5;

/** Where the user turns the whole car. */
const ORBITED: ReadonlySet<string> = new Set(['default', 'colors', 'decals', 'license-plates']);
const FULL_STRENGTH: ReadonlySet<string> = new Set(['default', 'colors', 'license-plates']);
/** Editors that stay open when the user swipes the car. */
const STAYING: ReadonlySet<string> = new Set(['colors', 'decals', 'license-plates']);

const states = { ORBIT: 0, TRANSITION: 1, INSPECT: 2 } as const;
type State = (typeof states)[keyof typeof states];

const wrap = (value: number) => value - Math.floor(value);
const clamp = (value: number) => Math.min(1, Math.max(0, value));

/** Moves the one camera that sees the car. */
export function CameraDecorator(controller: ViewsAndUI): void {
  const { tweener, view, renderRegionRightFramedSquare: square, mouseWheel } = controller;
  const camera = cameraRollFrustum(view.camera);
  const rail = createRail();
  const targets = createTargetPoints();
  const live = conformPose({});
  const input = new OrbitInput();
  /** What the user turned while the camera was on its way. */
  const offset = { u: 0, v: 0 };
  const pan = { strength: FIRST_PAN_STRENGTH };

  let state: State = states.ORBIT;
  let panMode: CameraPanMode = CameraPanModes.RAIL;
  let focus: string | undefined;
  let viewName: string | undefined;
  let isOn = false;
  let isHeld = false;
  let isTweening = false;
  let moves = 0;
  let keepsU = false;
  /** Something was changed from outside: the next frame moves the camera. */
  let isBumped = false;
  let isFraming = false;
  let wheelTimer: number | undefined;

  const bump = () => {
    isBumped = true;
  };

  const drag = (dx: number, dy: number) => {
    const { x: width, y: height } = view.domSize;
    input.add((DRAG.u * dx) / width, (DRAG.v * dy) / height);
    bump();
  };

  const framing = new ReframingPanZoomController({
    camera,
    tweener,
    targetPoints: targets,
    size: square,
    fovMin: 50,
    fovMax: 60,
    pointers: square,
    mouseWheel,
    panMap: drag,
  });
  const { gestures } = framing.panZoomController;
  framing.zoomSignal.add(bump);
  framing.panSignal.add(bump);
  mouseWheel.onWheelSignal.add((dx, dy, event) => {
    if (dy && gestures.isWheelEnabled() && controller.interactive) event.preventDefault();
    if (!dx) return;
    event.preventDefault();
    if (wheelTimer !== undefined) time.clearTimeout(wheelTimer);
    wheelTimer = time.setTimeout(() => {
      wheelTimer = undefined;
    }, WHEEL_HOLD);
    drag(dx * WHEEL_DRAG, 0);
  });

  const updateState = () => {
    if (isTweening) state = states.TRANSITION;
    else if (viewName !== 'grid') state = !focus || ORBITED.has(focus) ? states.ORBIT : states.INSPECT;
    framing.setState(controller.interactive && state !== states.INSPECT);
    swipes.setActive(controller.interactive);
  };

  /** A swipe leads back from a part to the whole car, and the same finger goes on turning it. */
  const leaveInspection = (x: number, y: number, id: number) => {
    isTweening = true;
    updateState();
    isTweening = false;
    if (!STAYING.has(controller.currentFocusName)) {
      // Until the move that the section asks for has ended; the section itself may be complete before it.
      keepsU = true;
      controller.navigation.go('customizer', () => {});
    }
    framing.onPointerDown(x, y, id);
  };

  const swipes = new SwipeDetector({
    pointers: square,
    onSwipe(x, y, id) {
      controller.swipeSignal.dispatch();
      if (state === states.INSPECT && panMode === CameraPanModes.RAIL) leaveInspection(x, y, id);
    },
  });

  const turn = (u: number, v: number) => {
    if (isTweening) {
      offset.u += u;
      offset.v += v;
    } else {
      live.u = wrap(live.u + u);
      live.v = clamp(live.v + v);
    }
  };

  const moveByHand = (): boolean => {
    // A quick finger has come and gone within one frame of a slow phone.
    const hasMoved = input.endFrame(pan.strength);
    if (hasMoved || wheelTimer !== undefined || framing.isPanning()) {
      const { u, v } = input.follow();
      if (controller.interactive) turn(u, v);
      return false;
    }
    if (!input.isCoasting()) {
      input.stop();
      return false;
    }
    if (controller.interactive) turn(input.velocity.u, input.velocity.v);
    input.slowDown();
    return true;
  };

  const placeCamera = () => {
    if (isTweening) {
      const u = wrap(live.u + offset.u * pan.strength);
      camera.position.copy(rail.sample(u, clamp(live.v + offset.v * pan.strength), live.w));
    } else if (panMode === CameraPanModes.RAIL) {
      camera.position.copy(rail.sample(live.u, live.v, live.w));
    } else {
      camera.rotation.set(Math.PI / 2 - live.v * Math.PI, live.u * Math.PI * 2, 0);
    }
  };

  const addCarPosition = () => {
    const root = controller.car?.root;
    if (root) camera.position.add(root.position);
  };

  const tick = () => {
    moveMarkers();
    const isCoasting = moveByHand();
    placeCamera();
    const { frameMargin } = framing.framingController;
    frameMargin.x = live.m;
    frameMargin.y = live.m;
    const hasChanged = isBumped || isTweening || isCoasting;
    const isPanosphere = panMode === CameraPanModes.PANOSPHERE;
    if (hasChanged || isFraming) isFraming = framing.update(isPanosphere) > FRAMING_MOVES;
    addCarPosition();
    camera.setRoll(live.r);
    controller.cameraChanged = hasChanged || isFraming;
    isBumped = false;
    if (isPanosphere) camera.position.set(0, EYE_HEIGHT, 0);
  };

  const loadRail = (name: string) => {
    controller.cameraRailData ??= {};
    controller.cameraRailData[name] ??= [];
    completeRail(controller.cameraRailData[name]).forEach((point, i) => {
      rail.points[i]?.copy(point);
    });
    rail.updateCache();
    bump();
  };

  const moveToPose = (pose: CameraViewData, done: Done | undefined) => {
    framing.reset(true);
    for (const [i, target] of [...targets.entries()].reverse()) {
      const point = pose.tp[i];
      tweener.killTweensOf(target);
      if (!point) continue;
      tweener.to(target as Point, MOVE, { x: point.x, y: point.y, z: point.z, ease: eases.QUART_IN_OUT });
    }
    if (live.u - pose.u > 0.5) live.u -= 1;
    else if (live.u - pose.u < -0.5) live.u += 1;
    isTweening = true;
    updateState();
    const move = ++moves;
    tweener.killTweensOf(live);
    tweener.to(live as Omit<CameraViewData, 'tp'>, MOVE, {
      v: pose.v,
      w: pose.w,
      m: pose.m,
      r: pose.r,
      u: keepsU ? live.u : pose.u,
      ease: eases.QUART_IN_OUT,
      onComplete() {
        keepsU = false;
        if (typeof done === 'function') done();
        // Whoever waited for this move may have begun the next one.
        if (move !== moves) return;
        isTweening = false;
        updateState();
        if (state === states.ORBIT) turn(offset.u, offset.v);
        offset.u = 0;
        offset.v = 0;
        bump();
      },
    });
  };

  Object.assign(controller, {
    camera,
    cameraRail: rail,
    workingViewData: live,
    cameraTargetPoints: targets,
    targetPoints: targets,
    currentCameraData: null,
    currentRailName: 'default',
    cameraChanged: false,
    CameraPanModes,
    framingPanZoomController: framing,
    swipeSignal: new Signal(),
    getWorkingViewData: () => live,
    bumpCamera: bump,

    changeCameraToFocusAndView(wantedFocus, wantedView, done, force, keepsFraming) {
      if (!force && wantedFocus === focus && wantedView === viewName) {
        if (typeof done === 'function') done();
        return;
      }
      focus = wantedFocus;
      viewName = wantedView;
      const pose = controller.retreiveConformedCameraData(focus, viewName);
      const strength = FULL_STRENGTH.has(focus) && viewName !== 'grid' ? 1 : 0;
      offset.u = 0;
      offset.v = 0;
      if (done) {
        moveToPose(pose, done);
        pan.strength = 1 - strength;
        tweener.killTweensOf(pan);
        tweener.to(pan, MOVE, { strength });
        return;
      }
      controller.useCameraData(pose);
      if (keepsFraming) return;
      controller.reframeInstantly();
      updateState();
      pan.strength = strength;
    },

    useCameraData(pose, hold) {
      if (isHeld) return;
      isHeld = Boolean(hold);
      controller.currentCameraData = hold ? null : pose;
      for (const key of ['u', 'v', 'w', 'r', 'm'] as const) live[key] = pose[key] ?? live[key];
      pose.tp?.forEach((point, i) => {
        targets[i]?.copy(point);
      });
      moveMarkers();
      bump();
    },
    releaseCameraHold() {
      isHeld = false;
    },

    retreiveConformedCameraData(wantedFocus, wantedView) {
      if (!wantedFocus || !wantedView) return conformPose({});
      controller.cameraData ??= createDefaultPoses();
      controller.cameraData[wantedFocus] ??= {};
      const views = controller.cameraData[wantedFocus];
      views[wantedView] ??= {};
      return conformPose(views[wantedView]);
    },

    reframeInstantly() {
      camera.position.copy(rail.sample(live.u, live.v, live.w));
      Object.assign(framing.framingController.frameMargin, { x: live.m, y: live.m });
      camera.setRoll(live.r);
      framing.update();
      addCarPosition();
      camera.updateMatrixWorld(true);
      bump();
    },

    setCameraSize(width, height) {
      if (!width || !height) return;
      swipes.setSize(width, height);
      framing.setSize(width, height);
      camera.aspect = width / height;
      camera.updateProjectionMatrix();
      bump();
    },
    changeCameraAspect: (width, height) => framing.setSize(width, height),

    setOrbitCameraState(wanted) {
      if (wanted === isOn) return;
      isOn = wanted;
      if (wanted) controller.onEnterFrameSignal.add(tick, null, PRIORITY);
      else controller.onEnterFrameSignal.remove(tick, null);
    },

    changeRail(name, isAnimated) {
      if (isAnimated) throw new Error('not implemented');
      controller.currentRailName = name;
      loadRail(name);
    },

    setCameraPanMode(mode) {
      const isRail = mode === CameraPanModes.RAIL;
      panMode = mode;
      camera.rotation.order = isRail ? 'XYZ' : 'YXZ';
      camera.forcePerspective = !isRail;
      gestures.setPinchEnabled(isRail);
      gestures.setWheelEnabled(isRail);
      bump();
    },
    getCameraPanMode: () => panMode,
  } satisfies Partial<ViewsAndUI>);

  let isFirstLoad = true;
  controller.onDataLoadedSignal.add((data) => {
    if (isFirstLoad) controller.onFocusOrViewChangedSignal.add(controller.changeCameraToFocusAndView);
    isFirstLoad = false;
    data.cameras ??= createDefaultPoses();
    data.cameraRail ??= { default: [] };
    for (const table of [data.cameras, data.cameraRail] as Record<string, unknown>[])
      if (table.environment) table.environments = table.environment;
    controller.cameraData = data.cameras;
    controller.cameraRailData = data.cameraRail;
    loadRail(controller.currentRailName);
  });
  controller.onInteractivityChangedSignal.add(updateState);
  square.listenForChange((_x, _y, width, height) => controller.setCameraSize(width, height));

  const markers = hasUrlParameter('debugCamera') ? targets.map(() => createMarker()) : [];
  if (markers.length) camera.parent?.add(...markers);
  function moveMarkers(): void {
    markers.forEach((marker, i) => {
      marker.position.copy(targets[i]!);
    });
  }
}

/** Shows developers a point that the camera frames. */
const createMarker = () =>
  new Mesh(
    new SphereGeometry(0.06),
    new MeshBasicMaterial({ color: 0xffff00, opacity: 0.5, transparent: true, depthTest: false }),
  );
