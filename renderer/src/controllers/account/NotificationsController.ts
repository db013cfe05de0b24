/*
 * Looks up entries of the user's live notification list by id and takes them off as read; removal
 * from that list is what sets off the new count.
 */
import type { ViewsAndUI } from '../ViewsAndUI';
import type { AppNotification } from './UserData';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    notificationsController: NotificationsController;
  }
}

export class NotificationsController {
  constructor(private readonly controller: ViewsAndUI) {}

  getNotificationById(id: AppNotification['id']): AppNotification | undefined {
    const matches = this.controller.userData.notifications.filter((notification) => notification.id === id);
    // No match and several matches both end in the error and undefined. The comparison is strict,
    // so id 1 does not match "1".
    if (matches.length === 1) return matches[0];
    console.error('How can there not be one matched notification for this id?');
    return undefined;
  }

  /** Takes the notification off the list, then tells the server. */
  markAssociatedNotificationAsRead(id: AppNotification['id']): void {
    const notification = this.getNotificationById(id);
    if (!notification) return;
    const { notifications } = this.controller.userData;
    // The entry was just found in this same list, so the index cannot be -1, which would remove
    // the last entry instead.
    notifications.splice(notifications.indexOf(notification), 1);
    notification.markAsRead();
  }
}
