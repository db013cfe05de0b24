import { BoxGeometry, Mesh, Plane, Raycaster, Vector2, Vector3 } from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';

type Triple = [x: number, y: number, z: number];

interface Reactions {
  /** A finger drew the car over the ground. */
  onMove(): void;
  onTap(): void;
}

/** In the car's own units: cabin and body. */
const HIT_BOXES: { size: Triple; center: Triple }[] = [
  { size: [2, 0.6, 2], center: [1, 1, 0] },
  { size: [4.75, 0.7, 2], center: [0.4, 0.35, 0] },
];
const GROUND = new Plane(new Vector3(0, 1, 0), 0);
/** The car stays so near to the middle of the scene. */
const REACH = 10;
/** A finger that travels less, in halves of the region, taps. */
const TAP_TRAVEL = 0.05;
const PRIORITY = 1;

/** Lets a finger take the car and draw it over the ground. */
export class CarDragger {
  /** The camera must not turn meanwhile. */
  isCarGrabbed = false;
  private isAllowed = true;
  private isTapArmed = false;
  private travel = 0;
  /** Others are ignored until it is up. */
  private finger?: number;
  private readonly last = new Vector2();
  private readonly point = new Vector2();
  private readonly spot = new Vector3();
  private readonly raycaster = new Raycaster();
  /** The car's own geometry is not kept where a ray could meet it. */
  private readonly boxes = HIT_BOXES.map(({ size, center }) => {
    const box = new Mesh(new BoxGeometry(...size));
    box.position.set(...center);
    box.visible = false;
    return box;
  });

  constructor(
    private readonly controller: ViewsAndUI,
    private readonly reactions: Reactions,
  ) {}

  start(): void {
    const region = this.controller.renderRegionRight;
    region.onPointerClipSpaceDownSignal.add(this.press, null, PRIORITY);
    region.onPointerClipSpaceDragSignal.add(this.drag, null, PRIORITY);
    region.onPointerClipSpaceUpSignal.add(this.release, null, PRIORITY);
  }

  stop(): void {
    const region = this.controller.renderRegionRight;
    region.onPointerClipSpaceDownSignal.remove(this.press, null);
    region.onPointerClipSpaceDragSignal.remove(this.drag, null);
    region.onPointerClipSpaceUpSignal.remove(this.release, null);
    this.letGo();
  }

  setAllowed(isAllowed: boolean): void {
    this.isAllowed = isAllowed;
    if (!isAllowed) this.letGo();
  }

  private letGo(): void {
    this.finger = undefined;
    this.isCarGrabbed = false;
    this.isTapArmed = false;
  }

  private readonly press = (x: number, y: number, id: number): void => {
    if (!this.isAllowed || this.finger !== undefined) return;
    this.finger = id;
    this.travel = 0;
    this.isCarGrabbed = this.isCarAt(x, y);
    this.isTapArmed = this.isCarGrabbed;
    this.controller.changeInteractivity(!this.isCarGrabbed);
    this.last.set(x, y);
  };

  private readonly drag = (x: number, y: number, id: number): void => {
    if (!this.isAllowed || id !== this.finger) return;
    this.follow(x, y);
    if (this.isCarGrabbed && this.travel > TAP_TRAVEL) this.moveCar(x, y);
  };

  private readonly release = (x: number, y: number, id: number): void => {
    if (!this.isAllowed || id !== this.finger) return;
    this.finger = undefined;
    this.isCarGrabbed = false;
    this.controller.changeInteractivity(true);
    this.follow(x, y);
    const isTap = this.isTapArmed && this.travel < TAP_TRAVEL;
    this.isTapArmed = false;
    if (isTap && this.isCarAt(x, y)) this.reactions.onTap();
  };

  private follow(x: number, y: number): void {
    this.point.set(x, y);
    this.travel += this.point.distanceTo(this.last);
    this.last.copy(this.point);
  }

  /** Points a ray from the eye; the region counts downwards. */
  private aim(x: number, y: number): void {
    const { camera } = this.controller;
    camera.updateMatrixWorld();
    this.raycaster.setFromCamera(this.point.set(x, -y), camera);
  }

  private isCarAt(x: number, y: number): boolean {
    const { root } = this.controller.car;
    // A car of another quality is a new tree below the same root.
    if (this.boxes[0]?.parent !== root) root.add(...this.boxes);
    root.updateMatrixWorld();
    this.aim(x, y);
    return this.raycaster.intersectObjects(this.boxes, false).length > 0;
  }

  private moveCar(x: number, y: number): void {
    this.aim(x, y);
    const spot = this.raycaster.ray.intersectPlane(GROUND, this.spot);
    if (!spot) return;
    spot.clampLength(0, REACH);
    this.controller.car.root.position.setX(spot.x).setZ(spot.z);
    this.controller._view3dChanged = true;
    this.reactions.onMove();
  }
}
