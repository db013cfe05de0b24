import { Signal } from '@talvino/signal';
import type { Object3D } from 'three';
import type { CarRecord } from '../../car-types';
import type { ViewsAndUI } from '../ViewsAndUI';
import { GarageHall } from './GarageHall';

type Done = () => void;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** From when the hall is being filled until another environment takes its place. */
    garageVisible: boolean;
    onGarageDoorSelectSignal: Signal;
    onGarageCarLoadSignal: Signal<[car: CarRecord]>;
    environmentInitGarage(done: Done): void;
    populateGarage(cars: CarRecord[], progress: (share: number) => void, done?: Done): void;
    /** Whether the hall holds these cars already; what has changed about them unseen is taken over. */
    updateGarage(cars: CarRecord[]): boolean;
    environmentCleanupGarage(): void;
    garageChanged(): boolean;
    /** Pictures, then doors: what hides the car in small views of the hall. */
    getGarageObjects(): Object3D[];
    setAllowChangingCars(allowed: boolean): void;
    /** Whether presses that began on the side bar or its menu button are kept from the doors. */
    setUI(on: boolean): void;
    /** The mouse is on the button that opens the side bar. */
    desktopHamburgerOver?: boolean;
  }
}

export function GarageDecorator(controller: ViewsAndUI): void {
  const hall = new GarageHall(controller);
  Object.assign(controller, {
    garageVisible: false,
    onGarageDoorSelectSignal: new Signal(),
    onGarageCarLoadSignal: new Signal<[car: CarRecord]>(),
    environmentInitGarage(done) {
      hall.build();
      done();
    },
    populateGarage: (cars, progress, done) => hall.fill(cars, progress, done),
    updateGarage: (cars) => hall.update(cars),
    environmentCleanupGarage: () => hall.remove(),
    garageChanged: () => hall.changed(),
    getGarageObjects: () => hall.getObjects(),
    setAllowChangingCars(allowed) {
      hall.isOpenToChoice = allowed;
    },
    setUI(on) {
      hall.isSideBarChecked = on;
    },
  } satisfies Partial<ViewsAndUI>);
}
