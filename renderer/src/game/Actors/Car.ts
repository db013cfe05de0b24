import { type SceneNode, statuses } from '@talvino/scene-loader';
import { time } from '@talvino/time';
import { type BufferGeometry, Mesh, Object3D, Vector3 } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { MultiCallback } from '../../util/MultiCallback';
import { groupBy } from '../../util/small-helpers';
import { tweenerPhysics } from '../../util/tween-clocks';
import type { RaceSimulation } from '../types';
import { mergeByMaterial } from './mergeByMaterial';

type Done = () => void;

interface WheelMeshes {
  spinning: Object3D[];
  /** What hangs at a wheel without turning with it, or is too round to tell. */
  stationary: Object3D[];
}

const RETRY_DELAY = 200;
/** Seconds. The race waits no longer for wheels that never come, and geometry that never reaches the GPU. */
const RIG_TIMEOUT = 20;
const PIVOT = 'pivotWheel';
const BODY = 'bodyPivot';
const SPIN = 'spin';
const AXLE_DISTANCE = 10;

const isShadow = ({ name }: Object3D) => name.toLowerCase().includes('shadow');

/**
 * Drives a car's meshes as its simulation says. For that it takes the tree apart once: each wheel hangs at a pivot,
 * and all the rest at one body that nods and lifts.
 */
export abstract class Car {
  /** Turn with the road, and with the engine. */
  private spinsFront: Object3D[] = [];
  private spinsBack: Object3D[] = [];
  private bodyPivot?: Object3D;
  private waiting: Done[] = [];
  private retry?: number;

  constructor(
    protected readonly controller: ViewsAndUI,
    readonly rootMesh: Object3D,
    readonly carSim: RaceSimulation,
    callback?: Done,
  ) {
    const { x, y, z } = rootMesh.scale;
    if (x !== y || y !== z) console.warn('rootMesh scaling is not uniform. Watch out!');
    this.rigCarIfNeeded(callback);
  }

  protected abstract findWheelMeshes(): WheelMeshes;
  /** About the axle, as a wheel rolls forwards. */
  protected abstract turn(object: Object3D, angle: number): void;
  protected abstract raise(object: Object3D, height: number): void;

  protected isReady(): boolean {
    const { spinning } = this.findWheelMeshes();
    return (
      spinning.length > 0 &&
      spinning.every((object) => object instanceof Mesh) &&
      !isOnItsWay(this.rootMesh as SceneNode)
    );
  }

  rigCarIfNeeded(callback: Done = () => {}): void {
    this.waiting.push(new MultiCallback(callback, RIG_TIMEOUT).another()!);
    if (this.retry === undefined) this.rigWhenReady();
  }

  private readonly rigWhenReady = (): void => {
    const { userData } = this.rootMesh;
    if (!userData.riggedForGame && !this.isReady()) {
      console.log('delaying game rig. please wait.');
      this.retry = time.setTimeout(this.rigWhenReady, RETRY_DELAY);
      return;
    }
    this.retry = undefined;
    const { waiting } = this;
    this.waiting = [];
    const join = new MultiCallback(() => {
      for (const callback of waiting) callback();
    });
    const done = join.another()!;
    if (!userData.riggedForGame) {
      // The car's loader takes the mark away with the tree.
      userData.riggedForGame = true;
      this.rig((geometry) => this.controller.geometryGpuPrepare(geometry, join.another()!));
    }
    this.findPivots();
    done();
  };

  private rig(onGeometry: (geometry: BufferGeometry) => void): void {
    const { rootMesh } = this;
    rootMesh.updateWorldMatrix(true, true);
    const pivots = this.rigWheels();
    for (const pivot of pivots) mergeByMaterial(pivot, onGeometry);
    mergeByMaterial(this.rigBody(pivots), onGeometry);
    removeEmpty(rootMesh);
  }

  private rigWheels(): Object3D[] {
    const { rootMesh } = this;
    const { spinning, stationary } = this.findWheelMeshes();
    const findCentre = (object: Object3D) => rootMesh.worldToLocal(getCentre(object as Mesh));
    const wheels = groupBy(spinning, (object) => findQuadrant(findCentre(object)));
    const others = groupBy(stationary, (object) => findQuadrant(findCentre(object)));
    return [...wheels].map(([quadrant, meshes]) => {
      const centres = meshes.map(findCentre);
      const pivot = createPivot(PIVOT + quadrant);
      const spin = createPivot(SPIN);
      for (const axis of ['x', 'y', 'z'] as const) {
        pivot.position[axis] = findCluster(centres.map((centre) => centre[axis]));
      }
      rootMesh.add(pivot.add(spin));
      pivot.updateWorldMatrix(false, true);
      for (const mesh of meshes) spin.attach(mesh);
      for (const mesh of others.get(quadrant) ?? []) pivot.attach(mesh);
      return pivot;
    });
  }

  private rigBody(pivots: readonly Object3D[]): Object3D {
    const { rootMesh } = this;
    const body = createPivot(BODY);
    const parts: Object3D[] = [];
    for (const child of rootMesh.children) {
      if (pivots.includes(child)) continue;
      child.traverse((object) => {
        if (object instanceof Mesh && object.visible && !isShadow(object)) parts.push(object);
      });
    }
    rootMesh.add(body);
    body.updateWorldMatrix(false, false);
    for (const part of parts) body.attach(part);
    return body;
  }

  /** In the tree and not where it was made: another race may have done that. */
  private findPivots(): void {
    const findSpins = (quadrants: string[]) =>
      quadrants
        .map((quadrant) => this.rootMesh.getObjectByName(PIVOT + quadrant)?.getObjectByName(SPIN))
        .filter((spin) => spin !== undefined);
    this.spinsFront = findSpins(['fl', 'fr']);
    this.spinsBack = findSpins(['rl', 'rr']);
    this.bodyPivot = this.rootMesh.getObjectByName(BODY);
  }

  update(): void {
    const { rootMesh, carSim, spinsFront, spinsBack } = this;
    rootMesh.position.x = -carSim.tirePosition;
    const rolled = carSim.tirePosition / carSim.wheels.tireOut.radius;
    for (const spin of spinsFront) this.turn(spin, rolled);
    for (const spin of spinsBack) this.turn(spin, carSim.tireAngle);
    this.updateShocks();
    if (!tweenerPhysics.paused) this.controller._view3dChanged = true;
  }

  private updateShocks(): void {
    const { bodyPivot, carSim } = this;
    if (!bodyPivot) return;
    const { shocksFront: front, shocksBack: back } = carSim;
    const lean = front.y - back.y;
    bodyPivot.position.x = -0.025 * front.x;
    this.raise(bodyPivot, 0.035 * (1 - front.y) - 0.2 * lean);
    this.turn(bodyPivot, Math.atan2(lean, AXLE_DISTANCE));
  }

  /** Back to the start line. */
  reset(): void {
    this.carSim.reset();
    this.rootMesh.position.x = 0;
  }

  dispose(): void {
    if (this.retry !== undefined) time.clearTimeout(this.retry);
    this.waiting = [];
    this.spinsFront = [];
    this.spinsBack = [];
    this.bodyPivot = undefined;
  }
}

/** Whether the geometry of any part is: taking the tree apart would lose it. */
function isOnItsWay(node: SceneNode): boolean {
  const { loadStatus } = node;
  if (loadStatus === statuses.LOADING || loadStatus === statuses.LOAD_DEFERRED) return true;
  return node.children.some((child) => isOnItsWay(child as SceneNode));
}

function createPivot(name: string): Object3D {
  const pivot = new Object3D();
  pivot.name = name;
  return pivot;
}

function getCentre({ geometry, matrixWorld }: Mesh): Vector3 {
  if (!geometry.boundingBox) geometry.computeBoundingBox();
  return geometry.boundingBox!.getCenter(new Vector3()).applyMatrix4(matrixWorld);
}

/** The car looks along negative x, with its left side at positive z. */
function findQuadrant({ x, z }: Vector3): string {
  if (x === 0 || z === 0) throw new Error('This mesh must belong to a quadrant.');
  return (x < 0 ? 'f' : 'r') + (z > 0 ? 'l' : 'r');
}

/** Between the two that are nearest to each other: rim and hub agree, a stray part does not count. */
function findCluster(values: readonly number[]): number {
  const sorted = values.toSorted((a, b) => b - a);
  let cluster = sorted[0]!;
  let smallest = Number.POSITIVE_INFINITY;
  for (let i = 1; i < sorted.length; i++) {
    const [above, below] = [sorted[i - 1]!, sorted[i]!];
    if (above - below > smallest) continue;
    smallest = above - below;
    cluster = (above + below) / 2;
  }
  return cluster;
}

/** What is left of groups that were taken apart. The shadow's place stays: it may still be on its way. */
function removeEmpty(object: Object3D): void {
  for (const child of [...object.children]) {
    removeEmpty(child);
    if (!child.children.length && !(child instanceof Mesh) && !isShadow(child)) {
      child.removeFromParent();
    }
  }
}
