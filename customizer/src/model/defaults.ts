import { carDefaults } from './Car';
import { notificationDefaults } from './Notification';
import { User } from './User';

/** What cars, users and notifications hold where their records are silent. */
export const defaults = {
  Car: carDefaults,
  User: { ...new User() },
  Notification: notificationDefaults,
};
