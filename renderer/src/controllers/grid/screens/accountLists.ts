/*
 * Turns cars, notifications, login choices and dealers into cells for the grid. The lists are made
 * from the controller's data at the moment of the call, so a change shows only when a list is
 * asked for again. Cars become picture cells and dealers text cells through the shared item
 * helpers, while login choices and notifications are put together here. Pictures of notifications
 * are only looked up, so `loadNotificationPictures` has to run beforehand for them to appear.
 */
import type { CarRecord } from '../../../car-types';
import type { CellData, DealerCell } from '../../../grid/types';
import { colors } from '../../../ui/colors';
import type { AppNotification } from '../../account/UserData';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { getNotificationPicture } from '../notificationPictures';
import { pictureItem, textItem } from './items';

/** Rows that fill the screen: fewer notifications are followed by empty ones. */
const NOTIFICATION_ROWS = 4;
const EMAIL_GRAY = 0x595959;
/**
 * Takes out whole tags and leaves the text between them: `<b>New</b> car` becomes `New car`.
 */
const MARKUP = /<[^>]*>/g;

/** The user's cars and messages, other people's cars, and dealers. */
export function accountLists(controller: ViewsAndUI) {
  const asset = (path: string) => controller.paths.assets + path;
  const carItem = (car: CarRecord, index: number): CellData<CarRecord> => ({
    ...pictureItem(car, index),
    labels: [car.name.toUpperCase()],
  });

  return {
    getDataCommunity: (): CellData<CarRecord>[] => controller.dataProvider.getCarsInCommunity().map(carItem),

    // Names keep their own case here, unlike in the lists made with `carItem`.
    getDataGarage: (): CellData<CarRecord>[] =>
      controller.dataProvider
        .getCarsInGarage()
        .map((car, i) => ({ ...pictureItem(car, i), labels: [car.name] })),

    /** As the race's garage was searched, the newest first. */
    getDataGameGarage: (): CellData<CarRecord>[] =>
      controller.dataProvider
        .getCarsInGarageForGrid()
        .toSorted((a, b) => (b.dateAdded ?? '').localeCompare(a.dateAdded ?? ''))
        .map(carItem),

    // The keys name the cells and the values the picture files: `customize` shows
    // `images/carthumbnails/x.jpg`.
    getDataTest: (): CellData[] =>
      Object.entries({ dashboard: '1', customize: 'x', extras: '3', car3D: '4', garage3D: '5' }).map(
        ([name, picture], i) => pictureItem({ name, url: asset(`images/carthumbnails/${picture}.jpg`) }, i),
      ),

    getDataLoginOptions: (): CellData<{ color: number }>[] => [
      {
        cellDecorator: 'jpeg',
        name: 'facebook',
        labels: ['LOGIN USING\nFACEBOOK'],
        data: { color: colors.facebookBlue.hex },
        url: asset('images/login/icon-facebook.png'),
      },
      {
        cellDecorator: 'jpeg',
        name: 'email',
        labels: ['LOGIN USING\nEMAIL'],
        data: { color: EMAIL_GRAY },
        url: asset('images/login/icon-email.png'),
      },
    ],

    getDataNotifications(): CellData<AppNotification>[] {
      const { notifications } = controller.userData;
      const white = asset('images/white.png');
      // Until a picture has been asked for the lookup gives undefined, and the default car stands
      // in.
      const rows: CellData<AppNotification>[] = [...notifications].map((notification, i) => ({
        cellDecorator: 'jpeg',
        name: `notification ${i}`,
        labels: [notification.messageShort.replace(MARKUP, '')],
        data: notification,
        url: getNotificationPicture(notification) ?? controller.paths.defaultCarImage,
        notFoundImagePath: white,
      }));
      // One notification is followed by three empty rows, four or more by none. Empty rows carry
      // no `data`, so whoever handles a chosen cell must allow for that.
      while (rows.length < NOTIFICATION_ROWS) {
        rows.push({ cellDecorator: 'jpeg', name: 'notificationEmpty', labels: [''], url: white });
      }
      return rows;
    },

    getDataDealerships: (): CellData<DealerCell>[] =>
      controller.dataProvider.getDataDealerships().map(textItem),
    getDataDealershipSummary: (): CellData<DealerCell>[] =>
      controller.dataProvider.getDataDealershipSummary().map(textItem),
  };
}
