import { MultiCallback } from '../../util/MultiCallback';
import type { AppNotification } from '../account/UserData';
import type { ViewsAndUI } from '../ViewsAndUI';

/** A server that has not sent its pictures after so many seconds is not waited for. */
const PATIENCE = 5;
/** Stands for the cars of messages that are about none. */
const ANY_CAR = 100;

/** Which car a message is about. */
function carIdOf({ type, data }: AppNotification): number {
  const { originalCar, newCar } = data.serverMessageData ?? {};
  if (type === 'car-copied' || type === 'car-top15') return originalCar?.pk ?? ANY_CAR;
  if (type === 'car-added') return newCar?.pk ?? ANY_CAR;
  return ANY_CAR;
}

/** The cars that messages are about, each asked for once. */
export class NotificationPictures {
  private readonly addresses = new WeakMap<AppNotification, string>();

  constructor(private readonly controller: ViewsAndUI) {}

  get(notification: AppNotification): string | undefined {
    return this.addresses.get(notification);
  }

  load(then: () => void): void {
    const { addresses } = this;
    const { dataProvider, userData, paths } = this.controller;
    const missing = [...userData.notifications].filter((notification) => !addresses.has(notification));
    if (!missing.length) {
      then();
      return;
    }
    const all = new MultiCallback(then, PATIENCE);
    all.reserveMany(missing.length);
    for (const notification of missing) {
      const arrive = all.another();
      addresses.set(notification, paths.defaultCarImage);
      dataProvider.loadCarById(carIdOf(notification), (_error, car) => {
        if (car?.images?.small) addresses.set(notification, car.images.small);
        arrive?.();
      });
    }
  }
}
