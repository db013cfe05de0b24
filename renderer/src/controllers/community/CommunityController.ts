import type { CarRecord, CurrentCar } from '../../car-types';
import { hasUrlParameter } from '../../util/url-parameters';
import { answerLate } from '../data-provider/placeholder';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    community: CommunityController;
  }
}

export interface CommunityQuery {
  limit?: number;
  search?: string;
  sort?: string;
  filter?: number | string;
}

const LIMIT = 100;
const FAKE_CARS = 5000;

/** Fills the list of other people's cars with what the user searched for. */
export class CommunityController {
  /** The user's car, whose place a guest has that its owner lets others only look at. */
  private waiting?: { car: CarRecord; guestId: CarRecord['id'] };

  constructor(private readonly controller: ViewsAndUI) {}

  /** Must be called before the guest is shown. */
  makeRoomFor({ id: guestId, copyable }: CarRecord): void {
    const { currentCar } = this.controller.Renderer;
    if (copyable || !currentCar?.model) return;
    // One guest may follow another.
    const isGuest = currentCar.id === this.waiting?.guestId;
    this.waiting = { car: isGuest ? this.waiting!.car : currentCar.toRecord(), guestId };
  }

  /** Lets the user's car take its place back, where cars are changed; it still has to be shown. */
  takeBackCar(): boolean {
    const { Renderer, dataProvider } = this.controller;
    const { waiting } = this;
    this.waiting = undefined;
    const isGuest = waiting?.guestId === Renderer.currentCar?.id && dataProvider.isCurrentCarSomeoneElses();
    if (!waiting || !isGuest) return false;
    Renderer.currentCar = waiting.car as CurrentCar;
    return true;
  }

  composeQueryOptions(): Required<CommunityQuery> {
    const { communitySearch, communityOrder, communityFilter } = this.controller.userData.data;
    return { limit: LIMIT, search: communitySearch, sort: communityOrder, filter: communityFilter };
  }

  /** Tells one search from another. */
  composeQueryString(): string {
    return Object.values(this.composeQueryOptions()).join(',');
  }

  populate(options: CommunityQuery = {}, callback: (error?: string) => void): void {
    this.query(options, (error, result) => {
      if (!error && result) this.controller.dataProvider.setCarsInCommunity(result.cars);
      callback(error);
    });
  }

  /** The model replaces this one with the server's list. */
  query(_options: CommunityQuery, callback: (error?: string, result?: { cars: CarRecord[] }) => void): void {
    if (hasUrlParameter('fakeData')) {
      const cars = this.controller.dataProvider.generateFakeCommunityData(FAKE_CARS);
      answerLate(callback, undefined, { cars });
    } else {
      answerLate(callback, 'Community query not implemented');
    }
  }
}
