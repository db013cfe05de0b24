/*
 * Sends the user's changes to the app server and writes its answers into the fields inherited from
 * User. An id that is not empty counts as a login. Because an answer can arrive after a logout or
 * for the next user, the calls that store one remember the id with staysSame and leave the fields
 * alone if it has changed. The position takes its own path: locate asks for it, stores it and
 * hands over to uploadLocation.
 */
import { Signal } from '@talvino/signal';
import { report } from '../rendererLink';
import { readText } from '../util/readText';
import { callServer, failureOf, type ServerAnswer, staysSame, tokenHeader } from './appServer';
import { Car } from './Car';
import { findPosition, NOWHERE } from './position';
import { type ListOptions, QueryGenerator } from './QueryGenerator';
import type { SavedCar, UserRecord } from './records';
import { readCars, User } from './User';

type Done = (error?: Error) => void;
type Failed = (reason: string) => void;
export type AccountAnswer = ServerAnswer & { user?: UserRecord };

/** The user's account at the app server: profile, cars, game record and whereabouts. */
export class UserAccount extends User {
  lat = NOWHERE.latitude;
  lon = NOWHERE.longitude;
  readonly carsLoadedSignal = new Signal<[cars: Car[]]>();

  /** True between a finished login and the next logout. */
  get loggedIn(): boolean {
    return this.id !== '';
  }

  /** Takes over the user's cars, as the server lists them. */
  receiveCars(records: SavedCar[]): Car[] {
    this.setCars(readCars(records));
    return this.cars;
  }

  /**
   * The way to replace the list: it keeps totalCars in step and tells the listeners, who find both
   * fields already set.
   */
  setCars(cars: Car[]): void {
    this.cars = cars;
    // Counts the cars held here, not those on the server. When 45 records arrive, receiveCars
    // reads only the first 40 of them.
    this.totalCars = cars.length;
    this.carsLoadedSignal.dispatch(cars);
  }

  /** Needs no login. */
  resetPassword(
    email: string,
    callback: (succeeded: boolean, reason?: string) => void,
    isPhone = false,
  ): void {
    const json = { email, isdesktop: !isPhone };
    callServer<ServerAnswer>('/api/v1/my_user/password_reset/', { method: 'POST', json }, (error, answer) => {
      // Undefined only after a success, since the fallback text stands in when the server gives no
      // reason. It can therefore serve both as the flag and as the reason.
      const failure = failureOf(error, answer, 'Failed to reset the password.');
      if (!failure) report('passwordResetEmailSent');
      callback(!failure, failure);
    });
  }

  update(
    firstName: string,
    lastName: string,
    email: string,
    password: string,
    onSuccess: () => void,
    onFailure: Failed,
  ): void {
    if (!this.loggedIn) {
      console.log('Not logged in!');
      onFailure('Not logged in!');
      return;
    }
    // The position goes along as last known, which is NOWHERE until one has been found. An empty
    // password is sent with ignore_password set to true.
    const json = {
      first_name: firstName,
      last_name: lastName,
      lat: this.lat,
      lon: this.lon,
      email,
      password,
      ignore_password: !password,
    };
    const isSameUser = staysSame(() => this.id);
    callServer<AccountAnswer>('/api/v1/my_user/update/', { method: 'PUT', json }, (error, answer) => {
      const otherwise = 'Failed to update your profile.';
      // If the user has changed in the meantime, this reports a failure with the general text,
      // even when the server did save the profile. The names of the new user stay untouched.
      const failure = isSameUser() ? failureOf(error, answer, otherwise) : otherwise;
      if (failure) {
        onFailure(failure);
        return;
      }
      // The server's version wins over what was typed, which only fills in where the answer has no
      // value.
      this.fname = answer?.user?.first_name ?? firstName;
      this.lname = answer?.user?.last_name ?? lastName;
      this.email = answer?.user?.email ?? email;
      onSuccess();
    });
  }

  uploadPhoto(file: File, callback: (succeeded: boolean) => void): void {
    const body = new FormData();
    body.append('photo', file, file.name);
    const isSameUser = staysSame(() => this.id);
    // An explicit json of undefined overrides the empty object that callServer would otherwise put
    // in, so the form data is the only content given.
    callServer<string>(
      '/api/v1/my_user/photo/?format=json',
      { method: 'POST', json: undefined, body },
      (error, text) => {
        // The answer comes as text here. If nothing can be read from it, the empty object has no
        // status, and the upload counts as failed.
        const answer = (readText(text) ?? {}) as ServerAnswer & { profile_image?: string };
        const succeeded = !error && answer.status === 'success';
        // After a change of user the caller still hears of the success, but the picture is not
        // given to the new user.
        if (succeeded && isSameUser()) this.image = answer.profile_image ?? '';
        callback(succeeded);
      },
    );
  }

  loadCars({
    callback = () => {},
    timeout,
    ...options
  }: ListOptions & { callback?: Done; timeout?: number }): void {
    if (!this.loggedIn) {
      console.log('Not logged in!');
      return;
    }
    const isSameUser = staysSame(() => this.id);
    // callServer adds the token by itself only where the method is set and is not GET, so this
    // request brings its own.
    callServer<{ objects: SavedCar[] }>(
      `/api/v1/my_car/${QueryGenerator(options)}`,
      { headers: tokenHeader(), timeout },
      (error, answer) => {
        if (error || !Array.isArray(answer?.objects)) {
          callback(new Error('failed to load cars'));
          return;
        }
        // Cars of a former user are dropped, while the callback still runs without an error.
        if (isSameUser()) this.receiveCars(answer.objects);
        callback();
      },
    );
  }

  /**
   * The car goes to the callback alone; the list of cars and its count stay as they are. A failure
   * is only logged.
   */
  loadCar(id: number, callback: (car: Car) => void): void {
    const options = { headers: tokenHeader() };
    callServer<SavedCar>(`/api/v1/my_car/${id}/`, options, (error, record) => {
      if (error || !record) console.error('Failed to load car.', error);
      else callback(new Car(record));
    });
  }

  /** Keeps the player's game record on the server. */
  updateCustomData(gameData: object, callback: Done): void {
    const json = { user_id: this.id, game_custom_data: gameData };
    callServer('/api/v1/my_user/update_game_custom_data/', { method: 'POST', json }, (error) =>
      callback(error),
    );
  }

  /** The server looks for dealers near the user, who must be known to it for that: every login asks again. */
  protected locate(): void {
    if (!this.loggedIn) {
      console.warn('delaying location update until logged in');
      return;
    }
    findPosition(({ latitude, longitude }) => {
      this.lat = latitude;
      this.lon = longitude;
      this.uploadLocation();
    });
  }

  private uploadLocation(): void {
    // Checked a second time, because a logout may come between asking for the position and getting
    // it.
    if (!this.loggedIn) return;
    // Goes to the same address as update, but leaves out email and password and sets both ignore
    // flags.
    const json = {
      first_name: this.fname,
      last_name: this.lname,
      lat: this.lat,
      lon: this.lon,
      ignore_email: true,
      ignore_password: true,
    };
    callServer('/api/v1/my_user/update/', { method: 'PUT', json }, (error) => {
      if (error) console.error(error);
      else console.log('Location search for dealerships started.');
    });
  }
}
