/*
 * Fetches the user's notifications from the app server and keeps the open ones in one list that
 * all importers share. Each loaded record goes through tryToReceive, which skips known ids, adds
 * what its type needs, builds the notification and announces it with newSignal. Marking one as
 * read asks the server first, and only a success takes it off the list. The select builder and the
 * current car have to be set before records arrive, because notifications are built with what is
 * there at that moment.
 */
import { host } from '@talvino/host/host';
import { hasUrlParameter } from '@talvino/renderer/util/url-parameters';
import { Signal } from '@talvino/signal';
import { callServer, type ServerAnswer, staysSame } from './appServer';
import type { Car } from './Car';
import { Notification, type RawNotification } from './Notification';
import type { DealerRecord, NotificationMessageData, NotificationRecord } from './records';
import { sampleNotifications } from './sampleNotifications';

/** A notification of the server, with all that its screens read. */
export interface ServerNotification extends RawNotification {
  serverMessageData: NotificationMessageData;
  dealershipCars?: DealerRecord[];
}

/** Says what happens when a notification is chosen. */
export interface OnSelectBuilder {
  build(notification: RawNotification): void;
}

/**
 * An empty results list still wins over extras, which count only when results is null or
 * undefined.
 */
const dealersOf = ({ results, extras }: NotificationMessageData) => results ?? extras ?? [];

/** What belongs to a notification of each type, beside what all of them have. */
const byType = new Map<string, (data: NotificationMessageData) => Partial<ServerNotification>>([
  [
    'car-copied',
    ({ sourceUser }) => ({
      userName: sourceUser && `${sourceUser.first_name} ${sourceUser.last_name}`,
      justSeeToMarkAsRead: true,
    }),
  ],
  ['car-top15', () => ({ justSeeToMarkAsRead: true })],
  [
    'car-dealership-nearby',
    (data) => {
      const dealers = dealersOf(data);
      // The number of dealers picks the type: 0 keeps 'car-dealership-nearby' and 1 gives
      // 'dealershipMatchOne'. For 3 the lookup yields undefined, and the next line falls back on
      // 'dealershipMatchMany'. This type replaces the record's own, as create spreads the details
      // last.
      const type = { 0: 'car-dealership-nearby', 1: 'dealershipMatchOne' }[dealers.length];
      return { type: type ?? 'dealershipMatchMany', totalCars: dealers.length, dealershipCars: dealers };
    },
  ],
]);

/** What the app server tells the user, each thing once. */
class NotificationList {
  /**
   * Additions and removals change this array in place, and only clear puts a new one here. load
   * relies on that to notice a logout, so replacing the array elsewhere would make it drop a valid
   * answer.
   */
  notifications: Notification[] = [];
  readonly newSignal = new Signal<[Notification]>();
  readonly readSignal = new Signal<[Notification]>();
  readonly clearedSignal = new Signal();

  private onSelectBuilder?: OnSelectBuilder;
  private currentCar?: Pick<Car, 'getImageURLFromNotificationCarData'>;
  /** Read, or of an unknown kind. A list that was asked for before still has them. */
  private readonly settledIds = new Set<number>();

  setNotificationOnSelectBuilder(builder: OnSelectBuilder): void {
    this.onSelectBuilder = builder;
  }

  /** It knows where the pictures of cars lie. */
  setCurrentCar(car: Pick<Car, 'getImageURLFromNotificationCarData'>): void {
    this.currentCar = car;
  }

  load(callback: (error?: Error) => void = () => {}): void {
    // Each logout begins a new list.
    const isSameUser = staysSame(() => this.notifications);
    callServer<{ objects?: NotificationRecord[] }>(
      '/api/v1/my_notification/?limit=0',
      {},
      (error, answer) => {
        // An answer without a list of objects counts as a failure too, even when the call itself
        // reported no error.
        if (error || !Array.isArray(answer?.objects)) {
          console.error('Failed to load notification data.');
          callback(error ?? new Error('Failed to load notification data.'));
          return;
        }
        const isDebugging = hasUrlParameter('debugCustomizerNotifications');
        const records = isDebugging ? [...answer.objects, ...sampleNotifications] : answer.objects;
        // After a logout the records are dropped, but the callback still runs without an error.
        if (isSameUser()) for (const record of records) this.tryToReceive(record);
        callback();
      },
    );
  }

  clear(): void {
    // The settled ids stay, so what was read before the logout is not received again.
    this.notifications = [];
    this.clearedSignal.dispatch();
  }

  /** One that cannot be read or put into words must not cost the others. */
  private tryToReceive(record: NotificationRecord): void {
    try {
      this.receive(record);
    } catch (error) {
      console.error('A notification is left out.', error);
    }
  }

  private receive(record: NotificationRecord): void {
    const { id } = record;
    // Each load may bring the same records again. Skipping ids that are listed or settled keeps
    // newSignal from announcing one twice.
    if (this.notifications.some((held) => held.id === id) || this.settledIds.has(id)) return;
    const details = byType.get(record.notificationType);
    if (!details) {
      // Settling the id means that the host hears of this record once and not at every load.
      this.settledIds.add(id);
      host.message('Unknown notification');
      return;
    }
    const notification = this.create(record, details(record.messageData));
    // Listed before the signal goes out, so listeners already find it in notifications.
    this.notifications.push(notification);
    this.newSignal.dispatch(notification);
  }

  private create(record: NotificationRecord, details: Partial<ServerNotification>): Notification {
    const { id, notificationType, messageData } = record;
    const { originalCar } = messageData;
    const raw: ServerNotification = {
      id,
      type: notificationType,
      carName: originalCar?.name,
      image: originalCar && this.currentCar?.getImageURLFromNotificationCarData(originalCar),
      serverMessageData: messageData,
      markAsRead: () => this.markAsRead(id),
      ...details,
    };
    // Has to run before the constructor, which copies onSelect out of raw: one that is put there
    // later would not reach the notification.
    this.onSelectBuilder?.build(raw);
    return new Notification(raw);
  }

  private markAsRead(id: number): void {
    callServer<ServerAnswer>(
      '/api/v1/my_notification/mark_as_read/',
      { method: 'POST', json: { id } },
      (error, answer) => {
        if (error || answer?.status !== 'success') {
          console.error('Failed to update notification.', answer);
          return;
        }
        // Settled even if the list no longer holds it, so that an answer already on its way cannot
        // bring it back. After a failure the id is not settled and the notification stays listed.
        this.settledIds.add(id);
        const index = this.notifications.findLastIndex((held) => held.id === id);
        // The test for -1 matters: splice(-1, 1) would take out the last notification instead.
        const [notification] = index < 0 ? [] : this.notifications.splice(index, 1);
        if (notification) this.readSignal.dispatch(notification);
      },
    );
  }
}

export const NotificationData = new NotificationList();
