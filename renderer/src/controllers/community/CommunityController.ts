import type { CarRecord } from '../../car-types';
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
  constructor(private readonly controller: ViewsAndUI) {}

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
