import { JitGeometrySceneLoader } from '@talvino/scene-loader';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import type { BufferGeometry, Mesh } from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';

type Done = () => void;
export type CarQuality = 'low' | 'high';
export type CarMesh = Mesh & { materialName?: string; geometryName?: string; path?: string };

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** The one car, loaded part by part. */
    car: CarLoader;
  }
}

export interface CarLoader extends JitGeometrySceneLoader {
  onNewMeshSignal: Signal<[mesh: CarMesh]>;
  onMeshDestroySignal: Signal<[mesh: CarMesh]>;
  getQuality(): CarQuality;
  /** Calls back once the tree stands that was asked for last, before any part has its geometry. */
  whenReady(done: Done): void;
  /** Reloads the car's tree if it has another quality, or when forced. */
  changeQuality(quality: CarQuality, done?: Done, force?: boolean): void;
  /** Asks for the tree again, after it could not be had. */
  reload(): void;
}

const LOW_POLY = 'low-poly';
/** A tree that could not be had is asked for again after this many milliseconds. */
const RETRY_DELAY = 3000;

export function CarDecorator(controller: ViewsAndUI): void {
  const { paths, sceneCarAndEnvironment } = controller;
  const folders = {
    high: { path: paths.car, geometryPath: paths.carGeometry },
    low: { path: paths.carLowPoly, geometryPath: paths.carGeometryLowPoly },
  };
  const onNewMeshSignal: CarLoader['onNewMeshSignal'] = new Signal();
  const onMeshDestroySignal: CarLoader['onMeshDestroySignal'] = new Signal();
  let quality: CarQuality = 'high';
  let isLoading = true;
  let retry = 0;
  /** Callbacks that wait for the tree that was asked for last. */
  const waiting: Done[] = [];

  const finish = (error?: Error) => {
    if (error) {
      retry = time.setTimeout(load, RETRY_DELAY);
      return;
    }
    isLoading = false;
    // One of them may ask for another tree: the rest then wait for that.
    while (!isLoading && waiting.length) waiting.shift()!();
  };
  const options = (wanted: CarQuality) => ({
    ...folders[wanted],
    targetParent: sceneCarAndEnvironment,
    extraGeometryStep(geometry: BufferGeometry, next: Done) {
      // The race joins these meshes, and reads their numbers for that.
      if (geometry.name.includes(LOW_POLY)) geometry.userData.preventCleanUp = true;
      controller.geometryGpuPrepare(geometry, next);
    },
    onMeshComplete: (mesh: CarMesh) => onNewMeshSignal.dispatch(mesh),
    onMeshDestroy: (mesh: CarMesh) => onMeshDestroySignal.dispatch(mesh),
    onComplete: finish,
  });

  const load = () => {
    time.clearTimeout(retry);
    isLoading = true;
    loader.load(options(quality));
  };

  const whenReady = (done: Done) => {
    if (isLoading) waiting.push(done);
    else done();
  };

  const loader = new JitGeometrySceneLoader(options(quality));
  controller.car = Object.assign(loader, {
    onNewMeshSignal,
    onMeshDestroySignal,
    getQuality: () => quality,
    whenReady,
    changeQuality(wanted: CarQuality, done?: Done, force?: boolean) {
      if (wanted !== quality || force) {
        if (loader.root) loader.root.userData.riggedForGame = false;
        quality = wanted;
        load();
      }
      if (done) whenReady(done);
    },
    reload: load,
  });
}
