import { Mesh, type Object3D } from 'three';
import { Car } from './Car';

/** Show the rubber and the brakes: it cannot be seen whether they turn. */
const STATIONARY = ['tires', 'brakes-rear', 'brakes-front'];

/** The user's own car, in its low quality. */
export class PlayerCar extends Car {
  /** Behind the curtain parts still come and go, and the loader finds only those that the race has not moved. */
  protected override isReady(): boolean {
    return !this.controller.preloader.visible && super.isReady();
  }

  protected findWheelMeshes() {
    const stationary = STATIONARY.flatMap((name) => this.findShown(name));
    return {
      spinning: this.findShown('wheels'),
      // A part that could not be had has left its place empty.
      stationary: stationary.filter((object) => object instanceof Mesh),
    };
  }

  /** The meshes of the design that the car has on. */
  private findShown(name: string): Object3D[] {
    const designs = this.rootMesh.getObjectByName(name)?.children ?? [];
    const shown = designs.find(
      (design) => design.visible && design.children.some((child) => child instanceof Mesh),
    );
    return [...(shown?.children ?? [])];
  }

  protected turn(object: Object3D, angle: number): void {
    object.rotation.z = angle;
  }

  protected raise(object: Object3D, height: number): void {
    object.position.y = height;
  }
}
