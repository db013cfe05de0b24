/*
 * Turns raw data into a notification whose texts, picture and time are ready to show. The
 * constructor first refuses data without an id, a type or a way to be marked as read, then takes
 * over the values and asks notificationCopy for the three texts by type. Whatever the texts need,
 * such as carName, must therefore be in the raw data before construction.
 */
import type { AppNotification } from '@talvino/renderer/controllers/account/UserData';
import { notificationCopy } from './notificationCopy';

/** What a notification is made from. */
export interface RawNotification {
  id: number | string;
  type: string;
  markAsRead: () => void;
  onSelect?: () => void;
  justSeeToMarkAsRead?: boolean;
  image?: string;
  showFrom?: string | number;
  /** Names that the texts may need. */
  carName?: string;
  userName?: string;
  totalCars?: number;
}

export const notificationDefaults = {
  id: '',
  type: '',
  title: '',
  message: '',
  image: '',
  link: null,
  /** When the model was loaded. */
  timestamp: new Date(),
};

/**
 * A missing showFrom becomes NaN and so an invalid date, just like text that cannot be parsed;
 * both get the default time. That is one shared Date object, so changing it in place would change
 * it for all who hold it.
 */
function timestampOf(showFrom: RawNotification['showFrom']): Date {
  const date = new Date(showFrom ?? Number.NaN);
  return Number.isNaN(date.getTime()) ? notificationDefaults.timestamp : date;
}

/** Something that the app has to tell the user. */
export class Notification implements AppNotification {
  readonly id: number | string;
  readonly type: string;
  readonly title: string;
  readonly message: string;
  readonly messageShort: string;
  readonly image: string;
  readonly timestamp: Date;
  readonly justSeeToMarkAsRead?: boolean;
  onSelect?: () => void;
  markAsRead: () => void;

  constructor(readonly data: RawNotification) {
    const { id, type, markAsRead } = data;
    // The number 0 passes as an id; a plain test for a falsy value would refuse it.
    if (id === undefined || id === '') throw new Error('Must have an id');
    if (!type) throw new Error('Must have a type');
    if (!markAsRead) throw new Error('Must have a markAsRead method');
    this.id = id;
    this.type = type;
    this.markAsRead = markAsRead;
    this.onSelect = data.onSelect;
    this.justSeeToMarkAsRead = data.justSeeToMarkAsRead;
    this.image = data.image ?? notificationDefaults.image;
    this.timestamp = timestampOf(data.showFrom);
    this.title = notificationCopy.getTitle(type, data);
    this.message = notificationCopy.getMessage(type, data);
    this.messageShort = notificationCopy.getMessageShort(type, data);
  }
}
