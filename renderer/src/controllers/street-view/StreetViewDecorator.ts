/*
 * Gives the controller a `streetView` that surrounds the car with a stitched panorama. `load` puts
 * the car in its street placement and lets the stitcher's pieces flow into one GPU texture; only
 * on completion does `show` switch the camera, set the sphere and start the dragger. The closure's
 * variables hold the state: `placement` is what links report about the car, and `cancelLoad`
 * exists only while a load is on its way. `dispose` takes the panorama down again and returns the
 * camera to its rail.
 */
import { getZoomLevel, StreetViewTileStitcher, type TileInformation } from '@talvino/panorama-tiles';
import { Signal } from '@talvino/signal';
import { Texture } from 'three';
import { smoothly } from '../../util/smoothly';
import { hideShadow } from '../car/shadow';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CarDragger } from './CarDragger';
import {
  defaultStreetviewLocations,
  type LatitudeLongitude,
  type PresetLocation,
} from './defaultStreetviewLocations';
import { PanoramaTexture } from './PanoramaTexture';
import { encodeQuery, joinRounded, readNumbers, round, type StreetViewShareQuery } from './share-query';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    streetView: StreetView;
  }
}

export interface PanoramaDescriptor {
  id: string;
  location: LatitudeLongitude;
  tiles?: TileInformation;
  /** Of a shared scene. */
  params?: Partial<StreetViewShareQuery>;
}

/** The panorama of a real place around the car. */
export interface StreetView {
  /** `done` is called in any case, also when another place, or none, is wanted before this one has come. */
  load(descriptor: PanoramaDescriptor, done: () => void): StreetViewTileStitcher;
  /** Makes the car ready for other surroundings. */
  cleanUp(): void;
  dispose(): void;
  /** Forgets the place and how the car stood there. */
  reset(): void;
  isLoaded(): boolean;
  getLocation(): LatitudeLongitude;
  getDefaultLocations(): readonly PresetLocation[];
  setAllowDraggingCar(isAllowed: boolean): void;
  isCarGrabbed(): boolean;
  /** In a shared scene a tap on the car does nothing. */
  setShare(isShare?: boolean): void;
  /** Turns the car about its upright axis, by an angle in radians. */
  setRotation(yaw: number): void;
  /** The same from where it stands. */
  turn(angle: number): void;
  setParameters(params: Partial<StreetViewShareQuery>): void;
  getParameters(): StreetViewShareQuery;
  /** What a link needs to bring the scene back. */
  getShareQuery(car: { id: number }): string;
  onRotateCarOpen: Signal;
}

interface Placement {
  scale: number;
  position: readonly [x: number, y: number, z: number];
  rotationY: number;
}

/**
 * Each load starts from this placement; parameters of a shared scene are applied over it once the
 * picture is complete.
 */
const IN_STREET: Placement = { scale: 0.58, position: [-3.97164, 0, 0.00299], rotationY: 0 };
const NEUTRAL: Placement = { scale: 1, position: [0, 0, 0], rotationY: 0 };
const FIRST_VIEW = { u: 0.24878, v: 0.53559 };
/** Finer pictures cost more than the screen shows. */
const MAX_ZOOM = 3;

export function StreetViewDecorator(controller: ViewsAndUI): void {
  const { renderer } = controller.view;
  const finest = Math.min(MAX_ZOOM, getZoomLevel(renderer.capabilities.maxTextureSize));
  // The largest texture of the GPU limits the zoom as well, and a mobile device takes one level
  // less: 3 becomes 2, and 0 stays 0.
  const zoom = Math.max(0, controller.mobile ? finest - 1 : finest);
  // Takes the place of the panorama on the sphere, so that the environment no longer uses a
  // texture about to be freed or refilled.
  const emptyTexture = new Texture();
  let panorama: PanoramaTexture | undefined;
  let canvas: HTMLCanvasElement | undefined;
  let location: LatitudeLongitude | undefined;
  let placement = IN_STREET;
  // True from the start of a load, not from its end, so that `dispose` can also stop one that has
  // not finished.
  let isLoaded = false;
  let isFirstView = true;
  let isShare = false;
  let cancelLoad: (() => void) | undefined;

  // Moves the car but leaves `placement` alone; whoever wants the new stand remembered must do
  // that separately.
  const placeCar = ({ scale, position, rotationY }: Placement) => {
    const { root } = controller.car;
    root.scale.setScalar(scale);
    root.position.set(...position);
    root.rotation.y = rotationY;
    controller._view3dChanged = true;
  };
  const rememberPlacement = () => {
    const { scale, position, rotation } = controller.car.root;
    // `toArray` makes a new array, so later moves of the car do not change what is remembered.
    placement = { scale: scale.x, position: position.toArray(), rotationY: rotation.y };
  };

  const dragger = new CarDragger(controller, {
    onMove: rememberPlacement,
    onTap() {
      if (isShare) return;
      controller.navigation.go('streetViewRotationSlider', smoothly);
      streetView.onRotateCarOpen.dispatch();
    },
  });

  const unload = () => {
    // Also calls the `done` of the interrupted load, so its caller is not left waiting.
    cancelLoad?.();
    controller.environment.setSphereTexture(emptyTexture);
    dragger.stop();
    isLoaded = false;
  };

  const show = ({ params }: PanoramaDescriptor, texture: PanoramaTexture) => {
    controller.setCameraPanMode(controller.CameraPanModes.PANOSPHERE);
    // Later places keep the direction in which the user looks; only the first one after a start,
    // `dispose` or `reset` turns to the car.
    if (isFirstView) controller.useCameraData(FIRST_VIEW);
    isFirstView = false;
    // Must follow the first view, or that would override the view of a shared link.
    if (params) streetView.setParameters(params);
    controller.environment.setSphereTexture(texture);
    dragger.start();
    // A load without parameters has moved the car but not yet `placement`; this brings the two
    // together.
    rememberPlacement();
  };

  const streetView: StreetView = {
    load(descriptor, done) {
      // The former load is cancelled, and its `done` called, before the car and the texture are
      // used for the new one.
      if (isLoaded) unload();
      isLoaded = true;
      location = descriptor.location;
      panorama ??= new PanoramaTexture(renderer);
      canvas ??= document.createElement('canvas');
      // The listeners below hold on to this very texture, whatever `panorama` refers to later.
      const texture = panorama;
      placeCar(IN_STREET);

      const stitcher = new StreetViewTileStitcher(descriptor.id, {
        hosts: controller.paths.panoramaHosts,
        crossOrigin: 'anonymous',
        zoom,
        tiles: descriptor.tiles,
        canvas,
      });
      cancelLoad = () => {
        // Cleared before `done` runs, so that a callback which loads or disposes cannot cancel the
        // same load twice.
        cancelLoad = undefined;
        stitcher.stop();
        done();
      };
      // The size is known only when stitching starts, and the room must exist before the first
      // piece is written.
      stitcher.onStartSignal.add(({ width, height }) => texture.allocate(width, height));
      stitcher.onProgressSignal.add((piece) => texture.write(piece));
      stitcher.onCompleteSignal.add(() => {
        // From here on an unload must not call `done` again.
        cancelLoad = undefined;
        show(descriptor, texture);
        done();
      });
      return stitcher;
    },

    cleanUp() {
      hideShadow(controller);
      placeCar(NEUTRAL);
      streetView.dispose();
      controller.environment.hotSpotsProhibited = false;
    },

    dispose() {
      if (!isLoaded) return;
      // Takes the texture off the sphere before it is freed below.
      unload();
      panorama?.dispose();
      panorama = undefined;
      canvas = undefined;
      controller.setCameraPanMode(controller.CameraPanModes.RAIL);
      controller.changeFocus('default', undefined, true);
      // The camera looks somewhere else now: in the next place it must find the car again.
      isFirstView = true;
      // Must come before the car is made neutral, or the link would lose where it stood in the
      // street.
      rememberPlacement();
      placeCar(NEUTRAL);
    },

    reset() {
      location = undefined;
      // Only what is remembered changes; the car itself stays where it is until the next load.
      placement = IN_STREET;
      isFirstView = true;
    },

    isLoaded: () => isLoaded,
    // Without a chosen place the first preset stands in, so a link has a location even before any
    // load.
    getLocation: () => location ?? defaultStreetviewLocations[0]!.location,
    getDefaultLocations: () => defaultStreetviewLocations,
    setAllowDraggingCar: (isAllowed) => dragger.setAllowed(isAllowed),
    isCarGrabbed: () => dragger.isCarGrabbed,
    setShare(wanted = false) {
      isShare = wanted;
    },

    setRotation(yaw) {
      placement = { ...placement, rotationY: yaw };
      controller.car.root.rotation.y = yaw;
      controller._view3dChanged = true;
    },

    // Starts from the car's present angle: 0.5 turned by 0.25 gives 0.75, stored and drawn by
    // `setRotation`.
    turn: (angle) => streetView.setRotation(controller.car.root.rotation.y + angle),

    setParameters({ rotationY, position, workingViewData }) {
      const yaw = Number(rotationY);
      // Links are edited by hand, and a turn by nothing would make the car disappear.
      if (rotationY && Number.isFinite(yaw)) streetView.setRotation(yaw);
      const [x, y, z] = readNumbers(position);
      // A position counts only when it has three numbers; further ones are dropped. A missing text
      // reads as the single number 0 and so changes nothing.
      if (x !== undefined && y !== undefined && z !== undefined) {
        placement = { ...placement, position: [x, y, z] };
        controller.car.root.position.set(x, y, z);
      }
      controller._view3dChanged = true;
      const [u, v] = readNumbers(workingViewData);
      // Needs both numbers: '0.5' alone leaves the view as it was, while '0.5,x' gives 0.5 and 0.
      if (u !== undefined && v !== undefined) controller.useCameraData({ u, v });
    },

    getParameters() {
      // The view is read live, whereas position and angle come from `placement`.
      const { u, v } = controller.workingViewData;
      return {
        location: streetView.getLocation().join(),
        rotationY: round(placement.rotationY),
        position: joinRounded(...placement.position),
        workingViewData: joinRounded(u, v),
      };
    },

    getShareQuery(car) {
      // An id of 0 is refused just like a missing one.
      if (!car?.id) throw new Error('must specify opts.id');
      // The scene's values are spread last and win over fields of the same name in `car`.
      return encodeQuery({ ...car, ...streetView.getParameters() });
    },

    onRotateCarOpen: new Signal(),
  };
  controller.streetView = streetView;
}
