/*
 * Builds the addresses of a car's pictures as text; nothing is fetched or tested for existence.
 * They come either from the car's own data, through address, or from the file names in a render
 * answer, which need only the folder in front.
 */
import type { CarImages } from '@talvino/renderer/car-types';
import { IMAGE_SIZES, settings } from '../settings';
import type { SavedCar } from './records';

export type PictureKind = 'car' | 'capture';
type PicturedCar = Pick<SavedCar, 'id' | 'imageID' | 'captureImageID' | 'defaultCarImage'>;

export interface RenderAnswer {
  status?: string;
  error?: string;
  destination: PictureKind;
  filenames: Partial<Record<keyof CarImages, string>>;
}

const forEachSize = <T>(picture: (size: keyof CarImages) => T) => ({
  small: picture('small'),
  medium: picture('medium'),
  large: picture('large'),
});

function address(car: PicturedCar, kind: PictureKind, size: keyof CarImages): string {
  const version = kind === 'car' ? car.imageID : car.captureImageID;
  const name = `${settings.CLOUD_URL}/${kind}/${car.id}_${IMAGE_SIZES[size]}`;
  // A 'car' picture with id 12 and imageID 7 ends in /car/12_, the entry of IMAGE_SIZES, then
  // _7.jpg. A new version thus gets a new address.
  if (version) return `${name}_${version}.jpg`;
  // A car with an empty id has no file name of its own and shows its default picture, if it has
  // one.
  return car.id === '' ? (car.defaultCarImage ?? '') : `${name}.jpg`;
}

export const getDefaultCarImage = (edition: string): string =>
  `${settings.CLOUD_URL}/defaults/car-select-${edition}.jpg`;

export const getImageURLsFromCarData = (car: PicturedCar, kind: PictureKind): CarImages =>
  forEachSize((size) => address(car, kind, size));

/** Where the server has put the pictures that it was sent; without an answer there are none. */
export const getImagesFromCaptureResponse = (answer?: RenderAnswer): CarImages =>
  forEachSize((size) => {
    const file = answer?.filenames[size];
    // A size without a file gives null, where address would give an empty string.
    return file ? `${settings.CLOUD_URL}/${answer.destination}/${file}` : null;
  });

export const getImageURLFromNotificationCarData = (car: PicturedCar): string => address(car, 'car', 'medium');
