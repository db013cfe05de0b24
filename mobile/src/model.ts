import { Geo } from '@talvino/customizer/dealers/Geo';
import { VoskAPI } from '@talvino/customizer/dealers/VoskAPI';
import { toGridCell as layoutCell } from '@talvino/customizer/grid/to-grid-cell';
import {
  CarData,
  CommunityData,
  CurrentCar,
  CurrentUser,
  copy,
  DataLoader,
  Notification,
  NotificationData,
} from '@talvino/customizer/model/index';

/** What the phone's package has of the model, in one record. */
export const model = {
  copy,
  CurrentUser,
  CurrentCar,
  CarData,
  DataLoader,
  CommunityData,
  NotificationData,
  Notification,
  Geo,
  VoskAPI,
  layoutCell,
};
