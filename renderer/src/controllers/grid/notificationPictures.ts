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
  const car = type === 'car-added' ? newCar : originalCar;
  return car?.pk ?? ANY_CAR;
}

const addresses = new WeakMap<AppNotification, string>();

/** The car that a message is about, once it has been loaded. */
export const getNotificationPicture = (notification: AppNotification): string | undefined =>
  addresses.get(notification);

/** Asks once for each car that messages are about. */
export function loadNotificationPictures(controller: ViewsAndUI, then: () => void): void {
  const { dataProvider, userData, paths } = controller;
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
