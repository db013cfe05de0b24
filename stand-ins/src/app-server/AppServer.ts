import { randomUUID } from 'node:crypto';
import { Router } from '../http/Router';
import { SocialNetwork } from '../social/SocialNetwork';
import { accountRoutes } from './accountRoutes';
import { carRoutes } from './carRoutes';
import { Cars } from './cars';
import { challengeRoutes } from './challengeRoutes';
import { openStore, type Store } from './database';
import { GamePasswords } from './GamePasswords';
import { Notifications } from './notifications';
import { Pictures } from './pictures';
import { Sessions } from './sessions';
import { Users } from './users';

/** Accounts, cars, pictures and notifications, and the paths by which the app reaches them. */
export class AppServer {
  readonly store: Store;
  readonly users: Users;
  readonly sessions: Sessions;
  readonly cars: Cars;
  readonly pictures: Pictures;
  readonly notifications: Notifications;
  readonly gamePasswords: GamePasswords;
  /** Asked whose token it is when a user logs in through it. */
  readonly social: SocialNetwork;
  readonly api: Router;

  constructor(dataFolder: string) {
    this.store = openStore(dataFolder);
    this.users = new Users(this.store);
    this.sessions = new Sessions(this.store);
    this.cars = new Cars(this.store, this.users);
    this.pictures = new Pictures(this.store);
    this.notifications = new Notifications(this.store, this.cars);
    this.gamePasswords = new GamePasswords(this.store);
    this.social = new SocialNetwork(this.store);
    this.api = new Router({ ...accountRoutes(this), ...carRoutes(this), ...challengeRoutes(this) });
  }

  close(): void {
    this.store.close();
  }
}

/** A file name that cannot be guessed. */
export const newFileName = (ending: string) => `${randomUUID()}.${ending}`;
