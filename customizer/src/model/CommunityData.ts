import { Signal } from '@talvino/signal';
import { readEach } from '../util/readEach';
import { Car } from './Car';
import type { SavedCar } from './records';
import { User } from './User';

export class CommunityCar extends Car {
  /** Whose car it is. */
  userData = new User();
}

/** Other people's cars, as they were listed last. */
class CommunityList {
  cars: CommunityCar[] = [];
  /** How many the server has for the same question. */
  total = 0;
  readonly onDataSignal = new Signal<[cars: Car[]]>();

  init(records: SavedCar[], total: number): void {
    this.total = total;
    this.cars = readEach(records, (record) => {
      const car = new CommunityCar(record);
      if (typeof car.user === 'object') car.userData = new User(car.user);
      return car;
    });
    this.onDataSignal.dispatch(this.cars);
  }
}

export const CommunityData = new CommunityList();
