/*
 * Turns what the user picks or types into a place that the renderer shows around the car. Presets,
 * the device's position and the page's address form go straight to a Renderer call, while a text
 * search passes through address completion and a panorama filter to `offer`, which shows a single
 * hit or lists the results. Paths that lead to a new place first leave the results section where
 * it could cover the picture. The bounds that searches prefer are shared by the whole module and
 * are filled in when the device answers.
 */
import { host } from '@talvino/host/host';
import { Signal } from '@talvino/signal';
import { placeAddressForm } from '../../ui/SideBar/util/placeAddressForm';
import { smoothly } from '../../util/smoothly';
import type { PlacePrediction, PredictionOptions } from '../data-provider/maps';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { LatitudeLongitude } from './defaultStreetviewLocations';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    streetViewUI: StreetViewController;
  }
}

/** A field of the page itself, where there is one. */
export interface AddressForm {
  element?: HTMLElement;
  onSelectSignal: Signal<[place: FoundPlace]>;
}
type FoundPlace = Pick<PlacePrediction, 'place_id'>;

/**
 * Takes the refusal of a position: searches then simply go on without bounds.
 */
const nothing = () => {};
/** More places than that are not looked at. */
const MAX_RESULTS = 4;

/** Where the user is: places around are found first. Unknown until the device has told. */
let searchBounds: PredictionOptions['bounds'];

function askForSearchBounds(): void {
  // A known position is kept for as long as the module lives, so a later controller does not ask
  // again.
  if (searchBounds) return;
  host.geolocation.getCurrentPosition(({ coords: { latitude, longitude, accuracy = 0 } }) => {
    // The accuracy serves as the radius: a position good to 50 metres searches around a circle of
    // 50, and a missing accuracy gives 0.
    searchBounds = { location: [latitude, longitude], radius: accuracy };
  }, nothing);
}

/** Finds the place that the car is put into. */
export class StreetViewController {
  readonly onSelectDefaultLocationSignal = new Signal<[location: LatitudeLongitude]>();
  readonly onSelectCurrentLocationSignal = new Signal();
  readonly onShowSignal = new Signal();
  readonly onHTMLFormSelect = new Signal<[place: FoundPlace]>();

  constructor(private readonly controller: ViewsAndUI) {
    host.whenReady(askForSearchBounds);
    this.onSelectDefaultLocationSignal.add((location) => this.showPreset(location));
    this.onHTMLFormSelect.add(({ place_id }) =>
      controller.Renderer.showStreetViewById(place_id, (error) => {
        if (error) controller.alert(error.message);
      }),
    );
  }

  /** The menu shows it in place of its own field. */
  useAddressForm({ element, onSelectSignal }: AddressForm): void {
    onSelectSignal.add((place) => this.onHTMLFormSelect.dispatch(place));
    if (element) placeAddressForm(element, this.controller);
  }

  /** Its menu can still be touched while the customiser is on its way. */
  isLeft(): boolean {
    // The prefix also covers 'streetViewResults' and 'streetViewRotationSlider'. No section at all
    // counts as left.
    return !this.controller.navigation.getCurrentSectionName()?.startsWith('streetView');
  }

  /** The menu's button does it, so that it shows what stands. */
  readonly toggleDefaultLocationsOverlay = (isWanted?: boolean): void => {
    const { sideBar, tutorials } = this.controller;
    const button = sideBar.getStreetView().topLocationsButton;
    if (!button) return;
    // Only a finished animation counts as open; at 0.5 the overlay is still treated as closed.
    const isOpen = tutorials.getStreetViewLocationsOverlay().animationValue.value === 1;
    // The button is told the state to leave before it is pressed. Closed and without a wish gives
    // false, open gives true, and a wish of false gives true in either case.
    button.toggle = isOpen || isWanted === false;
    button.onSelect();
  };

  showDefaultLocationsOverlay(): void {
    const { tutorials } = this.controller;
    this.leaveResults();
    tutorials.showStreetViewLocationsOverlay(smoothly);
    // The handlers are set at each showing. The overlay closes only from the callback of a place
    // that has come, so after an error another one can be chosen.
    for (const button of tutorials.getStreetViewLocationsOverlay().buttons) {
      button.onSelect = () =>
        this.showPreset(button.location.location, () => this.toggleDefaultLocationsOverlay(false));
    }
  }

  hideDefaultLocationsOverlay(): void {
    this.controller.tutorials.showBlank(smoothly);
  }

  readonly changeToLocationServicesLocation = (): void => {
    const { Renderer, tutorials, alert } = this.controller;
    if (this.isLeft()) return;
    if (tutorials.isVisible()) this.toggleDefaultLocationsOverlay(false);
    this.leaveResults();
    Renderer.showStreetViewByCurrentLocation((error) => {
      if (error) alert(error.message);
    });
  };

  onSearchStreetView(query: string): void {
    const { alert, dataProvider, pleaseWait } = this.controller;
    if (!query) {
      alert('Must specify a search location');
      return;
    }
    // The overlay goes before the waiting screen comes, and both outcomes of the completion
    // request below must hide that screen again.
    this.hideDefaultLocationsOverlay();
    pleaseWait.show(smoothly);
    dataProvider.cachedAutoCompleteAddress(query, { bounds: searchBounds }, (error, places) => {
      // A failed request and an empty answer look the same to the user.
      if (error || !places?.length) {
        pleaseWait.hide(smoothly);
        alert(`No street view was found for "${query}".`);
        return;
      }
      dataProvider.googleFilteredPanoramas(places.slice(0, MAX_RESULTS), (results) => {
        pleaseWait.hide(smoothly);
        this.offer(results);
      });
    });
  }

  /** The list of what was found would lie over the next place. */
  private leaveResults(): void {
    const { navigation } = this.controller;
    // The check keeps this from navigating, and so from disturbing the menu, when no list is open.
    if (navigation.getCurrentSectionName() === 'streetViewResults') navigation.go('streetView');
  }

  private showPreset(location: LatitudeLongitude, done?: () => void): void {
    const { Renderer, analytics, alert } = this.controller;
    // `done` runs after success only; an error is shown and ends here.
    Renderer.showStreetViewByLocation(location, { anySource: true }, (error) => {
      if (error) {
        alert(error.message);
        return;
      }
      analytics.report('street view:street');
      done?.();
    });
  }

  /** One place is shown at once, several are listed. */
  private offer(results: PlacePrediction[]): void {
    const { Renderer, dataProvider, grid, navigation } = this.controller;
    // The default object lets an empty list pass: `location` and `panorama` are then undefined and
    // the list is shown.
    const [{ location, panorama } = {}] = results;
    if (results.length === 1 && location && panorama) {
      const { id, tiles } = panorama;
      // The list is left before the panorama is asked for, so the new place does not appear behind
      // it.
      this.leaveResults();
      Renderer.showStreetViewPanorama({ location, id, tiles });
      return;
    }
    // The results must be stored before the list is shown. When its section is already current it
    // is filled again instead of being navigated to.
    dataProvider.setDataStreetViewResults(results);
    if (navigation.getCurrentSectionName() === 'streetViewResults') grid.showStreetViewResults(smoothly);
    else navigation.go('streetViewResults');
  }
}
