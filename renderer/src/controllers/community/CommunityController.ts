import type { CarRecord, CurrentCar } from '../../car-types';
import { smoothly } from '../../util/smoothly';
import { hasUrlParameter } from '../../util/url-parameters';
import { answerLate } from '../data-provider/placeholder';
import { ifStillHere } from '../navigation/ifStillHere';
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

/** Other people's cars: fills their list, and lets the chosen one stand where the user's does. */
export class CommunityController {
  /** The user's car, whose place a guest has that its owner lets others only look at. */
  private waiting?: { car: CarRecord; guestId: CarRecord['id'] };

  constructor(private readonly controller: ViewsAndUI) {}

  /** Puts the car that was chosen in a list where the user's stands, unless the user goes on before it has come. */
  bringChosenCar(done: () => void = () => {}): void {
    const { dataProvider, pleaseWait, navigation, Renderer, userData } = this.controller;
    // News can lead the user away meanwhile.
    const bring = ifStillHere(this.controller, (error?: string, car?: CarRecord) => {
      if (error || !car) {
        this.controller.alert(error ?? 'Failed to load car data.');
        navigation.go('back', smoothly);
        return;
      }
      Renderer.changeEnvironment(car.environment.slug, true, () => {
        // Another car may have the same parts, and differ in its paint alone.
        const isSameCar = car.id === Renderer.currentCar?.id;
        if (isSameCar && Renderer.isLoadedCar(car)) {
          done();
          return;
        }
        if (!isSameCar) this.makeRoomFor(car);
        Renderer.changeCar(car, true, done);
      });
    });
    pleaseWait.show(() => {
      dataProvider.loadCarById(userData.data.communityCarDetailsCarId, (error, car) => {
        pleaseWait.hide(smoothly);
        bring(error, car);
      });
    });
  }

  /** Takes the chosen car to the customiser; some pages have shown no more than its picture. */
  customizeChosenCar(): void {
    const { Renderer, navigation, userData, mayChangeCar } = this.controller;
    const goOn = () => navigation.go('customizer', smoothly);
    if (Renderer.currentCar?.id === userData.data.communityCarDetailsCarId) goOn();
    else if (mayChangeCar('Change it up')) this.bringChosenCar(goOn);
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

  private makeRoomFor({ id: guestId, copyable }: CarRecord): void {
    const { currentCar } = this.controller.Renderer;
    if (copyable || !currentCar?.model) return;
    // One guest may follow another.
    const isGuest = currentCar.id === this.waiting?.guestId;
    this.waiting = { car: isGuest ? this.waiting!.car : currentCar.toRecord(), guestId };
  }
}
