/*
 * Places the camera round the car, or turns it in place for a panorama. Drags and sideways wheel
 * steps are gathered as input and turn one live pose; the frame listener makes a position, margin
 * and roll of that pose and lets the framing controller fit the targets. A change of focus or view
 * either jumps to a stored pose or moves there, and a swipe at an inspected part leads back to the
 * whole car. Whatever changes the picture from outside has to bump, or the next frame may count as
 * still. No frame is handled until setOrbitCameraState(true).
 */
import {
  cameraRollFrustum,
  type FramedCamera,
  ReframingPanZoomController,
  SwipeDetector,
  type TargetPoint,
} from '@talvino/camera-controllers';
import type { SplineLoopPrism } from '@talvino/camera-rail';
import { Signal } from '@talvino/signal';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';
import {
  type CameraPoses,
  type CameraViewData,
  completeRail,
  conformPose,
  createDefaultPoses,
  createRail,
  type Point,
} from './camera-data';
import type { Done } from './FocusAndViewDecorator';
import { LivePose } from './LivePose';
import { OrbitInput } from './OrbitInput';
import { createTargetMarkers } from './targetMarkers';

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

const PRIORITY = 300;
/** How far a drag across the canvas turns the camera. */
const DRAG = { u: -0.16, v: 0.5 };
const WHEEL_DRAG = -0.35;
const FRAMING_MOVES = 0.01;
const EYE_HEIGHT = 1.5;

/** Where the user turns the whole car. */
const ORBITED: ReadonlySet<string> = new Set(['default', 'colors', 'decals', 'license-plates']);
const FULL_STRENGTH: ReadonlySet<string> = new Set(['default', 'colors', 'license-plates']);
/** Editors that stay open when the user swipes the car. */
const STAYING: ReadonlySet<string> = new Set(['colors', 'decals', 'license-plates']);

/**
 * ORBIT and TRANSITION leave framing on while the scene is interactive; INSPECT switches it off,
 * and a swipe is then the way out.
 */
const states = { ORBIT: 0, TRANSITION: 1, INSPECT: 2 } as const;
type State = (typeof states)[keyof typeof states];

/** Moves the one camera that sees the car. */
export function CameraDecorator(controller: ViewsAndUI): void {
  const { tweener, view, renderRegionRightFramedSquare: square, mouseWheel } = controller;
  const camera = cameraRollFrustum(view.camera);
  const rail = createRail();
  const live = new LivePose(tweener);
  // Both objects are shared: data is also handed out as workingViewData, and targets feed the
  // markers and the framing. They have to be changed in place, as a new object would reach none of
  // these.
  const { data, targets } = live;
  const input = new OrbitInput();
  const moveMarkers = createTargetMarkers(camera, targets);

  /** What the camera looks at. */
  let focus: string | undefined;
  let viewName: string | undefined;
  let state: State = states.ORBIT;
  let panMode: CameraPanMode = CameraPanModes.RAIL;
  let isOn = false;
  // Looked at by useCameraData only, so it stops poses that are applied at once and not moves that
  // are animated.
  let isHeld = false;
  /** Something was changed from outside: the next frame moves the camera. */
  let isBumped = false;
  // The last framing update still moved by more than FRAMING_MOVES, so the next frame updates
  // again even if nothing else has changed.
  let isFraming = false;

  const bump = () => {
    isBumped = true;
  };

  // Scaled by the canvas, so that the same share of it turns equally far at any size: dx = 60 of
  // 600 adds -0.016 to u.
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
  const { panZoomController } = framing;
  framing.zoomSignal.add(bump);
  framing.panSignal.add(bump);
  mouseWheel.onWheelSignal.add((dx, dy, event) => {
    if (dy && panZoomController.isWheelEnabled() && controller.interactive) event.preventDefault();
    if (!dx) return;
    event.preventDefault();
    input.holdWheel();
    drag(dx * WHEEL_DRAG, 0);
  });

  // Reads swipes, a const declared further down, so it must not be called before setup has passed
  // that line.
  const enter = (next: State) => {
    state = next;
    framing.setState(controller.interactive && state !== states.INSPECT);
    swipes.setActive(controller.interactive);
  };
  // A running move comes first. The grid keeps the state it finds and only applies interactivity
  // again; otherwise the focus decides, so 'decals' or no focus gives ORBIT and 'wheels' gives
  // INSPECT.
  const updateState = () => {
    if (live.isMoving) enter(states.TRANSITION);
    else if (viewName === 'grid') enter(state);
    else enter(!focus || ORBITED.has(focus) ? states.ORBIT : states.INSPECT);
  };

  /** A swipe leads back from a part to the whole car, and the same finger goes on turning it. */
  const leaveInspection = (x: number, y: number, id: number) => {
    enter(states.TRANSITION);
    if (!STAYING.has(controller.currentFocusName)) {
      // Until the move that the section asks for has ended; the section itself may be complete before it.
      live.keepsU = true;
      controller.navigation.go('customizer', smoothly);
    }
    // Framing was off while the part was inspected, so it is given the finger's press by hand;
    // enter() above has to switch it on first.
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
    if (controller.interactive) live.turn(u, v);
  };

  // v runs from straight up at 0 over level at 0.5 to straight down at 1, and u = 0.25 is a
  // quarter turn to the left. This relies on the 'YXZ' order that setCameraPanMode sets.
  const lookAround = () => camera.rotation.set(Math.PI / 2 - data.v * Math.PI, data.u * Math.PI * 2, 0);
  const placeCamera = () => {
    if (live.isMoving || panMode === CameraPanModes.RAIL) camera.position.copy(live.findPlace(rail));
    else lookAround();
  };

  const setMargin = () => {
    const { frameMargin } = framing.framingController;
    frameMargin.x = data.m;
    frameMargin.y = data.m;
  };

  // Adds to the position, so it needs a freshly placed camera, or the car's offset would pile up.
  // On the rail placeCamera copies one in every frame; in a panorama the fixed position overwrites
  // the sum.
  const addCarPosition = () => {
    const root = controller.car?.root;
    if (root) camera.position.add(root.position);
  };

  // The order counts: input changes the pose before the camera is placed by it, framing works from
  // the placed camera and its margin, and the car's position is added after framing. At rest the
  // framing update is skipped.
  const tick = () => {
    moveMarkers();
    const isCoasting = input.step(live.strength, framing.isPanning(), turn);
    placeCamera();
    setMargin();
    const hasChanged = isBumped || live.isMoving || isCoasting;
    const isPanosphere = panMode === CameraPanModes.PANOSPHERE;
    if (hasChanged || isFraming) isFraming = framing.update(isPanosphere) > FRAMING_MOVES;
    addCarPosition();
    camera.setRoll(data.r);
    controller.cameraChanged = hasChanged || isFraming;
    isBumped = false;
    if (isPanosphere) camera.position.set(0, EYE_HEIGHT, 0);
  };

  // An unknown name starts from an empty list, which completeRail fills up. The rail's own points
  // are overwritten in place, so its cache has to be renewed afterwards.
  const loadRail = (name: string) => {
    controller.cameraRailData ??= {};
    controller.cameraRailData[name] ??= [];
    completeRail(controller.cameraRailData[name]).forEach((point, i) => {
      rail.points[i]?.copy(point);
    });
    rail.updateCache();
    bump();
  };

  // The state is worked out twice: right after the start, which gives TRANSITION while the pose
  // moves, and at the end, when the new focus decides. The bump at the end has the final pose
  // drawn although nothing moves any more. A done of true asks for the move without a callback.
  const moveToPose = (pose: CameraViewData, done: Done) => {
    framing.reset(true);
    live.moveTo(
      pose,
      () => {
        if (done !== true) done();
      },
      () => {
        updateState();
        if (state === states.ORBIT) live.takeOffset();
        else live.forgetOffset();
        bump();
      },
    );
    updateState();
  };

  Object.assign(controller, {
    camera,
    cameraRail: rail,
    workingViewData: data,
    cameraTargetPoints: targets,
    targetPoints: targets,
    currentCameraData: null,
    currentRailName: 'default',
    cameraChanged: false,
    CameraPanModes,
    framingPanZoomController: framing,
    swipeSignal: new Signal(),
    getWorkingViewData: () => data,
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
      live.forgetOffset();
      if (done) {
        moveToPose(pose, done);
        live.changeStrength(strength);
        return;
      }
      controller.useCameraData(pose);
      if (keepsFraming) return;
      controller.reframeInstantly();
      updateState();
      live.strength = strength;
    },

    useCameraData(pose, hold) {
      // Refuses a second hold as well: the first pose stays until releaseCameraHold.
      if (isHeld) return;
      isHeld = Boolean(hold);
      controller.currentCameraData = hold ? null : pose;
      live.jumpTo(pose);
      moveMarkers();
      bump();
    },
    releaseCameraHold() {
      isHeld = false;
    },

    retreiveConformedCameraData(wantedFocus, wantedView) {
      if (!wantedFocus || !wantedView) return conformPose({});
      controller.cameraData ??= createDefaultPoses();
      // Asking for an unknown focus or view adds an empty entry to the stored poses, and
      // conformPose makes a full pose of it.
      controller.cameraData[wantedFocus] ??= {};
      const views = controller.cameraData[wantedFocus];
      views[wantedView] ??= {};
      return conformPose(views[wantedView]);
    },

    // Does the work of a frame at once, without waiting for one. It samples the rail by the pose
    // itself instead of asking live for the place, and renews the world matrix so that it fits the
    // new position before the next render.
    reframeInstantly() {
      const isPanosphere = panMode === CameraPanModes.PANOSPHERE;
      if (isPanosphere) lookAround();
      else camera.position.copy(rail.sample(data.u, data.v, data.w));
      setMargin();
      camera.setRoll(data.r);
      framing.update(isPanosphere);
      if (isPanosphere) camera.position.set(0, EYE_HEIGHT, 0);
      else addCarPosition();
      camera.updateMatrixWorld(true);
      bump();
    },

    setCameraSize(width, height) {
      // A size of 0 would make the aspect 0, infinite or NaN and spoil the projection.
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
      // With the turn applied before the tilt, the horizon stays level while looking round.
      camera.rotation.order = isRail ? 'XYZ' : 'YXZ';
      camera.forcePerspective = !isRail;
      panZoomController.setPinchEnabled(isRail);
      panZoomController.setWheelEnabled(isRail);
      bump();
    },
    getCameraPanMode: () => panMode,
  } satisfies Partial<ViewsAndUI>);

  let isFirstLoad = true;
  controller.onDataLoadedSignal.add((settings) => {
    // Added with the first data, so that a change of focus finds poses to go to, and only once,
    // however often data is loaded.
    if (isFirstLoad) controller.onFocusOrViewChangedSignal.add(controller.changeCameraToFocusAndView);
    isFirstLoad = false;
    settings.cameras ??= createDefaultPoses();
    settings.cameraRail ??= { default: [] };
    // A table's 'environment' entry is also reachable as 'environments': the same object under
    // both names, replacing what stood there.
    for (const table of [settings.cameras, settings.cameraRail] as Record<string, unknown>[])
      if (table.environment) table.environments = table.environment;
    controller.cameraData = settings.cameras;
    controller.cameraRailData = settings.cameraRail;
    loadRail(controller.currentRailName);
  });
  controller.onInteractivityChangedSignal.add(updateState);
  square.listenForChange((_x, _y, width, height) => controller.setCameraSize(width, height));
}
