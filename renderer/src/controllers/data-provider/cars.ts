/*
 * Keeps the garage, the community list and the community car last looked at, and takes the current
 * car through naming, saving and picturing. The lists live in the closure of `carMembers`, while
 * the current car belongs to the renderer and what screens display goes to `userData`. Steps that
 * the model may replace are looked up on `controller.dataProvider` at the time of the call, so a
 * replacement also takes effect inside the longer sequences. Failures travel as the first argument
 * of the callbacks.
 */
import { time } from '@talvino/time';
import type { CarImages, CarPart, CarRecord } from '../../car-types';
import { sequencialAsyncTaskRunner } from '../../util/sequencialAsyncTaskRunner';
import { type FormError, SPECIAL_CHARACTER } from '../account/FormSubmission';
import type { ViewsAndUI } from '../ViewsAndUI';
import { carModels } from './catalogue';
import { answerLate, temporary } from './placeholder';

type Callback = (error?: string) => void;

/** What the save page asks for. */
export interface CarSettingsForm {
  enterAName: string;
  displayCarInCommunity: boolean;
  shareCar: boolean;
}

const NAME_LENGTH = { min: 3, max: 30 };
const STOCK_THUMBNAILS = 89;

/**
 * Reports one kind of problem at a time: empty fields first, then the length of the name, then its
 * characters. An unticked box is `false`, which does not count as empty. A single space does,
 * whereas two spaces get as far as the length check and are too short.
 */
function findFormError(form: CarSettingsForm): FormError | undefined {
  const isEmpty = (value: unknown) => value === undefined || value === null || value === '' || value === ' ';
  const empty = Object.entries(form).filter(([, value]) => isEmpty(value));
  if (empty.length) return { badFields: empty.map(([field]) => field), reason: 'Fill in required fields.' };
  const badName = (reason: string): FormError => ({ badFields: ['enterAName'], reason });
  const { length } = form.enterAName;
  if (length < NAME_LENGTH.min) return badName('Car name must be\nat least 3 characters.');
  if (length > NAME_LENGTH.max) return badName('Car name must be \nno longer than 30 characters.');
  // Names only the first character that is not allowed: `No. 1!` is refused because of its dot.
  const special = SPECIAL_CHARACTER.exec(form.enterAName);
  return special ? badName(`Car name must not use special characters (${special[0]}).`) : undefined;
}

/** The current car, the user's garage and other people's cars. `customizer/src/data-providers.ts` replaces what needs the server. */
export function carMembers(controller: ViewsAndUI) {
  // Held by reference: the getters hand out the same arrays and cars that were put in, so a change
  // made by a caller shows up everywhere.
  let garage: CarRecord[] = [];
  let community: CarRecord[] = [];
  let communityCar: CarRecord | undefined;
  const thumbnail = (i: number) => `${controller.paths.assets}images/carthumbnails/${i}.jpg`;
  const givePictures = (cars: CarRecord[], size: keyof CarImages) =>
    cars.forEach((car, i) => {
      // Writes into the car itself. The picture in the wanted size wins, then an address the car
      // already has, and last a stock picture by position: the fifth car without either gets
      // `4.jpg`.
      car.url = car.images?.[size] || car.url || thumbnail(i);
    });
  // A car that has not been saved may have an empty id, which is passed on as `undefined`.
  const tellCarId = () => controller.userData.changeCarId(controller.Renderer.currentCar?.id || undefined);

  return {
    ...temporary({
      setCarsInGarage(cars: CarRecord[]): void {
        garage = cars;
        givePictures(cars, 'medium');
      },
      getCarsInGarage: (): CarRecord[] => garage,
      getCarsInGarageForGrid(): CarRecord[] {
        const { gameGarageFilter, gameGarageSearch } = controller.userData.data;
        const model = gameGarageFilter.toLowerCase();
        const search = gameGarageSearch.toLowerCase();
        // Both conditions must hold. The model has to match as a whole, with `all` letting every
        // model through, while the search may match any part of the name.
        return garage.filter(
          (car) =>
            (model === 'all' || car.model.toLowerCase() === model) && car.name.toLowerCase().includes(search),
        );
      },
      // Looks at `_id`, not at `id`: a car that has only the latter is not found.
      getCarById: (id: string): CarRecord | undefined => garage.find((car) => '_id' in car && car._id === id),
      getCarModels(): { name: string; url: string }[] {
        return carModels.map(({ name, picture }) => ({ name, url: controller.paths.assets + picture }));
      },
      getDefaultCar: (): CarRecord | undefined => garage[0],

      setCarsInCommunity(cars: CarRecord[]): void {
        // The same array can come twice, as when `generateFakeCommunityData` has stored it and
        // `populate` then hands it over again. Cars added in place to an array that is already
        // stored get no pictures this way; that takes a new array.
        if (cars === community) return;
        community = cars;
        givePictures(cars, 'small');
      },
      getCarsInCommunity: (): CarRecord[] => community,
      setCommunityCarDetailsData(car: CarRecord): void {
        const { userData, paths } = controller;
        // The user may also be missing or be something other than an object. The fields below are
        // then still written, with blanks or the default picture, so that nothing of the previous
        // car's owner stays on the screen.
        const owner = typeof car.user === 'object' ? car.user : undefined;
        userData.changeCommunityCarDetailsCarImage(car.images?.large ?? '');
        userData.changeCommunityCarDetailsCarName(car.name || '');
        userData.changeCommunityCarDetailsCarId(car.id);
        userData.changeCommunityCarDetailsCarCopyable(Boolean(car.copyable));
        userData.changeCommunityCarDetailsUserId(owner?.id ?? '');
        userData.changeCommunityCarDetailsUserImage(owner?.profile_image || paths.defaultUserImage);
        userData.changeCommunityCarDetailsUserFirstName(owner?.first_name ?? '');
        userData.changeCommunityCarDetailsUserLastName(owner?.last_name ?? '');
        communityCar = car;
      },
      getCommunityCarDetailsData: (): CarRecord | undefined => communityCar,
    }),
    generateFakeCommunityData(count = 100): CarRecord[] {
      const cars = Array.from({ length: count }, (_, i): CarRecord => {
        // Starts again when the stock pictures run out: `car 89` has `88.jpg`, and `car 90` has
        // `0.jpg` again.
        const url = thumbnail(i % STOCK_THUMBNAILS);
        const images = { small: url, medium: url, large: url };
        return { id: '', model: 'duxel', environment: { slug: 'tarmac' }, name: `car ${i + 1}`, url, images };
      });
      controller.dataProvider.setCarsInCommunity(cars);
      return cars;
    },

    getCurrentCar: () => controller.Renderer.currentCar,
    isCurrentCarSomeoneElses(): boolean {
      const user = controller.Renderer.currentCar?.user;
      // A car whose owner is unknown, or not given as an object, counts as not someone else's.
      // `typeof null` is `object` too, hence the second check.
      if (typeof user !== 'object' || !user) return false;
      return user.id !== controller.dataProvider.getCurrentUser().id;
    },
    ...temporary({
      getCurrentUser(): { id: number | string; fname?: string; lname?: string; email?: string } {
        return { id: '' };
      },
    }),
    /** Asked before the user counts as logged out: a start without a connection leaves that open. */
    findUser: (callback: () => void): void => callback(),
    /** Asked before the garage opens: other devices may have changed it. */
    renewGarage: (callback: () => void): void => callback(),
    loadCarById(_id: number | string, callback: (error?: string, car?: CarRecord) => void): void {
      answerLate(callback, 'Load car by id not implemented');
    },
    saveCurrentCar(callback: Callback): void {
      answerLate(callback, 'Save not implemented');
    },

    /** Answers after the call has returned, like everything that checks a form. */
    validateCurrentCarSettings(form: CarSettingsForm, callback: (error?: FormError) => void): void {
      time.setTimeout(() => callback(findFormError(form)), 0);
    },
    // Changes the car in place before it is saved, so a save that fails afterwards leaves the new
    // name and flags on it. Without a current car it changes nothing and still reports success.
    commitCurrentCarSettings(form: CarSettingsForm, callback: Callback): void {
      const car = controller.Renderer.currentCar;
      if (car) {
        car.name = form.enterAName;
        car.public = Boolean(form.displayCarInCommunity);
        car.copyable = Boolean(form.shareCar);
        controller.userData.changeCarName(car.name);
        tellCarId();
        controller.Renderer.describeEdition(car.model);
      }
      callback();
    },
    // The order matters: nothing is written to the car before the form has passed, and the picture
    // is made only once the save has succeeded. The first error ends the sequence and reaches
    // `callback`.
    submitCurrentCarSettings(form: CarSettingsForm, callback: (error?: FormError | string) => void): void {
      const { dataProvider } = controller;
      sequencialAsyncTaskRunner<FormError | string>(
        [
          (next) => dataProvider.validateCurrentCarSettings(form, next),
          (next) => dataProvider.commitCurrentCarSettings(form, next),
          (next) =>
            dataProvider.saveCurrentCar((error) => {
              // A new car has its id only now.
              if (!error) tellCarId();
              next(error);
            }),
          (next) => dataProvider.saveRenderOfCurrentCarToImage(next),
        ],
        callback,
      );
    },

    saveRenderOfCurrentCar(_custom: boolean, callback: Callback): void {
      controller.captureImageData(undefined, (picture) => {
        const link = document.createElement('a');
        link.href = picture;
        // Asks the browser to save the picture under this name rather than open it; the link need
        // not be in the document to be clicked.
        link.download = 'talvino.jpg';
        link.click();
      });
      answerLate(callback, 'Save of car render not implemented');
    },
    saveRenderOfCurrentCarToImage(callback: Callback): void {
      controller.dataProvider.saveRenderOfCurrentCar(false, callback);
    },
    saveRenderOfCurrentCarToCapture(callback: Callback): void {
      controller.dataProvider.saveRenderOfCurrentCar(true, callback);
    },

    saveCarSnapshot: (): void => controller.Renderer.currentCar?.saveSnapshot?.(),
    loadCarSnapshot: (): CarPart[] | undefined => controller.Renderer.currentCar?.loadSnapshot?.(),
    // Gives an empty list when there is no car or it cannot compare snapshots, so callers can loop
    // over the result without a check.
    getCarPartsSnapshotDiff: (): CarPart[] => controller.Renderer.currentCar?.getPartsSnapshotDiff?.() ?? [],
  };
}
