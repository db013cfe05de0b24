import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { Interactions } from './common/Interactions';
import { PositionCar, RotateCamera, RotateCar } from './common/steps';

/** How to place the car in a street. */
export class StreetView extends Interactions {
  constructor({ controller }: { controller: ViewsAndUI }) {
    super({ controller, guiClasses: { RotateCar, PositionCar, RotateCamera } });
  }
}
