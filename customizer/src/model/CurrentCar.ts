import { hashCar } from '@talvino/renderer/util/hashes';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { hasUrlParameter } from '@talvino/renderer/util/url-parameters';
import { Signal } from '@talvino/signal';
import { rendererLink, report } from '../rendererLink';
import { settings } from '../settings';
import type { AjaxOptions, AjaxResponse } from '../util/Ajax';
import { callServer, type ServerAnswer, staysSame } from './appServer';
import { Car, dehydrateParts } from './Car';
import { CarData } from './CarData';
import { CurrentUser } from './CurrentUser';
import { getDefaultCarImage, getImagesFromCaptureResponse, type RenderAnswer } from './car-pictures';
import { EditedCar } from './EditedCar';
import { NotificationData } from './NotificationData';
import type { SavedCar } from './records';
import { MAX_CARS } from './User';

type Callback = (error?: string) => void;
type SavedAnswer = ServerAnswer & { id?: number };
type Draft = ReturnType<CurrentCarModel['toDraft']>;

/** A callback, or one beside another that gets the picture before it is sent. */
export type RenderCallback<Answer extends unknown[]> =
  | ((...answer: Answer) => void)
  | {
      callback: (...answer: Answer) => void;
      imageCallback?: (error: undefined, image: { canvas?: HTMLCanvasElement; imageData: string }) => void;
    };

/** Lets the picture show exactly what the camera sees. */
const HALF_A_TILE = { x: 150, y: 150 };
/** A data address that holds something: an empty one comes from a phone without room for the picture. */
const PICTURE = /^data:image\/[\w.+-]+;base64,./;
const GIF_TIMEOUT = 240_000;
/** Stands in the address of a GIF whose car has never been saved. */
const UNSAVED_CAR = 1234;

const isMissing = (response?: AjaxResponse) => response?.statusCode === 404;

/** Asks for the user's cars anew. Who is not logged in has none to wait for. */
export function reloadGarage(done: () => void, timeout?: number): void {
  if (CurrentUser.loggedIn)
    CurrentUser.loadCars({ limit: MAX_CARS, sort: 'latest', callback: done, timeout });
  else done();
}

/** Gives a car that was saved its place among the user's. What is changed on the current car does not change it. */
function putInGarage({ isPublic, ...form }: SavedCar & { isPublic: boolean }): void {
  const { cars } = CurrentUser;
  const before = cars.find(({ id }) => id === form.id);
  const saved = new Car({ ...before, ...form, parts: JSON.stringify(form.parts), public: isPublic });
  CurrentUser.setCars(before ? cars.with(cars.indexOf(before), saved) : [saved, ...cars].slice(0, MAX_CARS));
}

/** Milliseconds after which the garage opens with the cars that are known. */
const GARAGE_PATIENCE = 5000;

/** Brings what was changed on other devices, unless the user has changed the same car here. */
export function renewGarage(done: () => void): void {
  reloadGarage(() => {
    const stored = CurrentUser.cars.find(({ id }) => id === CurrentCar.id);
    const isNewer = (car: Car) =>
      hashCar(car) !== CurrentCar.currentCarHash ||
      car.public !== CurrentCar.public ||
      car.copyable !== CurrentCar.copyable;
    if (stored && !CurrentCar.hasCarChanged() && isNewer(stored)) {
      CurrentCar.load({ ...stored, environment: CurrentCar.environment });
      // Taken anew when the car stands in the customiser: showing it completes its paints.
      CurrentCar.currentCarHash = undefined;
    }
    done();
  }, GARAGE_PATIENCE);
}

/** The picture itself out of its data address. */
function base64Of(dataAddress: string): string {
  const comma = dataAddress.indexOf(',');
  if (comma < 0) console.error('not the expected base64 type');
  return dataAddress.slice(comma + 1);
}

const unpack = <Answer extends unknown[]>(callback: RenderCallback<Answer>) =>
  typeof callback === 'function' ? { callback, imageCallback: undefined } : callback;

/** The one car that the app shows and edits, and what the app server does for it. */
export class CurrentCarModel extends EditedCar {
  readonly saveSuccessSignal = new Signal();
  readonly imageSavedSignal = new Signal();
  readonly captureRenderedSignal = new Signal();

  save(callback: Callback): void {
    if (this.isSomeoneElses()) {
      this.copyCar(callback);
      return;
    }
    if (!CurrentUser.isLoggedIn()) {
      callback('Please login to save your Talvino.');
      return;
    }
    this.saveLicensePlate();
    if (!this.setName(this.name)) {
      callback('Name is an invalid length.');
      return;
    }
    this.send(this.toDraft(), 'Failed to save car.', callback);
  }

  /** Makes another user's car the current user's own, as it looks now. */
  copyCar(callback: Callback): void {
    if (!CurrentUser.isLoggedIn()) {
      callback('Not logged in!');
      return;
    }
    this.saveLicensePlate();
    const draft = this.toDraft();
    const { id: original, key, owner, isSameCar } = draft;
    const failure = 'Failed to copy and save car.';
    callServer<SavedAnswer>(
      `/api/v1/car/copy/${original}/`,
      { method: 'POST', json: { newName: this.name, key } },
      (error, answer) => {
        if (error || answer?.status !== 'success' || !answer.id) {
          callback(failure);
          return;
        }
        const { id } = answer;
        // Who shared the original did not share this one.
        const shares = 0;
        if (isSameCar()) Object.assign(this, { id, user: owner, shares });
        // The server has copied the car as it was stored: what the user changed follows.
        this.send({ ...draft, id, form: { ...draft.form, shares } }, failure, callback);
      },
    );
  }

  deleteCar(callback: (deleted: boolean) => void): void {
    if (!CurrentUser.isLoggedIn()) {
      console.log('Must be logged in to delete car.');
      callback(false);
      return;
    }
    const deletedId = this.id;
    callServer(`/api/v1/my_car/${deletedId}/`, { method: 'DELETE' }, (error, _answer, response) => {
      if (error && !isMissing(response)) {
        callback(false);
        return;
      }
      // A list that cannot be loaded again must not bring the car back.
      CurrentUser.setCars(CurrentUser.cars.filter(({ id }) => id !== deletedId));
      reloadGarage(() => {
        const next = CurrentUser.cars.at(-1);
        if (this.id === deletedId) {
          if (next) this.load(next);
          // Nothing to put in its place: the car stays, as one that was never saved.
          else this.id = '';
        }
        callback(true);
      });
    });
  }

  /** Sends a picture of the car, for the lists or as a capture of its own. */
  saveRender(callbacks: RenderCallback<[error?: Error]>, custom = false): void {
    const { callback, imageCallback } = unpack(callbacks);
    const fail = (message: string) => {
      console.error('Failed to save car render:', message);
      callback(new Error(message));
    };
    const { renderer } = rendererLink;
    if (!renderer) {
      fail('There is nothing to take a picture of.');
      return;
    }
    renderer.captureImageData({ tileOffset: HALF_A_TILE }, (imageData) => {
      imageCallback?.(undefined, { imageData });
      if (hasUrlParameter('debugCapture')) {
        downloadForTest(imageData);
        callback();
        return;
      }
      const isSameCar = staysSame(() => this.parts);
      callServer<RenderAnswer>(
        `/api/v1/my_car/render/${this.id}/`,
        { method: 'POST', json: { img: base64Of(imageData), custom } },
        (error, answer) => {
          if (error || !answer?.filenames || answer.status === 'error') {
            fail(error?.message ?? (answer?.error || 'Unknown Error.'));
            return;
          }
          if (isSameCar()) this.renewPictures(answer);
          callback();
        },
      );
    });
  }

  saveGif(
    gif: string,
    callbacks: RenderCallback<[error: Error | undefined, answer?: { destination: string; filename: string }]>,
  ): void {
    const { callback, imageCallback } = unpack(callbacks);
    imageCallback?.(undefined, { imageData: gif });
    callServer<{ destination: string; filename: string }>(
      `/api/v1/my_car/render/${this.id || UNSAVED_CAR}/`,
      { method: 'POST', json: { img: base64Of(gif), gif: true }, timeout: GIF_TIMEOUT },
      (error, answer) => callback(error, error ? undefined : answer),
    );
  }

  /** Calls back with the address of the car's sheet. */
  downloadPDF(callback: (address: string) => void, onFailure?: () => void): void {
    const json = { ...this.describe(), action: 'download', is_mobile: true };
    callServer<ServerAnswer & { pdf_url?: string }>('/pdf/', { method: 'POST', json }, (error, answer) => {
      if (error || !answer?.pdf_url) {
        console.error('Failed to make the PDF.', error ?? answer?.error);
        onFailure?.();
        return;
      }
      report('downloadPdf');
      callback(`${settings.CLOUD_URL}/${answer.pdf_url}`);
    });
  }

  emailPDF(
    onSuccess: () => void,
    onFailure: (reason: 'login' | 'email' | 'server') => void,
    address = CurrentUser.email,
  ): void {
    if (!CurrentUser.isLoggedIn()) {
      onFailure('login');
      return;
    }
    if (!address) {
      onFailure('email');
      return;
    }
    const json = { ...this.describe(), user_email: address, action: 'email' };
    callServer<ServerAnswer>('/pdf/email/', { method: 'POST', json }, (error, answer) => {
      if (error || answer?.error) {
        onFailure('server');
        return;
      }
      report('downloadPdf');
      onSuccess();
    });
  }

  /** Has the server keep a picture for the merchandise shop. */
  rezeziRequest(
    { url = '', ...request }: AjaxOptions & { json: { carHash: string } },
    callback: ((address: string) => void) & { onError?: () => void },
  ): void {
    const fail = () => {
      const controller = rendererLink.renderer?.controller;
      controller?.alert('Error creating Rezezi image');
      // The print's menu opens the curtain again, behind which it waits.
      callback.onError?.();
      controller?.navigation.go('rezezi', smoothly);
    };
    if (!PICTURE.test(request.json.carHash)) {
      console.error('not the expected base64 type');
      fail();
      return;
    }
    callServer<{ destination: string; filename: string }>(url, request, (error, answer) => {
      if (error || !answer?.filename) fail();
      else callback(`${settings.CLOUD_URL}/${answer.destination}/${answer.filename}`);
    });
  }

  private isSomeoneElses(): boolean {
    return typeof this.user === 'object' && this.user.id !== CurrentUser.id;
  }

  /** The car as it is now: what the user changes until the answer comes is not saved. */
  private toDraft() {
    return {
      id: this.id,
      key: this.creationKey,
      owner: { id: CurrentUser.id },
      hash: hashCar(this),
      isSameCar: staysSame(() => this.parts),
      /** What the server keeps. */
      form: {
        model: this.model,
        parts: dehydrateParts(this.parts.current),
        name: this.name,
        shares: this.shares,
        isPublic: this.public,
        copyable: this.copyable,
        updateLastModified: true,
        licensePlate: '',
      },
    };
  }

  /** Creates a new car, or replaces a known one. */
  private send(draft: Draft, failure: string, callback: Callback): void {
    const { id, key, owner, hash, isSameCar, form } = draft;
    const receive = (error?: Error, answer?: SavedAnswer) => {
      if (error || !answer?.id || answer.error) {
        callback(failure);
        return;
      }
      if (isSameCar()) Object.assign(this, { id: answer.id, user: owner, currentCarHash: hash });
      // A list that cannot be loaded again must not bring the car back as it was before.
      if (owner.id === CurrentUser.id) putInGarage({ ...form, id: answer.id, user: owner });
      this.saveSuccessSignal.dispatch();
      reloadGarage(() => callback());
    };
    const create = () => {
      const json = { ...form, user: CurrentUser.uri, key };
      callServer<SavedAnswer>('/api/v1/my_car/', { method: 'POST', json }, receive);
    };
    if (!id) {
      create();
      return;
    }
    callServer<SavedAnswer>(
      `/api/v1/my_car/${id}/`,
      { method: 'PUT', json: form },
      (error, answer, response) => {
        // Deleted on another device.
        if (isMissing(response)) create();
        else receive(error, answer);
      },
    );
  }

  private renewPictures(answer: RenderAnswer): void {
    const images = getImagesFromCaptureResponse(answer);
    if (answer.destination === 'car') {
      this.images = images;
      this.imageSavedSignal.dispatch();
    } else {
      this.captureImages = images;
      this.captureRenderedSignal.dispatch();
    }
  }

  /** The car as its printed sheet shows it. */
  private describe() {
    this.saveLicensePlate();
    const parts = Object.entries(this.parts.current).map(([key, part]) => {
      const category = CarData.categories[part.category]?.name ?? part.category;
      return [key, { ...part, category }];
    });
    return {
      user_email: CurrentUser.email || CurrentUser.lname,
      user_id: CurrentUser.id,
      parts: Object.fromEntries(parts),
      model: `Talvino ${this.model}`,
      name: this.name,
      image: (this.id && this.images.medium) || getDefaultCarImage(this.model),
    };
  }
}

function downloadForTest(imageData: string): void {
  console.warn('THIS WAS A TEST OF THE CAPTURE RENDER SYSTEM.');
  const link = document.createElement('a');
  link.href = imageData;
  link.download = 'capture.jpg';
  link.click();
}

export const CurrentCar = new CurrentCarModel();
NotificationData.setCurrentCar(CurrentCar);
