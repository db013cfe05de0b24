/*
 * Keeps the garage's scene objects and decides which car stands behind which door. Building adds a
 * billboard and a door for each place of the layout; filling then takes the cars one by one, gets
 * a picture of each from `CarPictures`, puts it behind the door and at last loads the kept car
 * again. Choosing a door closes it, loads its car and reopens the door of the car that was out.
 * Filling and choosing both outlast the call, so each compares the cubbies array it began with to
 * the field, which removal replaces.
 */
import {
  Frustum,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  Sphere,
  type Texture,
} from 'three';
import type { CarRecord } from '../../car-types';
import { CubbyDoor } from '../../contraptions/CubbyDoor';
import { InteractiveRegionButtonHitTesterClosest } from '../../ui/controllers/InteractiveRegionButtonHitTesterClosest';
import { hashCar } from '../../util/hashes';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CarPictures } from './CarPictures';
import { DoorNames } from './DoorNames';
import { BILLBOARD, type CubbyPlace, cubbyPlaces, DOOR_WIDTH } from './layout';

type Done = () => void;

interface Cubby {
  place: CubbyPlace;
  billboard: Mesh<PlaneGeometry, MeshBasicMaterial>;
  door: CubbyDoor;
  /** Of the car behind the door when its picture was asked for: showing a car completes its record. */
  look?: string;
}

/** A round hall with the user's cars behind its doors; choosing a door brings out the car. */
export class GarageHall {
  /** Whether choosing a door brings out its car. */
  isOpenToChoice = true;
  /** Presses that began on the side bar or its menu button are kept from the doors. */
  isSideBarChecked = false;
  private cubbies: Cubby[] = [];
  /** Doors that can be chosen; the hit tester works on this very list. */
  private readonly openDoors: CubbyDoor[] = [];
  /** The one whose car stands in the middle. */
  private outDoor?: CubbyDoor;
  private isBusy = false;
  private wantsHits = false;
  private names?: DoorNames;
  private hitTester?: InteractiveRegionButtonHitTesterClosest;
  private readonly pictures: CarPictures;
  private readonly billboardGeometry = new PlaneGeometry(BILLBOARD.width, BILLBOARD.height);
  private readonly frustum = new Frustum();
  private readonly projection = new Matrix4();
  private readonly sphere = new Sphere();

  constructor(private readonly controller: ViewsAndUI) {
    this.pictures = new CarPictures(controller);
  }

  get isBuilt(): boolean {
    return this.cubbies.length > 0;
  }

  build(): void {
    if (this.isBuilt) return;
    const { controller } = this;
    const { sceneCarAndEnvironment: scene, environment, paths } = controller;
    const texturePath = `${paths.environment}textures/garage/door.2.jpg`;
    environment.hotSpotsProhibited = true;
    controller.onInteractivityChangedSignal.add(this.updateHitTesting);
    this.cubbies = cubbyPlaces.map((place, i) => {
      const billboard = new Mesh(this.billboardGeometry, new MeshBasicMaterial({ transparent: true }));
      billboard.name = `billboard${i}`;
      billboard.visible = false;
      billboard.position.set(...place.billboard);
      const door = new CubbyDoor({ texturePath, doorNumber: i + 1 });
      door.name = `door${i}`;
      door.position.set(...place.door);
      door.scale.set(DOOR_WIDTH, place.doorHeight, 1);
      for (const object of [billboard, door]) {
        object.rotation.y = place.facing;
        scene.add(object);
        // `changed` may test the doors before a render has updated their matrices, and it reads
        // the bounding sphere computed below without checking that there is one.
        object.updateMatrixWorld();
      }
      door.geometry.computeBoundingSphere();
      this.addHooks(door);
      return { place, billboard, door };
    });
    // Made by the first build only and kept through removal, so a rebuilt hall goes on with the
    // same tooltip and hit tester.
    if (!this.names) {
      this.names = new DoorNames(controller);
      this.hitTester = new InteractiveRegionButtonHitTesterClosest(
        // It hears after the buttons over the hall.
        controller.renderRegionRightFramedSquare,
        controller.camera,
        this.openDoors,
      );
      // The hall can be turned wherever a finger takes it.
      this.hitTester.tapsOnly = controller.mobile;
    }
    this.setHitTesting(true);
  }

  /** Takes a picture of every car that has none yet, and then brings back the one that was there. */
  fill(given: CarRecord[], progress: (share: number) => void, done: Done = () => {}): void {
    const { controller } = this;
    const { Renderer } = controller;
    this.build();
    controller.garageVisible = true;
    this.outDoor = undefined;
    const { cubbies } = this;
    const cars = given.slice(0, cubbies.length);
    const current = Renderer.getCurrentCar();
    // A current car with an id comes back with its own record; otherwise the first of the list
    // does, and with an empty list none.
    const kept = current?.id ? current.toRecord() : cars[0];
    for (const { door } of cubbies.slice(0, cars.length)) door.changeLight(true, smoothly);

    const finish = () => {
      this.pictures.putCarBack();
      controller._view3dChanged = true;
      done();
      // After a removal the doors are disposed of and must not be touched. Otherwise the doors
      // past the last car are emptied, since an earlier, longer fill may have left cars there.
      if (cubbies !== this.cubbies) return;
      for (const { door } of cubbies.slice(cars.length)) {
        this.setSelectable(door, false);
        door.car = undefined;
        door.close(smoothly);
        door.changeLight(false, smoothly);
      }
    };
    // The answer for one car starts the next, so the cars are loaded one at a time. Three cars
    // report 0, 1/3, 2/3 and then 1; an empty list goes straight to 1 without dividing by zero.
    const next = (k: number) => {
      const record = cars[k];
      // A user who leaves meanwhile still gets the car back.
      if (!record || cubbies !== this.cubbies) {
        progress(1);
        const end = () => controller.deferRenderTask(finish);
        if (kept) Renderer.changeCar(kept, false, end);
        else end();
        return;
      }
      progress(k / cars.length);
      const cubby = cubbies[k]!;
      cubby.look = hashCar(record);
      this.pictures.get(cubby.look, record, cubby.place, (picture) => {
        if (cubbies === this.cubbies) {
          this.putBehindDoor(cubby, record, kept);
          this.showPicture(cubby, picture);
        }
        // Goes on even when the hall is gone, because only the end of the run brings back the car
        // and calls `done`.
        next(k + 1);
      });
    };
    next(0);
  }

  /** Gives the doors the latest records of their cars; false when the hall must be filled anew for these. */
  update(cars: CarRecord[]): boolean {
    const { cubbies, outDoor } = this;
    const current = this.controller.Renderer.getCurrentCar();
    if (!current?.id) return false;
    const isSame = ({ door, look }: Cubby, i: number) => {
      const car = cars[i];
      if (!car || !door.car) return car === door.car;
      // The current car must belong to the door marked as out, and to no other: if car 2 is
      // current while door 1 is marked, the hall no longer fits.
      if (car.id !== door.car.id || (car.id === current.id) !== (door === outDoor)) return false;
      return car === door.car || hashCar(car) === look;
    };
    // All doors are compared before one is changed, so a refusal leaves the hall as it was. Cars
    // beyond the last door are not compared.
    if (!cubbies.every(isSame)) return false;
    cubbies.forEach(({ door }, i) => {
      door.car = cars[i];
    });
    return true;
  }

  remove(): void {
    if (!this.isBuilt) return;
    const { controller } = this;
    this.setHitTesting(false);
    this.names?.clear();
    for (const { billboard, door } of this.cubbies) {
      controller.sceneCarAndEnvironment.remove(billboard, door);
      // The picture is not disposed of with the material, as the cache may hand it out again; the
      // geometry is shared by all billboards and stays too.
      billboard.material.dispose();
      door.dispose();
    }
    this.cubbies = [];
    // Emptied in place, because the hit tester holds this array and would not see a new one.
    this.openDoors.length = 0;
    this.outDoor = undefined;
    // An exchange cut short by the removal returns before it clears this flag; left set, it would
    // make a rebuilt hall ignore every choice.
    this.isBusy = false;
    controller.garageVisible = false;
    controller.onInteractivityChangedSignal.remove(this.updateHitTesting);
    controller.environment.hotSpotsProhibited = false;
  }

  /** Doors out of sight keep their change until they come into view. */
  changed(): boolean {
    const { camera } = this.controller;
    this.projection.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
    this.frustum.setFromProjectionMatrix(this.projection);
    let hasChanged = this.names?.changed() ?? false;
    for (const { door } of this.cubbies) {
      // The radius grows by the door's largest scale, its width, so the test errs towards counting
      // a door as in view. It comes before `door.changed()`, which must not be asked for doors out
      // of view.
      this.sphere.copy(door.geometry.boundingSphere!).applyMatrix4(door.matrixWorld);
      if (this.frustum.intersectsSphere(this.sphere) && door.changed()) hasChanged = true;
    }
    return hasChanged;
  }

  getObjects(): Object3D[] {
    return [...this.cubbies.map(({ billboard }) => billboard), ...this.cubbies.map(({ door }) => door)];
  }

  private putBehindDoor({ door }: Cubby, car: CarRecord, kept?: CarRecord): void {
    door.car = car;
    // A car without an id counts as out too. When car 1 of 1, 2 and 3 is kept, door 1 closes and
    // cannot be chosen, while 2 and 3 open.
    const isOut = !car.id || car.id === kept?.id;
    this.setSelectable(door, !isOut);
    if (isOut) {
      this.outDoor = door;
      door.close(smoothly);
    } else {
      door.open(smoothly);
    }
  }

  private showPicture({ billboard }: Cubby, texture: Texture | null): void {
    billboard.material.map = texture;
    // Going from no map to a map changes the shader, which three.js rebuilds only when told.
    billboard.material.needsUpdate = true;
    billboard.visible = texture !== null;
  }

  private setSelectable(door: CubbyDoor, isSelectable: boolean): void {
    if (isSelectable) this.hitTester?.add(door);
    else this.hitTester?.remove(door);
  }

  private setHitTesting(isOn: boolean): void {
    this.wantsHits = isOn;
    this.updateHitTesting();
  }

  /**
   * The hall's own wish is remembered in `wantsHits`, so the app becoming interactive during an
   * exchange does not switch the doors back on. As an arrow field it is one fixed function, which
   * the signal can both add and remove.
   */
  private readonly updateHitTesting = () =>
    this.hitTester?.setState(this.wantsHits && this.controller.interactive);

  private addHooks(door: CubbyDoor): void {
    door.onSelect = () => this.select(door);
    door.onOver = () => this.names?.show(door);
    door.onOut = () => this.names?.leave();
    door.onPress = () => this.names?.hide();
  }

  private isMeantForSideBar(): boolean {
    const { pointers, renderRegionLeft, desktopHamburgerOver } = this.controller;
    const { isDown, downX } = pointers.mouse;
    return isDown && (downX < renderRegionLeft.width || Boolean(desktopHamburgerOver));
  }

  private select(door: CubbyDoor): void {
    const { controller, cubbies } = this;
    const { car } = door;
    if (!car || !this.isOpenToChoice || this.isBusy) return;
    if (this.isSideBarChecked && this.isMeantForSideBar()) return;
    if (!controller.mayChangeCar()) return;
    // Everything that can refuse the choice comes before this; from here until `finish` no second
    // choice gets through.
    this.isBusy = true;
    this.setHitTesting(false);
    this.setSelectable(door, false);
    const previous = this.outDoor;
    this.outDoor = door;
    controller.onGarageDoorSelectSignal.dispatch();
    const finish = () => {
      // If the hall was removed meanwhile, its state is reset already, and a hall built since must
      // not be switched by this old exchange.
      if (cubbies !== this.cubbies) return;
      this.setHitTesting(true);
      this.isBusy = false;
    };
    // The car changes only once its door has shut, and choices are taken again only once the
    // previous door has opened. Without a previous car there is no door to wait for.
    door.close(() =>
      controller.Renderer.changeCar(car, true, () => {
        controller.onGarageCarLoadSignal.dispatch(car);
        if (previous?.car && cubbies === this.cubbies) {
          this.setSelectable(previous, true);
          previous.open(finish);
        } else {
          finish();
        }
      }),
    );
  }
}
