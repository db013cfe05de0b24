import type { Object3D } from 'three';
import { Car } from './Car';

const WHEELS = ['wheel_fl', 'wheel_fr', 'wheel_rl', 'wheel_rr'];

/** The ghost that drives a recorded race. It is modelled with z upwards. */
export class OpponentCar extends Car {
  protected findWheelMeshes() {
    const spinning = WHEELS.map((name) => this.rootMesh.getObjectByName(name));
    return { spinning: spinning.filter((wheel) => wheel !== undefined), stationary: [] };
  }

  protected turn(object: Object3D, angle: number): void {
    object.rotation.y = -angle;
  }

  protected raise(object: Object3D, height: number): void {
    object.position.z = height;
  }
}
