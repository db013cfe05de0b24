import type { CarImages } from '@talvino/renderer/car-types';

/** A part as a saved car holds it: everything else comes from the catalogue. */
export interface PartRef {
  _id?: string | null;
  customData?: object | string;
}

/** A saved car as the app server returns it. */
export interface SavedCar {
  id?: number | '';
  name?: string;
  model?: string;
  /** A map of parts by category, as text or, in records that the app builds, as it is. */
  parts?: string | object;
  licensePlate?: string | object;
  /** Versions of the stored pictures; absent until there are some. */
  imageID?: number | string;
  captureImageID?: number | string;
  user?: UserRecord | string;
  public?: boolean;
  copyable?: boolean;
  shares?: number;
  environment?: { slug?: string };
  defaultCarImage?: string;
  images?: CarImages;
  captureImages?: CarImages;
  // Only in records that the app keeps for itself.
  creationKey?: string;
  currentCarHash?: string;
}

/** A user as the app server returns it. */
export interface UserRecord {
  id?: number | string;
  resource_uri?: string;
  first_name?: string;
  last_name?: string;
  email?: string;
  profile_image?: string;
  wins?: number;
  losses?: number;
  badges?: number;
  cars?: SavedCar[];
  totalCars?: number;
  currentCar?: SavedCar | null;
  socialPlatform?: string | null;
  /** The player's game record, as text. */
  game_custom_data?: string;
}

export interface DealerRecord {
  PACode: string;
  Name: string;
  Latitude: number;
  Longitude: number;
  Address: { Street1: string; City: string; State: string; PostalCode: string };
  Phone: string;
  VehicleSearch?: VehicleSearch;
}

export interface VehicleSearch {
  Counts?: { Matching?: number | string };
  Vehicles?: { Vehicle?: InventoryVehicle | InventoryVehicle[] };
  bodyStyleMatch?: boolean;
  trimMatch?: boolean;
  exteriorColorMatch?: boolean;
  wheelMatch?: boolean;
}

export interface InventoryVehicle {
  Trim: { ID: string };
  ImageToken: string;
}

/** A notification as the app server returns it. */
export interface NotificationRecord {
  id: number;
  notificationType: string;
  messageData: NotificationMessageData;
}

export interface NotificationMessageData {
  originalCar?: SavedCar & { pk?: number };
  newCar?: SavedCar;
  sourceUser?: UserRecord;
  /** The dealers nearby; older answers call them `extras`. */
  results?: DealerRecord[];
  extras?: DealerRecord[];
}
