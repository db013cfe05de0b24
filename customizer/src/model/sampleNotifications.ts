/*
 * Holds made-up notifications in the form of the app server's records, all about one sample car,
 * so that their display can be tried with fixed data.
 */
import type { NotificationRecord } from './records';

/**
 * Shared by all the samples, not copied for each: a change made to it through one record shows in
 * the others.
 */
const originalCar = { id: 1, pk: 1, name: 'Sample', model: 'duxel' };
/**
 * Called twice with 900_001 and "Ada", this gives two separate records with the same id.
 */
const copied = (id: number, firstName: string): NotificationRecord => ({
  id,
  notificationType: 'car-copied',
  messageData: {
    originalCar,
    newCar: { ...originalCar, id: 2 },
    sourceUser: { id: 2, first_name: firstName, last_name: 'Sample' },
  },
});

/** One of each kind, for looking at without waiting for anything to happen. */
export const sampleNotifications: NotificationRecord[] = [
  copied(900_001, 'Ada'),
  copied(900_001, 'Ada'),
  copied(900_002, 'Ben'),
  { id: 900_003, notificationType: 'car-top15', messageData: { originalCar } },
  {
    id: 900_004,
    notificationType: 'car-dealership-nearby',
    messageData: {
      originalCar,
      results: [
        {
          PACode: '00001',
          Name: 'Sample Motors',
          Latitude: 48.137,
          Longitude: 11.575,
          Address: { Street1: '1 Sample Street', City: 'Munich', State: 'BY', PostalCode: '80331' },
          Phone: '555-0100',
          VehicleSearch: { bodyStyleMatch: true, exteriorColorMatch: true, wheelMatch: false },
        },
      ],
    },
  },
];
