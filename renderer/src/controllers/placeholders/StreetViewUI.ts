import { Signal } from '@talvino/signal';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { LatitudeLongitude } from './StreetViewDecorator';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    streetViewUI: StreetViewUI;
  }
}

export class StreetViewUI {
  constructor(_controller: ViewsAndUI) {}

  /** A place of the menu was chosen. */
  readonly onSelectDefaultLocationSignal = new Signal<[location: LatitudeLongitude]>();

  /** Shows the place, or a list where there are several of that name. */
  onSearchStreetView(_text: string): void {}

  /** Shows where the user is. */
  changeToLocationServicesLocation(): void {}

  showDefaultLocationsOverlay(): void {}

  hideDefaultLocationsOverlay(): void {}

  toggleDefaultLocationsOverlay(_open: boolean): void {}
}
